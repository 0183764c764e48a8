import type { ColumnRecord } from '#kit/lists/columnRecords';
import './recordItem.css';

interface RecordItem {
  columns: ColumnRecord[];
  shownOf(column: ColumnRecord): unknown;
  /** The entry has these attributes, and so has the link around its lines. */
  marks?: Record<string, string>;
  /** Lets those who use keys reach the entry. */
  hasLink?: boolean;
}

function createCell(classes: string, text: string, textClass = ''): HTMLElement {
  const cell = document.createElement('div');
  cell.className = classes;
  const span = document.createElement('span');
  span.className = textClass;
  span.textContent = text;
  cell.append(span);
  return cell;
}

function createLine({ HIDDEN_IND, VISIBLE_IND, LIST_DATA }: ColumnRecord, value: unknown) {
  const line = document.createElement('div');
  line.className = 'vqlistviewli';
  line.classList.toggle('displaynone', HIDDEN_IND !== 'N' || VISIBLE_IND !== 'Y');
  line.append(
    createCell('listcol_50 vqlistviewli_col1', LIST_DATA),
    createCell('listcol_50 displayinline vqlistviewli_col2', String(value ?? ''), 'li-data'),
  );
  return line;
}

/** Makes the entry of a record in a plain list: one line for each column, with title and value. */
export function createRecordItem({ columns, shownOf, marks = {}, hasLink }: RecordItem) {
  const item = document.createElement('li');
  const link = document.createElement('a');
  link.href = '#';
  for (const [name, value] of Object.entries(marks)) {
    item.setAttribute(name, value);
    link.setAttribute(name, value);
  }
  const lines = columns.map((column) => createLine(column, shownOf(column)));
  if (hasLink) {
    link.append(...lines);
    item.append(link);
  } else item.append(...lines);
  return item;
}

/** Makes the list around such entries. */
export function createRecordList(items: Element[]): HTMLUListElement {
  const list = document.createElement('ul');
  list.className = 'record-list';
  list.append(...items);
  return list;
}
