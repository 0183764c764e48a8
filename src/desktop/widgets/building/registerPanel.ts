import { widgets } from '#workspace/widgets/widgets';
import type { WidgetPanel } from '../widget';

/** Holds the panels of each widget that stand on the page, the newest last. */
const standing = new Map<string, WidgetPanel[]>();

/** Business code reaches the newest panel of a widget and, when that ends, the one that is still there. */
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
