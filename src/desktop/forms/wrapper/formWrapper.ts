import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { isArray, isEmpty, isObject } from '#core/values/kinds';
import { validateForm } from '#forms/checks/validateItems';
import { constants } from '#forms/constants';
import type { FormField, MultiForm } from '#forms/contract/field';
import type { ProcessedForm } from '#forms/contract/itemConfig';
import type * as contract from '#forms/contract/wrapper';
import type { FormManager } from '#forms/manager/formManager';
import type { Row } from '#forms/manager/liveForm';
import { isInRow } from '#forms/model/modelData';
import { isTabFormValid, type TabAddress, tabOf } from '#forms/tabs/tabValidity';
import type { Component as ToolkitComponent } from '../../toolkit/base/component';
import { Container, type Item } from '../../toolkit/base/container';
import type { Form } from '../../toolkit/forms/form';
import { Panel } from '../../toolkit/panel/panel';
import { type FormComponent, findItems, itemsIn } from '../items/findItems';
import type { FormPanel } from '../panel/formPanel';
import { TabPanel } from '../tabs/tabPanel';
import './formWrapper.css';
import { bringFieldOnActiveTab, checkItems } from './checkItems';
import { type WrapperUploads, wrapperUploads } from './wrapperUploads';

interface SliderThumbs {
  createSliderThumbs(count: number): unknown;
}

const holdsRows = (item: FormField): item is MultiForm =>
  (item as Partial<MultiForm>).multiFormInd === true;

/** A form can be checked while another one stands in its place. What hides the whole form hides no field of it. */
class WrapperPanel extends Panel {
  override isVisible(): boolean {
    return !this.isDestroyed;
  }
}

export interface LibFormWrapper extends WrapperUploads {}

