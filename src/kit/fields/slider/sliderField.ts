import { sliderPositions, sliderRange } from '#forms/values/numbers/steps';
import { startValue } from '#forms/values/startValue';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import { BoundedField } from './boundedField';
import { boundsFault } from './numberBounds';
import './slider.css';

/** An item without a maximum has this one. */
const usualMax = 200;

/** Takes a number that the user sets with a thumb on a track, which keeps the bounds that it was built with. */
export class SliderField extends BoundedField {
  /** The number on show, which is empty until somebody has chosen one. */
  declare private number: string;
  /** Shows the number beside the track. A browser that translates the page may write it in other digits. */
  declare private output: HTMLOutputElement;

  protected override build(): void {
    this.createSliderField();
    this.showState();
    listen(this, this.input, 'input', () => {
      this.findLastFocussedField();
      this.refresh();
      this.syncModelData();
    });
  }

  createSliderField(): void {
    const { min, max } = sliderRange(this.config, usualMax);
    this.bounds = { min, max };
    const input = this.createControl('input', {
      class: 'wux-sliderfield',
      type: 'range',
      min,
      max,
      value: 0,
    });
    this.output = element('output', { for: input.id });
    this.number = '';
    const box = element('div', { class: 'vq-field__box' }, input, this.output);
    this.wrapper.append(this.createLabel(), box);
  }

  /** The same class serves in view mode, in which no code can free it. */
  override showState(): void {
    this.isReadOnly ||= this.mode === 'view';
    super.showState();
  }

  override getValue(): unknown {
    return this.number;
  }

  /** A value beyond the bounds leaves the slider as it was, with a mark. */
  override setValue(value: unknown, updatesModel?: boolean): void {
    if (this.isBlank(value) || this.minmaxValidation(value)) super.setValue(value, updatesModel);
  }

  /** Marks a value that is no number within the bounds. */
  minmaxValidation(value: unknown): boolean {
    const fault = boundsFault(this.itemId, value, this.bounds);
    if (fault !== undefined) this.markInvalid(fault);
    return fault === undefined;
  }

  /** Shows the number at which the thumb stands, also after a script has moved it. */
  refresh(): void {
    this.showNumber(this.input.value);
  }

  /** A position beyond the bounds stays out of the model. */
  refusalOf(value: unknown): string | undefined {
    return this.faultOf(value);
  }

  /** An empty model gets 0, or the bound that is nearer, which the browser has found by now. */
  protected override ownValue(): unknown {
    return startValue(super.ownValue(), this.input.value);
  }

  protected override showValue(value: unknown): void {
    const [position] = sliderPositions(value);
    this.input.value = String(position ?? 0);
    this.showNumber(position === undefined ? '' : String(position));
  }

  private showNumber(number: string): void {
    this.number = number;
    this.output.value = number;
  }

  private get input(): HTMLInputElement {
    return this.getControl() as HTMLInputElement;
  }
}
