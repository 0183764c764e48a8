import { isString } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { elementWithId } from '#kit/document/markup/controls';
import { closePopup, onceClosed, openPopup, uppermostPopup } from '../page/popup/popup';
import { pageElement } from '../windows/pageElement';

/** The address names such a pop-up while it is open, so the back key closes it. */
export interface AddressedPopup {
  id: string;
  close(): void;
  /** Closing it also ends the open form container. */
  holdsForm?: boolean;
}

interface OpenedPopup extends AddressedPopup {
  /** The uppermost pop-up at that time, which may be this one. */
  uppermost?: HTMLElement;
}

/** In the order in which they opened. */
let opened: OpenedPopup[] = [];

export function addPopup(popup: AddressedPopup): void {
  removePopup(popup.id);
  opened.push({ ...popup, uppermost: uppermostPopup() });
}

/** Returns whether a menu or message that no address names lies above everything else. */
export function isUnnamedUppermost(): boolean {
  const element = uppermostPopup();
  if (!element || element === opened.at(-1)?.uppermost) return false;
  return opened.every(({ id }) => id !== element.id);
}

/** Returns whether the pop-up was open. */
export function removePopup(id: string): boolean {
  const { length } = opened;
  opened = opened.filter((popup) => popup.id !== id);
  return opened.length < length;
}

/** Closes the pop-ups above the one that the address names, or all of them. Returns whether one of them held a form. */
export function closeAbove(id?: string): boolean {
  const first = opened.findIndex((popup) => popup.id === id) + 1;
  const closed = opened.splice(first).reverse();
  for (const popup of closed) popup.close();
  return closed.some(({ holdsForm }) => holdsForm);
}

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

/** Shows an element that the address names. Returns false if the page has no such element. */
export function showNamed(id: string, afterClose: () => void): boolean {
  if (opened.some((popup) => popup.id === id)) return true;
  const element = elementWithId(id);
  if (!element) return false;
  if (!scriptsNames.has(id) && !canLinkOpen(element)) return false;
  let close = () => closePopup(element);
  if (isPopup(element)) {
    onceClosed(element, afterClose);
    openPopup(element);
  } else close = show(element);
  // Server scripts name the frames of forms in this way.
  addPopup({ id, close, holdsForm: true });
  return true;
}
