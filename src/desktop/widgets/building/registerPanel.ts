import { widgets } from '#workspace/widgets/widgets';
import type { WidgetPanel } from '../widget';

/** The panels of each widget that are on the page, the newest last. */
const standing = new Map<string, WidgetPanel[]>();

/** Lets business code find the newest panel of a widget and, when that ends, the one before it. */
export function registerPanel(widgetId: string, panel: WidgetPanel): void {
  standing.set(widgetId, [...(standing.get(widgetId) ?? []), panel]);
  widgets.setWidgetObject(widgetId, panel);
  panel.own(() => {
    const panels = standing.get(widgetId) ?? [];
    const rest = panels.filter((one) => one !== panel);
    const last = rest.at(-1);
    if (last) standing.set(widgetId, rest);
    else standing.delete(widgetId);
    if (last && panels.at(-1) === panel) widgets.setWidgetObject(widgetId, last);
  });
}
