import { isEmpty } from '#core/values/kinds';
import type { LogRow } from '../../../requests/records';

/** The first row's columns come first, and then those that only later rows have. */
export const logTableColumns = (rows: readonly LogRow[]): string[] => [
  ...new Set(rows.flatMap((row) => Object.keys(row.consignee_approved_data ?? {}))),
];

/** The table has a column for the slots as soon as one row names its slot. */
export const anySlot = (rows: readonly LogRow[]): string =>
  rows.find(({ slot_id }) => !isEmpty(slot_id))?.slot_id ?? '';
