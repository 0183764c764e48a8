import { isEmpty } from '#core/values/kinds';
import type { LogRow } from '../requests/records';

/** Returns the columns of the first row, followed by those that only later rows have. */
export const logTableColumns = (rows: readonly LogRow[]): string[] => [
  ...new Set(rows.flatMap((row) => Object.keys(row.consignee_approved_data ?? {}))),
];

/** Returns the slot of any row that has one. The table then has a column for slots. */
export const anySlot = (rows: readonly LogRow[]): string =>
  rows.find(({ slot_id }) => !isEmpty(slot_id))?.slot_id ?? '';
