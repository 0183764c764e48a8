import { isPlainAmount } from '#core/numbers/amountFormatter';
import { isNumber } from '#core/values/kinds';
import { type CheckRules, checkMessage, judge, rulesWith, type Verdict } from '#forms/checks/judge';
import { plainAmount } from '#forms/values/numbers/plainAmount';
import { TextField } from '../../toolkit/fields/textField';
import { type CurrencyLink, currencyAt, followLinkedCurrency } from './currencyLink';
import { formField } from './formField';
import { numberText } from './numberText';

/**
 * Takes a number that shows as many decimals as its currency has. Its value is the plain number, or the typed text
 * where that is none.
 */
export abstract class CurrencyNumber extends formField(TextField) {
  linkedCurrComp?: CurrencyLink;
  /** The user has typed since the number was last shown. */
  protected hasNewText?: boolean;

  /** Returns the plain number of a typed text. */
  protected abstract readText(text: string): string;

  /** Returns why a number can't be stored. */
  protected abstract faultOf(plain: string): string | undefined;

  /** Returns the number as it stands while the user is elsewhere. */
  abstract formatNumber(plain: string): string;

  /** Returns the plain number of a value from the model or from code. */
  plainOf(value: unknown): string {
    return plainAmount(value);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), selectOnFocus: true };
  }

  override get isTyped(): boolean {
    return true;
  }

  override initEvents(): void {
    super.initEvents();
    followLinkedCurrency(this, (isChosen) => this.onCurrencyChange(isChosen));
  }

  /** Returns the linked currency, or else the default one. */
  getCurrency(): string {
    return currencyAt(this);
  }

  override getValue(): string {
    return this.plainOf(this.value);
  }

  /** Code may group a number. The form must not send it so, nor what the field held before. */
  override setValue(value: unknown, updatesModel = false): this {
    const sent = isNumber(value) ? value : this.plainOf(value);
    super.setValue(sent, updatesModel);
    if (!updatesModel && this.refusalOf() === undefined) this.fieldValue.follow(sent);
    return this;
  }

  override showValue(value: unknown): void {
    this.hasNewText = false;
    super.showValue(value);
  }

  /** A text that has to be corrected stays as it was typed. */
  override showAgain(): void {
    const plain = this.getValue();
    if (!this.hasNewText && isPlainAmount(plain)) this.showValue(plain);
  }

  override getScreenViewData(): unknown {
    return this.formatNumber(this.plainOf(this.fieldValue.stored));
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    const own = { dataType: undefined, ownFault: (plain: string) => this.faultOf(plain) };
    const verdict = judge(value, rulesWith(rules, own));
    return verdict.isValid ? judge(value, rules) : verdict;
  }

  /** What is no number, or breaks a limit, stays in the field and out of the model. */
  refusalOf(): string | undefined {
    const plain = this.getValue();
    return plain === '' ? undefined : this.faultOf(plain);
  }

  /** Checks the number, and shows it in the user's format. */
  checkFormatter(): void {
    if (this.validate()) this.showAgain();
  }

  /** Says whether the digits of a text pass a check. One that is no number is marked, and gives "invalid". */
  protected checkDigits(text: string, passes: (plain: string) => boolean): boolean | 'invalid' {
    const plain = this.plainOf(text);
    if (!plain || isPlainAmount(plain)) return passes(plain);
    this.markInvalid(checkMessage('ERR_INVALID_FIELD'));
    return 'invalid';
  }

  /** The form's handler hears of the number once the user sees it as it will be stored. */
  override syncModelData(tellsAlways?: boolean): void {
    if (this.refusalOf() === undefined) this.showValue(this.plainValue);
    super.syncModelData(tellsAlways);
  }

  /** Says whether the user or code has chosen the currency, and not a load of the whole form. */
  protected onCurrencyChange(_isChosen: boolean): void {
    this.showAgain();
    this.updateScreenViewData();
  }

  protected override writeContent(): void {
    this.showValue(this.value);
  }

  protected override writeValue(value: unknown): string {
    return numberText(this, this.plainOf(value));
  }

  protected override getCheckedValue(): unknown {
    return this.getValue();
  }

  protected override onInput(): void {
    this.value = this.readText(this.input.value);
    this.hasNewText = true;
    this.noteEdit();
  }
}
