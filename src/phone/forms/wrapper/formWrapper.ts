import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { drawnItems, type FindField, type DrawnItem as WalkedItem } from '#forms/checks/formWalk';
import { passes, validateForm, validateTabItems } from '#forms/checks/validateItems';
import type { FormField, MultiForm } from '#forms/contract/field';
import type { ItemConfig, ProcessedForm } from '#forms/contract/itemConfig';
import type { UploadPanel } from '#forms/contract/panels';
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
import { isTabFormValid, type TabAddress } from '#forms/tabs/tabValidity';
import { checkUploadPanels } from '#forms/uploads/uploadPanels';
import { endWith } from '#kit/document/endWith';
import '#kit/document/formsOnScreen';
import { steadyTaps } from '#kit/document/gestures/steadyTaps';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { controlAt } from '#kit/document/markup/controls';
import { followFailedCheck, noticeIn } from '#kit/document/noticeIn';
import { FailedLoad } from '#kit/widgets/failedLoad';
import type { FormElements } from '../../fields/base/formElements';
import { type DrawnItem, type ItemIndex, itemIndexOf } from '../itemIndex';
import type { FormPanel } from '../panel/formPanel';
import type { PlacedField } from '../placedItem';

const uploadPanelsIn = (cells?: ArrayLike<Element> | null) =>
  Array.from(cells ?? [], ({ parentCt }) => parentCt as unknown as UploadPanel);

export interface FormWrapper extends WrapperRequests {}

