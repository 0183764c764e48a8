/*
 * Checks which widgets are answered from `vq.zav` and what their answers contain. Importing
 * `./localSources` registers the handlers, and `load` then calls them as a widget would before it
 * asks the server. Most charts write into the one `dyChartProp`, so the tests depend on it being
 * emptied in between. Tables of widget ids cover the charts, the summaries and the show cause
 * lists, while the calendar has a test of its own.
 */
import { beforeEach, expect, it } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { dyChartProp } from './chartAttributes';
import type { localAnswer } from './localAnswer';
import './localSources';

const rows = (length: number) => Array.from({ length }, (_, N) => ({ N }));

/**
 * The time comes from the device's clock, so only its shape can be compared.
 */
const time = expect.stringMatching(/^\d\d\/\d\d\/\d{4} \d\d:\d\d:\d\d$/);

/**
 * Returns the `response` part of the answer, or undefined if the source had no content and `take`
 * was not called. The session is merged into `vq.zav`, so members from earlier calls in the same
 * test stay there.
 */
function load(widgetId: string, session = {}) {
  Object.assign(vq.zav, session);
  const answers: ReturnType<typeof localAnswer>[] = [];
  // A chart's answer can hold `dyChartProp` itself, which later loads change. The copy keeps the
  // attributes as they were when the answer came.
  const take = (answer: (typeof answers)[number]) => answers.push(structuredClone(answer));
  VWEH.getHandler(widgetId, VWEC.BEFORE_DATA_LOAD)?.(widgetId, {}, 'ACTIVE', take);
  return answers[0]?.response;
}

const attributesOf = (widgetId: string, session = {}) =>
  load(widgetId, session)?.value.ADDITIONAL_DATA?.chartProperties;

// The sources write to this very object, so its keys are deleted one by one. Otherwise the
// `plotSpacePercent` of 80 that a list of two categories sets would still be there in the case
// that expects undefined for five.
beforeEach(() => {
  vq.zav = {} as VqZav;
  for (const name of Object.keys(dyChartProp)) delete dyChartProp[name];
});

const plain = { labelDisplay: 'rotate', slantLabels: 1, divlineAlpha: 0, showValues: 0 };

it.each([
  ['LAST_SIX_MONTH_TREND__PROD_APP', 'sysProd6MonthTrend', 'txn_date1', { labelDisplay: 'auto' }],
  ['LAST_SIX_MONTH_TREND__SERVICE_APP', 'sysServ6MonthTrend', 'txn_date1', { slantLabels: 0 }],
  ['LOCATION_WISE_TRANSACTIONS_PROD_APP', 'sysProdLocationTrend', 'state_name', { slantLabels: 1 }],
  [
    'LOCATION_WISE_TRANSACTIONS_SERVICE_APP',
    'sysServLocationTrend',
    'state_name',
    { slantLabels: 1 },
  ],
  ['TOTAL_VAL_OF_ORDERS_APP', 'sysCatgTop10ValueTrend', 'category_name', { numberPrefix: '₹' }],
  [
    'TOP_TEN_CATEGORY_WISE_VOLUME_APP',
    'sysCatgTop10CountTrend',
    'category_name',
    { showvalues: 1 },
  ],
  ['NEW_CATEGORY_WISE_TRANS_SERVICE_APP', 'categoryValue', undefined, plain],
  ['NEW_CATEGORY_WISE_TRANSACTIONS_PROD_APP', 'categoryCount', undefined, plain],
  ['NEW_LOCATION_WISE_TRANS_SERVICE_APP', 'serviceCount', undefined, plain],
  ['NEW_LOCATION_WISE_TRANSACTIONS_PROD_APP', 'productCount', undefined, plain],
  ['ORGANISATION_TYPE_TRANS_APP', 'monthlyOrderViewData', undefined, { paletteColors: '#04246d' }],
  ['ORG_VOLUME_APP', 'monthlyOrderViewData', undefined, { paletteColors: '#04246d' }],
])('%s is answered from %s, unless that is empty', (id, list, uniqueColumn, chartProperties) => {
  // A missing list and an empty one both leave the request to the server. Only the third load,
  // with two rows, is answered.
  expect(load(id)).toBeUndefined();
  expect(load(id, { [list]: [] })).toBeUndefined();
  expect(load(id, { [list]: rows(2) })).toMatchObject({
    cancelLoad: true,
    dataMerge: true,
    uniqueColumn,
    value: {
      ALL_RECORDS: rows(2),
      TOTAL_COUNT: 2,
      ADDITIONAL_DATA: { TOTAL_NUM_RECORDS: 2, LAST_UPDATED_DT_TM: time, chartProperties },
    },
  });
});

