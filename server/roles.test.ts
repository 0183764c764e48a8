/*
 * Signs on as users of different roles and compares what each gets with what the server holds. One
 * server serves all the tests, with two widgets added for them: one restricted to a role, one that
 * lists incidents. Each call of list opens a client for the named user; valuesOf picks one field
 * from the records, and refusalIn reads the message of a refusal. The acceptances tried here are
 * all refused, so the orders stay as they were generated.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { widget } from './builders/widgets';
import { onlyFor } from './core/sessions/roles';
import { incidentsFor, incidentsOf } from './features/incidents/state';
import { type SampleServer, startSampleServer } from './sampleServer';
import { openClient } from './testClient';

let server: SampleServer;

beforeAll(async () => {
  server = await startSampleServer({
    widgets: [
      widget('SECRETS', 'LIST', { records: onlyFor(['admin'], () => [{ A: 1 }]) }),
      widget('INCIDENTS', 'LIST', { records: (_, context) => incidentsFor(context) }),
    ],
  });
});
afterAll(() => server.close());

const list = (userName: string, WIDGET_ID: string, fields = {}) =>
  openClient(server, userName).send('INIT_DATA_ACTION / VDF_CODE', { WIDGET_ID, ...fields });

async function valuesOf(userName: string, widgetId: string, field: string): Promise<string[]> {
  const { ALL_RECORDS } = (await list(userName, widgetId)).response.value;
  return ALL_RECORDS.map((record: Record<string, string>) => record[field]);
}

/**
 * A refusal is an answer with its message inside, not a failed request. An answer without JSON_MAP
 * gives undefined.
 */
const refusalIn = (answer: { JSON_MAP?: { response: { FATAL_ERROR: string } } }) =>
  answer.JSON_MAP?.response.FATAL_ERROR;

test('records for one role are refused to the others', async () => {
  expect(await valuesOf('dceo1', 'SECRETS', 'A')).toEqual([1]);
  expect(refusalIn(await list('seller1', 'SECRETS'))).toBe('This is for administrators only.');
});

test('each user has the orders that they sell, buy or receive', async () => {
  const { all } = server.orders;
  const numbersOf = (orders: typeof all) => orders.map((order) => order.contract_number);
  const shownTo = (name: string) => valuesOf(name, 'PARTY_ORDERS_APP', 'ORDER_NUMBER');
  // The expected numbers are worked out from the server's own orders and not written down. toEqual
  // compares their sequence too, so the widget has to keep that of orders.all.
  const bought = all.filter(({ buyer }) => buyer.departmentName === 'Public Works');
  const received = all.filter(({ consignees }) => consignees.some((one) => one.post_id === 'C1'));

  expect(await shownTo('buyer1')).toEqual(numbersOf(bought));
  expect(await shownTo('consignee1')).toEqual(numbersOf(received));
  expect(await shownTo('admin1')).toHaveLength(60);
  expect(await valuesOf('seller2', 'ORDERS_APP', 'number')).toEqual([]);
  // Asking for another seller's order by its number gives an empty list, not a refusal.
  const summary = await list('seller2', 'ORDER_SUM_FULL_APP', { orderNo: '1001' });
  expect(summary.response.value.ALL_RECORDS).toEqual([]);
});

// Two different grounds: buyer1 lacks the role, while seller2 has it but belongs to another
// organisation than the order.
test.each([
  ['buyer1', 'This is for sellers only.'],
  ['seller2', 'This belongs to another organisation.'],
])("%s cannot accept the first seller's order", async (name, message) => {
  const { send } = openClient(server, name);
  expect(refusalIn(await send('ACCEPT_ORDER / ZAV_FULFILMENT', { orderNo: '1001' }))).toBe(message);
  // Order 1001 must still be open after each row, as the rows share it.
  expect(server.orders.find('1001')?.wfStage).toBe('OrderPlaced');
});

test('each user has the incidents to which they are a party', async () => {
  // Several incidents can have the same value, so repeated ones are dropped. The ids stay as many
  // as there are incidents, which shows that no two share one.
  const distinct = async (name: string, field: string) => [
    ...new Set(await valuesOf(name, 'INCIDENTS', field)),
  ];
  const { all } = incidentsOf(server.marketplace);
  expect(await distinct('admin1', 'INCIDENT_ID')).toHaveLength(all.length);
  expect(await distinct('seller2', 'SELLER_ORG_ID')).toEqual(['ORG-2']);
  expect(await distinct('seller2', 'ACTION_TAKEN')).toContain('WATCHLIST');
  expect(await distinct('buyer1', 'BUYER_DEPARTMENT')).toEqual(['Public Works']);
  expect(await distinct('consignee1', 'INCIDENT_FOR')).toEqual(['CONTRACT']);
  const onGoods = all.filter(
    ({ INCIDENT_FOR, OFFERING_TYPE }) => INCIDENT_FOR === 'CATALOG' && OFFERING_TYPE === 'goods',
  );
  // Three pages of ten, the last perhaps not full: there must be 21 to 30 such incidents.
  expect(Math.ceil(onGoods.length / 10)).toBe(3);
});

test('the home address leads to the dashboard', async () => {
  const { headers } = await openClient(server, 'buyer1').get('/fulfilment/home');
  expect(headers.get('location')).toBe('/VQHome.html#WORKSPACE_ID=NEW_SELLER_DASHBOARD');
});
