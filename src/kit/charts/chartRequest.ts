import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { viewRequest } from '../widgets/viewRequest';
import type { ChartConfig } from './chartConfig';

type Source = Pick<ChartConfig, 'viewConf' | 'graphViewId' | 'framework' | 'listMD' | 'portlet'>;

function widgetIdOf({ framework, graphViewId, viewConf, listMD }: Source): string {
  if (framework === 'ext') return graphViewId;
  if (framework === 'jqtbs') return viewConf.WIDGET_ID;
  return listMD?.enrichedViewMD.widgetID ?? graphViewId;
}

/** Returns what a chart sends to get its records, with the changes of its business code. */
export function chartRequest(chart: Source): RequestParams {
  const { viewConf, portlet } = chart;
  const widgetId = widgetIdOf(chart);
  return viewRequest('chart', { widgetId, viewMd: viewConf.VIEW_MD, viewConf, portlet });
}

/** These fields turn a data request into an action on the chart's data. */
export const actionFields = (actionCode: string, filters: unknown): RequestParams => ({
  ADDL_FILTERS: encode(filters),
  CHART_ACTION_CODE: actionCode,
});

/** Business code sends this itself, so its extra-parameters handler is not asked. */
export function actionRequest(
  { viewConf, portlet }: Source,
  actionCode: string,
  filters: unknown,
): RequestParams {
  const fields = actionFields(actionCode, filters);
  const { widgetID: widgetId, VIEW_MD: viewMd } = viewConf;
  return viewRequest('chartAction', { widgetId, viewMd, portlet, fields });
}
