import { holdsOwnPart, partOnPage } from '../../document/foreignParts';

const marks = '[role="dialog"], [aria-modal="true"]';

/**
 * Returns the dialog in which an element of the app stands. Another firm may also show the app in a window that is only
 * marked as a dialog, or in an element of its own, whose shadow tree holds the dialog. The app marks windows of its own in
 * the same way, which are none.
 */
export function dialogAround(element: Element): HTMLElement | null {
  const isDialog = (one: Element) =>
    one.matches('dialog') || (one.matches(marks) && holdsOwnPart(one));
  for (let inner = element; inner.parentElement; inner = inner.parentElement) {
    const inShadow = inner.assignedSlot?.closest<HTMLElement>(`dialog, ${marks}`);
    if (inShadow) return inShadow;
    if (isDialog(inner.parentElement)) return inner.parentElement;
  }
  return null;
}

/** Returns the element around another one, also where that is the uppermost of a shadow tree. */
export const elementAround = (element: Element): Element | null =>
  element.parentElement ?? (element.getRootNode() as Partial<ShadowRoot>).host ?? null;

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
  if (!dialog || !isOpen(dialog)) return document.body;
  const { host } = dialog.getRootNode() as Partial<ShadowRoot>;
  if (!host) return dialog;
  // The firm's element may have named places only, one of them for what is around the app.
  const around = [...host.children].find((child) => child !== part && child.contains(part));
  return (around ?? host) as HTMLElement;
}
