import type { Store } from '#core/store/store';
import type { StoreRecord } from '#core/store/storeRecord';
import { isArray, isEmpty, isObject } from '#core/values/kinds';
import { fieldValue } from '#kit/document/forms/fieldValue';
import { choose, tick } from './choices';
import { writeText } from './writeText';

/** The server's templates and our own tables mark the elements of a record with these. */
export const marked = {
  action: '[data-action="true"]',
  input: '[data-input="true"]',
};

/** The record and the column that an element belongs to. */
export interface Mark {
  record?: StoreRecord;
  columnId?: string;
  /** The index of a record inside the record, as a text. */
  subRecord?: string;
}

const read = (element: Element, name: string) => element.getAttribute(name) ?? undefined;

/** Returns the index of the element's record in the store. */
export const positionOf = (element: Element): string => read(element, 'record_curr') ?? '';

export const recordOf = (element: Element, store?: Store): StoreRecord | undefined =>
  store?.getAt(positionOf(element));

export const markOf = (element: Element, store?: Store): Mark => ({
  record: recordOf(element, store),
  columnId: read(element, 'column_id'),
  subRecord: read(element, 'sub_record_curr'),
});

const isBox = (element: Element) => element.matches('[type="checkbox" i]');
export const isRadio = (element: Element): boolean => element.matches('[type="radio" i]');

/** Writes what the user has entered into the record. A box without a tick has a value, too, but doesn't stand for it. */
export function keepInput(element: Element, { record, columnId }: Mark): void {
  if (!record || !columnId) return;
  const input = element as HTMLInputElement;
  record[columnId] = isBox(element) && !input.checked ? '' : fieldValue(input);
}

/** One change of a record, which the page shows at once. Business code gives one or a list of them. */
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
  container: ParentNode,
  { REC_CURR }: StoreRecord,
  columnId: string,
): NodeListOf<HTMLElement> =>
  container.querySelectorAll(
    `tbody tr[record_curr=${quoted(REC_CURR)}] [column_id=${quoted(columnId)}]`,
  );

/** Finds the elements that are marked with both the record and the column. */
export const cellsOfRecord = (
  container: ParentNode,
  { REC_CURR }: StoreRecord,
  columnId: string,
): NodeListOf<HTMLElement> =>
  container.querySelectorAll(`[record_curr=${quoted(REC_CURR)}][column_id=${quoted(columnId)}]`);

function show(element: HTMLElement, shown: unknown): void {
  const input = element as HTMLInputElement;
  const value = String(shown);
  if (isBox(element)) tick(input, value);
  else if (isRadio(element)) input.checked = input.value === value;
  else if (element instanceof HTMLSelectElement) choose(element, shown);
  else if (element.matches('input, textarea')) writeText(input, value);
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
  for (const cell of findCells(record, columnId)) show(cell, value);
}
