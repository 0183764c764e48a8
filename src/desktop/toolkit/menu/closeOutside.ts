interface OpenBox {
  element: Element;
  /** A press on it opens and closes the box, so it counts as inside. */
  anchor?: Element;
  close(): void;
}

/** Menus and lists that are open, the innermost last. */
let boxes: OpenBox[] = [];

function closeOutside(target: Node | null): void {
  for (const { element, anchor, close } of boxes.toReversed()) {
    if (!element.contains(target) && !anchor?.contains(target)) close();
  }
}

window.addEventListener('pointerdown', ({ target }) => closeOutside(target as Node), true);

// A press inside a frame is told to the frame alone, but it takes the focus there.
window.addEventListener('blur', () => {
  if (document.activeElement?.matches('iframe')) closeOutside(document.activeElement);
});

window.addEventListener(
  'keydown',
  (event) => {
    const innermost = boxes.at(-1);
    if (event.key !== 'Escape' || !innermost) return;
    // The window around it would close as well.
    event.preventDefault();
    event.stopPropagation();
    innermost.close();
  },
  true,
);

/**
 * Closes a menu or a list on a press outside it, and the innermost one on Escape. Whoever closes it calls
 * the returned function.
 */
export function closeWhenLeft(box: OpenBox): () => void {
  boxes.push(box);
  return () => {
    boxes = boxes.filter((other) => other !== box);
  };
}

/** Closes the menus and lists that stand in a window, before it leaves the page. */
export function closeInside(host: Element): void {
  for (const { element, close } of boxes.toReversed()) if (host.contains(element)) close();
}
