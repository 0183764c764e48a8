import { $ } from '#kit/document/jquery';
import { closePopup, onceClosed, openPopup } from '../page/popup/popup';

/** Is named in the address while it is open, so the back key closes it. */
export interface AddressedPopup {
  id: string;
  close(): void;
  /** The form container that is open ends with it. */
  holdsForm?: boolean;
}

/** They stand in the order in which they opened. */
let opened: AddressedPopup[] = [];

export function addPopup(popup: AddressedPopup): void {
  removePopup(popup.id);
  opened.push(popup);
}

/** Returns whether it was there. */
export function removePopup(id: string): boolean {
  const { length } = opened;
  opened = opened.filter((popup) => popup.id !== id);
  return opened.length < length;
}

/** Closes what lies above the one that the address names now, or everything. Returns whether that held a form. */
export function closeAbove(id?: string): boolean {
  const first = opened.findIndex((popup) => popup.id === id) + 1;
  const closed = opened.splice(first).reverse();
  for (const popup of closed) popup.close();
  return closed.some(({ holdsForm }) => holdsForm);
}

const isPopup = (element: HTMLElement): boolean => element.dataset.role === 'popup';

/** Shows an element that a script has named in the address. Returns false when the page has none. */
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
  // The server's scripts name the frames of forms in this way.
  addPopup({ id, close, holdsForm: true });
  return true;
}
