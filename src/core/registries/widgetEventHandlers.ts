import type { Listener } from '../events/observable';
import { holderOf, publish } from './publish';
import { createRegistry } from './registry';

declare global {
  var VWEH: typeof widgetEventHandlers;
}

const { registerHandler, getHandler } = createRegistry<
  [widgetId: string, event: string],
  Listener,
  null
>(
  (widgetId, event) => `${widgetId}_${event}`,
  () => null,
);

/**
 * Holds the handlers of business code for the events of a widget. They apply to all views of the
 * widget.
 */
const widgetEventHandlers = {
  registerHandler,
  getHandler,
  unregisterHandler: (widgetId: string, event: string): void =>
    registerHandler(widgetId, event, null),
};

export { widgetEventHandlers as VWEH };

publish('vq.core.app.event.handler', holderOf(widgetEventHandlers));
globalThis.VWEH = widgetEventHandlers;
