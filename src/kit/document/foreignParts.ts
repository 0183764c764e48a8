let ownParts: Element[] = [];
let foreignParts: Element[] = [];

/**
 * Notes all parts of the page beside the given ones as another firm's. It is called before the app adds windows and
 * menus of its own there.
 */
export function noteForeignParts(given: Element[]): void {
  ownParts = given;
  const around = new Set<Element>();
  for (const part of ownParts) {
    for (let outer = part.parentElement; outer; outer = outer.parentElement) around.add(outer);
  }
  foreignParts = [...around]
    .flatMap(({ children }) => [...children])
    .filter((one) => !ownParts.includes(one) && !isAround(one));
}

/**
 * Tells whether the app stands within an element, such as a window or a menu of another firm's page. That one is none of
 * the app's, whatever its classes and attributes say.
 */
export const isAround = (element: Element): boolean =>
  ownParts.some((part) => part !== element && element.contains(part));

/** Tells whether an element stands beside the app on another firm's page. Windows of the app may do so, too. */
export const isBeside = (element: Element): boolean =>
  ownParts.length > 0 && !ownParts.some((part) => element.contains(part) || part.contains(element));

/**
 * Returns the element to which a window of the app has to be added. A dialog of the browser covers everything outside it,
 * and another firm may show the app in one.
 */
export const windowHost = (): Element =>
  ownParts.find((part) => part.isConnected)?.closest('dialog') ?? document.body;

/**
 * Tells whether an element belongs to another firm's page around the app. That firm's scripts may use the same classes
 * and attributes for its menus, and whatever they open, a second reaction would close again.
 */
export const isForeign = (element: Element): boolean =>
  foreignParts.some((part) => part.contains(element));

const ownWindows = new WeakSet<Element>();

/** Every window and menu that the app opens beside its own parts is noted here. */
export function noteOwnWindow(window: Element): void {
  ownWindows.add(window);
}

/**
 * Tells whether a window, a frame or a link belongs to another firm, whose scripts may add some beside the app at any
 * time. The app's own links there, as in its menus, lead nowhere.
 */
export function isAddedByOthers(element: Element): boolean {
  let outer: Element | null = element;
  while (outer && !ownWindows.has(outer)) outer = outer.parentElement;
  return !outer && isBeside(element);
}

/**
 * Tells whether a control belongs to another firm's page, such as the toggle of a menu. That firm's scripts may add its
 * header only after the app has started.
 */
export const isOthersControl = (element: Element): boolean =>
  isForeign(element) || isAddedByOthers(element);
