import { isPlainAmount } from '#core/numbers/amountFormatter';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { type CheckRules, judge, rulesWith, type Verdict } from '#forms/checks/judge';
import type { Count } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { isInRow } from '#forms/model/modelData';
import { plainAmount } from '#forms/values/numbers/plainAmount';
import { shownNumber } from '#forms/values/numbers/steps';
import { registerType } from '../../toolkit/base/component';
import { Spinner } from '../../toolkit/fields/spinner';
import { formField } from '../base/formField';
import { numberText } from '../base/numberText';

const boundOf = (given: unknown) => (isEmpty(given) ? undefined : Number(given));

/** Takes a number that is typed, or changed step by step. */
export class SpinnerField extends formField(Spinner) {
  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      decimalPrecision: 0,
      repeatsSteps: false,
      selectOnFocus: true,
    };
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

  /** Code may store a fraction, which the user could not type. */
  override setValue(value: unknown, updatesModel?: boolean): this {
    if (!updatesModel) return super.setValue(value, updatesModel);
    this.setFieldValue(value);
    this.fieldValue.store(this.plainValue, this.storesOnLeaving);
    return this;
  }

  /** The item may hold such a text from the start, but no typed one reaches the model. */
  refusalOf(value: unknown): string | undefined {
    const stored = plainAmount(this.fieldValue.stored);
    return this.textFault(stored) === undefined ? this.textFault(String(value)) : undefined;
  }

  override getScreenViewData(): string {
    return this.formatNumber(plainAmount(this.getValue()));
  }

  /** A text that is no number stays as it was typed. */
  override showAgain(): void {
    const plain = plainAmount(this.getValue());
    if (isPlainAmount(plain)) this.showValue(plain);
  }

  /** Returns the number as it stands while the user is elsewhere. */
  formatNumber(plain: string): string {
    return shownNumber(plain, { decimalPrecision: this.decimals });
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
    return numberText(this, plainAmount(value));
  }

  /** Returns a message for what is no number, or a fraction in a field for whole numbers. */
  private textFault(text: string): string | undefined {
    return text === '' || isPlainAmount(text) ? this.fractionFault(text) : this.getInvalidText();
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
}

registerType('wux-spinnerfield', SpinnerField);
publish('varnel.formElement.SpinnerField', SpinnerField);
