import { isString } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { elementWithId } from '#kit/document/markup/controls';
import { closePopup, onceClosed, openPopup } from '../page/popup/popup';
import { pageElement } from '../windows/pageElement';
import type { AddressedPopup } from './route';

const isPopup = (element: HTMLElement): boolean => element.dataset.role === 'popup';

const isHidden = (element: Element): boolean => getComputedStyle(element).display === 'none';

/** The ids that scripts have written into the address. These also name what is on show already, such as frames of forms. */
const scriptsNames = new Set<string>();

export function noteName(id: unknown): void {
  if (isString(id)) scriptsNames.add(id);
}

/** Anybody can write a link with an address. So that opens only pop-ups, and what is hidden but doesn't hold the page. */
const canLinkOpen = (element: HTMLElement): boolean =>
  isPopup(element) || (isHidden(element) && !element.contains(pageElement()));

/** Shows an element, and returns the function that hides it again. */
function show(element: HTMLElement): () => void {
  const { display } = element.style;
  const wasHidden = isHidden(element);
  $(element).show();
  return () => {
    element.style.display = wasHidden ? display : 'none';
  };
}

/** Shows an element that the address names, if the page has such an element. */
export function showNamed(id: string, afterClose: () => void): AddressedPopup | undefined {
  const element = elementWithId(id);
  if (!element || !(scriptsNames.has(id) || canLinkOpen(element))) return undefined;
  let close = () => closePopup(element);
  if (isPopup(element)) {
    onceClosed(element, afterClose);
    openPopup(element);
  } else close = show(element);
  // Server scripts name the frames of forms in this way.
  return { id, close, holdsForm: true };
}
