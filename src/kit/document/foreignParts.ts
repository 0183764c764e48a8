let foreignParts: Element[] = [];

/**
 * Notes all parts of the page beside the given ones as another firm's. It is called before the app adds windows and
 * menus of its own there.
 */
export function noteForeignParts(ownParts: Element[]): void {
  const holdsOwn = (element: Element) => ownParts.some((part) => element.contains(part));
  const around = new Set<Element>();
  for (const part of ownParts) {
    for (let outer = part.parentElement; outer; outer = outer.parentElement) around.add(outer);
  }
  foreignParts = [...around]
    .flatMap(({ children }) => [...children])
    .filter((one) => !holdsOwn(one));
}

/**
 * Tells whether an element belongs to another firm's page around the app. That firm's scripts may use the same classes
 * and attributes for its menus, and whatever they open, a second reaction would close again.
 */
export const isForeign = (element: Element): boolean =>
  foreignParts.some((part) => part.contains(element));
