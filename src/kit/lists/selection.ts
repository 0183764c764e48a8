import type { StoreRecord } from '#core/store/storeRecord';
import { isArray, isObject } from '#core/values/kinds';

/** A copy of a record, with its index in the list. */
export interface RowCopy extends StoreRecord {
  rowIndex: number;
}

/** Returns what a tap selects. Lists without a selection type select nothing. */
export function selectionKind(type?: string): 'nothing' | 'row' | 'cell' {
  if (!type) return 'nothing';
  return type.startsWith('CELL') ? 'cell' : 'row';
}

export const isSingle = (type = ''): boolean => type.endsWith('SINGLE');

const listOf = (selection: unknown): RowCopy[] =>
  isArray(selection) ? (selection as RowCopy[]) : [];

/** For a single selection, business code gets the record itself and not an array. */
export const withRow = (selection: unknown, row: RowCopy, type?: string): unknown =>
  isSingle(type) ? row : [...listOf(selection), row];

/** Other rows may hold the same values, so the index counts. */
export const withoutRow = (selection: unknown, { rowIndex }: RowCopy): RowCopy[] =>
  listOf(selection).filter((row) => row.rowIndex !== rowIndex);

/** Holds the selected values by column. */
type CellValues = Record<string, unknown[]>;

const valuesIn = (selection: unknown): CellValues => {
  const [values] = listOf(selection) as unknown[];
  return isObject(values) ? (values as CellValues) : {};
};

const valuesOf = (values: CellValues, columnId: string): unknown[] =>
  Object.hasOwn(values, columnId) ? (values[columnId] ?? []) : [];

export function withCell(
  selection: unknown,
  columnId: string,
  value: unknown,
  type?: string,
): unknown {
  if (isSingle(type)) return { [columnId]: value };
  const values = valuesIn(selection);
  return [{ ...values, [columnId]: [...valuesOf(values, columnId), value] }];
}

export function withoutCell(selection: unknown, columnId: string, value: unknown): unknown {
  const { [columnId]: _, ...others } = valuesIn(selection);
  const left = [...valuesOf(valuesIn(selection), columnId)];
  const index = left.indexOf(value);
  if (index >= 0) left.splice(index, 1);
  return [left.length > 0 ? { ...others, [columnId]: left } : others];
}
