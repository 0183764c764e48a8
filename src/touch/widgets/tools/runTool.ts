import type { Listener } from '#core/events/observable';
import { isFunction } from '#core/values/kinds';
import { leave } from '#kit/leaving/leave';
import type { Portlet } from '../portlet/portlet';
import type { ToolEntry } from './toolTypes';
import { widgetListener } from './widgetListener';

/** Runs a tool for the widget in a frame: the tool's own handler, or else the shared one. */
export function runTool(tool: ToolEntry, frame: Portlet): void {
  const name = tool.qtip === 'collapse' && frame.isCollapsed ? 'expand' : tool.qtip;
  const handler = tool.handler ?? widgetListener[`${name}Handler`];
  const parameters =
    tool.scope ??
    frame.attachAdditionalAttributes(name).eventParams ??
    frame.attachAdditionalAttributes('collapse').eventParams;
  if (!isFunction(handler)) return;
  const run = () => (handler as Listener).call(parameters, parameters, frame);
  // The view is built anew, so the user would lose what they have entered there.
  if (name === 'refresh') leave(run, frame.content, true);
  else run();
}