it('a chart keeps the attributes that others wrote, except for the top ten', () => {
  load('ORG_VOLUME_APP', { monthlyOrderViewData: rows(1) });
  // The first chart has left `plain` and the navy palette in the shared record. The second
  // overwrites just two of these attributes: `labelDisplay` goes from `rotate` to `auto` and
  // `slantLabels` from 1 to 0.
  expect(attributesOf('LAST_SIX_MONTH_TREND__PROD_APP', { sysProd6MonthTrend: rows(1) })).toEqual({
    ...plain,
    labelDisplay: 'auto',
    slantLabels: 0,
    paletteColors: '#04246d',
  });
  const own = attributesOf('TOTAL_VAL_OF_ORDERS_APP', { sysCatgTop10ValueTrend: rows(1) });
  expect(own).not.toHaveProperty('labelDisplay');
  // The list of 32 colours is joined twice, which makes 64: 63 followed by a comma, then the last
  // one.
  expect(own).toHaveProperty('paletteColors', expect.stringMatching(/^(\w{6},){63}6DCFF6$/));
});

it.each([
  [5, undefined],
  [4, 80],
  [0, 80],
])('%i categories set the space between columns to %s', (length, space) => {
  // Five is not below the limit, so the space stays unset. With no categories the widget gets no
  // answer, yet the space is still written.
  load('NEW_CATEGORY_WISE_TRANS_SERVICE_APP', { categoryValue: rows(length) });
  expect(dyChartProp.plotSpacePercent).toBe(space);
});

const rated = { vendorAssessmentCompleted: true, sellerRatingData: {}, sellerReportingData: {} };
const bulletinmessage = { DashboardNotification: [], latestAnnouncement: rows(2) };

// Unlike the charts, these widgets are answered from empty lists too. An empty `sysTxnsTrend`
// becomes the single record, hence `[[]]`, and an empty `DashboardNotification` gives no records
// but still a count of `1`.
it.each([
  ['SELLER_APP', rated, [rated]],
  ['PROD_TRANSACTION_VQTPL_APP', { sysTxnsTrend: [] }, [[]]],
  ['NOTIFICATION_APP', { bulletinmessage }, []],
  ['SELLER_NOTIFIY_APP', { bulletinmessage }, rows(2)],
])('%s is a summary that counts as one record', (id, session, ALL_RECORDS) => {
  expect(load(id)).toBeUndefined();
  expect(load(id, session)?.value).toMatchObject({
    ALL_RECORDS,
    TOTAL_COUNT: '1',
    ADDITIONAL_DATA: { TOTAL_NUM_RECORDS: '1', ENCODE_RESPONSE_IND: 'true' },
  });
});

it.each([
  ['SCN_ACKNOWLEDGE_APP', { ackData: { message: { data: 1 } } }, [{ data: 1 }]],
  ['SCN_DETAILS_APP', { ackSelection: rows(1) }, rows(1)],
])('%s shows the reasons that the device keeps', (id, session, ALL_RECORDS) => {
  // An empty selection answers neither widget: the first looks for `ackData`, which is missing
  // here, and the second needs at least one row.
  expect(load(id, { ackSelection: [] })).toBeUndefined();
  const expected = { cancelLoad: true, dataMerge: false, value: { ALL_RECORDS } };
  expect(load(id, session)).toMatchObject(expected);
});

it('the calendar gets its days and nothing else', () => {
  const response = load('CALENDAR_APP');
  expect(response).toMatchObject({ cancelLoad: true, dataMerge: false });
  expect(Object.keys(response?.value ?? {})).toEqual(['ALL_RECORDS']);
  expect(response?.value.ALL_RECORDS).toHaveLength(4);
});
