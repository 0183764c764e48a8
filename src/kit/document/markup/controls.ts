/** The element in which `cleanMarkup` and `contentMarkup` draw a text from outside. */
export const textBox = 'vq-markup';

/**
 * Returns the element that a selector finds at a tap or a key: the target itself, or the nearest one around it. Anybody
 * can write a text with the classes and attributes of our controls. So nothing inside such a text counts, and a tap
 * there is one on the control around the text.
 */
export const controlAt = (target: Element, selector: string): HTMLElement | null =>
  (target.closest(textBox) ?? target).closest<HTMLElement>(selector);

/** Tells whether an element stands in a text from outside that is drawn within `root`. */
export function isInText(element: Element, root: Element | Document): boolean {
  const box = element.closest(textBox);
  return box !== null && box !== element && root !== box && root.contains(box);
}
