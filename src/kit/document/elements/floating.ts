interface Floating {
  element: HTMLElement;
  anchor?: Element;
}

const shown = new Set<Floating>();

/** The phone's windows are no dialogs, and its old web views know no popovers. */
const hosts =
  'popover' in HTMLElement.prototype
    ? '.modal, dialog[open], :popover-open'
    : '.modal, dialog[open]';

/**
 * Returns the element to which a floating element has to be added, because a modal window covers
 * everything outside it and makes it inert. The windows are on the page in the order in which they
 * were opened.
 */
export function floatingHost(anchor?: Element): HTMLElement {
  const window = anchor?.isConnected
    ? anchor.closest<HTMLElement>(hosts)
    : [...document.querySelectorAll<HTMLElement>('dialog[open]')].at(-1);
  return window ?? document.body;
}

function stand({ element, anchor }: Floating): void {
  floatingHost(anchor).append(element);
  element.showPopover?.();
}

/**
 * Shows an element above everything around its anchor or, without one, above the whole page. The
 * returned function removes it.
 */
export function float(element: HTMLElement, anchor?: Element): () => void {
  const floating = { element, anchor };
  element.popover = 'manual';
  shown.add(floating);
  stand(floating);
  return () => {
    shown.delete(floating);
    element.remove();
  };
}

/**
 * A window that has closed calls this before it is removed from the page. Floating elements that do
 * not belong to it move to the next host.
 */
export function leaveHost(host: HTMLElement): void {
  for (const floating of shown) {
    const { element, anchor } = floating;
    if (element.parentElement === host && !(anchor && host.contains(anchor))) stand(floating);
  }
}
