import { widgets } from '#workspace/widgets/widgets';
import { widgetDirectory } from '../layout/widgetDirectory';
import type { Portlet } from './portlet';
import { createWidgetObject, type WidgetObject } from './widgetObject';

/** A list for each id, since a widget may stand in two layouts, or on the page and in a window. */
const registered = new Map<string, WidgetObject[]>();

/** Registers a widget for business code. When a window closes, the same widget on the page takes over again. */
export function registerFrame(frame: Portlet): void {
  const { windowid } = frame;
  const own = createWidgetObject(frame);
  const add = (widget: WidgetObject) => {
    widgets.setWidgetObject(windowid, widget);
    widgetDirectory().registerWidget(windowid, widget);
  };
  registered.set(windowid, [...(registered.get(windowid) ?? []), own]);
  add(own);
  frame.own(() => {
    const others = (registered.get(windowid) ?? []).filter((one) => one !== own);
    if (others.length > 0) registered.set(windowid, others);
    else registered.delete(windowid);
    const last = others.at(-1);
    // When a workspace closes, its widgets are unregistered before they end.
    if (last && widgets.hasWidgetObject(windowid)) add(last);
  });
}
