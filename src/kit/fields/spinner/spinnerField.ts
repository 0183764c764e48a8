import { frameworkText } from '#core/texts/frameworkText';
import { plainAmount, unfilled } from '#forms/values/numbers/plainAmount';
import { numberOf } from '#forms/values/numbers/steps';
import { element } from '../../document/element';
import { everyTap } from '../../document/gestures/repeatedTap';
import { listen } from '../../document/listen';
import { BoundedField } from '../slider/boundedField';
import type { NumberBounds } from '../slider/numberBounds';
import './spinner.css';

export type Direction = 1 | -1;

const buttons = {
  [-1]: { icon: 'flaticon-minus', textKey: 'LBL_DECREASE', text: 'down' },
  1: { icon: 'flaticon-add', textKey: 'LBL_INCREASE', text: 'up' },
};

/** Returns the number after a tap on a button, or nothing where it can't go that way. */
function stepFrom(shown: number | undefined, by: Direction, bounds: NumberBounds) {
  const { min = -Infinity, max = Infinity } = bounds;
  if (by === -1) return shown === undefined || shown <= min || shown > max ? undefined : shown - 1;
  if (shown === undefined || shown < min) return bounds.min ?? 1;
  if (shown > max) return max;
  return shown + 1 > max ? undefined : shown + 1;
}

/** Takes a whole number that the user steps up and down with two buttons. */
export class SpinnerField extends BoundedField {
  declare protected buttons: [down: HTMLButtonElement, up: HTMLButtonElement];

  protected override build(): void {
    const { minValue, maxValue } = this.config;
    this.bounds = { min: numberOf(minValue) ?? 0, max: numberOf(maxValue) };
    this.createSpinnerField();
  }

  createSpinnerField(): void {
    const number = this.createControl('input', {
      class: 'wux-spinnertext',
      type: 'text',
      readonly: true,
    });
    const holder = element('div', { class: 'vq-field__box' }, number);
    this.buttons = [this.createButton(-1), this.createButton(1)];
    const [down, up] = this.buttons;
    this.wrapper.append(
      this.createLabel(),
      element('div', { class: 'vq-spinner' }, down, holder, up),
    );
  }

  /** The number is never typed. A field that is only read has no buttons. */
  override showState(): void {
    this.getFormField().prop('disabled', this.isDisabled());
    for (const button of this.buttons) {
      button.disabled = this.isDisabled();
      button.hidden = this.isReadOnly;
    }
  }

  override setValue(value: unknown, updatesModel?: boolean): void {
    super.setValue(value, updatesModel);
    if (!this.isBlank(value)) this.validate();
  }

  /** The number is stored anew, so that the form's VALIDATE handler sees it beside its new bound. */
  override setMinValue(value: unknown): void {
    super.setMinValue(value);
    if (numberOf(value) !== undefined) this.syncModelData();
  }

  /** A spinner that nobody has touched goes out with the form too, as the empty text. */
  protected override showFirst(): void {
    super.showFirst();
    if (this.storedValue === undefined) this.fieldValue.storeSilently('');
  }

  protected override showValue(value: unknown): void {
    super.showValue(unfilled(plainAmount(value)));
  }

  private createButton(direction: Direction): HTMLButtonElement {
    const { icon, textKey, text } = buttons[direction];
    const button = element('button', {
      type: 'button',
      class: `vq-spinner__button ${icon}`,
      'aria-label': [frameworkText(textKey, text), this.labelText].filter(Boolean).join(', '),
    });
    listen(
      this,
      button,
      'click',
      everyTap(() => this.step(direction)),
    );
    return button;
  }

  /** Returns the number that a tap gives, or nothing where the number can't go that way. */
  protected numberAfter(direction: Direction): number | undefined {
    return stepFrom(numberOf(this.getValue()), direction, this.bounds);
  }

  protected step(direction: Direction): void {
    this.findLastFocussedField();
    const next = this.numberAfter(direction);
    if (next === undefined) return;
    this.showValue(next);
    this.syncModelData();
  }
}
