import { numberOf } from '#forms/values/numbers/steps';
import {
  type Direction,
  SpinnerField as SharedSpinnerField,
} from '#kit/fields/spinner/spinnerField';

/** Shows its number between the two buttons. A number out of bounds isn't marked, and the next tap brings it back. */
export class SpinnerField extends SharedSpinnerField {
  override createSpinnerField(): void {
    super.createSpinnerField();
    const [down, up] = this.buttons;
    const box = this.getControl()?.parentElement;
    this.addClass('spinnerCls');
    box?.before(up);
    box?.after(down);
  }

  /** A new bound applies to the next tap, and leaves the number as it is. */
  override setMinValue(value: unknown): void {
    this.bounds.min = numberOf(value) ?? this.bounds.min;
  }

  protected override step(direction: Direction): void {
    this.clearInvalid();
    super.step(direction);
  }

  protected override numberAfter(direction: Direction): number | undefined {
    const { min = 0, max = Infinity } = this.bounds;
    const text = this.getValue();
    if (text === '') return direction === 1 ? Math.min(Math.max(min, 1), max) : undefined;
    // A text that is no number counts as 1.
    const shown = numberOf(text) ?? 1;
    if (shown > max) return max;
    if (shown < min) return direction === 1 ? min : undefined;
    const next = shown + direction;
    return next < min || next > max ? undefined : next;
  }

  protected override faultOf(): undefined {
    return undefined;
  }
}
