import { isPlainAmount } from '#core/numbers/amountFormatter';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { type CheckRules, judge, rulesWith, type Verdict } from '#forms/checks/judge';
import type { Count } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { isInRow } from '#forms/model/modelData';
import { shownNumber } from '#forms/values/numbers/steps';
import { registerType } from '../../toolkit/base/component';
import { Spinner } from '../../toolkit/fields/spinner';
import { formField } from '../base/formField';

const boundOf = (given: unknown) => (isEmpty(given) ? undefined : Number(given));

/** Takes a number that is typed, or changed step by step. */
export class SpinnerField extends formField(Spinner) {
  protected override derive(settings: object): object {
    return { ...super.derive(settings), decimalPrecision: 0, repeatsSteps: false };
  }

  override settingsOf(item: ItemConfig) {
    const [minValue, maxValue] = [boundOf(item.minValue), boundOf(item.maxValue)];
    return { ...super.settingsOf(item), minValue, maxValue };
  }

  override get storesOnLeaving(): boolean {
    return isInRow(this.address);
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judge(value, rulesWith(rules, { ownFault: (text) => this.numberFault(text) }));
  }

  override getScreenViewData(): string {
    return this.formatNumber(this.getValue());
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

  /** A field without decimals stays so. */
  setDecimalPrecision(precision: Count): void {
    if (!this.takesDecimals || isEmpty(precision) || Number.isNaN(Number(precision))) return;
    this.decimalPrecision = Number(precision);
    this.showAgain();
  }

  setMinValue(bound: unknown): void {
    this.minValue = boundOf(bound);
  }

  setMaxValue(bound: unknown): void {
    this.maxValue = boundOf(bound);
  }

  protected override writeValue(value: unknown): string {
    const isTyping = this.hasFocus && this.takesInput();
    return isTyping ? super.writeValue(value) : this.formatNumber(value);
  }

  /** Each step is a choice of the user's. */
  protected override takeEdit(edit: () => void): void {
    super.takeEdit(edit);
    this.tellChange();
  }

  /** The mark goes at the first key, whatever the number is by then. */
  protected override noteEdit(): void {
    this.clearInvalid();
    super.noteEdit();
  }

  private formatNumber(value: unknown): string {
    return shownNumber(value, { decimalPrecision: this.decimals });
  }

  private showAgain(): void {
    const plain = String(this.getValue());
    if (isPlainAmount(plain)) this.setValue(plain);
  }
}

registerType('wux-spinnerfield', SpinnerField);
publish('varnel.formElement.SpinnerField', SpinnerField);
