/** The button for the next page stands below the last row, so the new page would show from its end. */
export function scrollToTop(this: { elem: HTMLElement }): void {
  this.elem.scrollIntoView();
}
