/*
 * Walks through the pages for payment, signing, logout and documents as the app and a browser
 * would, and reads the results out of the scripts in the returned HTML. One server and one client
 * serve all the tests, so a changed order stays changed: the payment uses CN-2026-0004 and the
 * signing CN-2026-0001, and neither may be reused as if untouched. The logout test opens its own
 * client, which leaves the shared session alone.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { pdfPage } from './core/transport/pdf';
import { type SampleServer, startSampleServer } from './sampleServer';
import { openClient } from './testClient';

let server: SampleServer;
let client: ReturnType<typeof openClient>;

beforeAll(async () => {
  server = await startSampleServer();
  client = openClient(server);
});
afterAll(() => server.close());

const textOf = async (answer: Promise<Response>) => (await answer).text();
/**
 * The first two characters close an attribute's value and its tag, so this would break out of an
 * attribute as well as out of plain text.
 */
const markup = '"><script>alert(1)</script>';

test('browsers that ask for an icon get no fault', async () => {
  expect((await client.get('/favicon.ico')).status).toBe(204);
});

test('a payment, paid, repeated and refused', async () => {
  const order = { contract_number: 'CN-2026-0004', amount: '59.00' };
  const form = await textOf(client.post('/paymentPage.jsp', order));
  expect(form).toContain('Order CN-2026-0004, amount 59.00');
  // The result page hands over its outcome in a variable obj; the form must not hold one before
  // anything is paid.
  expect(form).not.toContain('obj');

  const pay = async (result: string) => {
    const text = await textOf(client.post('/fulfilment/paymentResult', { ...order, result }));
    // Two layers of JSON: obj is an object whose response is itself a JSON text, a list with the
    // outcome as its first entry. Without a match the empty text makes JSON.parse throw, and the
    // test fails.
    const { response } = JSON.parse(/var obj = (.*);<\/script>/.exec(text)?.[1] ?? '');
    return JSON.parse(response)[0];
  };
  const refusal = {
    alertClass: 'danger',
    paymentMessage: 'Payment%20refused%20for%20order%20CN-2026-0004',
    paymentStatus: 'Fail',
    contractNumber: 'CN-2026-0004',
  };
  // The order of the three payments matters. The refused one leaves the order waiting, so the next
  // can succeed; the third then finds an order that waits for no payment.
  expect(await pay('Fail')).toEqual(refusal);
  expect(await pay('SUCCESS')).toEqual({
    alertClass: 'success',
    paymentMessage: 'Payment%20received',
    paymentStatus: 'SUCCESS',
    contractNumber: 'CN-2026-0004',
  });
  // find takes an order number as well as a contract number: 1004 is the order of CN-2026-0004.
  expect(server.orders.find('1004')).toMatchObject({ wfStatus: 'WaitingForSellerConfirmation' });
  expect(await pay('SUCCESS')).toEqual({
    ...refusal,
    paymentMessage: encodeURIComponent('Order CN-2026-0004 waits for no payment: Order placed.'),
  });
});

test('the signing service gets its contract from the hash answer', async () => {
  const fields = { contractNumber: 'CN-2026-0001' };
  const hash = await client.send('GET_CONTRACT_HASH / ZAV_FULFILMENT', fields);
  expect(hash.status).toBe('success');
  // The app passes json_data on as it came; the signing page reads payload.contract_number from
  // it.
  const form = await textOf(client.post('/esign', { json_data: JSON.stringify(hash.json_data) }));
  expect(form).toContain('Contract CN-2026-0001');

  const order = { contract_number: 'CN-2026-0001' };
  const sign = async (result: string) => {
    const text = await textOf(client.post('/esign/result', { ...order, result }));
    // The outcome stands in the page's script as the argument of JSON.stringify, and the pattern
    // cuts it out up to the closing brackets.
    return JSON.parse(/JSON.stringify\((.*)\)\);/.exec(text)?.[1] ?? '');
  };
  const orderNo = order.contract_number;
  const refusal = { status: 'FAIL', message: 'Contract not signed.', orderNo };
  expect(await sign('Fail')).toEqual(refusal);
  // A failed signing leaves the stage as it was, so the same contract can still be signed below.
  expect(server.orders.find(orderNo)?.wfStage).toBe('OrderPlaced');
  const signed = { status: 'SUCCESS', message: 'Contract signed.', orderNo };
  expect(await sign('SUCCESS')).toEqual(signed);
  expect(server.orders.find(orderNo)?.wfStage).toBe('OrderAccepted');
  const again = 'Order CN-2026-0001 cannot be accepted: Order accepted.';
  expect(await sign('SUCCESS')).toEqual({ ...refusal, message: again });
  // Once the order is accepted, there is no hash to get for it either.
  expect(await client.send('GET_CONTRACT_HASH / ZAV_FULFILMENT', fields)).toEqual({
    status: 'fail',
    message: 'ERR_NOT_TO_SIGN',
  });

  // The first text is no JSON, the second parses to null and has no payload, the third has a
  // payload without a number. contractNumberOf gives undefined for all three.
  for (const json_data of ['', 'null', '{"payload":{}}']) {
    expect((await client.post('/esign', { json_data })).status).toBe(400);
  }
});

