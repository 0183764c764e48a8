import { isPlainAmount } from '#core/numbers/amountFormatter';
import { type CheckRules, judge, rulesWith, type Verdict } from '#forms/checks/judge';
import { storedValue } from '#forms/rows/fieldAddress';
import { followCurrency } from '#forms/values/numbers/linkedCurrency';
import { amountToEdit, isAmountKey, plainAmount } from '#forms/values/numbers/plainAmount';
import { TextField } from '../../toolkit/fields/textField';
import { type CurrencyLink, currencyAt, currencyPlace } from './currencyLink';
import { formField } from './formField';

/**
 * Takes a number that shows as many decimals as its currency has. Its value is the plain number, or the typed text
 * where that is none. What breaks a rule stays in the field, and out of the model.
 */
export abstract class CurrencyNumber extends formField(TextField) {
  declare linkedCurrComp?: CurrencyLink;
  /** The user has typed since the number was last shown. */
  declare protected hasNewText?: boolean;

  /** Returns the number as it stands while the user is elsewhere. */
  protected abstract formatNumber(plain: string): string;

  /** Returns the plain number of a typed text. */
  protected abstract readText(text: string): string;

  /** Returns the plain number of a value from the model or from code. */
  protected plainOf(value: unknown): string {
    return plainAmount(value);
  }

  /** Returns why a number can't be stored. */
  protected abstract faultOf(plain: string): string | undefined;

  override get isTyped(): boolean {
    return true;
  }

  override initEvents(): void {
    super.initEvents();
    const { itemId } = currencyPlace(this);
    if (itemId) {
      this.own(followCurrency(this.model, itemId, (isChosen) => this.onCurrencyChange(isChosen)));
    }
  }

  /** Returns the linked currency, or else the default one. */
  getCurrency(): string {
    return currencyAt(this);
  }

  override getValue(): string {
    return this.plainOf(this.value);
  }

  override setValue(value: unknown, updatesModel?: boolean): this {
    this.hasNewText = false;
    return super.setValue(value, updatesModel);
  }

  override setFieldValue(value: unknown): void {
    this.hasNewText = false;
    super.setFieldValue(value);
  }

  override getScreenViewData(): unknown {
    return this.formatNumber(this.plainOf(this.stored));
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    const own = { dataType: undefined, ownFault: (plain: string) => this.faultOf(plain) };
    const verdict = judge(value, rulesWith(rules, own));
    return verdict.isValid ? judge(value, rules) : verdict;
  }

  /**
   * Group separators would stand in the way of new digits. Another text loses the selection that the key Tab has
   * made, while a click still places the caret afterwards.
   */
  override onFocus(): void {
    this.showAgain();
    this.input.select();
    super.onFocus();
  }

  override onBlur(): void {
    super.onBlur();
    this.showAgain();
  }

  /** The form's handler hears of the number once the user sees it as it will be stored. */
  override syncModelData(tellsAlways?: boolean): void {
    const plain = this.getValue();
    if (plain && this.faultOf(plain) !== undefined) return;
    this.setValue(this.plainValue);
    super.syncModelData(tellsAlways);
  }

  /** Says whether the user or code has chosen the currency, and not a load of the whole form. */
  protected onCurrencyChange(_isChosen: boolean): void {
    this.showAgain();
    this.updateScreenViewData();
  }

  protected get stored(): unknown {
    return storedValue(this.model.md, this.address);
  }

  protected override getCheckedValue(): unknown {
    return this.getValue();
  }

  protected override writeValue(value: unknown): string {
    const plain = this.plainOf(value);
    return this.hasFocus && this.takesInput() ? amountToEdit(plain) : this.formatNumber(plain);
  }

  protected override takesKey(typed: string): boolean {
    return isAmountKey(typed);
  }

  protected override onInput(): void {
    this.value = this.readText(this.input.value);
    this.hasNewText = true;
    this.noteEdit();
  }

  /** A text that has to be corrected stays as it was typed. */
  private showAgain(): void {
    const plain = this.getValue();
    if (!this.hasNewText && isPlainAmount(plain)) this.setValue(plain);
  }
}
