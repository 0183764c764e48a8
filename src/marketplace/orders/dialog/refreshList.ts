import { isListView } from '#workspace/contract/listView';
import type { View } from '#workspace/contract/view';
import { widgets } from '#workspace/widgets/widgets';

/** Returns the view of a widget that is on the screen. */
export const shownView = (widgetId: string) =>
  widgets.getWidget(widgetId)?.widgetObject.widgetObject as View | undefined;

/** Reloads the current page of a list, if the list is still on the screen. */
export function refreshList(widgetId: string): void {
  const view = shownView(widgetId);
  if (isListView(view)) view.refresh({ currentPage: view.getCurrentPage() });
  else widgets.getWidget(widgetId)?.refresh();
}
