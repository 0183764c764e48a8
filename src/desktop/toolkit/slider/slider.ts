import { addSlider, type SliderControl } from '#kit/document/controls/slider';
import { Component, type ComponentSettings, registerType } from '../base/component';
import './slider.css';

export interface SliderSettings extends ComponentSettings {
  /** One number for each thumb. */
  values?: number[];
  minValue?: number;
  maxValue?: number;
  /** The distance between two values. By default the last decimal counts. */
  increment?: number;
  /** The decimals of a value, by default none. */
  decimalPrecision?: number;
  /** An arrow key moves a thumb so far, but at least to the next value. */
  keyIncrement?: number;
  /** With false, a press on the bar moves no thumb. */
  clickToChange?: boolean;
  /** A thumb glides to a press on the bar. */
  animate?: boolean;
  vertical?: boolean;
  /** A thumb shows its value while it is moved. */
  useTips?: boolean;
  tipText?(value: number): string;
  /** The id of an element that names the thumbs for screen readers. */
  labelledBy?: string;
}

/** A bar with thumbs that the user moves. It fires "slide" at each move, and "change" when a thumb is let go. */
export class Slider extends Component {
  declare values: number[];
  declare minValue: number;
  declare maxValue: number;
  increment?: number;
  decimalPrecision?: number;
  keyIncrement?: number;
  clickToChange?: boolean;
  animate?: boolean;
  vertical?: boolean;
  useTips?: boolean;
  tipText?: SliderSettings['tipText'];
  labelledBy?: string;
  declare private control: SliderControl;
  declare private isMoved: boolean;

  constructor(settings?: SliderSettings) {
    super(settings);
  }

  protected override derive(_settings: object): object {
    return { values: [0], minValue: 0, maxValue: 100 };
  }

  override initComponent(): void {
    super.initComponent();
    this.isMoved = false;
    this.values = this.values.map((value) => this.nearestValue(value));
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    const { element, values, minValue, maxValue, step, vertical, useTips, labelledBy } = this;
    const { keyIncrement = 1, clickToChange = true, animate } = this;
    element.classList.add('vq-slider-box');
    this.control = addSlider(this, element, {
      min: minValue,
      max: maxValue,
      step,
      stepsByKey: Math.max(Math.round(keyIncrement / step), 1),
      ignoresTaps: !clickToChange,
      glides: animate,
      isVertical: vertical,
      positions: values,
      thumbsPass: true,
      showsLabels: useTips ? (this.tipText ?? String) : false,
      thumbAttributes: labelledBy ? { 'aria-labelledby': labelledBy } : {},
      onSlide: (moved) => {
        this.values = moved;
        this.isMoved = true;
        this.fireEvent('slide', this, moved);
      },
      onEnd: () => this.settle(),
    });
  }

  override initEvents(): void {
    super.initEvents();
    // While a key is held the thumb moves many times, so "change" waits for its release.
    this.listen(this.element, 'keyup', () => this.settle());
    this.listen(this.element, 'focusout', () => this.settle());
  }

  override onEnable(): void {
    super.onEnable();
    this.control.setEnabled(true);
  }

  override onDisable(): void {
    super.onDisable();
    this.control.setEnabled(false);
  }

  override focus(): void {
    this.element?.querySelector<HTMLElement>('[role="slider"]')?.focus();
  }

  getValues(): number[] {
    return [...this.values];
  }

  /** A thumb without a number stays where it is. */
  setValues(values: (number | undefined)[]): void {
    this.values = this.values.map((old, thumb) => this.nearestValue(values[thumb] ?? old));
    this.control?.setPositions(this.values);
  }

  setMinValue(minValue: number): void {
    this.setRange(minValue, this.maxValue);
  }

  setMaxValue(maxValue: number): void {
    this.setRange(this.minValue, maxValue);
  }

  private setRange(minValue: number, maxValue: number): void {
    Object.assign(this, { minValue, maxValue });
    this.control?.setRange(minValue, maxValue);
    this.setValues([]);
  }

  private get step(): number {
    return this.increment || 10 ** -(this.decimalPrecision ?? 0);
  }

  /** Returns the nearest value that a thumb can have. */
  private nearestValue(value: number): number {
    const { minValue, maxValue, step } = this;
    const steps = Math.round((value - minValue) / step);
    const nearest = Number((minValue + steps * step).toFixed(7));
    return Math.max(Math.min(nearest, maxValue), minValue);
  }

  private settle(): void {
    if (!this.isMoved) return;
    this.isMoved = false;
    this.fireEvent('change', this, this.getValues());
  }
}

registerType('slider', Slider);
