import type { Listener } from '#core/events/observable';
import type { WidgetPanel } from '../widget';

/** The events of a widget that are passed on to a form, with the number of their arguments. */
const events = {
  cellDataChangeHandler: 4,
  cellclick: 3,
  celldblclick: 3,
  rowclick: 2,
  rowdblclick: 2,
};

/** Has a method for each event, whose last argument is the id of the widget. */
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
