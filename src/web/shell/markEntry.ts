import { isRightToLeft } from '#kit/layouts/direction';

/** On a narrow screen the strip scrolls. The entry then stands as far from its edge as the first one does. */
function bringToStart(entry: Element, strip: Element): void {
  const [start, way] = isRightToLeft() ? (['right', -1] as const) : (['left', 1] as const);
  const distance = entry.getBoundingClientRect()[start] - strip.getBoundingClientRect()[start];
  const edge = Number.parseFloat(getComputedStyle(strip).paddingInlineStart);
  strip.scrollBy({ left: distance - way * edge });
}

/** Marks the entry of what is on show, and no other one of its strip. */
export function markEntry(strip: JQuery, itemId?: string): void {
  for (const entry of strip.children()) {
    const isOpen = entry.getAttribute('ITEM_ID') === itemId;
    entry.classList.toggle('active', isOpen);
    if (isOpen) entry.setAttribute('aria-current', 'page');
    else entry.removeAttribute('aria-current');
    if (isOpen) bringToStart(entry, strip[0] as HTMLElement);
  }
}
