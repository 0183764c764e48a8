let ownParts: Element[] = [];

/** The parts that the app adds beside those, such as its windows and menus. */
const addedParts = new WeakSet<Element>();

/** Notes the parts of another firm's page in which the app stands. Without any, the whole page is the app's. */
export function noteOwnParts(parts: Element[]): void {
  ownParts = parts;
}

/** Returns a part that is on the page now. The firm may take some off. */
export const partOnPage = (): Element | undefined => ownParts.find((part) => part.isConnected);

let followAdded: ((part: Element) => void) | undefined;

/** The callback runs for each part that the app adds. Only web pages need that. */
export function followAddedParts(callback: (part: Element) => void): void {
  followAdded = callback;
}

/** Every window, menu and list that the app opens beside its own parts is noted here. */
export function noteAddedPart(part: Element): void {
  addedParts.add(part);
  followAdded?.(part);
}

/**
 * Tells whether an element is or holds a part of another firm's page in which the app stands. It is none of the app's
 * windows and menus, whatever its classes and attributes say, and only that firm takes it out of the page.
 */
export const holdsOwnPart = (element: Element): boolean =>
  ownParts.some((part) => element.contains(part));

/**
 * Tells whether an element belongs to another firm's page beside the app. That firm's scripts may use the same classes and
 * attributes for its menus, and whatever they open, a second reaction would close again. They may add some at any time.
 */
export function isForeign(element: Element): boolean {
  if (ownParts.length === 0 || !element.isConnected || holdsOwnPart(element)) return false;
  let outer: Element | null = element;
  while (outer && !ownParts.includes(outer) && !addedParts.has(outer)) outer = outer.parentElement;
  return outer === null;
}
