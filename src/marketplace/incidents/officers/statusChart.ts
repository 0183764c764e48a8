/*
 * Styles the incident status chart and narrows its requests to the officer who is chosen on the
 * dashboard.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { applyDynamicFilter } from '../../common/lists/filterFields';
import { ownText } from '../../common/values/ownText';
import { setChartProperties } from '../../dashboard/charts/chartProperties';
import { dashboardChoice } from './dashboardChoice';
import { widgetIds } from './widgetIds';

setChartProperties(widgetIds.chart, {
  paletteColors: '#04246d,#003D5B,#F2BB05,#2A9D8F,#D74E09,#5F71B7,#74B94A',
  dataEmptyMessage: ownText("No Incidents In DCEO'S Queue"),
});
VWEH.registerHandler(widgetIds.chart, VWEC.EXTRA_PARAMS_HDLR, (params: RequestParams) => {
  // The choice is read anew for each request, so a later request follows a change of officer.
  // Without an officer the filter list is empty and no DCEO_ID constraint is passed on.
  const { officerId } = dashboardChoice();
  const filter = { FILTER_FIELD: 'DCEO_ID', FILTER_CONSTRAINT: 'strEquals' };
  return applyDynamicFilter(params, officerId ? [{ ...filter, FILTER_VALUE: officerId }] : []);
});
