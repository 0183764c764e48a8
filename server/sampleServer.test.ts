/*
 * Tests the server from outside, over real connections: files of the package, sessions, prepared
 * replies, held actions and the log. Each test gets its own server and client, so prepared replies
 * and recorded requests don't carry over. Tests steer the server with answer, which replaces a
 * reply, hold, which keeps an action waiting, and next, which tells that a request has arrived.
 * Waiting for next before the following step is what makes the order of events certain.
 */
import { request as httpRequest } from 'node:http';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { marks } from './core/transport/marks';
import { type SampleServer, startSampleServer } from './sampleServer';
import { openClient } from './testClient';

let server: SampleServer;
let client: ReturnType<typeof openClient>;
const lines: string[] = [];
const controller = '/fulfilment/WidgetControllerServlet';
const details = { INPUT_ACTION: 'APP_DETAILS', PAGE_CODE_TYPE: 'APPDETAILS_HYBRID' };
const acceptance = { INPUT_ACTION: 'ACCEPT_ORDER', PAGE_CODE_TYPE: 'ZAV_FULFILMENT' };

beforeEach(async () => {
  // Emptied in place, as the array is a constant that all the tests and the log function share.
  lines.length = 0;
  server = await startSampleServer({
    now: '2026-03-10T12:00:00+05:30',
    log: (line) => lines.push(line),
  });
  client = openClient(server);
});
// This also runs after the test that has closed its server itself, so close has to bear a second
// call.
afterEach(() => server.close());

/** Sends a path as it is, while `fetch` would normalise it. */
const statusOf = (path: string, host = '127.0.0.1') =>
  new Promise((resolve, reject) => {
    const { port } = new URL(server.url);
    const request = httpRequest({ host, port, path }, ({ statusCode }) => resolve(statusCode));
    request.on('error', reject).end();
  });

// The 404 rows try to leave the folder with encoded slashes and backslashes, or name a zero byte,
// a broken escape or a folder. Repeated slashes count as one.
test.each([
  ['/', 200],
  ['/index.html', 200],
  ['/..%2fpackage.json', 404],
  ['/../package.json', 404],
  ['/styles/..%5c..%5cpackage.json', 404],
  ['/%00', 404],
  ['/%', 404],
  ['/styles', 404],
  ['//fulfilment//home', 200],
  ['/home', 200],
  ['/market/', 404],
])('GET %s: %i', async (path, status) => {
  expect(await statusOf(path)).toBe(status);
});

test('a file of the package is sent again only when it has changed', async () => {
  const ask = async (path: string, tag = '') => {
    const answer = await fetch(server.url + path, { headers: { 'If-None-Match': tag } });
    const { status, headers } = answer;
    return { status, tag: headers.get('etag') ?? '', cache: headers.get('cache-control') };
  };
  const { tag } = await ask('/index.html');
  expect(await ask('/index.html', tag)).toEqual({ status: 304, tag, cache: 'no-cache' });
  // The tag of index.html doesn't fit another file, so that one is sent in full. What the server
  // makes up itself has no tag and may not be stored.
  expect(await ask('/login.html', tag)).toMatchObject({ status: 200, cache: 'no-cache' });
  expect(await ask('/fulfilment/home', tag)).toEqual({ status: 200, tag: '', cache: 'no-store' });
  // The script's name is read from the page, as part of it varies. Browsers may keep such a file
  // for 31536000 seconds, which are 365 days, without asking again.
  const [script = ''] =
    /[\w/]+\/index-[\w-]+\.js/.exec(await (await fetch(server.url)).text()) ?? [];
  expect(await ask(`/${script}`)).toMatchObject({
    status: 200,
    cache: 'max-age=31536000, immutable',
  });
});

test('without a session', async () => {
  server.endSessions();
  const expired = await client.post(controller, details);
  // An ended session is reported with status 200 too, so a caller must look at the body. A request
  // for a script gets an HTML page instead.
  expect([expired.status, await expired.json()]).toEqual([200, { Status: 'Session invalid' }]);
  const script = await client.get('/fulfilment/MetadataServlet?module=INIT');
  expect([script.status, await script.text()]).toEqual([200, expect.stringContaining('<html>')]);
});

test('a failure serves as often as told and does not do what was asked', async () => {
  server.answer({ INPUT_ACTION: 'ACCEPT_ORDER' }, { status: 500, times: 1 });
  const accept = () => client.post(controller, { ...acceptance, orderNo: '1001' });
  expect((await accept()).status).toBe(500);
  // An accepted order cannot be accepted again, so this success proves that the failed call left
  // the order alone.
  expect(await (await accept()).json()).toMatchObject({ responseCode: 'SUCCESS' });
});

