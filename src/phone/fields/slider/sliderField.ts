import './wux-sliderfield.vqtpl';
import './sliderField.css';
import { Lifetime } from '#core/components/lifetime';
import { plainText } from '#core/dialogs/plainText';
import { LOGGER } from '#core/log/logger';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import {
  defaultPositions,
  judgeSlider,
  sliderPositions,
  sliderRange,
  withinRange,
} from '#forms/values/numbers/steps';
import { screenViewData } from '#forms/values/texts/shownText';
import type { addSlider, SliderControl, SliderSettings } from '#kit/document/controls/slider';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';

/** Code may hand these to `generateFieldSpecificEvents`. */
type OwnSettings = Partial<Pick<SliderSettings, 'step' | 'isVertical'>>;

let library: { addSlider: typeof addSlider } | undefined;

async function loadLibrary(): Promise<void> {
  try {
    library ??= await import('#kit/document/controls/slider');
  } catch (error) {
    LOGGER.error('The slider could not be loaded.', error);
  }
}

/** Takes one number for each of its thumbs. The model holds them as a text such as "20,40". */
export class Slider extends FormElements {
  hideLabels?: boolean;
  thumbsCount?: number;
  /** Missing until the library has loaded. */
  slider?: SliderControl;
  private ownSettings?: OwnSettings;
  /** Ends when the control is built anew. */
  private building?: Lifetime;

  override generateFieldSpecificEvents(settings = this.ownSettings): void {
    const { drawing } = this;
    this.ownSettings = settings;
    drawing.own(() => this.building?.end());
    if (library) this.build();
    else loadLibrary().then(drawing.whileAlive(() => this.build()));
  }

  /** A value with another number of thumbs needs another control. */
  override setFieldValue(value: unknown): void {
    const positions = sliderPositions(value);
    if (positions.join() === this.getFieldValue()) return;
    super.setFieldValue(positions.join());
    if (positions.length > 0 && positions.length !== (this.thumbsCount ?? 1)) {
      this.thumbsCount = positions.length;
      this.build();
    } else this.slider?.setPositions(this.positions());
    this.showEmptiness();
  }

  override formatValue(value: unknown): unknown {
    return value;
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeSlider(value, rules);
  }

  override getScreenViewData(): unknown {
    return screenViewData(this.value, { itemType: 'SLIDER_FIELD', bundleKey: this.bundleKey });
  }

  /** View mode has no field of its own for a slider. */
  override takesInput(): boolean {
    return this.mode !== 'view' && super.takesInput();
  }

  override showState(): void {
    const isEnabled = this.takesInput();
    super.showState();
    this.slider?.setEnabled(isEnabled);
    this.box?.classList.toggle('disabled', !isEnabled);
    this.box?.setAttribute('aria-disabled', String(!isEnabled));
  }

  override focus(): void {
    const preventScroll = this.formManager.isOpening;
    const focus = () =>
      this.box?.querySelector<HTMLElement>('[role="slider"]')?.focus({ preventScroll });
    this.whenDrawn(() => loadLibrary().then(focus));
  }

  setMinValue(bound: unknown): boolean {
    return this.setBound('minLength', bound);
  }

  setMaxValue(bound: unknown): boolean {
    return this.setBound('maxLength', bound);
  }

  /** The new thumbs stand at their default positions, which become the value. */
  createSliderThumbs(count: unknown): boolean {
    const thumbs = Math.trunc(Number(count));
    if (!(thumbs > 0)) return false;
    this.whenDrawn(() => this.updateValue(defaultPositions(thumbs, this.bounds).join()));
    return true;
  }

  private get box(): HTMLElement | null {
    return this.cell.querySelector('.vq-form__slider');
  }

  /** The base has laid the item's `minValue` and `maxValue` over these, and code may change them. */
  private get bounds() {
    return { minLength: this.minLength, maxLength: this.maxLength };
  }

  private positions(): number[] {
    const positions = sliderPositions(this.getFieldValue());
    return positions.length > 0 ? positions : defaultPositions(this.thumbsCount ?? 1, this.bounds);
  }

  /** A value stays, unless it lies beyond the new bound. */
  private setBound(end: 'minLength' | 'maxLength', bound: unknown): boolean {
    if (!bound || !Number.isFinite(Number(bound))) return false;
    this[end] = Number(bound);
    this.whenDrawn(() => {
      this.build();
      const moved = withinRange(this.getFieldValue(), this.bounds);
      if (moved !== this.getFieldValue()) this.updateValue(moved);
    });
    return true;
  }

  private build(): void {
    const { box } = this;
    if (!library || !box) return;
    this.building?.end();
    this.building = new Lifetime();
    this.slider = library.addSlider(this.building, box, {
      ...sliderRange(this.bounds),
      ...this.ownSettings,
      positions: this.positions(),
      showsLabels: !this.hideLabels,
      thumbAttributes: this.hideLabel
        ? { 'aria-label': plainText(this.elemLabel) }
        : { 'aria-labelledby': this.pageIds.of(`lbl_${this.itemId}`) },
      onSlide: (positions) => {
        this.keyFilter.noticeWhenIdle();
        this.take(positions);
      },
      onEnd: (positions) => {
        this.keyFilter.cancelNotice();
        this.take(positions);
      },
    });
    this.building.own(() => {
      this.slider = undefined;
    });
    this.showState();
    this.showEmptiness();
  }

  /** The input gets the value first, so that the thumb in the user's hand is not set again. */
  private take(positions: number[]): void {
    this.control.val(positions.join());
    this.showEmptiness();
    this.values.accept(positions.join());
  }

  private showEmptiness(): void {
    this.box?.classList.toggle('vq-form__slider-empty', this.getFieldValue() === '');
  }
}

registerField('vq.lib.Slider', Slider, ['wux-sliderfield']);
