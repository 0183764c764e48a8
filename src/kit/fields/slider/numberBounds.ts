import { isPlainAmount } from '#core/numbers/amountFormatter';
import { htmlEncode } from '#core/values/texts';
import { plainAmount } from '#forms/values/numbers/plainAmount';

export interface NumberBounds {
  min?: number;
  max?: number;
}

/** Returns a bound that code gives, or nothing for what is no number. */
export function boundOf(given: unknown): number | undefined {
  const plain = plainAmount(given);
  return isPlainAmount(plain) ? Number(plain) : undefined;
}

/** Returns the message for a value that is no number within the bounds. It names the item by its id. */
export function boundsFault(
  itemId: string,
  value: unknown,
  { min, max }: NumberBounds,
): string | undefined {
  const number = boundOf(value);
  const tooSmall = `greater than ${min}`;
  const tooGreat = `less than ${max}`;
  let fault: string | undefined;
  if (number === undefined) fault = max === undefined ? tooSmall : `${tooSmall} and ${tooGreat}`;
  else if (min !== undefined && number < min) fault = tooSmall;
  else if (max !== undefined && number > max) fault = tooGreat;
  return fault && `${htmlEncode(itemId)} value should be ${fault}`;
}
