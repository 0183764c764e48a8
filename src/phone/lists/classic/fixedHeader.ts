import { LOGGER } from '../../../core/log/logger';
import { $ } from '../../../kit/document/jquery';
import type { ListRenderer } from './listRenderer';

/** Keeps the head in sight, and columns at one edge, while the rows scroll in the widget's height. */
export function setFixedHeaderView(list: HTMLElement, position = '', columns: unknown = 0): void {
  const [widget] = $(list).closest('[data-widgetid]');
  const [wrapper] = $(list).find('.table-responsive');
  if (!widget || !wrapper) {
    LOGGER.error('The head of the list cannot be fixed: check the arguments.');
    return;
  }
  const above = wrapper.getBoundingClientRect().top - widget.getBoundingClientRect().top;
  widget.style.overflow = 'hidden';
  wrapper.style.height = `${widget.clientHeight - above}px`;
  wrapper.classList.add('vq-fixed-head');
  const side = position === 'right' ? 'right' : 'left';
  const count = Number.parseInt(String(columns), 10) || 0;
  const edge = wrapper.getBoundingClientRect();
  for (const { cells } of wrapper.querySelectorAll('tr')) {
    const ordered = side === 'left' ? [...cells] : [...cells].reverse();
    for (const cell of ordered.slice(0, count)) {
      const { left, right } = cell.getBoundingClientRect();
      cell.classList.add('vq-fixed-column');
      cell.style[side] = `${side === 'left' ? left - edge.left : edge.right - right}px`;
    }
  }
}

/** For widgets whose business code has asked for it. */
export function fixHeader({ parentCont }: ListRenderer): void {
  const marks = $(parentCont).closest<HTMLElement>('[data-widgetid]')[0]?.dataset;
  if (marks?.fixedHeader?.toUpperCase() !== 'Y') return;
  setFixedHeaderView(parentCont, marks.position, marks.noofColumn);
}
