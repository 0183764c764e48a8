/**
 * Runs a function once an element has content, which may come late on a slow line. Without an element there is nothing to
 * wait for.
 */
export function whenFilled(element: Element | undefined, act: () => void): void {
  if (!element || element.firstElementChild) {
    act();
    return;
  }
  const additions = new MutationObserver(() => {
    additions.disconnect();
    act();
  });
  additions.observe(element, { childList: true });
}
