import { isMirrored } from '../base/isMirrored';

interface Covered {
  /** What lies over the box takes so much at its top, and at the start of its lines. */
  top: number;
  start: number;
}

/** Returns how far to scroll until a stretch lies between two edges. */
function distance(start: number, end: number, from: number, to: number): number {
  if (start < from) return start - from;
  return end > to ? Math.min(end - to, start - from) : 0;
}

/** Scrolls a box, and nothing around it, until an element inside is in sight. */
export function reveal(box: HTMLElement, element: HTMLElement, { top, start }: Covered): void {
  const outer = box.getBoundingClientRect();
  const inner = element.getBoundingClientRect();
  const bottom = outer.top + box.clientTop + box.clientHeight;
  box.scrollTop += distance(inner.top, inner.bottom, outer.top + top, bottom);
  const isRtl = isMirrored(box);
  const edge = outer.left + box.clientLeft;
  const left = edge + (isRtl ? 0 : start);
  const right = edge + box.clientWidth - (isRtl ? start : 0);
  // A row runs from one end to the other, and is in sight at any place.
  if (!element.matches('tr')) box.scrollLeft += distance(inner.left, inner.right, left, right);
}
