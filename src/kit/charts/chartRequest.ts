import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { dataAction, systemCodes } from '../widgets/requests/dataAction';
import {
  firstAnswer,
  frameDates,
  hearFailure,
  layout,
  ownFields,
  quiet,
  shownView,
  widget,
} from '../widgets/requests/sharedSteps';
import { type RequestStep, viewRequest } from '../widgets/requests/viewRequest';
import type { ChartConfig } from './chartConfig';

type Source = Pick<ChartConfig, 'viewConf' | 'graphViewId' | 'framework' | 'listMD' | 'portlet'>;

/** A view whose metadata names no product or function has that of the system. */
const action: RequestStep = ({ viewMd = {} }) => {
  const PRODUCT_CODE = viewMd.PRODUCT_CODE || systemCodes.PRODUCT_CODE;
  return {
    INPUT_PRODUCT_CODE: PRODUCT_CODE,
    ...dataAction({
      PRODUCT_CODE,
      SUB_PRODUCT_CODE: viewMd.SUB_PRODUCT_CODE || systemCodes.SUB_PRODUCT_CODE,
      FUNCTION_CODE: viewMd.FUNCTION_CODE || systemCodes.FUNCTION_CODE,
    }),
  };
};

/** A chart names the view on the screen, since the server applies a saved view's filters. */
const ofShownView = [quiet, widget, shownView, layout, hearFailure];

const chartRequests = {
  records: [...ofShownView, frameDates, action, firstAnswer],
  /** Business code sends this itself, so its extra-parameters handler is not asked. */
  action: [...ofShownView, action, frameDates, ownFields],
};

function widgetIdOf({ framework, graphViewId, viewConf, listMD }: Source): string {
  if (framework === 'ext') return graphViewId;
  if (framework === 'jqtbs') return viewConf.WIDGET_ID;
  return listMD?.enrichedViewMD.widgetID ?? graphViewId;
}

/** Returns what a chart sends to get its records, with the changes of its business code. */
export function chartRequest(chart: Source): RequestParams {
  const { viewConf, portlet } = chart;
  const source = { widgetId: widgetIdOf(chart), viewMd: viewConf.VIEW_MD, viewConf, portlet };
  return viewRequest(chartRequests.records, source);
}

/** These fields turn a data request into an action on the chart's data. */
export const actionFields = (actionCode: string, filters: unknown): RequestParams => ({
  ADDL_FILTERS: encode(filters),
  CHART_ACTION_CODE: actionCode,
});

/** Returns what has the server act on the data of a chart. */
export function actionRequest(
  { viewConf, portlet }: Source,
  actionCode: string,
  filters: unknown,
): RequestParams {
  const fields = actionFields(actionCode, filters);
  const { widgetID: widgetId, VIEW_MD: viewMd } = viewConf;
  return viewRequest(chartRequests.action, { widgetId, viewMd, portlet, fields });
}
