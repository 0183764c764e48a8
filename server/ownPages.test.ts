/*
 * Checks what a posted request must carry before the server acts on it: the cookie of a session
 * and the proof fields of that same session. A new server and a signed-on cookie are made before
 * each test, because some tests change orders or end the session. Requests go out through ask with
 * plain fetch, so a test decides by itself which cookie, proof and browser headers are sent.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from './sampleServer';
import { openClient, proofFor } from './testClient';

let server: SampleServer;
let cookie: string;

beforeEach(async () => {
  server = await startSampleServer();
  cookie = server.signOn();
});
afterEach(() => server.close());

type Fields = Record<string, string>;

async function ask(path: string, fields: Fields, method: string, headers: Fields) {
  // As the body of a POST, URLSearchParams makes fetch set the form content type by itself;
  // readRequest takes fields from a body of that type alone.
  const query = new URLSearchParams(fields);
  const isPosted = method === 'POST';
  const address = `${server.url}/fulfilment/${path}${isPosted ? '' : `?${query}`}`;
  const init = { method, headers, body: isPosted ? query : undefined };
  return (await fetch(address, init)).text();
}

const contract_number = 'CN-2026-0004';

test.each<[string, Fields]>([
  [
    'WidgetControllerServlet',
    { INPUT_ACTION: 'DECLINE_ORDER', PAGE_CODE_TYPE: 'ZAV_FULFILMENT', orderNo: contract_number },
  ],
  ['paymentResult', { contract_number, amount: '59.00', result: 'SUCCESS' }],
  ['../esign/result', { contract_number: 'CN-2026-0001', result: 'SUCCESS' }],
  ['pfus', { 'Form-Id': 'ATT_UPLOAD_FORM', 'Form-MetaData': '{}' }],
  ['pfus', {}],
  ['PictureServlet', { imgHandle: 'STORE_USER_IMAGE' }],
  ['ExportServlet', { INPUT_ACTION: 'EXPORT_FORM_ACTION', EXPORT_DATA: '{}' }],
  ['ExportServlet', { ONLY_CONTENT: 'Y', WIDGET_ID: 'ORDERS_APP' }],
])('%s acts only on the requests of its own pages: %o', async (path, fields) => {
  // A copy, because the server runs in this process: an order changed in place would change the
  // expected value too.
  const before = structuredClone(server.orders.all);
  // The answer to a request with neither cookie nor proof is the yardstick for the other refusals.
  const refusal = await ask(path, fields, 'POST', {});
  const own = { ...fields, ...proofFor(server, cookie) };
  // This proof is genuine, but belongs to the session of buyer1, while the cookie sent with it is
  // of the first session.
  const other = { ...fields, ...proofFor(server, server.signOn('buyer1')) };
  expect([
    await ask(path, fields, 'POST', { Cookie: cookie }),
    await ask(path, other, 'POST', { Cookie: cookie }),
    await ask(path, own, 'GET', { Cookie: cookie }),
  ]).toEqual([refusal, refusal, refusal]);
  expect(server.orders.all).toEqual(before);
  // With cookie, proof and method all right, the same fields get another answer, so the refusals
  // above were not due to the fields. This comes after the comparison of the orders, since it may
  // change them.
  expect(await ask(path, own, 'POST', { Cookie: cookie })).not.toBe(refusal);
});

test('an export opens in a new window, also if the browser takes its form for one of another site', async () => {
  const fields = {
    INPUT_ACTION: 'EXPORT_FORM_ACTION',
    EXPORT_DATA: '{}',
    ...proofFor(server, cookie),
  };
  // Both requests say cross-site, so Origin alone makes the difference.
  const askFrom = (Origin: string) =>
    ask('ExportServlet', fields, 'POST', {
      Cookie: cookie,
      'Sec-Fetch-Site': 'cross-site',
      Origin,
    });
  expect(await askFrom(server.url)).not.toContain('There is no such page');
  expect(await askFrom('http://elsewhere.example')).toContain('There is no such page');
});

test.each(['seller2', 'buyer1'])("%s neither pays nor signs another's order", async (name) => {
  const { post } = openClient(server, name);
  const before = structuredClone(server.orders.all);
  for (const path of ['/fulfilment/paymentResult', '/esign/result']) {
    const fields = { contract_number, amount: '59.00', result: 'SUCCESS' };
    expect(await (await post(path, fields)).text()).toContain('There is no order');
  }
  expect(server.orders.all).toEqual(before);
});

test('no picture ends the session, and no script of another site reads its token', async () => {
  const asPartOfPage = (path: string, part: string) =>
    ask(path, {}, 'GET', { Cookie: cookie, 'Sec-Fetch-Dest': part });
  await asPartOfPage('logout.jsp', 'image');
  const script = await asPartOfPage('MetadataServlet?module=PREFERENCES', 'script');
  const { _asywnmb } = proofFor(server, cookie);
  // proofFor gives an empty token once the session has ended, as the last line shows. A token here
  // means that the request for an image has left the session open.
  expect(_asywnmb).not.toBe('');
  expect(script).not.toContain(_asywnmb);
  await ask('logout.jsp', {}, 'GET', { Cookie: cookie, 'Sec-Fetch-Dest': 'document' });
  expect(proofFor(server, cookie)._asywnmb).toBe('');
});
