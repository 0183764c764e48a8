import type { RequestParams } from '#core/server/requestConfig';
import { preferences } from '#metadata/preferences/preferences';
import { isListView } from '#workspace/contract/listView';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { widgets } from '#workspace/widgets/widgets';
import { gridExportFields } from '../../export/gridExportFields';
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

/** Returns the request for a list's part of its form's document. Any other view has none. */
export function exportRequestOf({ renderer: list }: WidgetApp): RequestParams | undefined {
  if (!isListView(list)) return undefined;
  const { widgetId, md, store } = list;
  const columns = list.getListState().headerArrayContent;
  const product = md.getViewMD()?.PRODUCT_CODE;
  return {
    ...gridExportFields('HTML', { widgetId, md, standing: store?.params, columns }),
    PRODUCT_NAME: product,
    INPUT_SUB_PRODUCT: product,
    IS_STREAM_ENABLED: 'N',
    ONLY_CONTENT: 'Y',
    CURRENCY_CD: preferences.getEquivalentCurrency(),
    WID_BUNDLE_KEY: 'common',
  };
}
