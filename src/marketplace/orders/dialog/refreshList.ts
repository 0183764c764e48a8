import { isListView } from '#workspace/contract/listView';
import { widgets } from '#workspace/widgets/widgets';

/** Reloads the current page of a list, if the list is still on the screen. */
export function refreshList(widgetId: string): void {
  const widget = widgets.getWidget(widgetId);
  const view = widget?.widgetObject.widgetObject as object | undefined;
  if (isListView(view)) view.refresh({ currentPage: view.getCurrentPage() });
  else widget?.refresh();
}
