let ownParts: Element[] = [];

/** The parts that the app adds beside those, such as its windows and menus. */
const addedParts = new WeakSet<Element>();

/** Notes the parts of another firm's page in which the app stands. Without any, the whole page is the app's. */
export function noteOwnParts(parts: Element[]): void {
  ownParts = parts;
}

/** The highest level around the app above which its menus and windows stand without being lifted. */
const highestLevel = 999;

/**
 * Lifts the menus and windows of the app above the layer in which another firm's page shows it. Behind that layer, nobody
 * could answer a question. The firm may open the layer, or move the app there, at any time.
 */
export function liftAboveApp(): void {
  let level = 0;
  let around = ownParts.find((part) => part.isConnected)?.parentElement;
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

/** Tells whether an element has a place on the screen, or would have one if the user scrolled there. */
export const isInSight = (element: Element): boolean => element.getClientRects().length > 0;

/**
 * Returns the dialog in which an element of the app stands. Another firm may also show the app in a window that is only
 * marked as a dialog. The app marks windows of its own in the same way, which are none.
 */
export function dialogAround(element: Element): HTMLElement | null {
  const isDialog = (one: Element) =>
    one.matches('dialog') ||
    (one.matches('[role="dialog"], [aria-modal="true"]') && holdsOwnPart(one));
  let outer = element.parentElement;
  while (outer && !isDialog(outer)) outer = outer.parentElement;
  return outer;
}

/**
 * Returns the element to which a window of the app has to be added. Where another firm shows the app in a dialog, the
 * browser or that firm's scripts may keep the focus and all presses within that. While that is closed, a question is about
 * a step that the user takes outside.
 */
export function windowHost(): HTMLElement {
  const part = ownParts.find(({ isConnected }) => isConnected);
  const dialog = part && dialogAround(part);
  return dialog && isInSight(dialog) ? dialog : document.body;
}
