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
 * Returns the element in which something that floats has to stand: a modal window makes all outside it
 * inert and lies above it. The windows stand on the page in the order in which they were opened.
 */
export function floatingHost(anchor?: Element): HTMLElement {
  if (anchor?.isConnected) {
    return anchor.closest<HTMLElement>(hosts) ?? document.body;
  }
  return [...document.querySelectorAll<HTMLElement>('dialog:modal')].at(-1) ?? document.body;
}

function stand({ element, anchor }: Floating): void {
  floatingHost(anchor).append(element);
  element.showPopover?.();
}

/**
 * Shows an element above everything around its anchor or, without one, above the whole page. The
 * returned function takes it off the page.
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

/** A window that has closed calls this before it leaves the page. What doesn't belong to it moves on. */
export function leaveHost(host: HTMLElement): void {
  for (const floating of shown) {
    const { element, anchor } = floating;
    if (element.parentElement === host && !(anchor && host.contains(anchor))) stand(floating);
  }
}
