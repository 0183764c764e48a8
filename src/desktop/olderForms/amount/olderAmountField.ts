import { isPlainAmount, usersStyle } from '#core/numbers/amountFormatter';
import { decimalsOf, knownCurrency } from '#core/numbers/currencies';
import { groupAmount } from '#core/numbers/grouping';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { isString } from '#core/values/kinds';
import { num } from '#core/values/numbers';
import {
  amountToEdit,
  isAmountKey,
  plainAmount,
  readAmount,
  unfilled,
} from '#forms/values/numbers/plainAmount';
import { fitsDigits } from '#forms/values/numbers/rates';
import { registerType } from '../../toolkit/base/component';
import { byId } from '../../toolkit/base/componentTable';
import type { Field } from '../../toolkit/fields/field';
import { Hidden } from '../../toolkit/fields/hidden';
import { TextField, type TextFieldSettings } from '../../toolkit/fields/textField';
import { olderField } from '../base/olderField';

export interface OlderAmountSettings extends TextFieldSettings {
  /** The greatest number of digits before the decimal sign. */
  integrallength?: number;
  /** The greatest number of digits after the decimal sign. */
  decimallength?: number;
  /** The number of visible decimals. A linked currency sets its own. */
  signdigits?: number;
  /** The id of the component whose text is the code of the currency. */
  ccyField?: string;
  /** The last check when the user leaves the field, which may mark it. */
  customValidator?(text: string): unknown;
}

/** Returns the plain amount for a value, which code may also give in the user's format. */
function plainOf(value: unknown): string {
  const plain = plainAmount(value);
  return isPlainAmount(plain) ? plain : readAmount(String(value ?? ''));
}

/**
 * A field for an amount of money. The form sends it twice: as a plain number under the field's id, and in the user's
 * format under the id with "_AMT".
 */
export class OlderAmountField extends olderField(TextField, 'amount') {
  declare integrallength: number;
  declare decimallength: number;
  signdigits?: number;
  ccyField?: string;
  customValidator?: OlderAmountSettings['customValidator'];
  /** If true, the next call that removes the mark is ignored. */
  unCleared?: boolean;
  /** The value before the user began to type. */
  private valueBefore?: unknown;
  declare private plainCopy: Hidden;

