import { isInRow, type ValueAddress } from '#forms/model/modelData';
import { ownTaps } from './ownTaps';

/** Returns a test for the taps on a field, which may stand in a row that can be removed. */
export function ownFieldTaps(field: {
  readonly address: ValueAddress;
}): ReturnType<typeof ownTaps> {
  const isOwnTap = ownTaps();
  return (tap) => isOwnTap(tap) || !isInRow(field.address);
}
