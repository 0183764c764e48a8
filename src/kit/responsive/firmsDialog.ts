import { holdsOwnPart, partOnPage } from '../document/foreignParts';

/**
 * Returns the dialog in which an element of the app stands. Another firm may also show the app in a window that is only
 * marked as a dialog. The app marks windows of its own in the same way, which are none.
 */
export function dialogAround(element: Element): HTMLElement | null {
  const isDialog = (one: Element) =>
    one.matches('dialog') ||
    (one.matches('[role="dialog"], [aria-modal="true"]') && holdsOwnPart(one));
  let outer = element.parentElement;
  while (outer && !isDialog(outer)) outer = outer.parentElement;
  return outer;
}

/** Tells whether a dialog is open. The firm may also hide it with what is around it, or take it off the page. */
export const isOpen = (dialog: Element): boolean => dialog.getClientRects().length > 0;

/**
 * Returns the element to which a window of the app has to be added. Where another firm shows the app in a dialog, the
 * browser or that firm's scripts may keep the focus and all presses within that. While that is closed, a question is about
 * a step that the user takes outside.
 */
export function windowHost(): HTMLElement {
  const part = partOnPage();
  const dialog = part && dialogAround(part);
  return dialog && isOpen(dialog) ? dialog : document.body;
}