/** Holds a form's panel, and finds its components for the manager. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the operations below.
export class LibFormWrapper extends Component implements contract.FormWrapper {
  declare config: contract.WrapperConfig['config'];
  declare wrapperPanel: Panel;

  constructor(config: contract.WrapperConfig) {
    super(config);
  }

  /** The styles lay out a form of any width, so it has no least one. */
  override initialize(): void {
    const { boxMinWidth: _, ...settings } = this.config;
    this.wrapperPanel = new WrapperPanel({ ...settings, header: false });
    this.wrapperPanel.parentCt = this;
    this.wrapperPanel.on('destroy', () => this.destroy());
    this.own(() => this.wrapperPanel.destroy());
  }

  /** The shared code hands the panel on, and only this binding looks into it. */
  override getItem(_index: 0): contract.WrapperPanel {
    return this.wrapperPanel as unknown as contract.WrapperPanel;
  }

  getFormView(): Panel {
    return this.wrapperPanel;
  }

  hasChildren(): boolean {
    return this.wrapperPanel.items.length > 0;
  }

  /** A form in a panel of business code has no form panel around it. */
  getFormPanel(): FormPanel | undefined {
    return this.wrapperPanel.items[0] as FormPanel | undefined;
  }

  getForm(): Form | undefined {
    return this.getFormPanel()?.getForm?.();
  }

  appendFormPanel(panel: unknown): void {
    this.place(panel as FormPanel);
  }

  addLazyPanel({ formData }: contract.LazyPanelConfig): void {
    this.place({ ...formData });
  }

  /** Beside tabs, a form that is added stands in from the edge as their content does. */
  handleSubForm({ formData, formConfig }: ProcessedForm): void {
    const panel = this.getFormPanel();
    if (!panel) return;
    const item: Item = { ...formData };
    const added: Item = this.isTabPanelExists()
      ? { xtype: 'panel', layout: 'anchor', cls: 'vq-beside-tabs', items: item }
      : item;
    const isFirst = formConfig?.direction === constants.DIR_TOP;
    panel.insert(isFirst ? this.firstPosition(panel) : panel.items.length, added);
    panel.doLayout();
  }

  /** A window counts before the frame of a widget. */
  getTitleAround(): string | undefined {
    const { wrapperPanel } = this;
    const around = wrapperPanel.findOwner('window') ?? wrapperPanel.findOwner('portlet');
    return (around as Panel | undefined)?.title;
  }

  isTabPanelExists(): boolean {
    return Boolean(this.getFormPanel()?.findBy((item) => item instanceof TabPanel).length);
  }

  /** One that was added beside tabs goes with the panel around it. */
  removeForm(panel: FormField): void {
    const form = panel as FormComponent;
    const isWrapped = form.owner?.xtype === 'panel' && form.owner.items.length === 1;
    (isWrapped ? form.owner : form)?.destroy();
  }

  findField(_selector: 'name', itemId: string, ...row: Row): FormField[] | null {
    const found = this.find(itemId, row);
    return found.length ? found : null;
  }

  findSubForms(): MultiForm[] {
    return (this.drawnItems() as FormField[]).filter(holdsRows);
  }

  getFieldDom(itemId: string): HTMLElement | '' {
    const [field] = this.find(itemId);
    return (field?.isFormField && field.element) || '';
  }

  /** A value without a row belongs to no row's field, even if they share their id. */
  setValues(values: contract.FieldValue[], updatesModel: boolean): void {
    const items = this.drawnItems();
    for (const { id, value, index, multiFormId } of values) {
      const [field] = findItems(items, { itemId: id, index, multiFormId });
      const isMeant = field && isInRow(field) === isInRow({ index, multiFormId });
      if (isMeant && (!isObject(value) || holdsRows(field))) {
        field.setValue?.(value ?? '', updatesModel);
      }
    }
  }

  doFormValidation(): boolean {
    return validateForm(this.config.fm, checkItems);
  }

  validateTabForm(tab: TabAddress, manager: FormManager): boolean {
    return isTabFormValid(manager, tab);
  }

  bringFieldOnActiveTab(tab?: ToolkitComponent): void {
    bringFieldOnActiveTab(tab);
  }

  setActiveTab(tabPanelId: string | null, formId: string, ...row: Row): void {
    const tabs = this.findTabs(tabPanelId, row);
    if (tabs && tabOf(tabs, formId)) tabs.activateTab(formId);
  }

  setEnabledTabs(tabPanelId: string, formIds: string[], isEnabled: boolean, ...row: Row): void {
    const tabs = this.findTabs(tabPanelId, row);
    for (const formId of isArray(formIds) ? formIds : []) tabs?.enableTab(formId, isEnabled);
  }

  addTab(tabPanelId: string, tab: { formId: string }, ...row: Row): void {
    this.findTabs(tabPanelId, row)?.addTabItem(tab);
  }

  removeTab(tabPanelId: string, formId: string, ...row: Row): void {
    this.findTabs(tabPanelId, row)?.removeTabItem(formId);
  }

  /** Opens or closes field sets. */
  setAreaExpanded(itemIds: string[], isExpanded: boolean, ...row: Row): void {
    for (const itemId of itemIds) {
      const [area] = this.find(itemId, row);
      if (!(area instanceof Panel)) continue;
      if (isExpanded === true) area.expand();
      else area.collapse();
    }
  }

  createSliderThumbs(slider: FormField & Partial<SliderThumbs>, count: number): unknown {
    return slider.createSliderThumbs?.(count);
  }

  /** Repeated rows go back to their start as a whole. */
  reset(): void {
    this.config.fm.resetUploadPanel();
    for (const item of this.drawnItems()) {
      const isReset = item.xtype === 'wux-fileuploadpanel';
      if (!isReset && !item.isDestroyed && isEmpty(item.multiFormId)) item.reset?.();
    }
  }

  doFormLayout(component?: ToolkitComponent): void {
    const changed = component ?? this.wrapperPanel;
    (changed.owner ?? changed).doLayout();
  }

  /** The form is there once all of it has been drawn, and whoever draws it is through with that. */
  private place(panel: Item): void {
    const { wrapperPanel, config } = this;
    const finish = () => queueMicrotask(() => config.fm.finishRender());
    wrapperPanel.add(panel)?.on('afterlayout', finish, undefined, { single: true });
    wrapperPanel.doLayout();
  }

  /** The form's logo stays on top. It stands in a panel, as does a form that was added beside tabs. */
  private firstPosition({ items: [first] }: Container): number {
    if (first?.xtype !== 'panel' || !(first instanceof Container)) return 0;
    return (first.items[0] as { defaultPath?: string } | undefined)?.defaultPath === ' ' ? 0 : 1;
  }

  private drawnItems(): FormComponent[] {
    return itemsIn(this.wrapperPanel, this.config.fm);
  }

  private findTabs(itemId: string | null, row: Row): TabPanel | undefined {
    const [found] = itemId ? this.find(itemId, row) : [];
    return found instanceof TabPanel ? found : undefined;
  }

  private find(itemId: string, [index, multiFormId]: Row = []): FormComponent[] {
    return findItems(this.drawnItems(), { itemId, index, multiFormId });
  }
}

Object.assign(LibFormWrapper.prototype, wrapperUploads);
publish('varnel.lib.LibFormWrapper', LibFormWrapper);
VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, LibFormWrapper);
