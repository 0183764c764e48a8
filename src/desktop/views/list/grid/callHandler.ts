import { runSafely } from '#core/log/runSafely';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { isFunction } from '#core/values/kinds';
import type { ListGrid } from './listGrid';

/** On the desktop, business code gets this state in each of its handlers for a load. */
export const activeState = 'ACTIVE';

/** Calls the handler of business code for an event of the list's widget. */
export function callHandler(grid: ListGrid, event: string, ...given: unknown[]): void {
  const handler = VWEH.getHandler(grid.widgetId, event);
  if (isFunction(handler)) runSafely(() => handler.apply(grid.store, given));
}
