/*
 * Opens a widget in a window or a form in its container, ending any running launch first so that
 * its waiting steps don't carry on.
 */
import { openInContainer } from '#kit/launching/openForm';
import { initiateWidget } from '../widgets/building/initiateWidget';
import { WidgetWindow } from '../widgets/frame/widgetWindow';
import { getWindowTools } from '../widgets/tools/frameTools';
import { endLaunch } from './currentLaunch';

const size = { width: 500, height: 400 };

/** Shows a widget in a window. If it can't be built, no window opens. */
export function displayAppInAWindow(widgetId = ''): void {
  endLaunch();
  const items = widgetId && initiateWidget({ WIDGET_ID: widgetId, height: size.height })?.mv;
  // An empty id or a failed build both stop here, but the earlier launch has already ended.
  if (!items) return;
  items.isParentPortlet = true;
  const { width } = size;
  new WidgetWindow({ width, title: '', tools: getWindowTools(), items }).show();
}

export function displayFormInAWindow(formId: string, containerId: string): void {
  endLaunch();
  openInContainer(formId, containerId, {});
}
