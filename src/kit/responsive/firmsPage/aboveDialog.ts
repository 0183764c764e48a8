import { listen } from '../../document/listen';
import { dialogAround, elementAround, isOpen } from './firmsDialog';
import type { WindowInFirmsPage } from './firmsPage';

/** The firm may also hide the dialog with what is around it, or take it off the page. */
const closingSigns = { childList: true, attributeFilter: ['open', 'class', 'style', 'hidden'] };

/**
 * The scripts of a dialog in a shadow tree may ask by `:focus-within` whether the focus has left it. For the browser, all
 * that stands above the dialog is outside, so a window that has room enough there stays in it.
 */
function hasRoomWithin(dialog: Element, element: Element): boolean {
  if (dialog.matches('dialog') || dialog.getRootNode() === document) return false;
  const { left, top, width } = element.getBoundingClientRect();
  return left === 0 && top === 0 && width >= document.documentElement.clientWidth;
}

/**
 * Shows a window above the dialog of another firm around it, which may cut it off, or scroll it out of sight. While that
 * is closed, the page behind it is in use. The firm may open it again, and then it would cover the window.
 */
export function standAboveDialog(
  element: HTMLElement,
  { lifetime, isOnTop, onChange }: WindowInFirmsPage,
): void {
  const dialog = dialogAround(element);
  if (!dialog) return;
  const rise = () => {
    element.popover = null;
    if (hasRoomWithin(dialog, element)) return;
    element.popover = 'manual';
    element.showPopover?.();
  };
  rise();
  lifetime.own(() => {
    element.popover = null;
  });
  const isInUse = () => isOpen(dialog) && isOnTop();
  let wasOpen = true;
  const observer = new MutationObserver((changes) => {
    const isReopened = changes.some(({ attributeName }) => attributeName === 'open');
    if (isOpen(dialog) === wasOpen && !isReopened) return;
    wasOpen = isOpen(dialog);
    if (wasOpen) rise();
    onChange();
    if (isInUse()) element.focus({ preventScroll: true });
  });
  for (let outer: Element | null = dialog; outer; outer = elementAround(outer)) {
    observer.observe(outer, closingSigns);
  }
  lifetime.own(() => observer.disconnect());
  // The browser would close the dialog with the window. Elsewhere, it may still empty a search field by that key.
  const keepDialog = (event: JQuery.TriggeredEvent) => {
    if (event.key === 'Escape') event.preventDefault();
  };
  listen(lifetime, element, 'keydown', keepDialog);
  // While a form is being sent, nothing has the focus.
  listen(lifetime, document, 'keydown', (event) => {
    const hasNoFocus = event.target === document.body || event.target === dialog;
    if (hasNoFocus && isInUse()) keepDialog(event);
  });
}
