import {
  type LayoutDefinition,
  type WidgetEntry,
  widgetsOf,
} from '#metadata/holders/workspaces/definitions';
import type { Side } from '../layouts/columns';

/** The widgets of a layout by column, from left to right and from top to bottom. */
type WidgetOrder = [side: Side, widgetIds: string[]][];

/**
 * Writes the user's order into the layout's own record, from which the layout is drawn the next
 * time.
 */
export function applyOrder(layout: LayoutDefinition, order: WidgetOrder): void {
  const widgets = widgetsOf(layout);
  const ordered: WidgetEntry[] = [];
  for (const [side, widgetIds] of order) {
    for (const [index, widgetId] of widgetIds.entries()) {
      const widget = widgets.find(({ WIDGET_ID }) => WIDGET_ID === widgetId);
      if (!widget) continue;
      widget.BLOCK_POSITION = side.toUpperCase();
      widget.POSITION = index + 1;
      ordered.push(widget);
    }
  }
  // Widgets for other devices are not on the screen. They keep their order behind the others.
  const others = widgets.filter((widget) => !ordered.includes(widget));
  layout.CHILD_WIDGETS = [...ordered, ...others];
}
