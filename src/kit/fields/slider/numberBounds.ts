/*
 * Checks a value against optional bounds and words the message if it fails.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { htmlEncode } from '#core/values/texts';
import { numberOf } from '#forms/values/numbers/steps';

export interface NumberBounds {
  min?: number;
  max?: number;
}

/** Returns the message for a value that is no number within the bounds. It names the item by its id. */
export function boundsFault(
  itemId: string,
  value: unknown,
  { min, max }: NumberBounds,
): string | undefined {
  // Both bounds are inclusive. With min 5 and max 10, the values 5 and 10 pass, 12 gets only the
  // upper phrase, and a value that is no number gets both phrases joined.
  const number = numberOf(value);
  const tooSmall = format(frameworkText('MSG_GREATER_THAN', 'greater than {0}'), min);
  const tooGreat = format(frameworkText('MSG_LESS_THAN', 'less than {0}'), max);
  let fault: string | undefined;
  if (number === undefined)
    fault =
      max === undefined
        ? tooSmall
        : format(frameworkText('MSG_BOTH', '{0} and {1}'), tooSmall, tooGreat);
  else if (min !== undefined && number < min) fault = tooSmall;
  else if (max !== undefined && number > max) fault = tooGreat;
  const message = frameworkText('ERR_OUT_OF_BOUNDS', '{0} value should be {1}');
  // Without a fault this returns undefined, which callers take as valid.
  return fault && format(message, htmlEncode(itemId), fault);
}
