/*
 * Draws one form item as an input and keeps the input, the model and the screen view in step. A
 * change by the user and a setValue with updatesModel take the same path: show the value, check
 * it, store it. setFieldValue only shows a value and reports its text to the screen view, so it
 * suits values that the model already has. The checks write their message into the output element
 * beside the input.
 */
import { VRB } from '#core/texts/resourceBundle';
import { judge, lengthLimitsOf } from '#forms/checks/judge';
import { judgeText } from '#forms/checks/textChecks';
import type { OptionRow } from '#forms/contract/definition';
import type { FormField } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import type { ValueAddress } from '#forms/model/modelData';
import { raiseFieldEvent, rowOf, storedValue, storeValue } from '#forms/rows/fieldAddress';
import { shownLine } from '#forms/values/texts/shownLine';
import { isTypingOutside } from '#kit/document/forms/typingOutside';

/**
 * Takes the first text that isn't empty. A displayNmKey of 'NAME' is looked up as 'LBL_NAME' and
 * stands for itself if the bundle has nothing.
 */
export const labelOf = ({ plainLbl, bundleKey, displayNmKey = '' }: ItemConfig): string =>
  plainLbl || VRB.getBundleValue(bundleKey, `LBL_${displayNmKey}`) || displayNmKey;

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
  /**
   * Set by the first change and not taken back, not even by a reset. It decides in which form a
   * value is judged.
   */
  private isEntered = false;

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
    // A stored 0, false or empty text wins over the configured value, as only null and undefined
    // fall through. The result is kept for reset, whatever the model holds later.
    this.initialValue = this.storedValue() ?? item.value ?? '';

    input.name = this.itemId;
    input.type = item.itemType === 'BUTTON' ? 'button' : 'text';
    input.readOnly = item.mode === 'view';
    input.disabled = item.disabled === true;
    input.addEventListener('change', () => {
      // Must come before setValue, because the check inside it already reads this flag.
      this.isEntered = true;
      this.setValue(input.value, true);
    });
    input.addEventListener('click', () => this.raise(VFEC.CLICK));
    cell.append(input, this.message);
    // Shows the first value without checking or storing it, so a new form has no messages and a
    // configured default doesn't reach the model here.
    this.setFieldValue(this.initialValue);
  }

  /**
   * Read from the item at each use. Rows writes a new `index` into the same config when a row
   * before it goes, and a kept address would then point to the wrong row.
   */
  private get address(): ValueAddress {
    const { index, multiFormId } = this.item;
    return { itemId: this.itemId, index, multiFormId };
  }

  private storedValue(): unknown {
    return storedValue(this.item.model.md, this.address);
  }

  private raise(event: string, ...values: unknown[]): unknown {
    return raiseFieldEvent(this.item.manager, event, this.address, ...values);
  }

  setValue(value: unknown, updatesModel = false): void {
    if (this.isAheadOfLoad()) return;
    this.setFieldValue(value);
    if (!updatesModel) return;
    // The result isn't used: a wrong value gets its message and is stored all the same.
    this.check(value);
    storeValue(this.item.model, this.address, value);
  }

  /** What the user has entered since the data was requested stays, and so does what is being typed. */
  private isAheadOfLoad(): boolean {
    // Without arrived data nothing is held back.
    const { arrived } = this.item.model;
    if (!arrived) return false;
    return arrived.isEntered(this.address) || document.activeElement === this.input;
  }

  setFieldValue(value: unknown): void {
    // Null and undefined are shown as empty text, while 0 and false stay visible.
    this.input.value = String(value ?? '');
    const { screenView, formId, itemId } = this.item;
    // Read back from the input, since the browser can alter a text on assignment, for example by
    // removing line breaks.
    const shown = this.getScreenViewData();
    screenView.updateScreenViewData(formId, itemId, shown, ...rowOf(this.address));
  }

  getScreenViewData(): string {
    return this.input.value;
  }

  reset(): void {
    this.setValue(this.initialValue, true);
    // Has to come last, as setValue also checks the value and can leave a message at a required
    // field that is empty again.
    this.clearInvalid();
  }

  validate(): boolean {
    // Judges what the model holds, which can differ from the text in the input.
    return this.check(this.storedValue());
  }

  private check(value: unknown): boolean {
    const { item } = this;
    // Until the user has changed the field, its value is judged in the form that shownLine gives
    // it, and afterwards as it is.
    const judged = this.isEntered ? value : shownLine(value, item.vType);
    const { isValid, message } = (item.itemType === 'TEXT' ? judgeText : judge)(judged, {
      ...lengthLimitsOf(item),
      elemLabel: labelOf(item),
      itemType: item.itemType,
      dataType: item.vType,
      allowBlank: this.allowBlank,
      handleValidateEvent: (text) => this.raise(VFEC.VALIDATE, text),
    });
    if (isValid) this.clearInvalid();
    else this.markInvalid(message);
    return isValid;
  }

  /**
   * Called without a message, it shows the last one again, because clearInvalid empties only the
   * line and keeps ErrMsgDetail.
   */
  markInvalid(message = this.ErrMsgDetail): void {
    this.ErrMsgDetail = message;
    this.message.value = message ?? '';
  }

  clearInvalid(): void {
    this.message.value = '';
  }

  updateComboRawStore(keys: unknown[], values: unknown[]): void {
    // Keys and values belong together by position: ['1', '2'] with ['A', 'B'] makes '1' stand for
    // 'A'. The input is not drawn again.
    this.addData = keys.map((key, at) => ({ rawKey: String(key), rawValue: String(values[at]) }));
  }

  show(): void {
    this.cell.hidden = false;
  }

  hide(): void {
    this.cell.hidden = true;
  }

  isVisible(): boolean {
    // The search starts at the cell itself and goes up, so a field in a hidden group or row counts
    // as hidden.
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
    const { isOpening, wrapperPanel } = this.item.manager;
    // While the form is still opening, it must not take the focus from a user who is typing
    // elsewhere.
    if (isOpening && isTypingOutside(wrapperPanel)) return;
    this.input.focus();
  }
}
