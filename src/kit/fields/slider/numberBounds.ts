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
  const number = numberOf(value);
  const tooSmall = `greater than ${min}`;
  const tooGreat = `less than ${max}`;
  let fault: string | undefined;
  if (number === undefined) fault = max === undefined ? tooSmall : `${tooSmall} and ${tooGreat}`;
  else if (min !== undefined && number < min) fault = tooSmall;
  else if (max !== undefined && number > max) fault = tooGreat;
  return fault && `${htmlEncode(itemId)} value should be ${fault}`;
}
