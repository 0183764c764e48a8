import { isPlainAmount } from '#core/numbers/amountFormatter';
import { publish } from '#core/registries/publish';
import { type CheckRules, checkMessage, rulesWith, type Verdict } from '#forms/checks/judge';
import type { Count } from '#forms/contract/definition';
import {
  amountToEdit,
  isAmountKey,
  plainAmount,
  readAmount,
} from '#forms/values/numbers/plainAmount';
import { fitsDigits, shownRate } from '#forms/values/numbers/rates';
import { registerType } from '../../toolkit/base/component';
import { CurrencyNumber } from '../base/currencyNumber';

/** Takes a percentage. It shows as few decimals as an amount, and the model keeps every digit. */
export class RateField extends CurrencyNumber {
  declare decimallength: Count;
  declare integrallength: Count;

  protected override derive(settings: object): object {
    return { ...super.derive(settings), decimallength: 5, integrallength: 28 };
  }

  /** A single value from code is judged at once. */
  override noteCodeValue(): void {
    super.noteCodeValue();
    this.validate();
  }

  /** One that is too long shows every digit, so that the user can correct it. */
  override formatNumber(plain: string): string {
    return isPlainAmount(plain) && !fitsDigits(plain, this)
      ? amountToEdit(plain)
      : shownRate(plain, { currency: this.getCurrency(), hasPercentSign: true });
  }

  /** Code may set a rate as it is shown. */
  override plainOf(value: unknown): string {
    return plainAmount(String(value ?? '').replace('%', ''));
  }

  /** The limits of the digits replace that of the whole text, unless a rate has no decimals. */
  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    const hasDecimals = Number(this.decimallength) !== 0;
    return super.judgeValue(
      value,
      hasDecimals ? rulesWith(rules, { maxLength: undefined }) : rules,
    );
  }

  checkAmountInsideMaxLength(text: string): boolean | 'invalid' {
    return this.checkDigits(text, (plain) => fitsDigits(plain, this));
  }

  /** Nobody types a rate with a sign. */
  protected override takesKey(typed: string): boolean {
    return isAmountKey(typed);
  }

  protected override readText(text: string): string {
    return readAmount(text, '%');
  }

  protected override faultOf(plain: string): string | undefined {
    if (!isPlainAmount(plain)) return checkMessage('ERR_INVALID_AMOUNT');
    if (!this.hasNewText || fitsDigits(plain, this)) return undefined;
    const { fieldLabel, integrallength, decimallength } = this;
    const most = Number(integrallength) + 1;
    return checkMessage('ERR_MAXLENGTH_EXCEED_AMOUNT', fieldLabel, most, decimallength);
  }
}

registerType('wux-ratefield', RateField);
publish('varnel.formElement.RateField', RateField);
