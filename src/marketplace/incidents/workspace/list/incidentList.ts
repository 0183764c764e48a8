import { isListView, type ListView } from '#workspace/contract/listView';
import { widgets } from '#workspace/widgets/widgets';
import { widgetIds } from '../widgetIds';

/** Returns the list of incidents while it is on the screen. */
export function incidentList(): ListView | undefined {
  const view = widgets.getWidget(widgetIds.list)?.widgetObject.widgetObject as object | undefined;
  return isListView(view) ? view : undefined;
}
