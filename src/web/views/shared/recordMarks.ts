import type { Store } from '#core/store/store';
import type { StoreRecord } from '#core/store/storeRecord';
import { isArray, isEmpty, isObject } from '#core/values/kinds';

/** Templates mark the elements of a record with these, and so do our own tables. */
export const marked = {
  action: '[data-action="true"]',
  input: '[data-input="true"]',
};

/** Tells which record and column an element belongs to. */
export interface Mark {
  record?: StoreRecord;
  columnId?: string;
  /** Is the position of a record inside the record, as a text. */
  subRecord?: string;
}

const read = (element: Element, name: string) => element.getAttribute(name) ?? undefined;

/** Returns the place of the element's record in the store. */
export const positionOf = (element: Element): string => read(element, 'record_curr') ?? '';

export const recordOf = (element: Element, store?: Store): StoreRecord | undefined =>
  store?.getAt(positionOf(element));

export const markOf = (element: Element, store?: Store): Mark => ({
  record: recordOf(element, store),
  columnId: read(element, 'column_id'),
  subRecord: read(element, 'sub_record_curr'),
});

/** Writes what the user has entered into the record. */
export function keepInput(element: Element, { record, columnId }: Mark): void {
  if (record && columnId) record[columnId] = (element as HTMLInputElement).value;
}

/** Business code changes a record and what the page shows of it with this, or with a list of these. */
export interface ColumnChange {
  columnId: string;
  val?: unknown;
}

export function forEachChange(changes: unknown, apply: (change: ColumnChange) => void): void {
  for (const change of isArray(changes) ? changes : [changes]) {
    if (isObject(change)) apply(change as unknown as ColumnChange);
  }
}

/** Business code may name a column with any characters. */
const quoted = (value: unknown): string => `"${CSS.escape(String(value))}"`;

/** Finds the elements that show a column in the record's row of a table. */
export const cellsInRow = (
  place: ParentNode,
  { REC_CURR }: StoreRecord,
  columnId: string,
): NodeListOf<HTMLElement> =>
  place.querySelectorAll(
    `tbody tr[record_curr=${quoted(REC_CURR)}] [column_id=${quoted(columnId)}]`,
  );

/** Finds the elements that say themselves that they show a column of the record. */
export const cellsOfRecord = (
  place: ParentNode,
  { REC_CURR }: StoreRecord,
  columnId: string,
): NodeListOf<HTMLElement> =>
  place.querySelectorAll(`[record_curr=${quoted(REC_CURR)}][column_id=${quoted(columnId)}]`);

function show(element: HTMLElement, value: string): void {
  if (element.matches('input, select, textarea')) (element as HTMLInputElement).value = value;
  else element.textContent = value;
}

/** Writes a value into the record and into the elements that show it. Only a missing value becomes empty. */
export function changeColumn(
  record: StoreRecord,
  { columnId, val }: ColumnChange,
  findCells: (record: StoreRecord, columnId: string) => Iterable<HTMLElement>,
): void {
  if (isEmpty(columnId)) return;
  const value = val ?? '';
  record[columnId] = value;
  for (const cell of findCells(record, columnId)) show(cell, String(value));
}
