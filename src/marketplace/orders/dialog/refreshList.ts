import { isListView } from '#workspace/contract/listView';
import { widgets } from '#workspace/widgets/widgets';

/** Loads the page of a list that the user looks at anew, unless the user has left the list. */
export function refreshList(widgetId: string): void {
  const widget = widgets.getWidget(widgetId);
  const view = widget?.widgetObject.widgetObject as object | undefined;
  if (isListView(view)) view.refresh({ currentPage: view.getCurrentPage() });
  else widget?.refresh();
}
