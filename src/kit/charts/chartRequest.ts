import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { dataAction, widgetRequest } from '../widgets/widgetRequest';
import type { ChartConfig } from './chartConfig';

type Source = Pick<ChartConfig, 'viewConf' | 'graphViewId' | 'framework' | 'listMD' | 'portlet'>;

const productOf = (view: ViewMetadata): ViewMetadata => ({
  PRODUCT_CODE: view.PRODUCT_CODE || 'VARNEL',
  SUB_PRODUCT_CODE: view.SUB_PRODUCT_CODE || 'VARNEL',
  FUNCTION_CODE: view.FUNCTION_CODE || 'VSBLTY',
});

function widgetIdOf({ framework, graphViewId, viewConf, listMD }: Source): string {
  if (framework === 'ext') return graphViewId;
  if (framework === 'jqtbs') return viewConf.WIDGET_ID;
  return listMD?.enrichedViewMD.widgetID ?? graphViewId;
}

/** A chart names the view on the screen, since the server applies a saved view's filters. */
const chartFields = ({ viewConf: { VIEW_MD }, portlet }: Source): RequestParams => ({
  INPUT_PRODUCT_CODE: productOf(VIEW_MD).PRODUCT_CODE,
  VIEW_ID: VIEW_MD.VIEW_ID,
  LAYOUT_ID: workspaceMetadata.getCurrentLayoutId(),
  WORKSPACE_ID: workspaceMetadata.getCurrentWorkspaceId(),
  forceCallbacks: true,
  ...portlet?.dateFilters,
});

/** Returns what a chart sends to get its records, with the changes of its business code. */
export const chartRequest = (source: Source): RequestParams =>
  widgetRequest({
    widgetId: widgetIdOf(source),
    viewMd: productOf(source.viewConf.VIEW_MD),
    viewConf: source.viewConf,
    fields: chartFields(source),
  });

/** These fields turn a data request into an action on the chart's data. */
export const actionFields = (actionCode: string, filters: unknown): RequestParams => ({
  ADDL_FILTERS: encode(filters),
  CHART_ACTION_CODE: actionCode,
});

/** Business code sends this itself, so its extra-parameters handler is not asked. */
export const actionRequest = (source: Source, actionCode: string, filters: unknown) => ({
  __LISTVIEW_REQUEST: 'Y',
  WIDGET_ID: source.viewConf.widgetID,
  ...dataAction(productOf(source.viewConf.VIEW_MD)),
  ...chartFields(source),
  ...actionFields(actionCode, filters),
});
