/*
 * Holds the bounds and the checks that number fields share. Subclasses must set the bounds in
 * their build step, because the setters and faultOf read them without a check.
 */
import { isEmpty } from '#core/values/kinds';
import { plainAmount } from '#forms/values/numbers/plainAmount';
import { numberOf } from '#forms/values/numbers/steps';
import { Field } from '../base/field';
import { boundsFault, type NumberBounds } from './numberBounds';

/** Takes a number within bounds, which scripts may change. */
export abstract class BoundedField extends Field {
  declare protected bounds: NumberBounds;
  defaultValue?: unknown;

  setMinValue(value: unknown): void {
    // An input that numberOf can't read leaves the earlier bound in place, so a script can't clear
    // a bound this way.
    this.bounds.min = numberOf(value) ?? this.bounds.min;
  }

  setMaxValue(value: unknown): void {
    this.bounds.max = numberOf(value) ?? this.bounds.max;
  }

  /** Only keeps a text for scripts. */
  setdefaultValue(value: unknown): void {
    if (!isEmpty(value) && numberOf(value) === undefined) this.defaultValue = value;
  }

  protected override isBlank(value: unknown): boolean {
    return plainAmount(value) === '';
  }

  protected override faultOf(value: unknown): string | undefined {
    return boundsFault(this.itemId, value, this.bounds);
  }
}
