import { firmsPage } from './firmsPage';

let quietElements: Element[] = [];

let changesBeside: MutationObserver | undefined;

/**
 * Keeps the focus and screen readers within a modal window, and the others in use. Without one, the whole page is in use
 * again. A modal dialog of the browser covers them all, so the user must be able to answer it. One that is still closed may
 * open by itself, such as another firm's question whether to stay signed on.
 *
 * Returns whether something else of that firm's page covers the window. The callback runs when that may have changed.
 */
export function quietBeside(
  window: HTMLElement | undefined,
  inUse: HTMLElement[],
  onChange: () => void,
): boolean {
  changesBeside?.disconnect();
  const changes = new MutationObserver(onChange);
  changesBeside = changes;
  for (const element of quietElements) element.removeAttribute('inert');
  quietElements = [];
  let isCovered = false;
  const quietWithin = (parent: Element) => {
    for (const beside of parent.children) {
      const isQuiet = beside.hasAttribute('inert') || inUse.some((one) => beside.contains(one));
      if (isQuiet || beside.matches('dialog, script, style')) continue;
      const use = firmsPage?.useBeside(window, beside, changes);
      isCovered ||= use === 'covers';
      if (use === 'holdsApp') quietWithin(beside);
      else if (!use) quietElements.push(beside);
    }
  };
  let inner: Element | undefined = window;
  for (; inner?.parentElement && inner !== document.body; inner = inner.parentElement) {
    quietWithin(inner.parentElement);
  }
  firmsPage?.lowerQuiet(quietElements, window);
  for (const element of quietElements) element.setAttribute('inert', '');
  return isCovered;
}
