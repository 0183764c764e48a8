import { Component } from '#core/components/component';
import { validateForm, validateTabItems } from '#forms/checks/validateItems';
import type { FormField, MultiForm } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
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
import { FailedLoad } from '../../widgets/failedLoad';
import { element } from '../element';
import { endWith } from '../elements/endWith';
import '../../leaving/answers';
import '../tabStops/changedStops';
import { steadyTaps } from '../gestures/steadyTaps';
import { followFailedCheck, noticeIn } from '../notices/noticeIn';
import { showFirstFault } from './showFirstFault';

export interface PageFormWrapper extends WrapperRequests {}

/** Holds a form's panel in an element of the page, and finds its components for the manager. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the requests below.
export abstract class PageFormWrapper extends Component implements contract.FormWrapper {
  declare config: contract.WrapperConfig['config'];
  declare wrapperPanel: HTMLElement;
  /** Holds the result of the last check. */
  declare status: boolean;
  lastFocussedField?: contract.FocusedField;

  constructor(config: contract.WrapperConfig) {
    super(config);
  }

  protected abstract get wrapperClass(): string;

  override initialize(): void {
    this.wrapperPanel = element('div', { class: this.wrapperClass });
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

  getFormWrapperObject(): HTMLElement {
    return this.wrapperPanel;
  }

  createFailedLoad(loadAgain: () => void, isAbove?: boolean): FailedLoad {
    const notice = noticeIn(() => this.wrapperPanel, isAbove);
    return new FailedLoad(this, notice, loadAgain);
  }

  abstract appendFormPanel(panel: unknown): void;

  /** Returns the form's element in a list, which is empty until the form is drawn. */
  abstract getForm(): HTMLElement[];

  hasChildren(): boolean {
    return this.getForm().length > 0;
  }

  getFormElement(): HTMLElement | undefined {
    return this.getForm()[0];
  }

  /** Returns the components outside the repeated rows. */
  protected abstract drawnItems(): FormField[];

  /** Also searches the repeated rows. With an index, it counts all components with this id. */
  protected abstract findAnywhere(itemId: string, index?: Row[0]): Found | undefined;

  abstract findOutsideRows(itemId: string): Found | undefined;

  find(itemId: string, [index, multiFormId]: Row = []): Found | undefined {
    const row = { index, multiFormId };
    if (!isInRow(row)) return this.findAnywhere(itemId, index);
    const rows = this.findAnywhere(row.multiFormId);
    return rows && holdsRows(rows) ? rows.findField(row.index, itemId) : undefined;
  }

  findField(_selector: string, itemId = '', ...row: Row): FormField[] | null {
    const found = this.find(itemId, row);
    return found ? [found] : null;
  }

  findSubForms(): MultiForm[] {
    return this.drawnItems().filter(holdsRows);
  }

  doFormValidation(): boolean {
    return this.noteResult(validateForm(this.config.fm));
  }

  /** Checks the form of one tab, with the handlers that it has of its own. */
  validateTabForm(tab: TabAddress, manager: FormManager, ...row: Row): boolean {
    return this.noteResult(isTabFormValid(manager, tab, ...row));
  }

  validateTabFormItems(items: ItemConfig[], ...row: Row): boolean {
    this.status = validateTabItems(items, (itemId) => this.find(itemId, row));
    return this.status;
  }

  reset(): void {
    resetItems(this.config.fm, this.drawnItems());
  }

  watchFocus(): () => boolean {
    const { wrapperPanel } = this;
    const { activeElement: before } = document;
    return () => {
      const { activeElement: focused } = document;
      return focused !== before && wrapperPanel.contains(focused);
    };
  }

  /** The user can't send a form that lacks a part, and reads that in its notice. */
  showFirstFault(): void {
    const { lacksData, awaitsForm } = this.config.fm;
    if (!lacksData && !awaitsForm) showFirstFault(this.wrapperPanel);
  }

  /** Keeps the result of a check. After a failed one, the user is led to what is wrong. */
  protected noteResult(isValid: boolean): boolean {
    this.status = isValid;
    if (!isValid) followFailedCheck(this.wrapperPanel);
    return isValid;
  }
}

Object.assign(PageFormWrapper.prototype, wrapperRequests);
