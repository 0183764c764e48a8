import { slotsIn, writeSlots } from './filterSlots';

type Fields = Record<string, unknown>;

/**
 * Completes the fields of a list's filters. The list's state holds only one filter for each column,
 * but a request may have several on one column, such as a smallest and a largest amount. The
 * earlier ones stay unless the user filters the column again.
 */
export function joinEarlierFilters(fields: Fields, inForce: Fields, changed: unknown[]): Fields {
  const earlier = slotsIn(inForce).filter(
    ({ _FIELD }, index, all) =>
      !changed.includes(_FIELD) && all.slice(index + 1).some((later) => later._FIELD === _FIELD),
  );
  if (earlier.length) writeSlots(fields, [...earlier, ...slotsIn(fields)]);
  return fields;
}
