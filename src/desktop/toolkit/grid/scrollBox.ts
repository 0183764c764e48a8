import { isMirrored } from '../base/isMirrored';
import type { ScrollState } from './gridTypes';

/** How much of the box is covered at its top, and at the start of its lines. */
interface Covered {
  top: number;
  start: number;
}

/** Returns how far to scroll until a range lies between two edges. */
function distance(start: number, end: number, from: number, to: number): number {
  if (start < from) return start - from;
  return end > to ? Math.min(end - to, start - from) : 0;
}

/** The box in which the table of a grid scrolls. */
export class ScrollBox {
  readonly element = document.createElement('div');
  /** False once code or the user has scrolled down. */
  isAtTop = true;

  constructor() {
    this.element.className = 'vq-grid-box';
  }

  /** Returns the scroll position. */
  note(): ScrollState {
    const state = this.getState();
    this.isAtTop = state.top === 0;
    return state;
  }

  getState(): ScrollState {
    const { scrollLeft, scrollTop } = this.element;
    return { left: scrollLeft, top: scrollTop };
  }

  restore({ left, top }: ScrollState): void {
    this.isAtTop = false;
    Object.assign(this.element, { scrollLeft: left, scrollTop: top });
  }

  /** Scrolls to the top. Even writing the same position would make the browser lay out new rows at once. */
  toTop(): void {
    if (!this.isAtTop) this.element.scrollTop = 0;
    this.isAtTop = true;
  }

  /** Scrolls the box, and nothing around it, until an element inside is in sight. */
  reveal(part: HTMLElement, { top, start }: Covered): void {
    const { element } = this;
    const outer = element.getBoundingClientRect();
    const inner = part.getBoundingClientRect();
    const isRtl = isMirrored(element);
    const edge = outer.left + element.clientLeft;
    const left = edge + (isRtl ? 0 : start);
    const right = edge + element.clientWidth - (isRtl ? start : 0);
    const bottom = outer.top + element.clientTop + element.clientHeight;
    this.isAtTop = false;
    element.scrollTop += distance(inner.top, inner.bottom, outer.top + top, bottom);
    // A row is as wide as the table, so it needs no scrolling sideways.
    if (!part.matches('tr')) element.scrollLeft += distance(inner.left, inner.right, left, right);
  }
}
