/** Events that the user causes. To any other, such as the loading of a picture, a field listens at once. */
const userEvents = new Set([
  ...['focusin', 'focusout', 'keydown', 'keyup', 'beforeinput', 'input', 'change'],
  ...['mousedown', 'click', 'drop', 'dragstart'],
]);

/** The functions that still have to add listeners, by the element in which their field stands. */
const waiting = new WeakMap<Node, (() => void)[]>();

/** The elements on which a first event has come. There, new listeners are added at once. */
const awake = new WeakSet<Node>();

let isWatching = false;

/** The event is still on its way down to its target, so the listeners added here get it. */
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
 * listeners each, but its user only visits a few of them.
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
