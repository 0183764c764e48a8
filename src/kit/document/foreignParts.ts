let ownParts: Element[] = [];

/** The parts that the app adds beside those, such as its windows and menus. */
const addedParts = new WeakSet<Element>();

/** Notes the parts of another firm's page in which the app stands. Without any, the whole page is the app's. */
export function noteOwnParts(parts: Element[]): void {
  ownParts = parts;
}

/** Returns a part that is on the page now. The firm may take some off. */
export const partOnPage = (): Element | undefined => ownParts.find((part) => part.isConnected);

/** The highest level around the app above which its menus and windows stand without being lifted. */
const highestLevel = 999;

/**
 * Lifts the menus and windows of the app above the layer in which another firm's page shows it. Behind that layer, nobody
 * could answer a question. The firm may open the layer, or move the app there, at any time.
 */
export function liftAboveApp(): void {
  let level = 0;
  let around = partOnPage()?.parentElement;
  // The body also holds what the app opens. Its style would take the browser a while as the page starts.
  for (; around && around !== document.body; around = around.parentElement) {
    level = Math.max(level, Number.parseInt(getComputedStyle(around).zIndex, 10) || 0);
  }
  const { style } = document.documentElement;
  if (level > highestLevel) style.setProperty('--lift', String(level - highestLevel));
  else style.removeProperty('--lift');
}

/** Every window, menu and list that the app opens beside its own parts is noted here. */
export function noteAddedPart(part: Element): void {
  addedParts.add(part);
  // Only styles ask for this. Another firm's scripts may take it away.
  part.setAttribute('data-app-part', '');
  liftAboveApp();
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
