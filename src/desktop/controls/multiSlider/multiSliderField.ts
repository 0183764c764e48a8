import { isArray, isEmpty, isNumber } from '#core/values/kinds';
import { registerType } from '../../toolkit/base/component';
import { Field } from '../../toolkit/fields/field';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';
import { Slider, type SliderSettings } from '../../toolkit/slider/slider';
import { ux } from '../../ux';
import './multiSliderField.css';

type Bound = number | string;

/** The field only hands these on. */
type PassedOn = Pick<
  SliderSettings,
  | 'vertical'
  | 'increment'
  | 'decimalPrecision'
  | 'keyIncrement'
  | 'clickToChange'
  | 'animate'
  | 'useTips'
  | 'tipText'
>;

export interface MultiSliderSettings extends FieldSettings, PassedOn {
  /** The bounds of the slider. */
  minLength?: Bound;
  maxLength?: Bound;
}

/** Reads a list, a number or a text such as "20,80". Only the integer at the start of each entry counts. */
function readNumbers(value: unknown): (number | undefined)[] {
  const entries = isArray(value) ? value : String(value ?? '').split(',');
  return entries.map((entry) => {
    const number = Number.parseInt(String(entry), 10);
    return Number.isNaN(number) ? undefined : number;
  });
}

/** A slider with one thumb for each of its values. */
export class MultiSliderField extends Field {
  minLength?: Bound;
  maxLength?: Bound;
  vertical?: boolean;
  increment?: number;
  decimalPrecision?: number;
  keyIncrement?: number;
  clickToChange?: boolean;
  animate?: boolean;
  useTips?: boolean;
  tipText?: SliderSettings['tipText'];
  declare slider: Slider;
  declare private hiddenInput: HTMLInputElement;

  constructor(settings?: MultiSliderSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), holdsList: true, useTips: true };
  }

  override initComponent(): void {
    super.initComponent();
    const numbers = readNumbers(this.value).map((number) => number ?? 0);
    this.createSlider(numbers.length > 0 ? numbers : [0]);
  }

  /** Replaces the thumbs by one for each of these values. */
  setThumbs(values: number[]): void {
    this.slider.destroy();
    this.createSlider(values);
    if (this.rendered) this.drawSlider();
  }

  private createSlider(values: number[]): void {
    const { id, minLength, maxLength, vertical, useTips, tipText } = this;
    const { increment, decimalPrecision, keyIncrement, clickToChange, animate } = this;
    this.slider = new Slider({
      id: `${id}-slider`,
      values,
      minValue: isEmpty(minLength) ? 0 : Number(minLength),
      maxValue: isEmpty(maxLength) ? 100 : Number(maxLength),
      vertical,
      increment,
      decimalPrecision,
      keyIncrement,
      clickToChange,
      animate,
      useTips,
      tipText,
    });
    this.listen(this.slider, 'slide', () => this.noteSlide());
    this.listen(this.slider, 'change', () => this.tellChange());
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('div');
    this.input = document.createElement('div');
    this.input.className = 'x-form-field-wrap';
    this.input.role = 'group';
    this.hiddenInput = document.createElement('input');
    this.hiddenInput.type = 'hidden';
    this.hiddenInput.name = this.getName();
    this.writeHiddenInput();
    this.input.append(this.hiddenInput);
    this.element.append(this.input);
    super.onRender(parent, before);
    this.drawSlider();
  }

  override focus(): void {
    this.slider.focus();
  }

  /** Returns the values of all thumbs, or the one of a thumb. */
  override getValue(thumb?: unknown): unknown {
    const values = this.getValues();
    return isNumber(thumb) ? values[thumb] : values;
  }

  getValues(): number[] {
    return this.slider.getValues();
  }

  /** The number of thumbs stays that of the first values. */
  override setValue(value: unknown): this {
    this.slider.setValues(readNumbers(value));
    super.setValue(this.getValues());
    this.writeHiddenInput();
    this.showNumbers();
    this.validate();
    return this;
  }

  /** Sets the lower bound, also for thumbs that are added later. */
  setMinValue(minValue: Bound): this {
    this.minLength = minValue;
    this.slider.setMinValue(Number(minValue));
    return this.setValue([]);
  }

  setMaxValue(maxValue: Bound): this {
    this.maxLength = maxValue;
    this.slider.setMaxValue(Number(maxValue));
    return this.setValue([]);
  }

  protected override showReadOnly(): void {
    super.showReadOnly();
    this.slider.setDisabled(!this.takesInput());
    this.hiddenInput.disabled = Boolean(this.disabled);
  }

  protected override destroyChildren(): void {
    this.slider.destroy();
  }

  private drawSlider(): void {
    // The thumbs get the field's name from this element, also when that changes.
    this.slider.labelledBy = this.input.id;
    this.slider.render(this.input);
    this.showReadOnly();
    this.showNumbers();
  }

  /** The text beside the slider, which says where the thumbs stand. */
  protected get numbers(): string {
    return this.getValues()
      .map(this.tipText ?? String)
      .join(' – ');
  }

  private showNumbers(): void {
    if (this.input) this.input.dataset.numbers = this.numbers;
  }

  private noteSlide(): void {
    this.value = this.getValues();
    this.writeHiddenInput();
    this.noteEdit();
    this.showNumbers();
  }

  private writeHiddenInput(): void {
    if (this.hiddenInput) this.hiddenInput.value = this.getValues().join();
  }
}

declare global {
  interface VqUx {
    MultiSliderField: typeof MultiSliderField;
  }
}

registerType('multi-sliderfield', MultiSliderField);
ux.MultiSliderField = MultiSliderField;
