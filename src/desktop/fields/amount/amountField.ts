import { isPlainAmount } from '#core/numbers/amountFormatter';
import { decimalsOf } from '#core/numbers/currencies';
import { publish } from '#core/registries/publish';
import { checkMessage } from '#forms/checks/judge';
import type { Count } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { amountParts, withDecimals } from '#forms/values/numbers/amounts';
import {
  amountDigitsFault,
  type DigitLimits,
  lacksDigits,
} from '#forms/values/numbers/digitLimits';
import {
  isAmountKey,
  isNumberKey,
  plainAmount,
  readAmount,
} from '#forms/values/numbers/plainAmount';
import { fitsDigits } from '#forms/values/numbers/rates';
import { WholeAmount } from '#forms/values/numbers/wholeAmount';
import { registerType } from '../../toolkit/base/component';
import { CurrencyNumber } from '../base/currencyNumber';
import { addCode } from './currencyCode';

/** Takes an amount of money. The model holds it with the decimals of its currency, such as "1234.50". */
export class AmountField extends CurrencyNumber implements DigitLimits {
  /** Says on which side of the amount the code of the currency stands. */
  currMode?: string;
  integrallength?: Count;
  decimallength?: Count;
  minintegrallength?: Count;
  /** With true, a stored text that is no amount is marked from the start. */
  handleError?: boolean;
  private code?: HTMLElement;
  /** The currency whose code and decimals show. */
  private shownCurrency?: string;
  private readonly whole = new WholeAmount();

  override settingsOf(item: ItemConfig) {
    return { ...super.settingsOf(item), currMode: item.appendCurrMode };
  }

  override get storesOnLeaving(): boolean {
    return true;
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    this.updateSignDigits();
  }

  override afterRender(): void {
    super.afterRender();
    if (this.handleError && this.isNoAmount) this.markInvalid(checkMessage('ERR_INVALID_AMOUNT'));
  }

  /** An amount that nobody has touched stays as it came. */
  override get plainValue(): unknown {
    const plain = this.getValue();
    const { stored } = this.fieldValue;
    if (!this.hasNewText && plain === this.plainOf(stored)) return stored ?? '';
    return isPlainAmount(plain) ? withDecimals(plain, this.getCurrency()) : '';
  }

  /** A text that is no amount goes when the user leaves. The form is refused until they have been here again. */
  override showAgain(): void {
    super.showAgain();
    if (!this.hasFocus && this.hasNewText && this.isNoAmount) this.showValue('');
  }

  override formatNumber(plain: string): string {
    return amountParts(plain, { currency: this.getCurrency() }).number;
  }

  /** Shows the code of the currency beside the amount. */
  updateSignDigits(): void {
    const currency = this.getCurrency();
    const { code } = amountParts('', { currency, appendCurrMode: this.currMode });
    this.shownCurrency = currency;
    this.code?.remove();
    this.code = code && addCode(this, code);
  }

  /** Returns the number of decimals of the currency. */
  calculateDecimalDigits(): number {
    return decimalsOf(this.getCurrency());
  }

  /** The limits of the digits only hold for an item with a maximum length. */
  checkAmountInsideMaxLength(text: string): boolean | 'invalid' {
    const { integrallength = 0, decimallength = 0, maxLength } = this;
    const isLimited = Number(integrallength) && Number(decimallength) && maxLength;
    return this.checkDigits(
      text,
      (plain) => !isLimited || fitsDigits(plain, { integrallength, decimallength }),
    );
  }

  checkAmountInsideMinLength(text: string): boolean | 'invalid' {
    const isLimited = Number(this.decimallength);
    return this.checkDigits(text, (plain) => !isLimited || !lacksDigits(plain, this));
  }

  protected override takesKey(typed: string): boolean {
    return isNumberKey(typed);
  }

  protected override readText(text: string): string {
    return readAmount(text, this.getCurrency());
  }

  protected override faultOf(plain: string): string | undefined {
    if (!isPlainAmount(plain)) {
      return checkMessage(this.isNoAmount ? 'ERR_INVALID_AMOUNT' : 'ERR_INVALID_FIELD');
    }
    // An amount that the server has sent may have more digits than anybody could type.
    if (!this.hasNewText) return undefined;
    if (this.hasNewSign) return checkMessage('ERR_INVALID_AMOUNT');
    const { fieldLabel: elemLabel, minLength, maxLength } = this;
    const decimals = decimalsOf(this.getCurrency());
    return amountDigitsFault(plain, this, { elemLabel, minLength, maxLength }, decimals);
  }

  /** In another currency the model's amount has other decimals, too. No CHANGE tells of them. */
  protected override onCurrencyChange(isChosen: boolean): void {
    const { fieldValue, shownCurrency } = this;
    this.updateSignDigits();
    // The user may have chosen one for another row.
    const isOther = this.shownCurrency !== shownCurrency;
    // What the user is typing, or the form has refused, is not in the model.
    const isStored = plainAmount(fieldValue.stored) === this.getValue();
    if (isChosen && isOther && isStored && isPlainAmount(this.getValue())) {
      const inCurrency = (whole: string) => withDecimals(whole, this.getCurrency());
      this.showValue(this.whole.cutAnew(this.getValue(), inCurrency));
      fieldValue.storeSilently(this.getValue());
    }
    super.onCurrencyChange(isChosen);
  }

  /** A text in which only the signs are wrong can be corrected. */
  private get isNoAmount(): boolean {
    return !isAmountKey(this.getValue().replaceAll('-', ''));
  }

  /** Nobody types a price below 0. Only code or the server may give one, which the user can then change. */
  private get hasNewSign(): boolean {
    const isNegative = (amount: unknown) => plainAmount(amount).startsWith('-');
    const { fieldValue } = this;
    return isNegative(this.getValue()) && !isNegative(fieldValue.stored);
  }
}

registerType('wux-amountfield', AmountField);
publish('varnel.formElement.AmountField', AmountField);
