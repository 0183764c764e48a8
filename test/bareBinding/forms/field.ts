import { isEmpty } from '#core/values/kinds';
import type { OptionRow } from '#forms/contract/definition';
import type { FormField } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';

/** Draws every type of item as one input with a line for its message. */
export class Field implements FormField {
  readonly isFormField = true;
  readonly itemId: string;
  readonly itemType?: string;
  readonly xtype?: string;
  readonly formId: string;
  readonly bundleKey?: string;
  addData?: OptionRow[];
  allowBlank: boolean;
  ErrMsgDetail?: string;
  private readonly input = document.createElement('input');
  private readonly message = document.createElement('output');
  private readonly initialValue: unknown;

  constructor(
    private readonly cell: HTMLElement,
    private readonly item: ItemConfig,
  ) {
    const { input } = this;
    this.itemId = item.itemId ?? '';
    this.itemType = item.itemType;
    this.xtype = item.xtype;
    this.formId = item.formId;
    this.bundleKey = item.bundleKey;
    this.addData = item.addData;
    this.allowBlank = item.requiredInd !== 'Y';
    this.initialValue = this.storedValue() ?? item.value ?? '';

    input.type = item.itemType === 'BUTTON' ? 'button' : 'text';
    input.readOnly = item.mode === 'view';
    input.disabled = item.disabled === true;
    input.addEventListener('change', () => this.setValue(input.value, true));
    input.addEventListener('click', () => item.manager.handlerEvent(VFEC.CLICK, this.itemId));
    cell.append(input, this.message);
    this.setFieldValue(this.initialValue);
  }

  private storedValue(): unknown {
    const { model, index, multiFormId } = this.item;
    return model.getValue(this.itemId, index, multiFormId);
  }

  setValue(value: unknown, updatesModel = false): void {
    const { model, index, multiFormId } = this.item;
    this.setFieldValue(value);
    if (updatesModel) model.updateValue(this.itemId, value, false, index, multiFormId);
  }

  setFieldValue(value: unknown): void {
    this.input.value = String(value ?? '');
    this.item.screenView.updateScreenViewData(this.formId, this.itemId, this.getScreenViewData());
  }

  getScreenViewData(): string {
    return this.input.value;
  }

  reset(): void {
    this.setValue(this.initialValue, true);
    this.clearInvalid();
  }

  validate(): boolean {
    const isValid = this.allowBlank || !isEmpty(this.storedValue());
    if (isValid) this.clearInvalid();
    else this.markInvalid('Mandatory');
    return isValid;
  }

  markInvalid(message = this.ErrMsgDetail): void {
    this.ErrMsgDetail = message;
    this.message.value = message ?? '';
  }

  clearInvalid(): void {
    this.message.value = '';
  }

  updateComboRawStore(keys: unknown[], values: unknown[]): void {
    this.addData = keys.map((key, at) => ({ rawKey: String(key), rawValue: String(values[at]) }));
  }

  show(): void {
    this.cell.hidden = false;
  }

  hide(): void {
    this.cell.hidden = true;
  }

  isVisible(): boolean {
    return !this.cell.closest('[hidden]');
  }

  enable(): void {
    this.input.disabled = false;
  }

  disable(): void {
    this.input.disabled = true;
  }

  isDisabled(): boolean {
    return this.input.disabled;
  }

  setReadOnly(isReadOnly: boolean): void {
    this.input.readOnly = isReadOnly;
  }

  focus(): void {
    this.input.focus();
  }
}