  constructor(settings?: OlderAmountSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      // The field runs its own check when the user leaves it.
      validateOnBlur: false,
    };
  }

  override initComponent(): void {
    this.integrallength = num(this.integrallength, 28);
    this.decimallength = num(this.decimallength, 2);
    const { id, validator, integrallength, decimallength } = this;
    this.name = `${id}_AMT`;
    if (integrallength && decimallength) this.maxLength = integrallength + decimallength + 1;
    if (validator) this.validator = () => validator.call(this, this.getText());
    super.initComponent();
    this.plainCopy = new Hidden({ id: `${id}_HIDDEN`, name: id });
    this.own(() => this.plainCopy.destroy());
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    this.plainCopy.render(this.element);
  }

  /**
   * Shows the amount without group separators, which would get in the way of new digits. A refused amount isn't
   * changed. A click still sets the cursor afterwards.
   */
  override onFocus(): void {
    const plain = this.getValue();
    if (this.takesInput() && plain && this.amountFault(plain) === undefined) {
      this.input.value = this.writeValue(plain);
      this.input.select();
    }
    super.onFocus();
  }

  override onBlur(): void {
    if (this.takesInput()) this.checkOnLeaving();
    super.onBlur();
  }

  /** Returns the plain amount, or the typed text if it is no amount. */
  override getValue(): string {
    return plainOf(this.value);
  }

  override getSubmitValue(): unknown {
    return this.getText();
  }

  override getPrintData(): Record<string, unknown> {
    return { [this.plainLabel]: this.getText() };
  }

  override setValue(value: unknown): this {
    if (this.ccyField) this.updateCurrField();
    super.setValue(plainOf(value));
    this.noteValue();
    return this;
  }

  override setText(text: string): void {
    super.setText(text);
    this.value = readAmount(text);
    this.noteValue();
  }

  /** Shows an amount in the format of the server. */
  setFormattedValue(text: string): void {
    this.setText(text);
  }

  override loadValue(value: unknown): void {
    if (isString(value)) this.setFormattedValue(value);
    else this.setValue(value);
  }

  /** Sets the number of decimals to that of the linked currency. */
  updateCurrField(): void {
    const { ccyField = '' } = this;
    // Another form on the page may have a field of the same id.
    const form = this.findOwner((owner) => owner.find('id', ccyField).length > 0);
    const linked = (form?.find('id', ccyField)[0] ?? byId(ccyField)) as Partial<Field> | undefined;
    // The text of a list of currencies may also be the one for no choice.
    this.signdigits = decimalsOf(knownCurrency(linked?.getText?.().trim()));
  }

  /** Writes the plain amount into the hidden field for the form. */
  updateHidden(): void {
    this.plainCopy.setValue(this.getValue());
  }

  /** Checks the typed amount, and shows it in the user's format if it is valid. */
  checkFormatter(): void {
    const plain = this.getValue();
    if (plain && this.amountFault(plain) === undefined) {
      this.setValue(plain);
      // If the user hasn't changed the amount, it keeps the digits that are not visible.
      if (this.isEdited) this.setText(this.getText());
    }
    if (this.validate()) this.customValidator?.(this.getText());
  }

  amountfieldMandatoryValidator(value: unknown): void {
    this.mandatoryValidator(value);
  }

  /** Says whether an amount has few enough digits. One that can't be read is marked, and the result is "invalid". */
  checkAmountInsideMaxLength(value: unknown): boolean | 'invalid' {
    const plain = plainOf(value);
    if (!plain || isPlainAmount(plain)) return fitsDigits(plain, this);
    this.markInvalid(this.getInvalidText());
    return 'invalid';
  }

  override clearInvalid(): void {
    if (this.unCleared) this.unCleared = false;
    else super.clearInvalid();
  }

  /** Returns the messages about a value. Zeros at the end of the decimals don't count as digits. */
  override getErrors(value: unknown): string[] {
    const plain = String(value);
    const fault = this.amountFault(plain);
    return fault === undefined ? super.getErrors(unfilled(plain)) : [fault];
  }

  protected override getCheckedValue(): unknown {
    return this.getValue();
  }

  protected override getInvalidText(): string {
    return this.invalidText ?? frameworkText('ERR_INVALID_AMT_FIELD', 'Enter a valid amount.');
  }

  protected override takesKey(typed: string): boolean {
    return isAmountKey(typed);
  }

  protected override onInput(): void {
    this.unCleared = false;
    this.value = readAmount(this.input.value);
    this.updateHidden();
    this.noteEdit();
  }

  protected override keepValue(value: unknown): void {
    this.unCleared = false;
    super.keepValue(value);
  }

  protected override writeValue(value: unknown): string {
    const plain = plainOf(value);
    if (!isPlainAmount(plain)) return super.writeValue(value);
    if (this.hasFocus && this.takesInput()) return amountToEdit(plain);
    return groupAmount(plain, this.signdigits ?? this.decimalsFor(plain), usersStyle());
  }

  /** Returns the number of visible decimals if no currency is linked. The field never cuts off what it takes. */
  private decimalsFor(plain: string): number {
    const [, typed = ''] = unfilled(plain).split('.');
    return Math.min(Math.max(decimalsOf(), typed.length), this.decimallength);
  }

  private amountFault(plain: string): string | undefined {
    if (!plain) return undefined;
    if (!isPlainAmount(plain)) return this.getInvalidText();
    if (fitsDigits(plain, this)) return undefined;
    const text = frameworkText('ERR_MAXLENGTH_EXCEED_AMOUNT', '{0}: {1} digits, and {2} decimals');
    return format(text, this.plainLabel, this.integrallength, this.decimallength);
  }

  /** Checks the field when the user leaves it. A missing value is only reported if the field was blank before. */
  private checkOnLeaving(): void {
    this.unCleared = false;
    this.amountfieldMandatoryValidator(this.valueBefore);
    if (this.required || this.getText().trim()) this.checkFormatter();
    this.unCleared = this.getMessage() !== '';
  }

  private noteValue(): void {
    this.valueBefore = this.value;
    this.updateHidden();
  }
}

registerType('quorvel-amountfield', OlderAmountField);
publish('vq.formelement.AmountField', OlderAmountField);
