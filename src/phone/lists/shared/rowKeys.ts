import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { WidgetApp } from '#workspace/contract/widgetApp';

type ListApp = Pick<WidgetApp, 'WIDGET_ID'> &
  Partial<Pick<WidgetApp, 'enableEvents' | 'listeners'>>;

/**
 * Returns the tap that leads on from a row of the list, if one does. A list from which the user picks a
 * record keeps its events for whoever has opened it, and they wait for a double tap.
 */
export function awaitedTap({ WIDGET_ID, enableEvents, listeners }: ListApp) {
  if (enableEvents === false) return listeners?.[VWEC.ROW_DBLCLICK] ? 'double' : undefined;
  const events = [VWEC.ROW_CLICK, VWEC.CELL_CLICK];
  return events.some((event) => VWEH.getHandler(WIDGET_ID, event)) ? 'single' : undefined;
}

/** Makes a row a stop of the tab key. A row that has controls is reached through them. */
function makeStop(row: HTMLElement): void {
  if (!row.querySelector('a, button')) row.tabIndex = 0;
}

/** Lets the tab key reach a row on which a tap leads on. */
export function letKeysReach(row: HTMLElement, app: ListApp): void {
  if (awaitedTap(app)) makeStop(row);
}

/** Does so for the rows that a list has drawn since the last call. Those of a group may stand between others. */
export function letKeysReachNew(body: HTMLElement, app: ListApp): void {
  if (!awaitedTap(app)) return;
  const rows = body.querySelectorAll<HTMLElement>(':scope > [data-grid-records]:not([tabindex])');
  for (const row of rows) makeStop(row);
}
