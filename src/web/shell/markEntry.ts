import { isRightToLeft } from '#kit/layouts/direction';

/** Scrolls a strip that is wider than the screen, so that the entry stands at its start. */
function bringToStart(entry: Element, strip: Element): void {
  const [start, way] = isRightToLeft() ? (['right', -1] as const) : (['left', 1] as const);
  const distance = entry.getBoundingClientRect()[start] - strip.getBoundingClientRect()[start];
  const edge = Number.parseFloat(getComputedStyle(strip).paddingInlineStart);
  strip.scrollBy({ left: distance - way * edge });
}

/** Marks the current entry of a strip, and removes the mark from the others. */
export function markEntry(strip: JQuery, itemId?: string): void {
  for (const entry of strip.children()) {
    const isOpen = entry.getAttribute('ITEM_ID') === itemId;
    entry.classList.toggle('active', isOpen);
    if (isOpen) entry.setAttribute('aria-current', 'page');
    else entry.removeAttribute('aria-current');
    if (isOpen) bringToStart(entry, strip[0] as HTMLElement);
  }
}
