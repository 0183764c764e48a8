import { isEmpty } from '#core/values/kinds';
import { drawnInForm, isTabPanel } from '#forms/checks/formWalk';
import type { FormField } from '#forms/contract/field';
import type { ProcessedForm } from '#forms/contract/itemConfig';
import type { FormManager } from '#forms/manager/formManager';
import type { Row } from '#forms/manager/liveForm';
import type { Found } from '#forms/manager/wrapperRequests';
import { rowOf } from '#forms/rows/fieldAddress';
import { PageFormWrapper } from '../../document/forms/pageFormWrapper';
import { $ } from '../../document/jquery';
import { DrawnItems } from './drawnItems';
import type { FormPanel } from './formPanel';
import { type WrapperUploads, wrapperUploads } from './wrapperUploads';

export interface LibFormWrapper extends WrapperUploads {}

/** Holds the form of a binding that draws the shared fields. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the operations on uploads below.
export class LibFormWrapper extends PageFormWrapper {
  /** The form's element, once it is drawn. */
  formPanel?: HTMLElement;
  private drawn?: DrawnItems;

  protected override get wrapperClass(): string {
    return 'form-wrapper';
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

  handleSubForm({ formData, formConfig }: ProcessedForm): void {
    formData.insertDirection = formConfig?.direction;
    (this.formPanel?.parentCt as FormPanel | undefined)?.pushForm(formData);
  }

  removeForm(panel: FormField): void {
    $(panel.getComponentDOM?.() as HTMLElement).remove();
  }

  findOutsideRows(itemId: string): Found | undefined {
    return this.drawn?.findOutsideRows(itemId);
  }

  protected override findAnywhere(itemId: string, index?: Row[0]): Found | undefined {
    return isEmpty(index) ? this.drawn?.find(itemId) : this.drawn?.findAt(itemId, Number(index));
  }

  protected override drawnItems(): FormField[] {
    return this.drawn?.list() ?? [];
  }

  tabPanelExists(form: FormManager): boolean {
    return [...drawnInForm(form)].some(({ field }) => isTabPanel(field));
  }

  /** A handler may close the form while the wrapper is at work, which must then be able to finish. */
  protected override forgetMembers(): void {}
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

Object.assign(LibFormWrapper.prototype, wrapperUploads, { setAreaExpanded });
