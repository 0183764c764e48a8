import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { listValueIn } from '#core/store/listAnswer';
import { isObject } from '#core/values/kinds';
import { chartDefaults } from '#kit/charts/chartDefaults';

const transactionCharts = [
  'NEW_CATEGORY_WISE_TRANS_SERVICE_APP',
  'NEW_CATEGORY_WISE_TRANSACTIONS_PROD_APP',
  'NEW_LOCATION_WISE_TRANS_SERVICE_APP',
  'NEW_LOCATION_WISE_TRANSACTIONS_PROD_APP',
  'ORGANISATION_TYPE_TRANS_APP',
  'ORG_VOLUME_APP',
];

const incidentChart = 'INCIDENT_STATUS_COUNT_CHART_APP';

/** An answer without chart properties stays as it is, so its chart shows the default text. */
function setEmptyMessage(widgetId: string, dataEmptyMessage: string): void {
  VWEH.registerHandler(
    widgetId,
    VWEC.AFTER_DATA_LOAD,
    (_id: string, _params: unknown, _network: unknown, answer: unknown) => {
      const { chartProperties } = listValueIn(answer).ADDITIONAL_DATA || {};
      if (isObject(chartProperties)) Object.assign(chartProperties, { dataEmptyMessage });
    },
  );
}

chartDefaults.setDefaults({ dataEmptyMessage: 'No Data', paletteColors: '04246d' });

for (const widgetId of transactionCharts) setEmptyMessage(widgetId, 'No Orders Fulfilled');

// The incident dashboard's own handler also sets colours, so this one must not replace it.
if (!VWEH.getHandler(incidentChart, VWEC.AFTER_DATA_LOAD)) {
  setEmptyMessage(incidentChart, "No Incidents In DCEO'S Queue");
}
