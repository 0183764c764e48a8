/*
 * Starts one sample server with a fixed clock before the tests, sends it requests through a client
 * and checks the answers down to their envelopes. The tests share that server and run in order, so
 * what one of them changes stays for the next: the default time zone has to be read before a later
 * test changes it, and accepted or cancelled orders stay so. The test of equal lists is apart from
 * this, as it starts two servers of its own and compares what they send.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { widget } from './builders/widgets';
import { workspace } from './builders/workspaces';
import { versionOf } from './core/versions';
import { type SampleServer, startSampleServer } from './sampleServer';
import { firstListRequest, openClient } from './testClient';

const now = '2026-03-10T12:00:00+05:30';
/**
 * The server's clock starts at `now` and moves on, so this accepts 12:00:00 to 12:09:59 instead of
 * one exact second.
 */
const noon = expect.stringMatching(/^10\/03\/2026 12:0\d:\d\d$/);
/**
 * With 120 rows, a page of 45 that starts at row 100 runs past the end.
 */
const records = Array.from({ length: 120 }, (_, index) => ({ id: `row ${index}` }));
const ownWidget = widget('L1', 'LIST', { records });
const ownWorkspace = workspace('OWN_WS', []);

let server: SampleServer;
let client: ReturnType<typeof openClient>;

beforeAll(async () => {
  server = await startSampleServer({
    untidy: [],
    now,
    workspaces: [ownWorkspace],
    widgets: [ownWidget],
    details: { globals: { SCN_ACKNOWLEDGE: 'Y' } },
  });
  client = openClient(server);
});
// Returning the result of `close` lets the test runner wait until the server is down.
afterAll(() => server.close());

test('the app details and the preferences by type', async () => {
  const { JSON_MAP } = await client.send('APP_DETAILS / APPDETAILS_HYBRID');
  // The addresses contain the server's own URL, which is known only once it runs. The test's one
  // global has to arrive beside them, not replace them.
  expect(JSON_MAP).toMatchObject({
    userDetails: { userId: 'seller1', lastLoginDate: noon },
    globals: {
      SCN_ACKNOWLEDGE: 'Y',
      ESIGN_END_POINT_URL: `${server.url}/esign`,
      LISTOFBIDS: `${server.url}/market/LISTOFBIDS`,
    },
  });
  // The preferences travel as JSON text inside a single field, so they are encoded before the
  // client sends the fields.
  const PREFERENCE = JSON.stringify({ PREFERENCE_TYPES: ['AMOUNT', 'TIMEZONE'] });
  expect(await client.send('GET_USER_PREF / USER_PREF_CODE', { PREFERENCE })).toEqual({
    AMOUNT: 'INDIA',
    TIMEZONE: 'GMT+0530',
    HEADER_VALUE: { TXN_PROCESS_DATE_TIME: noon },
  });
});

test('changed preferences stay changed', async () => {
  // The two lists belong together by position: `THEME` becomes `night` and `TIMEZONE` becomes
  // `GMT+0100`.
  const change = {
    PREFERENCE_TYPE: ['THEME', 'TIMEZONE'],
    PREFERENCE_VALUES: ['night', 'GMT+0100'],
  };
  const PREFERENCE = JSON.stringify(change);
  expect(await client.send('UPDATE_USER_PREF / USER_PREF_CODE', { PREFERENCE })).toEqual({});
  // `FONTSIZE` was not part of the change, so it shows that an update leaves other preferences
  // alone.
  const asked = JSON.stringify({ PREFERENCE_TYPES: ['THEME', 'TIMEZONE', 'FONTSIZE'] });
  expect(await client.send('GET_USER_PREF / USER_PREF_CODE', { PREFERENCE: asked })).toMatchObject({
    THEME: 'night',
    TIMEZONE: 'GMT+0100',
    FONTSIZE: 'MEDIUM',
  });
});

