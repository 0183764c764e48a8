/*
 * Tests the requests of the example forms against a sample server that is started anew for each
 * test. Most tests send a form's values as JSON and check the answer's status, and some then look
 * at what is kept or load it back. The shared records are the base from which the cases change
 * single members to provoke a refusal.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Account } from '../../core/sessions/account';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';
import { keptOf } from './keeping';

let server: SampleServer;

beforeEach(async () => {
  // The fixed time makes dates predictable: a loaded quote is expected to be offered on
  // 10/03/2026.
  server = await startSampleServer({ now: '2026-03-10T12:00:00+05:30' });
});
afterEach(() => server.close());

/**
 * Without a user name the client's default user sends. The tests then find the records under
 * seller1.
 */
const send = (action: string, values: object = {}, userName?: string) =>
  openClient(server, userName).send(`${action} / FORM_EXAMPLES`, {
    JSON_DATA: JSON.stringify(values),
  });

/**
 * CITY must belong to STATE, so changing STATE alone to KL makes the city the marked field.
 */
const product = { TITLE: 'Desk lamp', PRICE: '1234.5', CURRENCY: 'KWD', STATE: 'MH', CITY: 'PN' };
const warehouse = { WAREHOUSE_NAME: 'North', POSTCODE: '411001', AREA: '300' };
const terms = { PAYMENT_DAYS: '30' };
/**
 * Not valid by itself: it is refused until PAPERS names an uploaded file.
 */
const quote = { BUYER: 'Library', QUOTE_LINE: [{ ITEM: 'Chair', UNIT_PRICE: '900' }] };

/**
 * Reads the records directly, without a request, by joining the marketplace and the seller's
 * account into the context that keptOf takes.
 */
const keptBySeller = (formId: string) => {
  const { marketplace } = server;
  const account = marketplace.accounts.get('seller1') as Account;
  return keptOf(formId, { ...marketplace, ...account });
};

test.each([
  ['LIST_PRODUCT', { ...product, TITLE: 'Wall clock' }, 'listed already', 'TITLE'],
  ['LIST_PRODUCT', { ...product, PRICE: '1.234,50' }, 'above zero', 'PRICE'],
  ['LIST_PRODUCT', { ...product, STATE: 'KL' }, 'city of that state', 'CITY'],
  ['LIST_PRODUCT', { ...product, CONDITION: 'USED' }, 'flaws', 'FLAWS'],
  ['ADD_WAREHOUSE', { ...warehouse, POSTCODE: '011001' }, 'postcode', 'POSTCODE'],
  ['SAVE_TERMS', { PAYMENT_DAYS: '91' }, '90 days', 'PAYMENT_DAYS'],
  ['SAVE_TERMS', { ...terms, GIVES_WARRANTY: 'Y' }, 'warranty', 'WARRANTY_MONTHS'],
  ['SEND_QUOTE', { ...quote, QUOTE_LINE: [...quote.QUOTE_LINE, null] }, 'item 2', undefined],
  ['SEND_QUOTE', quote, 'Upload', 'PAPERS'],
  ['SEND_QUOTE', { ...quote, PAPERS: [{ enryptedFileName: 'AT-0001' }] }, 'Upload', 'PAPERS'],
])('%s refuses %o and names the reason', async (action, values, reason, itemId) => {
  const answer = await send(action, values);
  expect(answer.OD_STATUS).toBe('FAILURE');
  expect(answer.OD_STATUS_DESC).toContain(reason);
  // Without an itemId this expects undefined, so a fault in a table row marks no field. Otherwise
  // the field gets the same text as the dialog.
  expect(answer.RESP_MARK_INVALID).toEqual(itemId && { [itemId]: answer.OD_STATUS_DESC });
});

