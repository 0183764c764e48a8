import { $ } from '#kit/document/jquery';

interface ColumnSortOptions {
  scope?: unknown;
  droppableElement?: JQuery | HTMLElement | string;
  handle?: string | false;
  onDrop?(): void;
}

interface ColumnSortable {
  (this: JQuery, options?: ColumnSortOptions): JQuery;
  absolutePosition(element: HTMLElement, isEndingAtRelative?: boolean): { x: number; y: number };
  findColumn(header: HTMLElement, x: number): boolean;
}

declare global {
  interface JQuery {
    /**
     * Older screens use this to find the positions of columns. The lists move their columns in
     * another way.
     */
    varnelColumnSortable: ColumnSortable;
  }
}

const pixels = (value: string): number => Number.parseInt(value, 10) || 0;

/**
 * Returns the position in pixels from the corner of the page, or of the nearest ancestor with a
 * relative position.
 */
function absolutePosition(element: HTMLElement, isEndingAtRelative = false) {
  let [x, y] = [0, 0];
  for (
    let current: HTMLElement | null = element;
    current;
    current = current.offsetParent as HTMLElement | null
  ) {
    const { position, left, top } = getComputedStyle(current);
    if (isEndingAtRelative && position === 'relative') break;
    if (position === 'fixed') {
      return { x: x + pixels(left) + scrollX, y: y + pixels(top) + scrollY };
    }
    x += current.offsetLeft;
    y += current.offsetTop;
  }
  return { x, y };
}

function findColumn(header: HTMLElement, x: number): boolean {
  const { x: left } = absolutePosition(header);
  return x >= left && x <= left + header.offsetWidth;
}

$.fn.varnelColumnSortable = Object.assign(
  function (this: JQuery) {
    return this;
  },
  { absolutePosition, findColumn },
);
