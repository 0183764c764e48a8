import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';

interface OpenBox {
  element: Element;
  /** The element that opened the box. Its buttons and inputs also close it themselves, so they count as inside. */
  anchor?: Element;
  close(): void;
  /** Moves the box back beside its anchor. */
  settle?(): void;
}

/** The open menus and lists, the innermost last. */
let boxes: OpenBox[] = [];

function closeOutside(target: Element): void {
  for (const { element, anchor, close } of boxes.toReversed()) {
    const isControl = anchor?.contains(target) && target.closest('button, input');
    if (!element.contains(target) && !isControl) close();
  }
}

window.addEventListener('mousedown', ({ target }) => closeOutside(target as Element), true);

// Only the frame gets the event of a press inside it, but this window loses the focus then.
window.addEventListener('blur', () => {
  const { activeElement } = document;
  if (activeElement?.matches('iframe')) closeOutside(activeElement);
});

function isInSight(anchor: Element, area: Element | Document): boolean {
  const { left, top, right, bottom } = anchor.getBoundingClientRect();
  const sight =
    area instanceof Element
      ? area.getBoundingClientRect()
      : new DOMRect(0, 0, innerWidth, innerHeight);
  return left < sight.right && right > sight.left && top < sight.bottom && bottom > sight.top;
}

/** Moves the boxes along with their anchors. One whose anchor is out of sight closes. */
function moveAlong(moved: Element | Document): void {
  for (const { anchor, close, settle } of boxes.toReversed()) {
    if (!anchor || !moved.contains(anchor)) continue;
    if (isInSight(anchor, moved)) settle?.();
    else close();
  }
}

window.addEventListener('scroll', ({ target }) => moveAlong(target as Element | Document), true);
window.addEventListener('resize', () => moveAlong(document));

window.addEventListener(
  'keydown',
  (event) => {
    const innermost = boxes.at(-1);
    if (event.key !== 'Escape' || !innermost) return;
    // Otherwise the window around it would close as well.
    event.preventDefault();
    event.stopPropagation();
    innermost.close();
  },
  true,
);

/**
 * Closes a menu or a list on a press outside it, and the innermost one on Escape. Until then it stays beside its
 * anchor. Code that closes the box itself calls the returned function.
 */
export function closeWhenLeft(box: OpenBox): () => void {
  boxes.push(box);
  dropSecondTap();
  return () => {
    dropSecondTap();
    boxes = boxes.filter((other) => other !== box);
  };
}

/** Closes the menus and lists that stand in a window, before it leaves the page. */
export function closeInside(host: Element): void {
  for (const { element, close } of boxes.toReversed()) if (host.contains(element)) close();
}
