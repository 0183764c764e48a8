/*
 * Builds a printable table from titles and rows of text. Values go in as text, so markup inside
 * them shows as plain characters.
 */
import type { PrintedTable } from '../../printing/printedTable';
import { inOwnDirection } from './textBlock';

function cell(tag: 'th' | 'td', text: string, isAtEnd = false): HTMLElement {
  const element = document.createElement(tag);
  element.append(inOwnDirection(text));
  // The phone's print page gets the table without this app's style sheets.
  if (isAtEnd) element.style.textAlign = 'end';
  return element;
}

export function drawTable({ columns, rows }: PrintedTable): HTMLTableElement {
  const table = document.createElement('table');
  const head = table.createTHead().insertRow();
  head.append(...columns.map(({ title }) => cell('th', title)));
  const body = table.createTBody();
  for (const row of rows) {
    // The columns set the number of cells: with three columns, a row of two texts gets an empty
    // third cell.
    const texts = columns.map(({ isAtEnd }, index) => cell('td', row[index] ?? '', isAtEnd));
    body.insertRow().append(...texts);
  }
  return table;
}
