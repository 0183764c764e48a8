import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { drawnItems, type FindField, type DrawnItem as WalkedItem } from '#forms/checks/formWalk';
import { passes, validateForm } from '#forms/checks/validateItems';
import type { FormField } from '#forms/contract/field';
import type { ItemConfig, ProcessedForm } from '#forms/contract/itemConfig';
import type { UploadPanel } from '#forms/contract/panels';
import type { Row } from '#forms/manager/liveForm';
import { type Found, holdsRows } from '#forms/manager/wrapperRequests';
import { checkUploadPanels } from '#forms/uploads/uploadPanels';
import { endWith } from '#kit/document/elements/endWith';
import { PageFormWrapper } from '#kit/document/forms/pageFormWrapper';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { controlAt } from '#kit/document/markup/controls';
import type { FormElements } from '../../fields/base/formElements';
import { type DrawnItem, type ItemIndex, itemIndexOf } from '../itemIndex';
import type { FormPanel } from '../panel/formPanel';
import type { PlacedField } from '../placedItem';

const uploadPanelsIn = (cells?: ArrayLike<Element> | null) =>
  Array.from(cells ?? [], ({ parentCt }) => parentCt as unknown as UploadPanel);

/** Scripts override the checks of fields, and get the events of all fields from one listener. */
export class FormWrapper extends PageFormWrapper {
  declare private itemIndex: ItemIndex;
  private panel?: FormPanel;

  protected override get wrapperClass(): string {
    return 'vq-form-wrapper';
  }

  /** Business code knows the result of the last check by this name. */
  get validFlag(): boolean {
    return this.status;
  }

  set validFlag(isValid: boolean) {
    this.status = isValid;
  }

  override initialize(): void {
    super.initialize();
    const { wrapperPanel, config } = this;
    this.itemIndex = itemIndexOf(config.fm);
    listen(this, wrapperPanel, 'focusin focusout change', ({ type, target }) =>
      this.note(type, target),
    );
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

  handleSubForm({ formData, formConfig }: ProcessedForm): void {
    this.panel?.pushForm(formData, formConfig?.direction);
  }

  /** Removing the cell also destroys the panel. */
  removeForm(panel: FormField): void {
    $((panel as DrawnItem).parentContainer ?? []).remove();
  }

  /** The manager gives the id as the second argument, and other callers as the first. */
  override findField(name: string, value?: string, ...row: Row): FormField[] | null {
    return super.findField('name', value || name, ...row);
  }

  override doFormValidation(): boolean {
    return this.noteResult(validateForm(this.config.fm, (items) => this.checkItems(items)));
  }

  /** Checks and marks one field. Returns false for a wrong one, and otherwise nothing. */
  childValidation(itemId: string, index?: number, rows?: FormField): false | undefined {
    const field = this.finderIn(index, rows)(itemId);
    if (!field || passes({ item: field as ItemConfig, field })) return undefined;
    this.status = false;
    return false;
  }

  /** Checks and marks the fields of a container. */
  containerValidation(item: ItemConfig, index?: number, rows?: FormField): void {
    if (!this.checkItems(drawnItems([item], this.finderIn(index, rows)))) this.status = false;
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

  validateUploadPanel(cells?: ArrayLike<Element> | null): boolean {
    return checkUploadPanels(uploadPanelsIn(cells));
  }

  getUploadPanelQueuedState(cells?: ArrayLike<Element> | null): unknown[] {
    return uploadPanelsIn(cells).flatMap((panel) => Array.from(panel.uploadReady()));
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

  protected override findAnywhere(itemId: string): Found | undefined {
    return this.itemIndex.find(itemId);
  }

  protected override drawnItems(): FormField[] {
    return this.itemIndex.items();
  }
}

publish('vq.lib.FormWrapper', FormWrapper);
VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, FormWrapper);
