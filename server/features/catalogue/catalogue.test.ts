/*
 * Starts a sample server for each test and talks to it as a client would, so the widgets, the
 * picture routes and the price list are checked through real requests. The client opened in
 * beforeEach belongs to the user web1, and one test opens a second client for another seller.
 * Since each test, and each row of a table of cases, gets its own server, a saved price list can't
 * leak into the next one. The expected numbers follow from the suppliers' lists and the order in
 * which the offers are numbered.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';

let server: SampleServer;
let client: ReturnType<typeof openClient>;

beforeEach(async () => {
  server = await startSampleServer();
  client = openClient(server, 'web1');
});
afterEach(() => server.close());

/**
 * Sends the request with which a page loads a widget and unwraps its records. The further fields
 * stand for what the address of the page adds, such as SUPPLIER_ID.
 */
async function recordsOf(WIDGET_ID: string, fields = {}) {
  const answer = await client.send('INIT_DATA_ACTION / VDF_CODE', { WIDGET_ID, ...fields });
  return answer.response.value.ALL_RECORDS as Record<string, string>[];
}

test("a supplier's offers are some of all", async () => {
  const all = await recordsOf('OFFER_TILES_APP');
  // The six suppliers sell 6, 4, 3, 4, 5 and 3 goods, which makes 25 offers, each with its own
  // number.
  expect(new Set(all.map(({ OFFER_ID }) => OFFER_ID)).size).toBe(25);
  const ofSupplier = all.filter(({ SUPPLIER_ID }) => SUPPLIER_ID === 'ORG-4');
  expect(ofSupplier).toHaveLength(4);
  const fields = { SUPPLIER_ID: 'ORG-4' };
  expect(await recordsOf('OFFER_TILES_APP', fields)).toEqual(ofSupplier);
  // The first offer of ORG-4 is MO-104, because it is the fourth supplier in the first round. The
  // defaults only satisfy the type checker, as the length was checked above.
  const [{ OFFER_ID = '' } = {}] = ofSupplier;
  expect(await recordsOf('OFFER_APP', fields)).toMatchObject([{ OFFER_ID }]);
  expect(await recordsOf('OFFER_APP', { OFFER_ID: 'MO-125' })).toMatchObject([
    { OFFER_ID: 'MO-125' },
  ]);
});

test('the server draws each picture that a record names, and nothing else', async () => {
  const widgets = ['GOODS_BANNER_APP', 'OFFER_TILES_APP', 'OFFER_APP'];
  const records = (await Promise.all(widgets.map((id) => recordsOf(id)))).flat();
  // A path ends at the closing quote of its JSON string, so the match keeps the query with view
  // and width. The set drops pictures that several records share.
  const pictures = [...new Set(JSON.stringify(records).match(/\/market\/[^"]+/g))];
  expect(pictures.length).toBeGreaterThan(20);
  for (const path of pictures) {
    const answer = await client.get(path);
    // The path is compared along with the type so that a failure tells which picture it was.
    expect([path, answer.headers.get('content-type')]).toEqual([path, 'image/svg+xml']);
    expect(await answer.text()).toContain('<path');
  }
  // Each object inherits a property named constructor, so a plain lookup in the table of drawings
  // would find something. The 404 shows that only the table's own names count.
  for (const path of ['/market/goods/constructor.svg', '/market/banners/none.svg']) {
    expect((await client.get(path)).status).toBe(404);
  }
});

test.each([
  [{ SUPPLIER_ID: 'ORG-3', ENQUIRY: '20 chairs' }, 'SUCCESS', 'Deccan Furniture'],
  [{ SUPPLIER_ID: 'ORG-3', ENQUIRY: ' ' }, 'FAILURE', 'what you need'],
  [{ SUPPLIER_ID: 'ORG-99', ENQUIRY: '20 chairs' }, 'FAILURE', 'not known'],
])('the enquiry %o ends in %s', async (fields, status, text) => {
  const answer = await client.send('SEND_ENQUIRY / SUPPLIERS', fields);
  expect(answer.OD_STATUS).toBe(status);
  expect(answer.OD_STATUS_DESC).toContain(text);
});

test("another seller can't change the price list", async () => {
  const { send } = openClient(server, 'seller2');
  const answer = await send('SAVE_PRICES / SUPPLIERS', { PRICES: '[]' });
  expect(answer.JSON_MAP.response.FATAL_ERROR).toBe('This belongs to another organisation.');
});

// The prices cover a text that is no number, a negative number and zero. Comparing the list before
// and after shows that a refused save changes nothing.
test.each(['abc', -1, 0])('the price %s is refused, and the list stays', async (NET_PRICE) => {
  const list = await recordsOf('PRICE_LIST_APP');
  const PRICES = JSON.stringify([{ ARTICLE: 'Office chair', NET_PRICE }]);
  const answer = await client.send('SAVE_PRICES / SUPPLIERS', { PRICES });
  expect(answer.OD_STATUS).toBe('FAILURE');
  expect(await recordsOf('PRICE_LIST_APP')).toEqual(list);
});

/**
 * Each call sends the whole list, so a call without arguments empties it.
 */
const savePrices = (...list: object[]) =>
  client.send('SAVE_PRICES / SUPPLIERS', { PRICES: JSON.stringify(list) });

const offered = async (id: string) =>
  (await recordsOf('OFFER_TILES_APP')).find(({ OFFER_ID }) => OFFER_ID === id);

test('an article that was removed from the price list and added again is offered at its new price', async () => {
  const lamp = { ARTICLE: 'LED lamp', NET_PRICE: 250 };
  await savePrices();
  // The lamp is sent twice, at 250 and at 9, and the first entry is expected to win. The offer
  // also has to come back under its old number, MO-107.
  await savePrices(lamp, { ...lamp, NET_PRICE: 9 });
  expect(await offered('MO-107')).toMatchObject({ PRICE: 250 });
});

test('an article that was renamed in the price list is offered under its new name', async () => {
  // The entry carries the OFFER_ID, which ties the new name to the existing offer.
  await savePrices({ ARTICLE: 'Floor lamp', NET_PRICE: 900, OFFER_ID: 'MO-107' });
  expect(await offered('MO-107')).toMatchObject({ TITLE: 'Floor lamp', PRICE: 900 });
});
