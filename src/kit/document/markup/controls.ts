/** What a script or our own code adds to a text later is not among these. */
const textParts = new WeakSet<Element>();

/** Notes that the elements in here have come with a text from outside. */
export function noteTextParts(text: ParentNode): void {
  for (const element of text.querySelectorAll('*')) textParts.add(element);
}

/**
 * Tells whether an element has come with a text from outside, or stands in an editor. Anybody can write a text with the
 * classes and attributes of our controls, so such an element is never one of them.
 */
export const isTextPart = (element: Element): boolean =>
  textParts.has(element) || element.matches('[contenteditable] *');

/**
 * Returns the control that a selector finds at the target of a tap or a key: the target itself, or the nearest one
 * around it. A tap on a text is one on the control around the text.
 */
export function controlAt(target: Element, selector: string): HTMLElement | null {
  let found = target.closest<HTMLElement>(selector);
  while (found && isTextPart(found))
    found = found.parentElement?.closest<HTMLElement>(selector) ?? null;
  return found;
}

/** Returns the controls within an element that a selector finds. */
export const controlsIn = (root: ParentNode, selector: string): HTMLElement[] =>
  [...root.querySelectorAll<HTMLElement>(selector)].filter((element) => !isTextPart(element));

/** Returns the element with an id. A text from outside may have taken that id before. */
export function elementWithId(id: string): HTMLElement | null {
  const first = document.getElementById(id);
  if (!first || !isTextPart(first)) return first;
  return controlsIn(document, `[id="${CSS.escape(id)}"]`)[0] ?? null;
}

/** Returns the element that a caller names by its id. A script may mean one in a message of its own. */
export const elementNamed = (id: string): HTMLElement | null =>
  elementWithId(id) ?? document.getElementById(id);
