let quietElements: Element[] = [];

/**
 * Keeps the focus and screen readers within a modal window, and the others in use. Without one, the whole page is in use
 * again. A modal dialog of the browser covers them all, so the user must be able to answer it, also if it opens later.
 */
export function quietBeside(window: HTMLElement | undefined, inUse: HTMLElement[]): void {
  for (const element of quietElements) element.removeAttribute('inert');
  quietElements = [];
  let inner: Element | undefined = window;
  for (; inner?.parentElement && inner !== document.body; inner = inner.parentElement) {
    for (const beside of inner.parentElement.children) {
      const isQuiet = beside.hasAttribute('inert') || inUse.some((one) => beside.contains(one));
      if (!isQuiet && !beside.matches('dialog')) quietElements.push(beside);
    }
  }
  for (const element of quietElements) element.setAttribute('inert', '');
}
