import '#modules/jqtbs_VQ_VIEW_BASE';
import '#modules/MV_JQTBS_CLASSIC_LIST';
import '#modules/MV_JQTBS_PAGING_LIST';
import '#modules/MV_CHART';
import '#modules/MV_jqtbs_CALENDAR';
import '#modules/MV_jqtbs_MAP';
import '#modules/MV_jqtbs_ORG';
import '#modules/MV_jqtbs_TEMPLATE';
import '#modules/MV_jqtbs_TREE';
import { expect, test } from 'vitest';
import { ChartEngine } from '#kit/charts/engine/chartEngine';
import { usePrecompiledTemplates, viewSettings } from '#phone/views/viewFixture';
import { findViewClass } from '#workspace/managers/viewClass';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { otherRequests, requestTable } from '../requests/requestTable';
import { fieldsFrom, requestOf, requestSuite } from '../requests/suite';

type PhoneView = new (settings: object) => { destroy(): void };

/** Returns the settings that the app of a widget gives its chart. */
function chartSettings(viewMd: ViewMetadata) {
  const settings = viewSettings(viewMd, 'W1');
  const viewConf = { ...settings.viewConf, VIEW_MD: viewMd, widgetID: 'W1' };
  return { ...settings, viewConf, graphViewId: 'W1', mvConf: { el: settings.elem, id: 'CHART' } };
}

requestSuite(requestTable.phone, (viewMd, isContested) => {
  usePrecompiledTemplates();
  const View = findViewClass(viewMd.FLD_VIEW_TYPE) as unknown as PhoneView;
  const isChart = viewMd.FLD_VIEW_TYPE === 'CHART';
  const view = new View({
    ...(isChart ? chartSettings(viewMd) : viewSettings(viewMd, 'W1')),
    portlet: { widgetInitialized: true, ...(isContested && { dateFilters: fieldsFrom('dates') }) },
    parentPortlet: { alterReqParams: () => (isContested ? fieldsFrom('tools') : {}) },
  });
  return () => view.destroy();
});

test('an action on the data of a chart asks for the chart, too', async () => {
  const request = await requestOf(() => {
    const chart = new ChartEngine({
      ...chartSettings({ VIEW_ID: 'MINE', SYSTEM_VIEW_ID: 'SYSTEM', PRODUCT_CODE: 'P' }),
      portlet: { dateFilters: { FILTER_DATE_FIELD: 'DAY' } },
      // With these data the chart sends no further request.
      viewData: { ALL_RECORDS: [] },
    });
    chart.updateChartData('TOP', { count: 1 });
    return () => chart.destroy();
  });
  expect(request).toEqual(otherRequests.chartAction);
});
