import { publish } from '#core/registries/publish';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import type { ItemConfig } from '#forms/contract/itemConfig';
import {
  defaultPositions,
  judgeSlider,
  sliderPositions,
  sliderRange,
} from '#forms/values/numbers/steps';
import { screenViewData } from '#forms/values/texts/shownText';
import { MultiSliderField } from '../../controls/multiSlider/multiSliderField';
import { registerType } from '../../toolkit/base/component';
import { formField } from '../base/formField';

/** Takes one number for each of its thumbs. The model holds them as a text such as "20,40". */
export class SliderField extends formField(MultiSliderField) {
  /** The thumbs stand at their first positions, which nobody has chosen. */
  declare private isUnset: boolean;

  /** Only the lengths hold the bounds, since code changes them there. */
  override settingsOf(item: ItemConfig) {
    const { min, max } = sliderRange(item);
    const bounds = { minValue: undefined, maxValue: undefined, minLength: min, maxLength: max };
    return { ...super.settingsOf(item), ...bounds };
  }

  override initComponent(): void {
    super.initComponent();
    this.isUnset = sliderPositions(this.value).length === 0;
  }

  override get plainValue(): string {
    return this.isUnset ? '' : this.getValues().join();
  }

  /** Where nobody has chosen a value, the thumbs name no number. */
  protected override get numbers(): string {
    return this.isUnset ? '' : super.numbers;
  }

  override showGiven(value: unknown): void {
    const positions = sliderPositions(value);
    this.isUnset = positions.length === 0;
    const thumbs = this.getValues().length;
    if (!this.isUnset && positions.length !== thumbs) this.setThumbs(positions);
    super.showGiven(this.isUnset ? defaultPositions(thumbs, this) : positions);
  }

  override judgeValue(_value: unknown, rules: CheckRules): Verdict {
    return judgeSlider(this.plainValue, rules);
  }

  override getScreenViewData(): unknown {
    const { plainValue, bundleKey } = this;
    return screenViewData(plainValue, { itemType: 'SLIDER_FIELD', bundleKey });
  }

  /** A value beyond the new bound moves to it. */
  override setMinValue(bound: number | string): this {
    super.setMinValue(bound);
    if (!this.isUnset) this.syncModelData();
    return this;
  }

  override setMaxValue(bound: number | string): this {
    super.setMaxValue(bound);
    if (!this.isUnset) this.syncModelData();
    return this;
  }

  /** The new thumbs stand at their first positions, which become the value. */
  createSliderThumbs(count: unknown): boolean {
    const thumbs = Math.trunc(Number(count));
    if (!(thumbs > 0)) return false;
    this.setValue(defaultPositions(thumbs, this), true);
    return true;
  }

  /** The toolkit's slider judges each value, but nobody has had the chance to choose one yet. */
  protected override writeContent(): void {
    super.writeContent();
    this.clearInvalid();
  }

  protected override noteEdit(): void {
    this.isUnset = false;
    super.noteEdit();
  }
}

registerType('wux-sliderfield', SliderField);
publish('varnel.formElement.sliderField', SliderField);