test('a widget in a request gets what the first sync brings for it', async () => {
  const sync = await client.send('SYNC_METADATA / METADATA_SYNC');
  // Looks up the group of the type first, then the entry with the widget's id. A missing group or
  // entry makes the test fail with a type error, before any comparison.
  const recordOf = (wanted: string, widgetId: string) =>
    sync.response.value.METADATA.find(({ type }: { type: string }) => type === wanted).data.find(
      ({ id }: { id: string }) => id === widgetId,
    );
  const container = { WIDGET_ID: 'TAB_EXAMPLE_APP' };
  expect(await client.send('INIT_MULTI_HEADER_ACTION / VDF_CODE', container)).toEqual({
    HEADER_VALUE: { TXN_PROCESS_DATE_TIME: noon },
    response: { value: recordOf('MULTI_WIDGET', container.WIDGET_ID).value },
  });
  const base = await client.send('GET_WIDGET_MD / VDF_CODE', { WIDGET_ID: 'ORDERS_APP' });
  // Base metadata lies at the top level of the answer, not under `response.value` as for the
  // container above. `HEADER_VALUE` comes after the spread, so that it wins over a field of that
  // name.
  expect(base).toEqual({
    ...recordOf('DYNAMIC_WIDGET_MD', 'ORDERS_APP').value,
    HEADER_VALUE: expect.anything(),
  });
  expect(base.HEADER_VALUE.TXN_PROCESS_DATE_TIME).toEqual(noon);
});

test('the order list: its view and its first page', async () => {
  const view = await client.send('INIT_HEADER_ACTION / VDF_CODE', { WIDGET_ID: 'ORDERS_APP' });
  const { FLD_VIEW_TYPE, FLD_COLUMN_LIST } = view.response.value.VIEW_MD;
  expect([FLD_VIEW_TYPE, FLD_COLUMN_LIST.length]).toEqual(['CLASSIC_GRID', 28]);
  // Positions are texts that count from one, so the column at index 12 has position "13".
  expect(FLD_COLUMN_LIST[12]).toMatchObject({ FLD_COLUMN_ID: 'order_items', FLD_POSITION: '13' });

  const list = await client.send('INIT_DATA_ACTION / VDF_CODE', firstListRequest);
  const { ALL_RECORDS, TOTAL_COUNT, ADDITIONAL_DATA } = list.response.value;
  // The page has 10 rows, but the total counts the whole list. It is sent twice, as a number here
  // and as text in `ADDITIONAL_DATA`.
  expect([ALL_RECORDS.length, TOTAL_COUNT]).toEqual([10, 42]);
  expect(ADDITIONAL_DATA).toMatchObject({
    TOTAL_NUM_RECORDS: '42',
    UNIQUE_COLUMN: 'contract_number',
    LAST_UPDATED_DT_TM: noon,
  });
  // The record has an absolute address, of which the client needs only the path.
  const picture = await client.get(new URL(ALL_RECORDS[0].order_items[0].image_url).pathname);
  expect(picture.headers.get('content-type')).toBe('image/svg+xml');
  expect(await picture.text()).toContain('>OC<');
});

test('servers with the same clock give the same list', async () => {
  // Each call starts a fresh server and closes it again, so the two lists share no state.
  const listOf = async () => {
    const other = await startSampleServer({ now });
    const path = '/fulfilment/WidgetControllerServlet?INPUT_ACTION=INIT_DATA_ACTION';
    const fields = { PAGE_CODE_TYPE: 'VDF_CODE', ...firstListRequest };
    const text = await (await openClient(other).post(path, fields)).text();
    await other.close();
    // Two things may differ between the runs: the server's address and the time of day. Both are
    // cut out, while dates stay in the comparison.
    return text.replaceAll(other.url, '').replaceAll(/\d\d:\d\d:\d\d/g, '');
  };
  const list = await listOf();
  // Without this check, two equal error messages would pass as equal lists.
  expect(list).toContain('CN-2026-0001');
  expect(await listOf()).toBe(list);
});

test("a test's own screen", async () => {
  const script = await (await client.get('/fulfilment/MetadataServlet?module=INIT')).text();
  // The server sends the workspace with its version fields added. They have to follow the
  // workspace's own fields, as the next check compares JSON text, where the order of keys counts.
  const sent = { ...ownWorkspace, ...versionOf(ownWorkspace) };
  expect(script).toContain(JSON.stringify({ WORKSPACES: [sent] }));
  const list = { WIDGET_ID: 'L1' };
  const view = await client.send('INIT_HEADER_ACTION / VDF_CODE', list);
  expect(view.response.value).toEqual(ownWidget.metadata);
  // Of the 45 rows asked for from row 100, only 20 exist. The answer has just these, and the total
  // remains 120.
  const page = { ...list, start: '100', limit: '45' };
  const { value } = (await client.send('INIT_DATA_ACTION / VDF_CODE', page)).response;
  expect(value.ALL_RECORDS).toEqual(records.slice(100));
  expect(value.ADDITIONAL_DATA.TOTAL_NUM_RECORDS).toBe('120');
});

