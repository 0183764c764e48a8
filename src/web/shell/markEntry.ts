import { isRightToLeft } from '#kit/layouts/direction';

/** On a narrow screen the strip scrolls. */
function bringToStart(entry: Element, strip: Element): void {
  const start = isRightToLeft() ? 'right' : 'left';
  const left = entry.getBoundingClientRect()[start] - strip.getBoundingClientRect()[start];
  strip.scrollBy({ left });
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
