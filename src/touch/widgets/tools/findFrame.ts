import { controlsIn } from '#kit/document/markup/controls';
import type { Portlet } from '../portlet/portlet';
import type { ToolParameters } from './toolTypes';

const withId = (id: string): string => `[id="${CSS.escape(id)}"]`;

/** Returns the frame that a tool belongs to. A widget may stand in two layouts, or also in a window. */
export function findFrame({
  appEvents,
  widgetID,
  layoutID = '',
}: ToolParameters): Portlet | undefined {
  const multiView = appEvents?.getMVObj() as { portlet?: Portlet | null } | undefined;
  if (multiView?.portlet) return multiView.portlet;
  const frames = controlsIn(document, withId(widgetID));
  const frame = frames.find((one) => one.closest(withId(layoutID))) ?? frames[0];
  return frame?.parentCt as Portlet | undefined;
}
