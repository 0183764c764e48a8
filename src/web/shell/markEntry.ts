/** Marks the entry of what is on show, and no other one of its strip. */
export function markEntry(strip: JQuery, itemId?: string): void {
  for (const entry of strip.children()) {
    const isOpen = entry.getAttribute('ITEM_ID') === itemId;
    entry.classList.toggle('active', isOpen);
    if (isOpen) entry.setAttribute('aria-current', 'page');
    else entry.removeAttribute('aria-current');
    // On a narrow screen the strip scrolls.
    if (isOpen) strip[0]?.scrollTo({ left: entry.offsetLeft - strip[0].offsetLeft });
  }
}