/** Holds a form's panel, and finds its components for the manager. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the requests below.
export class FormWrapper extends Component implements contract.FormWrapper {
  declare config: contract.WrapperConfig['config'];
  declare wrapperPanel: HTMLElement;
  /** The result of the last validation. */
  declare validFlag: boolean;
  declare private itemIndex: ItemIndex;
  declare private panel?: FormPanel;
  declare lastFocussedField?: contract.FocusedField;

  constructor(config: contract.WrapperConfig) {
    super(config);
  }

  override initialize(): void {
    const { fm, listeners } = this.config;
    const element = document.createElement('div');
    element.className = 'vq-form-wrapper';
    // Enter in a field would reload the app. The event does not bubble out of a nested form.
    element.addEventListener('submit', (event) => event.preventDefault(), true);
    steadyTaps(element);
    listen(this, element, 'focusin focusout change', ({ type, target }) => this.note(type, target));
    this.wrapperPanel = element;
    this.itemIndex = itemIndexOf(fm);
    this.validFlag = true;
    this.addItem(element);
    endWith(this, element);
    this.own(() => listeners.destroy());
  }

  override getItem(_index: 0): HTMLElement {
    return this.wrapperPanel;
  }

  createFailedLoad(loadAgain: () => void, isAbove?: boolean): FailedLoad {
    const notice = noticeIn(() => this.wrapperPanel, isAbove);
    return new FailedLoad(this, notice, loadAgain);
  }

  hasChildren(): boolean {
    return this.panel !== undefined;
  }

  appendFormPanel(element: unknown): void {
    const formElement = element as HTMLElement;
    this.panel = formElement.parentCt as FormPanel;
    endWith(this.panel, formElement);
    this.wrapperPanel.append(formElement);
    this.config.fm.finishRender();
  }

  getForm(): HTMLElement[] {
    return this.panel ? [this.panel.formContainer] : [];
  }

  getFormWrapperObject(): HTMLElement {
    return this.wrapperPanel;
  }

  handleSubForm({ formData, formConfig }: ProcessedForm): void {
    this.panel?.pushForm(formData, formConfig?.direction);
  }

  /** Removing the cell also destroys the panel. */
  removeForm(panel: FormField): void {
    $((panel as DrawnItem).parentContainer ?? []).remove();
  }

  /** The manager gives the id as the second argument, and other callers as the first. */
  findField(name: string, value?: string, ...row: Row): FormField[] | null {
    const found = this.find(value || name, row);
    return found ? [found] : null;
  }

  findSubForms(): MultiForm[] {
    return (this.itemIndex.items() as FormField[]).filter(holdsRows);
  }

  doFormValidation(): boolean {
    return this.noteResult(validateForm(this.config.fm, (items) => this.checkItems(items)));
  }

  /** Checks and marks one field. Returns false for a wrong one, and otherwise nothing. */
  childValidation(itemId: string, index?: number, rows?: FormField): false | undefined {
    const field = this.finderIn(index, rows)(itemId);
    if (!field || passes({ item: field as ItemConfig, field })) return undefined;
    this.validFlag = false;
    return false;
  }

  /** Checks and marks the fields of a container. */
  containerValidation(item: ItemConfig, index?: number, rows?: FormField): void {
    if (!this.checkItems(drawnItems([item], this.finderIn(index, rows)))) this.validFlag = false;
  }

  /** Checks and marks the fields in all rows of a repeated form. */
  multiFormValidation(item: ItemConfig, index?: number, rows?: FormField): void {
    this.containerValidation(item, index, rows);
  }

  /** Scripts override the check of a field. What cannot be found by its id has no such check. */
  private checkItems(items: Iterable<WalkedItem>): boolean {
    let isValid = true;
    for (const one of items) {
      const { itemId = '', multiFormIndex, multiformId = '' } = one.field as Partial<PlacedField>;
      const rows = isEmpty(multiFormIndex) ? undefined : this.find(multiformId);
      const isFound = !one.isShut && this.finderIn(multiFormIndex, rows)(itemId) === one.field;
      const isRight = isFound
        ? this.childValidation(itemId, multiFormIndex, rows) !== false
        : passes(one);
      if (!isRight) isValid = false;
    }
    return isValid;
  }

  private finderIn(index?: number, rows?: FormField): FindField {
    if (isEmpty(index)) return (itemId) => this.find(itemId);
    return (itemId) =>
      rows && holdsRows(rows) ? rows.findField(Number(index), itemId) : undefined;
  }

  validateTabForm(tab: TabAddress, manager: FormManager, ...row: Row): boolean {
    return this.noteResult(isTabFormValid(manager, tab, ...row));
  }

  validateTabFormItems(items: ItemConfig[], ...row: Row): boolean {
    this.validFlag = validateTabItems(items, (itemId) => this.find(itemId, row));
    return this.validFlag;
  }

  validateUploadPanel(cells?: ArrayLike<Element> | null): boolean {
    return checkUploadPanels(uploadPanelsIn(cells));
  }

  getUploadPanelQueuedState(cells?: ArrayLike<Element> | null): unknown[] {
    return uploadPanelsIn(cells).flatMap((panel) => Array.from(panel.uploadReady()));
  }

  reset(): void {
    resetItems(this.config.fm, this.itemIndex.items());
  }

  private noteResult(isValid: boolean): boolean {
    this.validFlag = isValid;
    if (!isValid) followFailedCheck(this.wrapperPanel);
    return isValid;
  }

  /**
   * One listener serves all fields, and passes on the events of elements that have a field's id.
   */
  private note(event: string, target: Element): void {
    const field = controlAt(target, '[data-item-type]')?.parentCt as
      | Partial<FormElements>
      | undefined;
    // An element that is removed with its field raises an event, too.
    if (!field || field.hasEnded || target.getAttribute('name') !== field.itemId) return;
    if (event === 'focusin') field.noteFocus?.(target);
    else if (event === 'focusout') field.noteBlur?.();
    else field.noteChange?.();
  }

  findOutsideRows(itemId: string): Found | undefined {
    return this.itemIndex.findOwn(itemId);
  }

  find(itemId: string, [index, multiFormId]: Row = []): Found | undefined {
    const row = { index, multiFormId };
    if (!isInRow(row)) return this.itemIndex.find(itemId);
    const rows = this.itemIndex.find(row.multiFormId);
    return rows && holdsRows(rows) ? rows.findField(row.index, itemId) : undefined;
  }
}

Object.assign(FormWrapper.prototype, wrapperRequests);

publish('vq.lib.FormWrapper', FormWrapper);
VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, FormWrapper);
