import { isEmpty, isFunction, isNumber, isObject } from '#core/values/kinds';
import type { Row } from '../toolkit/data/row';

/** Code of other widgets may register a row under the id of a widget, which the next launch then selects. */
interface RegisteredRow {
  COLUMN_ID: string;
  COLUMN_VALUE: unknown;
}

export const isRegisteredRow = (entry: unknown): entry is RegisteredRow =>
  isObject(entry) && !isFunction(entry) && !isEmpty((entry as Partial<RegisteredRow>).COLUMN_ID);

/**
 * Returns the row for a launch. If the wanted row is missing, that is the first one, except for a service, which
 * would then act on the wrong record.
 */
export function chooseRow(
  rows: Row[],
  wanted: unknown,
  registered: unknown,
  isForService: boolean,
): Row | undefined {
  const otherwise = isForService ? undefined : rows[0];
  if (isFunction(wanted)) return rows.find((row) => wanted(row as never)) ?? otherwise;
  if (isNumber(wanted)) return rows[wanted];
  if (!isRegisteredRow(registered)) return rows[0];
  const { COLUMN_ID, COLUMN_VALUE } = registered;
  return rows.find((row) => String(row.get(COLUMN_ID)) === String(COLUMN_VALUE)) ?? otherwise;
}
