import { isPlainAmount } from '#core/numbers/amountFormatter';
import { stringToBoolean } from '#core/values/flags';
import { isBoolean, isEmpty, isNumber, isObject } from '#core/values/kinds';
import type { Side } from '../sides';

export type CellKind =
  'checkbox' | 'dropdown' | 'label' | 'FLOAT' | 'text' | 'date' | 'time' | 'datetime';

/** The columns of every log. All others depend on the service. */
const fixedKinds: Record<string, CellKind> = {
  isActive: 'checkbox',
  sla_required: 'checkbox',
  sla_clause: 'dropdown',
  sla_instance: 'label',
  sla_amount: 'FLOAT',
  crac_deduction_amount: 'FLOAT',
  seller_comments: 'text',
  consignee_comments: 'text',
};

const isFixed = (columnId: string) => Object.hasOwn(fixedKinds, columnId);

const kindsByEnding: [RegExp, CellKind][] = [
  [/_date$/, 'date'],
  [/_time$/, 'time'],
  [/_at$/, 'datetime'],
];

function kindOfValue(value: unknown): CellKind {
  if (isBoolean(value) || /^(true|false)$/i.test(String(value))) return 'checkbox';
  return isNumber(value) || isPlainAmount(String(value)) ? 'FLOAT' : 'text';
}

/** A column of numbers stays one if only one side has cleared its value. */
export function cellKind(columnId: string, values: readonly unknown[]): CellKind {
  if (isFixed(columnId)) return fixedKinds[columnId] as CellKind;
  const byEnding = kindsByEnding.find(([ending]) => ending.test(columnId));
  return byEnding?.[1] ?? kindOfValue(values.find((value) => !isEmpty(value)));
}

const memberOf = (values: unknown, columnId: string): unknown =>
  isObject(values) && Object.hasOwn(values, columnId) ? values[columnId] : undefined;

export interface LogValues {
  /** The seller's values of the row, by column. */
  entered: unknown;
  /** The consignee's reviewed values of the same row. */
  approved: unknown;
}

/** The seller sees the entered value, and the consignee the reviewed one. */
export const shownValue = (side: Side, columnId: string, { entered, approved }: LogValues) =>
  (side === 'Seller' ? memberOf(entered, columnId) : undefined) ?? memberOf(approved, columnId);

const isConsigneesColumn = (columnId: string) =>
  /^(crac_deduction_amount|consignee_comments|sla_.*)$/.test(columnId);

/** Returns false for a column that the side never edits. */
const belongsTo = (side: Side, columnId: string): boolean =>
  side === 'Seller'
    ? !isConsigneesColumn(columnId)
    : !['seller_comments', 'sla_instance'].includes(columnId);

/** Returns the switch in the row that opens a cell of this column for the side, if there is one. */
export function openingSwitch(side: Side, columnId: string): string | undefined {
  if (!belongsTo(side, columnId) || columnId === 'isActive') return undefined;
  if (columnId === 'sla_clause' || columnId === 'sla_amount') return 'sla_required';
  return !isFixed(columnId) || columnId === 'seller_comments' ? 'isActive' : undefined;
}

/** Returns whether the side can edit the cell, provided that it can edit the week. */
export function isColumnOpen(side: Side, columnId: string, values: LogValues): boolean {
  const control = openingSwitch(side, columnId);
  return (
    belongsTo(side, columnId) && (!control || stringToBoolean(shownValue(side, control, values)))
  );
}
