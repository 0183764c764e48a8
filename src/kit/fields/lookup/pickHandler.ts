import type { Listener } from '#core/events/observable';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';

/** For the handler of each lookup, the one that it has replaced. */
const replaced = new WeakMap<Listener, Listener | null>();
const ended = new WeakSet<Listener>();

const event = VWEC.SELECTION_CHANGE;

/**
 * Calls back with each row that the user picks from the list of a widget, until the returned function runs. Two fields
 * may share the list, and the second one opens it before that of the first has closed.
 */
export function takePicks(widgetId: string, callback: Listener): () => void {
  const handler: Listener = (...given) => callback(...given);
  replaced.set(handler, VWEH.getHandler(widgetId, event));
  VWEH.registerHandler(widgetId, event, handler);
  return () => {
    ended.add(handler);
    let present = VWEH.getHandler(widgetId, event);
    while (present && ended.has(present)) present = replaced.get(present) ?? null;
    VWEH.registerHandler(widgetId, event, present);
  };
}
