import type { Listener } from '#core/events/observable';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';

// Lists tell double taps from single ones. Here a hurried user who taps twice means the same.

export function handleRowTaps(widgetId: string, open: Listener): void {
  VWEH.registerHandler(widgetId, VWEC.ROW_CLICK, open);
  VWEH.registerHandler(widgetId, VWEC.ROW_DBLCLICK, open);
}

export function handleCellTaps(widgetId: string, open: Listener): void {
  VWEH.registerHandler(widgetId, VWEC.CELL_CLICK, open);
  VWEH.registerHandler(widgetId, VWEC.CELL_DBLCLICK, open);
}
