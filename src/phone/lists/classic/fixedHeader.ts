/*
 * Gives the wrapper of the table the height that is left in the widget, so that the rows scroll
 * inside it, and pins the chosen columns at one edge. The offsets are measured once, from the
 * header row, and then applied by position to the cells of the other rows.
 */
import { LOGGER } from '#core/log/logger';
import { $ } from '#kit/document/jquery';
import './fixedHeader.css';

/** Keeps the header and the columns at one edge visible while the rows scroll within the widget. */
export function fixHeader(list: HTMLElement, position: string, columns: number | string): void {
  const [widget] = $(list).closest('[data-widgetid]');
  const [wrapper] = $(list).find('.table-responsive');
  if (!widget || !wrapper) {
    LOGGER.error('This list has no head to fix.');
    return;
  }
  const above = wrapper.getBoundingClientRect().top - widget.getBoundingClientRect().top;
  widget.style.overflow = 'hidden';
  wrapper.style.height = `${widget.clientHeight - above}px`;
  wrapper.classList.add('vq-fixed-head');
  // On a mirrored page, the first columns are at the right edge.
  const side = position === 'right' ? 'insetInlineEnd' : 'insetInlineStart';
  const count = Number.parseInt(String(columns), 10) || 0;
  const atEdge = ({ cells }: HTMLTableRowElement) =>
    (position === 'right' ? [...cells].reverse() : [...cells]).slice(0, count);
  const [head] = $(wrapper).find<HTMLTableRowElement>('[data-item-id="gridColumnHeader"]');
  let distance = 0;
  // Each offset is the sum of the widths before the cell, so widths of 40, 100 and 80 give 0, 40
  // and 140.
  const distances = (head ? atEdge(head) : []).map(({ offsetWidth }) => {
    distance += offsetWidth;
    return distance - offsetWidth;
  });
  for (const row of wrapper.querySelectorAll<HTMLTableRowElement>('tr')) {
    for (const [index, cell] of atEdge(row).entries()) {
      // Behind a cell that spans several columns, positions no longer match the measured ones, so
      // the row stays unpinned from there on.
      if (cell.colSpan > 1) break;
      cell.classList.add('vq-fixed-column');
      cell.style[side] = `${distances[index]}px`;
    }
  }
}