test('the logout ends the session and leads only to own pages', async () => {
  const client = openClient(server);
  const address = (url: string) => `?client_id=1&redirect_uri=${encodeURIComponent(url)}`;
  const logout = (url: string) => client.post(`/VAVIZU/oauth/logout${address(url)}`);
  expect((await logout('https://example.org/')).status).toBe(400);
  const returnPage = `${server.url}/fulfilment/logout.jsp`;
  expect((await logout(returnPage)).headers.get('location')).toBe(returnPage);

  const linkTo = async (url: string) => {
    const headers = { Accept: 'text/html,*/*' };
    return (await fetch(`${returnPage}?url=${encodeURIComponent(url)}`, { headers })).text();
  };
  expect(await linkTo(`${server.url}/market/X`)).toContain(`href="${server.url}/market/X"`);
  expect(await linkTo('javascript:alert(1)')).not.toContain('javascript');
  // This address begins with the server's own, so a mere comparison of beginnings would let it
  // through.
  expect(await linkTo(`${server.url}.example.org/`)).not.toContain('example.org');

  // Without an Accept header for HTML the same address answers with JSON. It also ends the
  // session, which the Status in the next answer shows.
  expect(await (await client.get('/fulfilment/logout.jsp')).json()).toEqual([
    { STATUS: 'SUCCESS' },
  ]);
  expect(await client.send('APP_DETAILS / APPDETAILS_HYBRID')).toHaveProperty('Status');
});

test('no page runs what a request says', async () => {
  const fields = { contract_number: markup, amount: markup, result: 'Fail' };
  const json_data = JSON.stringify({ payload: { contract_number: markup } });
  const pages = await Promise.all([
    textOf(client.post('/paymentPage.jsp', fields)),
    textOf(client.post('/paymentResult', fields)),
    textOf(client.post('/esign', { json_data })),
    textOf(client.get(`/market/${encodeURIComponent(markup)}`)),
  ]);
  for (const page of pages) {
    // The harmless part must be there, or a page that drops the value altogether would pass the
    // next check without proving any escaping.
    expect(page).toContain('alert(1)');
    expect(page).not.toContain('<script>alert');
  }
});

test('a document is a PDF whose table finds every object', () => {
  // Brackets delimit a string in a PDF and a backslash escapes, so each needs a backslash before
  // it. Reading as latin1 gives one character per byte, which lets the byte offsets of the table
  // index the text.
  const text = pdfPage('Document CN(1)\\').toString('latin1');
  expect(text).toContain('(Document CN\\(1\\)\\\\) Tj');
  const table = text.slice(Number(/startxref\n(\d+)/.exec(text)?.[1]));
  expect(table).toMatch(/^xref\n0 6\n/);
  // The table has six entries, 0 to 5. Entry 0 is the head of the free list and is marked f, so
  // the pattern for n finds the five real objects.
  const offsets = [...table.matchAll(/(\d{10}) 00000 n /g)].map(([, offset]) => Number(offset));
  expect(offsets.map((offset) => text.slice(offset, offset + 7))).toEqual(
    [1, 2, 3, 4, 5].map((number) => `${number} 0 obj`),
  );
});
