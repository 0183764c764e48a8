import { isPlainAmount } from '#core/numbers/amountFormatter';
import { decimalsOf } from '#core/numbers/currencies';
import { htmlEncode } from '#core/values/texts';
import { checkMessage, isTooLong, isTooShort } from '#forms/checks/judge';
import { amountParts, withoutExcessDecimals } from '#forms/values/numbers/amounts';
import {
  chosenCurrency,
  currencyOfAmount,
  followCurrency,
} from '#forms/values/numbers/linkedCurrency';
import {
  amountToSend,
  plainAmount,
  readAmount,
  typingStyle,
} from '#forms/values/numbers/plainAmount';
import { formatWhileTyping } from '#forms/values/numbers/typedAmount';
import { WholeAmount } from '#forms/values/numbers/wholeAmount';
import { screenViewData } from '#forms/values/texts/shownText';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import { followKeys } from '../../document/markup/followKeys';
import { TextField } from '../text/textField';
import './amount.css';

/** Takes an amount of money, and shows it with the decimals and the code of its currency. */
export class AmountField extends TextField {
  /** The amount is formatted and stored at every key, and not only when the user leaves. */
  keyPressFormatting?: boolean;
  linkedCurrComp?: string;
  private currencyElement?: HTMLElement;
  /** The text that stands for `value`, which may have other decimals. */
  declare private shownText: string;
  private readonly whole = new WholeAmount();

  protected override build(): void {
    super.build();
    if (this.keyPressFormatting) this.followKeys();
    const { model, linkedCurrComp } = this;
    if (!linkedCurrComp) return;
    const follow = (isChosen: boolean) => {
      this.reformat();
      if (isChosen) this.storeShown();
    };
    this.own(followCurrency(model, linkedCurrComp, follow));
  }

  override createTextField(): void {
    super.createTextField();
    if (!this.linkedCurrComp) return;
    // The currency's own item may come later in the form, and has the plain id.
    const id = this.pageIds.of(`${this.linkedCurrComp}_currencytype`);
    this.currencyElement = element('span', { id, class: 'currencytype' });
    this.input.after(this.currencyElement);
  }

  override getFieldConfig(): Record<string, string> {
    return {
      class: 'wux-textbox vq-field__figures',
      type: 'text',
      inputmode: 'decimal',
      autocomplete: 'off',
    };
  }

  /** Returns the chosen currency, or else the default one. */
  getLinkedCurrency(): string {
    return currencyOfAmount(this.model.md, this.linkedCurrComp, this.address);
  }

  getRawValue(shown: string): string {
    return readAmount(shown);
  }

  /** An export prints the amount with the decimals of its currency, too. */
  override getScreenViewData(): unknown {
    return screenViewData(this.value, { ...this.config, currency: this.getLinkedCurrency() });
  }

  /** While the text stands for the stored value, nothing has changed. */
  override getValue(): unknown {
    const { value: text } = this.input;
    return text === this.shownText ? (this.value ?? '') : this.readEntry(text);
  }

  /**
   * Code may group an amount, and the form must not send it so. It hears at once that its value is no amount. One
   * that was and stays empty may still be filled by the user.
   */
  override setValue(value: unknown, updatesModel?: boolean): void {
    const staysEmpty = this.isBlank(this.value) && this.isBlank(value);
    const sent = amountToSend(value);
    super.setValue(sent, updatesModel);
    const isValid = staysEmpty || this.validate();
    if (!updatesModel && (isValid || sent === '')) this.fieldValue.follow(sent);
  }

  /** What is no amount, or breaks a limit, stays in the field and out of the model. */
  refusalOf(value: unknown): string | undefined {
    return this.isBlank(value) ? undefined : this.faultOf(value);
  }

  override syncModelData(): void {
    const value = this.getValue();
    super.syncModelData();
    // A text that the form's handler has refused stays for the user to correct.
    if (this.value !== value || this.hasEnded) return;
    if (this.keyPressFormatting) this.shownText = this.input.value;
    else this.showValue(value);
  }

