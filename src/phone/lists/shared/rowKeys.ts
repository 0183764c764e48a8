import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { WidgetApp } from '#workspace/contract/widgetApp';

type ListApp = Pick<WidgetApp, 'WIDGET_ID'> &
  Partial<Pick<WidgetApp, 'enableEvents' | 'listeners'>>;

/**
 * Returns the kind of tap on a row that has an effect, if any. In a list from which the user picks
 * a record, the events belong to the code that has opened it, which waits for a double tap.
 */
export function awaitedTap({ WIDGET_ID, enableEvents, listeners }: ListApp) {
  if (enableEvents === false) return listeners?.[VWEC.ROW_DBLCLICK] ? 'double' : undefined;
  const events = [VWEC.ROW_CLICK, VWEC.CELL_CLICK];
  return events.some((event) => VWEH.getHandler(WIDGET_ID, event)) ? 'single' : undefined;
}

/** Lets the Tab key reach a row. If a row has controls, the key reaches those instead. */
function makeStop(row: HTMLElement): void {
  if (!row.querySelector('a, button')) row.tabIndex = 0;
}

/** Lets the Tab key reach a row if a tap on it has an effect. */
export function letKeysReach(row: HTMLElement, app: ListApp): void {
  if (awaitedTap(app)) makeStop(row);
}

/**
 * Does the same for all rows that the list has drawn since the last call. The rows of a group may
 * be between others.
 */
export function letKeysReachNew(body: HTMLElement, app: ListApp): void {
  if (!awaitedTap(app)) return;
  const rows = body.querySelectorAll<HTMLElement>(':scope > [data-grid-records]:not([tabindex])');
  for (const row of rows) makeStop(row);
}
