import { publish } from '#core/registries/publish';
import { clone } from '#core/values/copy';
import type { ItemDefinition } from '#forms/contract/definition';
import type { FormField, LaterRows } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { formPanelType } from '#forms/definitions/typeMap';
import { VFCR } from '#forms/formComponentRegistry';
import { startSubFormListener } from '#forms/manager/subFormListeners';
import { RepeatedRows } from '#forms/rows/repeatedRows';
import { dataItemsOf, isRepeatedForm } from '#forms/rows/rowItems';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { FormCmpManager } from '../cmpManager';
import type { PlacedForm } from '../placedItem';
import { DrawnRows } from '../rows/drawnRows';
import './subForm.css';

/** Draws a form, a sub-form, or the rows of a sub-form that is repeated. */
export class LazzyFormPanel extends FormCmpManager {
  declare formData: ItemConfig;
  declare formId: string;
  declare parentFormId: string;
  multiFormInd?: true;
  listenerScope?: object;
  /** The rows of a repeated sub-form, in the model and on the screen. Other forms have none. */
  private rows?: { stored: RepeatedRows; drawn: DrawnRows };

  constructor(config: PlacedForm) {
    super(config);
  }

  override initialize(): void {
    const { formData, formManager } = this;
    const isRoot = formData === formManager.formData;
    this.formId = formData.formId;
    this.parentFormId = formData.parentformId ?? this.metadata?.formId ?? '';
    if (formData.visibleInd === 'N' && !isRoot) this.hide();
    if (isRepeatedForm(formData) && !isRoot) {
      this.multiFormInd = true;
      const stored = new RepeatedRows(formData);
      const drawn = new DrawnRows(stored, this);
      this.rows = { stored, drawn };
      this.own(() => drawn.cutTo(0));
      this.drawRows();
      return;
    }
    const element = this.createElement();
    element.dataset.itemId = this.formId;
    this.ncollayout(element);
    this.renderChildItems(element, this.multiFormIndex, this.multiformId ?? this.parentFormId);
    this.parentContainer.append(element);
    this.addItem(element);
    this.listenerScope = startSubFormListener(formManager, formData);
  }

  /** The number of rows. */
  get addFormQueue(): number {
    return this.rows?.drawn.count ?? 0;
  }

  getField(definition: ItemDefinition): ItemDefinition[] {
    return dataItemsOf(definition.children ?? []);
  }

  findField(index: number, itemId: string): FormField | undefined {
    return this.rows?.drawn.findField(index, itemId);
  }

  get laterRows(): LaterRows | undefined {
    return this.rows?.drawn;
  }

  addNext(): void {
    this.rows?.stored.add();
    this.drawRows();
  }

  removeAt(index: number): void {
    this.removeFrom(index, index);
  }

  /** Without a last row, this removes all rows from the first one on. */
  removeFrom(first: number, last?: number): void {
    this.rows?.drawn.remove(this.rows.stored.remove(first, last));
    this.drawRows();
    dropSecondTap();
  }

  cloneObject<Value>(value: Value): Value {
    return clone(value);
  }

  /** The form calls this when the model has other data for the rows. */
  setValue(): void {
    this.rows?.stored.followModel();
    this.rows?.drawn.showValues(this.formData.model, this.childItems ?? []);
  }

  /**
   * Restores the rows and values with which the form has started. The fields of a plain form reset
   * themselves.
   */
  reset(): void {
    this.rows?.drawn.cutTo(0);
    this.rows?.stored.reset();
    this.drawRows();
  }

  private createElement(): HTMLElement {
    const element = document.createElement('div');
    element.className = 'lazzyFormPanel';
    element.setAttribute('name', this.formId);
    return element;
  }

  private drawRows(): void {
    if (!this.rows) return;
    const { drawn } = this.rows;
    drawn.addMissing(this.parentContainer, () => {
      const element = this.createElement();
      return { element, fields: element };
    });
    this.items = drawn.elements();
  }
}

publish('vq.lib.LazzyFormPanel', LazzyFormPanel);
VFCR.registerFormCmp({ COMP_TYPE: formPanelType }, LazzyFormPanel);
