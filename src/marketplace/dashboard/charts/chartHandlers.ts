/*
 * Sets the texts and colours of the dashboard's charts when it is imported. General defaults apply
 * to all charts, while the listed widgets get their own text for an empty chart through a handler
 * that changes their answers.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { chartDefaults } from '#kit/charts/chartDefaults';
import { ownText } from '../../common/values/ownText';
import { setChartProperties } from './chartProperties';

const transactionCharts = [
  'NEW_CATEGORY_WISE_TRANS_SERVICE_APP',
  'NEW_CATEGORY_WISE_TRANSACTIONS_PROD_APP',
  'NEW_LOCATION_WISE_TRANS_SERVICE_APP',
  'NEW_LOCATION_WISE_TRANSACTIONS_PROD_APP',
  'ORGANISATION_TYPE_TRANS_APP',
  'ORG_VOLUME_APP',
];

const incidentChart = 'INCIDENT_STATUS_COUNT_CHART_APP';

// These texts are looked up once, at import, so the translations have to be loaded by then.
chartDefaults.setDefaults({ dataEmptyMessage: ownText('No Data'), paletteColors: '04246d' });

for (const widgetId of transactionCharts) {
  setChartProperties(widgetId, { dataEmptyMessage: ownText('No Orders Fulfilled') });
}

// The incident dashboard's own handler also sets colours, so this one must not replace it.
if (!VWEH.getHandler(incidentChart, VWEC.AFTER_DATA_LOAD)) {
  // The check above runs once as well, so it finds a handler only if that was registered before
  // this import.
  setChartProperties(incidentChart, { dataEmptyMessage: ownText("No Incidents In DCEO'S Queue") });
}
