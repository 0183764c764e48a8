import { isPlainAmount } from '#core/numbers/amountFormatter';
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { amountToEdit, isNumberKey, readAmount } from '#forms/values/numbers/plainAmount';
import { registerType } from '../base/component';
import { TextField, type TextFieldSettings } from './textField';

export interface NumberFieldSettings extends TextFieldSettings {
  takesDecimals?: boolean;
  /** The number of decimals to which the value is rounded when the user leaves the field. */
  decimalPrecision?: number;
  minValue?: number;
  maxValue?: number;
}

/** Rounds the digits that the user has typed. The number 1.005 is a little less than they say. */
function rounded(plain: string, decimals: number): string {
  const units = Math.round(Number(`${plain.replace('-', '')}e${decimals}`));
  const sign = units > 0 && plain.startsWith('-') ? '-' : '';
  return sign + (units / 10 ** decimals).toFixed(decimals);
}

/**
 * A field for a number in the user's format. Its value is the plain text of the number, such as "-0.5". Any other
 * text is kept and marked.
 */
export class NumberField extends TextField {
  declare takesDecimals: boolean;
  declare decimalPrecision: number;
  minValue?: number;
  maxValue?: number;

  constructor(settings?: NumberFieldSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), takesDecimals: true, decimalPrecision: 2 };
  }

  override onBlur(): void {
    const value = this.getValue();
    const rounded = this.isEdited ? this.roundOff(value) : value;
    if (rounded !== value) this.setValue(rounded);
    super.onBlur();
  }

  override getValue(): string {
    return readAmount(this.getText());
  }

  override getErrors(value: unknown): string[] {
    const errors = super.getErrors(value);
    if (errors.length || this.isBlank(value)) return errors;
    const fault = this.fractionFault(String(value)) ?? this.numberFault(String(value));
    return fault === undefined ? [] : [fault];
  }

  /** Returns a message if a number has decimals, but the field allows none. */
  protected fractionFault(text: string): string | undefined {
    const isWhole = !isPlainAmount(text) || Number.isInteger(Number(text));
    return this.decimals > 0 || isWhole ? undefined : this.getInvalidText();
  }

  /** Returns a message if a text is no valid number. */
  protected numberFault(text: string): string | undefined {
    if (!isPlainAmount(text)) return this.getInvalidText();
    const { minValue = -Infinity, maxValue = Infinity } = this;
    if (Number(text) < minValue) {
      return format(frameworkText('ERR_MIN_VALUE', 'Enter {0} or more.'), amountToEdit(minValue));
    }
    if (Number(text) <= maxValue) return undefined;
    return format(frameworkText('ERR_MAX_VALUE', 'Enter {0} or less.'), amountToEdit(maxValue));
  }

  protected get decimals(): number {
    return this.takesDecimals ? this.decimalPrecision : 0;
  }

  protected override writeValue(value: unknown): string {
    return amountToEdit(value);
  }

  protected override getCheckedValue(): unknown {
    return this.getValue();
  }

  protected override getInvalidText(): string {
    const key = this.decimals > 0 ? 'ERR_INVALID_DECIMAL_NUMBER' : 'ERR_INVALID_NUMBER';
    return this.invalidText ?? frameworkText(key, 'Enter a number.');
  }

  protected override takesKey(typed: string): boolean {
    return this.maskRe ? super.takesKey(typed) : isNumberKey(typed);
  }

  private roundOff(value: string): string {
    const [, fraction = ''] = value.split('.');
    const isLong = this.decimals > 0 && fraction.length > this.decimals && isPlainAmount(value);
    return isLong ? rounded(value, this.decimals) : value;
  }
}

registerType('numberfield', NumberField);
