import { widgets } from '#workspace/widgets/widgets';
import type { Portlet } from './portlet';

/** A list for each id, since a widget may stand in two layouts, or on the page and in a window. */
const frames = new Map<string, Portlet[]>();

function announce(frame: Portlet): void {
  const { windowid, mvConf } = frame;
  if (widgets.hasWidgetObject(windowid)) {
    widgets.extendWidgetObject(windowid, { ...mvConf, ...mvConf?.viewObj, portlet: frame });
  } else widgets.setWidgetObject(windowid, { portlet: frame } as object);
}

/** Registers a widget for business code. When a window closes, the same widget on the page takes over again. */
export function registerFrame(frame: Portlet): void {
  const { windowid } = frame;
  frames.set(windowid, [...(frames.get(windowid) ?? []), frame]);
  announce(frame);
  frame.own(() => {
    const others = (frames.get(windowid) ?? []).filter((one) => one !== frame);
    if (others.length > 0) frames.set(windowid, others);
    else frames.delete(windowid);
    const last = others.at(-1);
    // When a workspace closes, its widgets are unregistered before they end.
    if (last && widgets.hasWidgetObject(windowid)) announce(last);
  });
}