  /** Formats the input's text in place, and stores it. */
  amountFormatOnKeyPress(earlierCaret?: number): void {
    const { input } = this;
    const typed = { text: input.value, caret: input.selectionEnd ?? input.value.length };
    const decimals = decimalsOf(this.getLinkedCurrency());
    const { text, caret } = formatWhileTyping(typed, decimals, earlierCaret, typingStyle(true));
    input.value = text;
    input.setSelectionRange(caret, caret);
    this.typing?.forget();
    this.syncModelData();
  }

  protected get input(): HTMLInputElement {
    return this.getControl() as HTMLInputElement;
  }

  /** Returns what the user has entered as the form sends it, which is what the field will show. */
  protected readEntry(text: string): string {
    return withoutExcessDecimals(this.getRawValue(text), { currency: this.getLinkedCurrency() });
  }

  protected override textOf(value: unknown): string {
    return amountParts(value, { currency: this.getLinkedCurrency() }).number;
  }

  protected override showValue(value: unknown): void {
    super.showValue(value);
    this.shownText = this.input.value;
    this.showCurrency();
  }

  /** The number 0 is an amount too. */
  protected override isBlank(value: unknown): boolean {
    return plainAmount(value) === '';
  }

  protected override faultOf(value: unknown): string | undefined {
    const plain = plainAmount(value);
    const isRefused = !isPlainAmount(plain) || (this.fieldValue.isEntered && plain.startsWith('-'));
    return isRefused ? checkMessage('ERR_INVALID_AMOUNT') : this.lengthFault(plain);
  }

  /** The limits count the digits that the user has typed before the decimal sign. The lower one needs the upper one. */
  protected lengthFault(plain: string): string | undefined {
    const { minLength, maxLength } = this.config;
    const [{ length }] = plain.replace('-', '').split('.') as [string];
    const fault = (key: string, limit: unknown) =>
      checkMessage(key, this.labelMarkup, htmlEncode(limit));
    if (!maxLength || !this.fieldValue.isEntered) return undefined;
    if (isTooShort(length, { minLength })) return fault('ERR_MINLENGTH_EXCEED', minLength);
    return isTooLong(length, { maxLength }) ? fault('ERR_MAXLENGTH_EXCEED', maxLength) : undefined;
  }

  /** Another currency may have other decimals. A text that the user has still to correct stays as it is. */
  private reformat(): void {
    if (this.input.value === this.shownText) this.showValue(this.value);
    else this.showCurrency();
    this.updateScreenViewData();
  }

  /** In the currency that the user has chosen, the form sends no more decimals than they read. */
  private storeShown(): void {
    if (this.input.value !== this.shownText) return;
    const currency = this.getLinkedCurrency();
    const plain = plainAmount(this.value);
    const sent = this.whole.cutAnew(plain, (whole) => withoutExcessDecimals(whole, { currency }));
    if (sent !== plain) this.setValue(sent, true);
  }

  /** Only an amount has the code of its currency beside it. */
  private showCurrency(): void {
    const { model, linkedCurrComp, address, currencyElement } = this;
    if (!currencyElement) return;
    const value = this.getValue();
    const isAmount = this.isBlank(value) || isPlainAmount(plainAmount(value));
    const currency = chosenCurrency(model.md, linkedCurrComp, address);
    currencyElement.textContent = (isAmount && currency) || '';
  }

  private followKeys(): void {
    const { input } = this;
    let earlierCaret: number | undefined;
    listen(this, input, 'beforeinput', () => {
      earlierCaret = input.selectionEnd ?? undefined;
    });
    followKeys(this, input, (isReadable) => {
      if (isReadable) this.amountFormatOnKeyPress(earlierCaret);
      else this.fieldValue.refuse(checkMessage('ERR_INVALID_AMOUNT'));
    });
  }
}