test('the newest reply wins until it is taken away', async () => {
  // Empty conditions fit any action, and marks.url becomes the server's address in the reply. A
  // file of the package is still served as usual, until a reply names its path.
  server.answer({}, { json: { first: marks.url } });
  const takeAway = server.answer(details, { json: ({ fields }) => fields });
  const send = async () => (await client.post(controller, details)).json();
  expect(await send()).toMatchObject(details);
  takeAway();
  expect(await send()).toEqual({ first: server.url });
  expect((await client.get('/index.html')).headers.get('content-type')).toContain('text/html');
  server.answer({ path: '/index.html' }, { text: 'gone', status: 410 });
  expect((await client.get('/index.html')).status).toBe(410);
});

test('a slow action holds up nothing else', async () => {
  const release = server.hold({ INPUT_ACTION: 'ACCEPT_ORDER' });
  const finished: string[] = [];
  const send = (fields: Record<string, string>) =>
    client.post(controller, fields).then(() => finished.push(fields.INPUT_ACTION ?? ''));
  const slow = send(acceptance);
  // Without this wait the second request might arrive first, and the sequence below would prove
  // nothing.
  await server.next({ INPUT_ACTION: 'ACCEPT_ORDER' });
  await send(details);
  release();
  await slow;
  expect(finished).toEqual(['APP_DETAILS', 'ACCEPT_ORDER']);
});

test('silent, broken and expired answers', async () => {
  server.answer({ INPUT_ACTION: 'ACCEPT_ORDER' }, { silent: true });
  const leaving = new AbortController();
  const silence = client.post(controller, acceptance, leaving.signal);
  await server.next({ INPUT_ACTION: 'ACCEPT_ORDER' });
  // Aborted only after the request has arrived, so the server really is left with a client that
  // has gone.
  leaving.abort();
  await expect(silence).rejects.toThrow('aborted');
  // The catch is attached at once, so the later break of the connection becomes the value 'ended'
  // and not an unhandled rejection.
  const open = client.post(controller, acceptance).catch(() => 'ended');
  await server.next({ INPUT_ACTION: 'ACCEPT_ORDER' });

  // The newest reply wins and each serves once: the first request is dropped, the second gets the
  // expired session, the third the ordinary answer.
  server.answer(details, { expired: true, times: 1 });
  server.answer(details, { drop: true, times: 1 });
  await expect(client.post(controller, details)).rejects.toThrow('fetch failed');
  expect(await (await client.post(controller, details)).json()).toHaveProperty('Status');
  expect(await (await client.post(controller, details)).json()).toHaveProperty('JSON_MAP');

  // The request without an answer only ends when the server closes.
  await server.close();
  expect(await open).toBe('ended');
});

test('requests are recorded and logged, those for package files are not', async () => {
  // Asked for before anything is sent, so the request cannot be missed. It resolves to the very
  // object in the list, at index 1 because the request for index.html is not recorded.
  const next = server.next({ method: 'POST', GEO_LOCATION: '{"latitude":""}' });
  await client.get('/index.html');
  await client.get('/fulfilment/home?code=secret%0A');
  // Both characters in the id are line breaks. The record keeps them, but the log shows AB, so one
  // request stays one line.
  const fields = { ...details, WIDGET_ID: 'A\n\u0085B', GEO_LOCATION: '{"latitude":""}' };
  await client.post(`${controller}?code=secret`, fields);
  expect(await next).toBe(server.requests[1]);
  expect(server.requests).toMatchObject([
    { method: 'GET', path: '/fulfilment/home', query: 'code=secret%0A' },
    { method: 'POST', path: controller, fields: { ...fields, code: 'secret' } },
  ]);
  // The line may be written after the client has its answer, hence the polling.
  await expect.poll(() => lines.length).toBe(2);
  // The server's clock started at 12:00, which leaves ten minutes for this pattern. The query is
  // left out of the line, and its code with it.
  expect(lines[0]).toMatch(/^12:0\d:\d\d GET \/fulfilment\/home 303 \d+ ms$/);
  expect(lines[1]).toMatch(
    /^12:0\d:\d\d POST \/fulfilment\/WidgetControllerServlet APP_DETAILS APPDETAILS_HYBRID AB 200 \d+ ms$/,
  );
});
