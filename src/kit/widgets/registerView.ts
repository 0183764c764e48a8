import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { View } from '#workspace/contract/view';
import { widgets } from '#workspace/widgets/widgets';

/**
 * Lets business code and the other widgets find a view, and returns their directory. A window may show
 * a widget that stands on the page too. When the window closes, the one on the page counts again.
 */
export function registerView(widgetId: string, view: View): AppMVRegistry {
  const container = workspaceMetadata.getCurrentWorkspace()?.getWidgetContainer?.();
  const directory = container?.appMVRegistry ?? new AppMVRegistry();
  const covered = directory.getWidget(widgetId) as View | undefined;
  const add = (one: View) => {
    widgets.setWidgetObject(widgetId, one);
    directory.registerWidget(widgetId, one);
  };
  add(view);
  // The directory also holds the containers of children, which have no metadata.
  if (!covered?.md) return directory;
  view.on('destroy', () => {
    if (!covered.hasEnded && directory.getWidget(widgetId) === view) add(covered);
  });
  return directory;
}