test.each([
  ['LIST_PRODUCT', 'PRODUCT_FORM', product, { SELLER_PIN: 's3cret' }],
  ['ADD_WAREHOUSE', 'WAREHOUSE_FORM', warehouse, {}],
  ['SAVE_TERMS', 'TERMS_FORM', terms, {}],
])('%s keeps what it gets, but no secret', async (action, formId, values, secret) => {
  expect((await send(action, { ...values, ...secret })).OD_STATUS).toBe('SUCCESS');
  // The expected record lacks SELLER_PIN although it was sent.
  expect(keptBySeller(formId)).toEqual([values]);
});

test('a listed product stands in the list, and its title is taken', async () => {
  await send('LIST_PRODUCT', product);
  const fields = { WIDGET_ID: 'LISTED_PRODUCTS_APP' };
  const list = await openClient(server).send('INIT_DATA_ACTION / VDF_CODE', fields);
  // Members may be left out here, but the array's length counts: one product from the start, then
  // the new one.
  expect(list.response.value.ALL_RECORDS).toMatchObject([
    { TITLE: 'Wall clock' },
    { PRICE: '1234.5' },
  ]);
  // The other price makes this a different product with the same title, not a repeat.
  expect((await send('LIST_PRODUCT', { ...product, PRICE: '900' })).OD_STATUS).toBe('FAILURE');
});

test('a warehouse that is sent once more is not added again', async () => {
  await send('ADD_WAREHOUSE', warehouse);
  // The first answer may have got lost.
  expect((await send('ADD_WAREHOUSE', warehouse)).OD_STATUS).toBe('SUCCESS');
  // An identical repeat succeeds but leaves one record, while the same name with another AREA is
  // refused.
  expect(keptBySeller('WAREHOUSE_FORM')).toEqual([warehouse]);
  expect(await send('ADD_WAREHOUSE', { ...warehouse, AREA: '400' })).toMatchObject({
    OD_STATUS: 'FAILURE',
    RESP_MARK_INVALID: { WAREHOUSE_NAME: 'This warehouse is added already.' },
  });
});

test('a sent quote is the stored one for its user alone, but for its date and its signed papers', async () => {
  const files = new FormData();
  files.append('file', new File(['x'], 'a.pdf'));
  const { response } = await (await openClient(server).post('/fulfilment/pfus', files)).json();
  // The upload must come first, since its answer supplies the file references for PAPERS.
  const sent = { ...quote, OFFERED_ON: '05/03/2026', PAPERS: response.FileData };
  expect((await send('SEND_QUOTE', sent)).OD_STATUS).toBe('SUCCESS');
  // The sent date, 05/03/2026, gives way to the server's day, and PAPERS is gone.
  expect((await send('LOAD_QUOTE')).VALUES).toEqual({ ...quote, OFFERED_ON: '10/03/2026' });
  expect((await send('LOAD_QUOTE', {}, 'rtl1')).VALUES.BUYER).toMatch(/\p{Script=Arabic}/u);
});

test.each([
  ['desk1', ['BUYER', 'OFFERED_ON', 'QUOTE_DELIVERY']],
  ['touch1', ['BUYER', 'OFFERED_ON', 'QUOTE_DELIVERY', 'QUOTE_LINE']],
])('the quote of %s only has what their form shows', async (userName, itemIds) => {
  const { VALUES } = await send('LOAD_QUOTE', {}, userName);
  // Sorted, because only the set of members matters. QUOTE_LINE is a table, which the desktop form
  // hides.
  expect(Object.keys(VALUES).sort()).toEqual(itemIds);
});

test.each([
  ['seller1', '26/01/2027'],
  ['rtl1', '01-26-2027'],
])('the holidays come in the pattern of %s', async (userName, date) => {
  const answer = await openClient(server, userName).send('INIT_FORM_HEADER_ACTION / FDF_CODE', {
    FORM_ID: 'PRODUCT_FORM',
  });
  // Searching the JSON text finds the holiday at any depth, but needs exactly these two members in
  // this order.
  expect(JSON.stringify(answer)).toContain(JSON.stringify({ date, text: 'Republic Day' }));
});
