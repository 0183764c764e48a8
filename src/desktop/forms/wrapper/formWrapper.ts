import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { isArray, isEmpty, isObject } from '#core/values/kinds';
import { validateForm } from '#forms/checks/validateItems';
import type { FormField, MultiForm } from '#forms/contract/field';
import type { ProcessedForm } from '#forms/contract/itemConfig';
import type * as contract from '#forms/contract/wrapper';
import { formConstants } from '#forms/formConstants';
import type { FormManager } from '#forms/manager/formManager';
import type { Row } from '#forms/manager/liveForm';
import { resetItems } from '#forms/manager/operations/resetItems';
import { isInRow } from '#forms/model/modelData';
import { isTabFormValid, type TabAddress, tabOf } from '#forms/tabs/tabValidity';
import '#kit/leaving/answers';
import '#kit/document/tabStops/changedStops';
import { followFailedCheck, noticeIn } from '#kit/document/notices/noticeIn';
import { FailedLoad, type ShowNotice } from '#kit/widgets/failedLoad';
import type { Component as ToolkitComponent } from '../../toolkit/base/component';
import { Container, type Item } from '../../toolkit/base/container';
import type { Form } from '../../toolkit/forms/form';
import { Panel } from '../../toolkit/panel/panel';
import { noticeInPanel } from '../../widgets/noticeInPanel';
import { type FormComponent, findItems, itemsIn } from '../items/findItems';
import type { ManagedFormPanel } from '../panel/managedFormPanel';
import { TabPanel } from '../tabs/tabPanel';
import './formWrapper.css';
import { bringFieldOnActiveTab, checkItems } from './checkItems';
import { type WrapperUploads, wrapperUploads } from './wrapperUploads';

interface SliderThumbs {
  createSliderThumbs(count: number): unknown;
}

const holdsRows = (item: FormField): item is MultiForm =>
  (item as Partial<MultiForm>).multiFormInd === true;

/** A form that the device knows is there within this many milliseconds, and needs no mask. */
const maskDelay = 300;

/** The panel of a form. A form can be checked while another one hides it, so its fields still count as visible. */
class WrapperPanel extends Panel {
  override isVisible(): boolean {
    return !this.isDestroyed;
  }
}

export interface DesktopFormWrapper extends WrapperUploads {}

/** Holds the panel of a form, and finds its components for the manager. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the operations below.
export class DesktopFormWrapper extends Component implements contract.FormWrapper {
  declare config: contract.WrapperConfig['config'];
  declare wrapperPanel: Panel;
  declare private isAwaited: boolean;

  constructor(config: contract.WrapperConfig) {
    super(config);
  }

  /** The styles fit a form of any width, so it needs no least width. */
  override initialize(): void {
    const { boxMinWidth: _, ...settings } = this.config;
    this.wrapperPanel = new WrapperPanel({ ...settings, header: false });
    this.wrapperPanel.parentCt = this;
    this.wrapperPanel.on('destroy', () => this.destroy());
    this.own(() => this.wrapperPanel.destroy());
    this.isAwaited = Boolean(this.config.fm.formId);
    this.wrapperPanel.later(maskDelay, () => {
      if (this.isAwaited) this.wrapperPanel.mask(frameworkText('LOADING_MSG'), 'vq-form-awaited');
    });
  }

  /** The shared code passes the panel on, and only this binding uses its members. */
  override getItem(_index: 0): contract.WrapperPanel {
    return this.wrapperPanel as unknown as contract.WrapperPanel;
  }

  getFormView(): Panel {
    return this.wrapperPanel;
  }

  createFailedLoad(loadAgain: () => void, isAbove?: boolean): FailedLoad {
    const { wrapperPanel } = this;
    const show: ShowNotice = (...notice) => {
      this.endWait();
      const place = this.hasChildren()
        ? noticeIn(() => wrapperPanel.contentElement, isAbove)
        : noticeInPanel(wrapperPanel);
      place(...notice);
    };
    return new FailedLoad(this, show, loadAgain);
  }

  hasChildren(): boolean {
    return this.wrapperPanel.items.length > 0;
  }

  getFormElement(): HTMLElement | undefined {
    return this.wrapperPanel.items[0]?.element;
  }

  /** Returns the panel of the whole form. In a panel of business code there is none. */
  getFormPanel(): ManagedFormPanel | undefined {
    return this.wrapperPanel.items[0] as ManagedFormPanel | undefined;
  }

  getForm(): Form | undefined {
    return this.getFormPanel()?.getForm?.();
  }

  appendFormPanel(panel: unknown): void {
    this.addPanel(panel as ManagedFormPanel);
  }

  addLazyPanel({ formData }: contract.LazyPanelConfig): void {
    this.addPanel({ ...formData });
  }

  /** Adds a form. Beside tabs, it is aligned with their content. */
  handleSubForm({ formData, formConfig }: ProcessedForm): void {
    const panel = this.getFormPanel();
    if (!panel) return;
    const item: Item = { ...formData };
    const added: Item = this.isTabPanelExists()
      ? { xtype: 'panel', layout: 'anchor', cls: 'vq-beside-tabs', items: item }
      : item;
    const isFirst = formConfig?.direction === formConstants.DIR_TOP;
    panel.insert(isFirst ? this.firstPosition(panel) : panel.items.length, added);
    panel.doLayout();
  }

  /** Returns the title of the window or, without one, of the widget's frame. */
  getTitleAround(): string | undefined {
    const { wrapperPanel } = this;
    const around = wrapperPanel.findOwner('window') ?? wrapperPanel.findOwner('portlet');
    return (around as Panel | undefined)?.title;
  }

  isTabPanelExists(): boolean {
    return Boolean(this.getFormPanel()?.findBy((item) => item instanceof TabPanel).length);
  }

  /** Removes an added form. One that stands beside tabs has a panel around it, which goes, too. */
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

  /** Sets values. One without a row never belongs to the field of a row, even if both have the same id. */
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
    const isValid = validateForm(this.config.fm, checkItems);
    if (!isValid) followFailedCheck(this.wrapperPanel.contentElement);
    return isValid;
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

  /** The fields of repeated rows are among the items here, and are left to their rows. */
  reset(): void {
    const items = this.drawnItems().filter(({ multiFormId }) => isEmpty(multiFormId));
    resetItems(this.config.fm, items);
  }

  doFormLayout(component?: ToolkitComponent): void {
    const changed = component ?? this.wrapperPanel;
    (changed.owner ?? changed).doLayout();
  }

  /** Runs when the form is there, or could not be loaded. */
  private endWait(): void {
    this.isAwaited = false;
    this.wrapperPanel.unmask();
  }

  /** Adds the form when all of it has been drawn, and the code that draws it has finished. */
  private addPanel(panel: Item): void {
    const { wrapperPanel, config } = this;
    this.endWait();
    const finish = () => queueMicrotask(() => config.fm.finishRender());
    wrapperPanel.add(panel)?.on('afterlayout', finish, undefined, { single: true });
    wrapperPanel.doLayout();
  }

  /**
   * Returns the first position for an added form, which is below the logo. The logo is in a panel, as is a form that
   * was added beside tabs.
   */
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

Object.assign(DesktopFormWrapper.prototype, wrapperUploads);
publish('varnel.lib.LibFormWrapper', DesktopFormWrapper);
VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, DesktopFormWrapper);
