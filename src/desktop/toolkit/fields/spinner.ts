import { isPlainAmount } from '#core/numbers/amountFormatter';
import { frameworkText } from '#core/texts/frameworkText';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { registerType } from '../base/component';
import { createIconButton } from '../base/iconButton';
import { repeatWhileHeld } from '../buttons/repeatWhileHeld';
import { NumberField, type NumberFieldSettings } from './numberField';
import './spinner.css';

export interface SpinnerSettings extends NumberFieldSettings {
  /** By default 1. */
  increment?: number;
  /** If false, a button that is held makes one step only. */
  repeatsSteps?: boolean;
}

const decimalsIn = (number: string): number => number.split('.')[1]?.length ?? 0;

/** A number field with two buttons, which fires "spin" (field) at each step. The arrow keys do the same. */
export class Spinner extends NumberField {
  declare increment: number;
  repeatsSteps?: boolean;
  declare private buttons: HTMLElement;

  constructor(settings?: SpinnerSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), increment: 1 };
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.buttons = document.createElement('span');
    this.buttons.className = 'vq-spin-buttons';
    super.onRender(parent, before);
    this.input.role = 'spinbutton';
    this.input.after(this.buttons);
    this.addButton(1, 'flaticon-expand_up', frameworkText('LBL_INCREASE', 'Increase'));
    this.addButton(-1, 'flaticon-expand_down', frameworkText('LBL_DECREASE', 'Decrease'));
    // A press leaves the focus in the text.
    this.listen(this.buttons, 'mousedown', (event) => event.preventDefault());
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.input, 'keydown', (event) => {
      if (event.key !== 'ArrowUp' && event.key !== 'ArrowDown') return;
      event.preventDefault();
      event.stopPropagation();
      this.spin(event.key === 'ArrowUp' ? 1 : -1);
    });
  }

  /** Takes the value one step up or down. */
  spin(direction: 1 | -1): void {
    if (!this.takesInput()) return;
    if (!this.hasFocus) this.input.focus();
    const next = this.getNext(direction);
    if (next === undefined) {
      this.validate();
      return;
    }
    this.takeEdit(() => this.setValue(next));
    this.fireEvent('spin', this);
  }

  protected override drawValue(value: unknown): void {
    super.drawValue(value);
    this.tellNumber();
  }

  protected override onInput(): void {
    super.onInput();
    this.tellNumber();
  }

  /** Returns the value after a step, or nothing if the present one is no number. */
  protected getNext(direction: 1 | -1): string | undefined {
    const { increment, minValue = -Infinity, maxValue = Infinity } = this;
    const value = this.getValue() || '0';
    if (!isPlainAmount(value)) return undefined;
    const next = Number(value) + direction * increment;
    // Rounds off the noise of floating-point numbers.
    const decimals = Math.max(decimalsIn(value), decimalsIn(String(increment)));
    return Math.min(Math.max(next, minValue), maxValue).toFixed(decimals);
  }

  protected override showReadOnly(): void {
    super.showReadOnly();
    this.buttons.hidden = Boolean(this.readOnly);
    for (const button of this.buttons.querySelectorAll('button')) {
      button.disabled = Boolean(this.disabled);
    }
  }

  /** Lets screen readers say the number at each step. */
  private tellNumber(): void {
    this.input.ariaValueNow = this.getValue() || null;
  }

  private addButton(direction: 1 | -1, iconCls: string, name: string): void {
    const button = createIconButton('vq-spin-button', iconCls, name);
    button.tabIndex = -1;
    this.buttons.append(button);
    const run = () => this.spin(direction);
    if (this.repeatsSteps === false) this.listen(button, 'click', everyTap(run));
    else repeatWhileHeld(this, button, run);
  }
}

registerType('spinner', Spinner);