test('changes of an order, each in its envelope', async () => {
  const orderNo = 'CN-2026-0001';
  const accept = () => client.send('ACCEPT_ORDER / ZAV_FULFILMENT', { orderNo });
  expect(await accept()).toEqual({
    responseCode: 'SUCCESS',
    message: 'Order CN-2026-0001 accepted.',
  });
  // Accepting is not repeatable: the second call finds the order already accepted. The refusal is
  // an ordinary answer with `FAIL`, not a fatal error.
  expect((await accept()).responseCode).toBe('FAIL');
  const reload = { WIDGET_ID: 'ORDER_SUM_FULL_APP', __LISTVIEW_REQUEST: 'Y', orderNo };
  expect((await client.send('INIT_DATA_ACTION / VDF_CODE', reload)).response.value).toMatchObject({
    ALL_RECORDS: [{ contract_number: orderNo, wfStatus: 'SellerAccepted' }],
    TOTAL_COUNT: 1,
  });

  // An order can be named by its short number, as here, or by its contract number, as above.
  const rejection = { orderNo: '1004', rejectedReason: 'Out of stock' };
  const declined = await client.send('DECLINE_ORDER / ZAV_FULFILMENT', rejection);
  expect(declined.responseCode).toBe('SUCCESS');

  // The field ending in `API` makes the controller run the operation it names instead of the
  // ordinary data request. The result therefore comes back as a record of a list.
  const cancellation = {
    WIDGET_ID: 'ORDER_SUM_FULL_APP',
    ORDER_ACTION_API: 'ORDER_CANCELLATION_SELLER_RESPONSE',
    orderNo: 'CN-2026-0005',
    user_response: 'Y',
  };
  const cancelled = await client.send('INIT_DATA_ACTION / VDF_CODE', cancellation);
  expect(cancelled.response.value.ALL_RECORDS).toMatchObject([{ responseCode: 'SUCCESS' }]);
  expect(server.orders.find('1005')?.wfStage).toBe('OrderCancelled');
});

// The rows cover an unknown action, a widget id that is also a property name of plain objects, an
// unknown operation named by `LOG_API`, and a fault raised while a known action runs.
test.each([
  ['GET_NOTHING / NO_CODE', {}, 'Sample server has no answer for GET_NOTHING / NO_CODE'],
  [
    'INIT_HEADER_ACTION / VDF_CODE',
    { WIDGET_ID: 'constructor' },
    'Sample server has no answer for INIT_HEADER_ACTION / VDF_CODE',
  ],
  [
    'INIT_DATA_ACTION / VDF_CODE',
    { WIDGET_ID: 'ORDERS_APP', LOG_API: 'VIEW_NOTHING' },
    'Sample server has no answer for VIEW_NOTHING / VDF_CODE',
  ],
  [
    'INIT_DATA_ACTION / VDF_CODE',
    { ...firstListRequest, FILTER1_CONSTRAINT: 'like' },
    'Unknown constraint "like"',
  ],
])('%s is refused: %o', async (action, fields, message) => {
  const { response } = (await client.send(action, fields)).JSON_MAP;
  // The number in the id depends on how many faults came before, so only its form is checked.
  expect(response).toEqual({ FATAL_ERROR: message, REQUEST_ID: expect.stringMatching(/^R-\d+$/) });
});

test('an unknown widget has an empty list', async () => {
  // Asking for the rows of an unknown widget is no fault, unlike asking for its metadata, which
  // the table above expects to be refused.
  const { response } = await client.send('INIT_DATA_ACTION / VDF_CODE', { WIDGET_ID: 'NO_APP' });
  expect(response.value).toMatchObject({
    ALL_RECORDS: [],
    TOTAL_COUNT: 0,
    ADDITIONAL_DATA: { TOTAL_NUM_RECORDS: '0' },
  });
});
