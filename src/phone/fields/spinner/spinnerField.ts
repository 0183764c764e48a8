import { everyTap } from '#kit/document/gestures/repeatedTap';
import './wux-spinnerfield.vqtpl';
import './spinnerField.css';
import { watchForPress } from '#core/events/presses';
import { type CheckRules, checkMessage, type Verdict } from '#forms/checks/judge';
import type { Count } from '#forms/contract/definition';
import { plainAmount } from '#forms/values/numbers/plainAmount';
import {
  judgeSpinner,
  shownNumber,
  stepped,
  withinBounds,
  withShownDecimals,
} from '#forms/values/numbers/steps';
import { screenViewData } from '#forms/values/texts/shownText';
import { listen } from '#kit/document/listen';
import { NumberField } from '../base/numberField';
import { registerField } from '../base/registerField';

/** Takes a number within two bounds, which is typed or stepped with two arrows. */
export class SpinnerField extends NumberField {
  stepValue?: Count;
  /** Says whether the user has gone on since the upper bound replaced the number that they had typed. */
  private hasGoneOn?: () => boolean;

  override generateFieldSpecificEvents(): void {
    const { drawing, cell } = this;
    this.followTyping({ take: (value) => this.takeTyped(this.asShown(value)) });
    this.chooseKeyboard();
    listen(
      drawing,
      cell,
      'click',
      '[data-item-id="spin_up"]',
      everyTap(() => this.step(1)),
    );
    listen(
      drawing,
      cell,
      'click',
      '[data-item-id="spin_down"]',
      everyTap(() => this.step(-1)),
    );
  }

  /** The field's lengths hold its bounds, which must not limit the typed text. */
  override afterTemplateLoad(): void {}

  /** A value beyond a bound becomes that bound. */
  override updateValue(value: unknown): void {
    const bounded = withinBounds(value, this);
    super.updateValue(bounded === plainAmount(value) ? value : bounded);
  }

  /** The press that ends the typing must not send the bound, which the user hasn't seen yet. The next one does. */
  override validate(): boolean {
    const isValid = super.validate();
    if (!isValid || !this.hasGoneOn || this.hasGoneOn()) return isValid;
    this.markInvalid(checkMessage('ERR_MAX_NUM_EXCEED', this.elemLabel, this.maxLength));
    return false;
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeSpinner(value, rules);
  }

  override getScreenViewData(): unknown {
    const { bundleKey, decimalPrecision } = this;
    return screenViewData(this.value, { itemType: 'SPINNER', bundleKey, decimalPrecision });
  }

  override setDecimalPrecision(precision: Count): void {
    super.setDecimalPrecision(precision);
    this.chooseKeyboard();
  }

  protected override displayText(stored: unknown): string {
    return shownNumber(stored, this);
  }

  protected override editText(stored: unknown): string {
    return super.editText(withinBounds(stored, this));
  }

  private takeTyped(value: unknown): void {
    const isTooHigh = Number(withinBounds(value, this)) < Number(plainAmount(value));
    this.updateValue(value);
    this.hasGoneOn = isTooHigh ? watchForPress() : undefined;
    // A check may open the form's tabs one after the other, and a new field would not know of this.
    if (isTooHigh) this.formManager.changedFields.add(this.itemId);
  }

  /** The form sends no more decimals than the user reads. A visit to a number that the server has sent is no entry. */
  private asShown(value: unknown): unknown {
    return value === this.getValue() ? value : withShownDecimals(plainAmount(value), this);
  }

  private chooseKeyboard(): void {
    this.control.attr('inputmode', Number(this.decimalPrecision) > 0 ? 'decimal' : 'numeric');
  }

  /** A text that is no number stays, and is marked. */
  private step(direction: 1 | -1): void {
    if (!this.takesInput()) return;
    const entered = this.getFieldValue();
    this.labels.raise(true);
    this.updateValue(stepped(entered, direction, this) ?? entered);
  }
}

registerField('vq.lib.SpinnerField', SpinnerField, ['wux-spinnerfield']);
