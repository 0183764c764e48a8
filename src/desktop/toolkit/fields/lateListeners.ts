/** These events tell of the user. A field listens to any other, such as the loading of a picture, at once. */
const userEvents = new Set([
  ...['focusin', 'focusout', 'keydown', 'keyup', 'beforeinput', 'input', 'change'],
  ...['mousedown', 'click', 'drop', 'dragstart'],
]);

/** Holds what still has to listen, by the element in which it stands. */
const waiting = new WeakMap<Node, (() => void)[]>();

/** From the first event on, an element's listeners are added at once. */
const awake = new WeakSet<Node>();

let isWatching = false;

/** The event has not come down to its target yet, so the listeners that are added here hear it. */
function wake({ target }: Event): void {
  for (let node = target as Node | null; node; node = node.parentNode) {
    const listeners = waiting.get(node);
    if (!listeners) continue;
    waiting.delete(node);
    awake.add(node);
    for (const listen of listeners) listen();
  }
}

/**
 * Calls `listen` when the first event is on its way into the element. A form has hundreds of fields with many
 * listeners each, and its user comes to few of them.
 */
export function listenLate(element: Element, type: string, listen: () => void): void {
  if (awake.has(element) || !userEvents.has(type)) {
    listen();
    return;
  }
  if (!isWatching) {
    for (const event of userEvents) window.addEventListener(event, wake, { capture: true });
  }
  isWatching = true;
  const listeners = waiting.get(element);
  if (listeners) listeners.push(listen);
  else waiting.set(element, [listen]);
}
