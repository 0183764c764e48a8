import { isInRow, type ValueAddress } from '#forms/model/modelData';
import { ownTaps } from './ownTaps';

/**
 * Returns a test for taps on one field. Only fields in rows can be removed, so outside of a row all
 * taps count.
 */
export function ownFieldTaps(field: {
  readonly address: ValueAddress;
}): ReturnType<typeof ownTaps> {
  const isOwnTap = ownTaps();
  return (tap) => isOwnTap(tap) || !isInRow(field.address);
}
