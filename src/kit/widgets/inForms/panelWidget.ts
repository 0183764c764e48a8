import { isListView } from '#workspace/contract/listView';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { widgets } from '#workspace/widgets/widgets';
import type { ExportedList } from '../../export/gridExportFields';
import { runViewTool } from '../frame/viewTools';
import { childWidgets } from '../wrapper/childWidgets';

/** These layouts show all children at once. Any other shows one, whose view the frame knows. */
const sideBySide = ['EXPLORER', 'STACK', 'TWO-COLUMN'];

/** Reloads the data that a widget inside a form shows. */
export function refreshWidget({ portlet, CONTAINER_FLAG }: WidgetApp): void {
  if (!portlet) return;
  const record = portlet.md.md;
  if (CONTAINER_FLAG === 'Y' && sideBySide.includes(record.MULTI_WIDGET_MD?.LAYOUT ?? '')) {
    for (const { WIDGET_ID = '' } of childWidgets(record)) widgets.getWidget(WIDGET_ID)?.refresh();
  } else runViewTool('portlet_refreshTool', portlet);
}

/** Returns what an export of the widget's list needs. Any other view has none. */
export function exportedList({ renderer: list }: WidgetApp): ExportedList | undefined {
  if (!isListView(list)) return undefined;
  const { widgetId, md, store } = list;
  const columns = list.getListState().headerArrayContent;
  return { widgetId, md, standing: store?.params, columns };
}
