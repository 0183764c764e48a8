import { Component } from '#core/components/component';
import type { FormField } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { childItems } from '#forms/definitions/childItems';
import { formPanelType } from '#forms/definitions/typeMap';
import type { FormManager } from '#forms/manager/formManager';
import { startSubFormListener } from '#forms/manager/subFormListeners';
import { hasRows } from '#forms/rows/rowItems';
import { element } from '../../document/element';
import { whenRemoved } from '../../document/elements/removal';
import { deferSection, sectionSize } from '../../document/forms/formSections';
import { dropSecondTap } from '../../document/gestures/dropSecondTap';
import { startsHidden } from '../base/fieldConfig';
import { hiddenClass, isOnShow } from '../base/fieldOperations';
import { buildItems } from './buildItems';
import { DrawnItems } from './drawnItems';
import { PanelRows } from './panelRows';

/** The panel of a form or sub-form is built from this. */
export interface PanelConfig {
  /** Receives the panel's rows. */
  formPanel: HTMLElement;
  formData: ItemConfig;
  formManager: FormManager;
  /** "TOP" for a form that goes before those that stand there already. */
  mode?: string;
  /** With this, the items have the panel's mode instead of their own. */
  strictMode?: boolean;
}

/** Draws the items of a form, or those of a sub-form, once or in rows. */
export class LazzyFormPanel extends Component implements FormField {
  declare formPanel: HTMLElement;
  declare formData: ItemConfig;
  declare formManager: FormManager;
  mode?: string;
  strictMode?: boolean;
  declare xtype: string;
  itemId?: string;
  declare formId: string;
  multiFormInd?: true;
  declare hidden: boolean;
  declare childItems: ItemConfig[];
  /** Only a repeated sub-form has these. */
  private rows?: PanelRows;

  constructor(config: PanelConfig) {
    super(config);
  }

  override initialize(): void {
    const { formData, formManager, formPanel, mode } = this;
    this.xtype = formData.xtype ?? formPanelType;
    this.itemId = formData.itemId;
    this.formId = formData.formId;
    const isWholeForm = formData === formManager.formData;
    this.hidden = !isWholeForm && startsHidden(formData);
    if (!isWholeForm && hasRows(formData)) this.multiFormInd = true;
    const first = this.createRow();
    // The form's logo stays on top.
    const logo = formPanel.querySelector(':scope > .formlogo-container');
    if (mode !== 'TOP') formPanel.append(first);
    else if (logo) logo.after(first);
    else formPanel.prepend(first);
    if (this.multiFormInd) {
      this.rows = new PanelRows(formData, this, first);
      this.items = this.rows.elements;
    } else {
      this.addItem(first);
      this.fillRow(first);
      startSubFormListener(formManager, formData);
    }
  }

  createRow(): HTMLElement {
    const row = element('div', { id: this.formId, class: 'vq-form-row' });
    row.parentCt = this;
    row.classList.toggle(hiddenClass, this.hidden);
    whenRemoved(row, () => {
      if (!this.rows?.isRemoving) this.destroy();
    });
    return row;
  }

  fillRow(row: HTMLElement, index?: number): void {
    const { formData, formManager, formId, mode } = this;
    const address =
      index === undefined ? undefined : { multiInd: true, index, multiFormId: formId };
    this.childItems = childItems(formData, address);
    if (this.strictMode) for (const item of this.childItems) Object.assign(item, { mode });
    const { additionalData } = formData;
    for (let start = 0; start < this.childItems.length; start += sectionSize) {
      const items = this.childItems.slice(start, start + sectionSize);
      const fields = start === 0 ? row : this.createSection(row, items.length);
      buildItems(items, { formManager, fields, additionalData });
    }
  }

  /** A key press makes the browser visit all siblings of its field, so a long form is no flat list. */
  private createSection(row: HTMLElement, items: number): HTMLElement {
    const section = row.appendChild(element('div', { class: 'vq-form__section' }));
    deferSection(this, section, items);
    return section;
  }

  findField(index: number, itemId: string): FormField | undefined {
    return this.rows?.itemsOf(index)?.find(itemId);
  }

  addNext(): void {
    this.rows?.add();
  }

  removeAt(index: number): void {
    this.rows?.remove(index, index);
    dropSecondTap();
  }

  /** The model has got other data for the rows. */
  setValue(): void {
    this.rows?.followModel();
  }

  showItem(): void {
    this.setShown(true);
  }

  hideItem(): void {
    this.setShown(false);
  }

  /** Locks all fields inside, or lets the user get at them again. */
  setReadOnly(isReadOnly: boolean): void {
    for (const row of this.parts) new DrawnItems(row, this.formManager).setReadOnly(isReadOnly);
  }

  isVisible(): boolean {
    return isOnShow(this.getComponentDOM());
  }

  /** The fields of a form without rows reset themselves. */
  reset(): void {
    this.rows?.reset();
  }

  /** Returns the first row. Without any rows, an empty one stands there. */
  getComponentDOM(): HTMLElement {
    return this.rows?.first ?? (this.items[0] as HTMLElement);
  }

  /** Returns what is hidden with the panel. Without any rows, this is an empty element. */
  protected get parts(): HTMLElement[] {
    const { items, rows } = this;
    return rows?.first ? [rows.first, ...rows.elements.slice(1)] : (items as HTMLElement[]);
  }

  private setShown(isShown: boolean): void {
    this.hidden = !isShown;
    for (const row of this.parts) row.classList.toggle(hiddenClass, this.hidden);
  }

  /** A handler may close the form while the panel is at work, which must then be able to finish. */
  protected override forgetMembers(): void {}
}
