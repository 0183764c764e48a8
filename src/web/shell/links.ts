const isForNewTab = ({ ctrlKey, metaKey, shiftKey }: JQuery.ClickEvent): boolean =>
  Boolean(ctrlKey || metaKey || shiftKey);

/** The callback takes the place of the link's address, unless the user opens that in a tab of the browser. */
export function onLinkClick(strip: JQuery, callback: (link: Element) => void): void {
  strip.on('click', 'a', (event) => {
    if (isForNewTab(event)) return;
    event.preventDefault();
    callback(event.currentTarget);
  });
}

/** Marks the link to what is on show, and no other one of its strip. */
export function markLink(strip: JQuery, itemId?: string): void {
  for (const link of strip.children('a')) {
    const isOpen = link.getAttribute('ITEM_ID') === itemId;
    link.classList.toggle('active', isOpen);
    if (isOpen) link.setAttribute('aria-current', 'page');
    else link.removeAttribute('aria-current');
    // On a narrow screen the strip scrolls.
    if (isOpen) strip[0]?.scrollTo({ left: link.offsetLeft - strip[0].offsetLeft });
  }
}
