/** The buttons for other pages are below the last row, so the new page would show from its end. */
export function showFromTop(list: Element): void {
  if (list.getBoundingClientRect().top < 0) list.scrollIntoView();
}
