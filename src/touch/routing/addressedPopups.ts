import { $ } from '#kit/document/jquery';
import { closePopup, onceClosed, openPopup, uppermostPopup } from '../page/popup/popup';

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

/** Shows an element that a script has named in the address. Returns false if the page has no such element. */
export function showNamed(id: string, afterClose: () => void): boolean {
  if (opened.some((popup) => popup.id === id)) return true;
  const element = document.getElementById(id);
  if (!element) return false;
  if (isPopup(element)) {
    onceClosed(element, afterClose);
    openPopup(element);
  } else $(element).show();
  const close = () => {
    if (isPopup(element)) closePopup(element);
    else $(element).hide();
  };
  // Server scripts name the frames of forms in this way.
  addPopup({ id, close, holdsForm: true });
  return true;
}
