import type { Listener } from '#core/events/observable';
import type { WidgetPanel } from '../widget';

/** The events of a widget that a form hears, with the number of their arguments. */
const events = {
  cellDataChangeHandler: 4,
  cellclick: 3,
  celldblclick: 3,
  rowclick: 2,
  rowdblclick: 2,
};

/** Has an operation for each event, which also gets the id of the widget, as its last argument. */
export type WidgetListener = {
  [Name in keyof typeof events]?: Listener;
};

export function passEvents(widgetId: string, widget: WidgetPanel, listener: WidgetListener): void {
  for (const [name, count] of Object.entries(events) as [keyof typeof events, number][]) {
    widget.on(name, (...given: unknown[]) => {
      const taken = Array.from({ length: count }, (_, position) => given[position]);
      listener[name]?.(...taken, widgetId);
    });
  }
}
