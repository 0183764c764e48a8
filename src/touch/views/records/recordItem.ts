import { element } from '#kit/document/element';
import type { ColumnRecord } from '#kit/lists/columnRecords';
import './recordItem.css';

interface RecordItem {
  columns: ColumnRecord[];
  shownOf(column: ColumnRecord): unknown;
  /** Attributes for the entry and for the link around its lines. */
  marks?: Record<string, string>;
  /** True makes the entry reachable by keyboard. */
  hasLink?: boolean;
}

const createCell = (className: string, text: string, textClass = ''): HTMLElement =>
  element('div', { class: className }, element('span', { class: textClass }, text));

function createLine({ HIDDEN_IND, VISIBLE_IND, LIST_DATA }: ColumnRecord, value: unknown) {
  const isHidden = HIDDEN_IND !== 'N' || VISIBLE_IND !== 'Y';
  return element(
    'div',
    { class: `vqlistviewli${isHidden ? ' displaynone' : ''}` },
    createCell('listcol_50 vqlistviewli_col1', LIST_DATA),
    createCell('listcol_50 displayinline vqlistviewli_col2', String(value ?? ''), 'li-data'),
  );
}

/** Makes the entry of a record in a plain list: one line for each column, with title and value. */
export function createRecordItem({ columns, shownOf, marks = {}, hasLink }: RecordItem) {
  const lines = columns.map((column) => createLine(column, shownOf(column)));
  const content = hasLink ? [element('a', { href: '#', ...marks }, ...lines)] : lines;
  return element('li', marks, ...content);
}

/** Makes the list around such entries. */
export const createRecordList = (items: Element[]): HTMLUListElement =>
  element('ul', { class: 'record-list' }, ...items);
