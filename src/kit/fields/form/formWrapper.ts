import { Component } from '#core/components/component';
import type { Owner } from '#core/components/lifetime';
import { isEmpty } from '#core/values/kinds';
import { drawnInForm, isTabPanel } from '#forms/checks/formWalk';
import { validateForm, validateTabItems } from '#forms/checks/validateItems';
import type { FormField, MultiForm } from '#forms/contract/field';
import type { ItemConfig, ProcessedForm } from '#forms/contract/itemConfig';
import type * as contract from '#forms/contract/wrapper';
import type { FormManager } from '#forms/manager/formManager';
import type { Row } from '#forms/manager/liveForm';
import { resetItems } from '#forms/manager/operations/resetItems';
import {
  type Found,
  holdsRows,
  type WrapperRequests,
  wrapperRequests,
} from '#forms/manager/wrapperRequests';
import { isInRow } from '#forms/model/modelData';
import { rowOf } from '#forms/rows/fieldAddress';
import { isTabFormValid, type TabAddress } from '#forms/tabs/tabValidity';
import { element } from '../../document/element';
import { endWith } from '../../document/endWith';
import '../../document/formsOnScreen';
import { steadyTaps } from '../../document/gestures/steadyTaps';
import { $ } from '../../document/jquery';
import { followFailedCheck, noticeIn } from '../../document/noticeIn';
import { FailedLoad } from '../../widgets/failedLoad';
import { DrawnItems } from './drawnItems';
import type { FormPanel } from './formPanel';
import { type WrapperUploads, wrapperUploads } from './wrapperUploads';

export interface LibFormWrapper extends WrapperRequests, WrapperUploads {}

/** Holds a form's panel, and finds its components for the manager. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the requests below.
export class LibFormWrapper extends Component implements contract.FormWrapper {
  declare config: contract.WrapperConfig['config'];
  declare wrapperPanel: HTMLElement;
  /** The form's element, once it is drawn. */
  declare formPanel?: HTMLElement;
  declare private drawn?: DrawnItems;
  /** Holds the result of the last check. */
  declare status: boolean;
  declare lastFocussedField?: contract.FocusedField;

  constructor(config: contract.WrapperConfig) {
    super(config);
  }

  override initialize(): void {
    this.wrapperPanel = element('div', { class: 'form-wrapper' });
    // Enter in a field would reload the app. The event does not bubble out of a nested form.
    this.wrapperPanel.addEventListener('submit', (event) => event.preventDefault(), true);
    steadyTaps(this.wrapperPanel);
    this.status = true;
    this.addItem(this.wrapperPanel);
    endWith(this, this.wrapperPanel);
    this.own(() => this.config.listeners.destroy());
  }

  override getItem(_index: 0): HTMLElement {
    return this.wrapperPanel;
  }

  createFailedLoad(loadAgain: () => void, isAbove?: boolean): FailedLoad {
    const notice = noticeIn(() => this.wrapperPanel, isAbove);
    return new FailedLoad(this, notice, loadAgain);
  }

  hasChildren(): boolean {
    return this.formPanel !== undefined;
  }

  appendFormPanel(panel: unknown): void {
    const { fm } = this.config;
    this.formPanel = panel as HTMLElement;
    this.drawn = new DrawnItems(this.formPanel, fm);
    this.wrapperPanel.append(this.formPanel);
    fm.on('initialized', () => this.formPanelSuccess());
    fm.finishRender();
  }

  /** The form is drawn, its model has started, and its handlers have been called. */
  formPanelSuccess(): void {
    document.dispatchEvent(new Event('formPanelRender'));
  }

  getForm(): HTMLElement[] {
    return this.formPanel ? [this.formPanel] : [];
  }

  getFormWrapperObject(): HTMLElement {
    return this.wrapperPanel;
  }

  handleSubForm({ formData, formConfig }: ProcessedForm): void {
    formData.insertDirection = formConfig?.direction;
    (this.formPanel?.parentCt as FormPanel | undefined)?.pushForm(formData);
  }

  removeForm(panel: FormField): void {
    $(panel.getComponentDOM?.() as HTMLElement).remove();
  }

  findField(_selector: 'name', itemId: string, ...row: Row): FormField[] | null {
    const found = this.find(itemId, row);
    return found ? [found] : null;
  }

  findSubForms(): MultiForm[] {
    return this.drawnItems().filter(holdsRows);
  }

  findOutsideRows(itemId: string): Found | undefined {
    return this.drawn?.findOutsideRows(itemId);
  }

  find(itemId: string, [index, multiFormId]: Row = []): Found | undefined {
    const row = { index, multiFormId };
    if (!isInRow(row)) {
      return isEmpty(index) ? this.drawn?.find(itemId) : this.drawn?.findAt(itemId, Number(index));
    }
    const rows: FormField | undefined = this.drawn?.find(row.multiFormId);
    return rows && holdsRows(rows) ? rows.findField(row.index, itemId) : undefined;
  }

  doFormValidation(): boolean {
    return this.noteStatus(validateForm(this.config.fm));
  }

  /** Checks the form of one tab, with the handlers that it has of its own. */
  validateTabForm(tab: TabAddress, form: FormManager, ...row: Row): boolean {
    return this.noteStatus(isTabFormValid(form, tab, ...row));
  }

  validateTabFormItems(items: ItemConfig[], ...row: Row): boolean {
    this.status = validateTabItems(items, (itemId) => this.find(itemId, row));
    return this.status;
  }

  tabPanelExists(form: FormManager): boolean {
    return [...drawnInForm(form)].some(({ field }) => isTabPanel(field));
  }

  reset(): void {
    resetItems(this.config.fm, this.drawnItems());
  }

  /** A handler may close the form while the wrapper is at work, which must then be able to finish. */
  protected override forgetMembers(): void {}

  protected noteStatus(isValid: boolean): boolean {
    this.status = isValid;
    if (!isValid) followFailedCheck(this.wrapperPanel);
    return isValid;
  }

  private drawnItems(): (FormField & Partial<Owner>)[] {
    return this.drawn?.list() ?? [];
  }
}

/** Unlike on the phone, a row that the caller names is the only one in which a field set moves. */
function setAreaExpanded(
  this: LibFormWrapper,
  itemIds: string[] | undefined,
  isExpanded: boolean,
  ...[index, multiFormId]: Row
): void {
  for (const itemId of itemIds ?? []) {
    const area = this.find(itemId, rowOf({ index, multiFormId }));
    area?.[isExpanded === true ? 'expandFieldSet' : 'collapseFieldSet']?.();
  }
}

Object.assign(LibFormWrapper.prototype, wrapperRequests, wrapperUploads, { setAreaExpanded });
