/*
 * Covers signing on, from the button on the landing page to the running app. The app opens a
 * window at the server's sign-on page, which leads to a return page with a code; the app takes the
 * code from there, closes the window, starts the session with a POST and goes to the home page.
 * The tests follow this path once in full and then disturb it: by a second tap, a failing server,
 * a foreign page, a wrong setting, full storage and an outer frame. An installed clock lets them
 * run through the app's waiting times.
 */
import { execFileSync } from 'node:child_process';
import { afterEach, expect, it } from 'vitest';
import type { SampleServerOptions } from '#server/sampleServer';
import { type App, openApp } from './app';
import { desk } from './marketStage';
import { changeSettings } from './settings';

let app: App;

afterEach(() => app.close());

async function openSignOn(options?: SampleServerOptions) {
  app = await openApp(options);
  // The clock belongs to the whole context, so it also applies to the window that opens later. It
  // must be in place before the app sets its first timers.
  await app.context.clock.install();
  await app.start();
  // The wait begins before the click, because the window could open before a later line listens
  // for it.
  const opened = app.page.waitForEvent('popup');
  await app.page.getByRole('button', { name: 'Proceed to Login' }).click();
  const window = await opened;
  await window.waitForURL('**/doLogin*');
  return window;
}

/**
 * The tests compare the raw query, so the order and the encoding count too: the model 'A&B 1' has
 * to appear as A%26B%201, or its "&" would split the field in two.
 */
const deviceFields =
  'isHybrid=H&DEVICE_ID=dev-1&OS_VERSION=10.1&MAJOR_OS_VERSION=1&APP_VERSION=2.0.1&PUSH_TOKEN=tok' +
  '&APP_ID=org.example.zav&APP_NAME=Zav&LOCATION=&MANUFACTURER=Acme&MODEL=A%26B%201&PLATFORM=Android' +
  '&RESOLUTION=1080%20x%202340&client_id=100000000000001';

/**
 * This text goes into the return page as a script value and must be stored character by character,
 * so it is kept as a string.
 */
const answer = '[{"orderPaymentStatus":"PAID","orderPaymentContractNumber":"CN-1"}]';

const returnPage = (code = '') =>
  `<!doctype html><script>var obj = {isHybrid: "H", authCode: "${code}", response: ${answer}};</script>`;

/**
 * The return page has the same path but is fetched with GET, so the method tells the start of a
 * session from it.
 */
const sessionStarts = () =>
  app.server.requests.filter(({ method, path }) => method === 'POST' && /sdauth/.test(path));

/**
 * Decrypts with a program independent of the app, so a mistake shared by both directions can't
 * hide. The input is Base64 on a single line. If openssl ends with an error, execFileSync throws
 * and the test fails; its messages are discarded.
 */
const openLocked = (text: string) =>
  execFileSync(
    'openssl',
    ['enc', '-d', '-aes-256-cbc', '-md', 'md5', '-a', '-A', '-pass', 'pass:uuid-1'],
    { input: text, encoding: 'utf8', stdio: ['pipe', 'pipe', 'ignore'] },
  );

it('a user signs on, and the app starts until the metadata sync takes over', async () => {
  // The module takes no part in the start. It notes for each event how many milliseconds have
  // passed since it was loaded, which later tells both the number of syncs and their delay.
  const window = await openSignOn({
    modules: {
      VQ_METADATA_SYNC: `
        globalThis.syncs = [];
        const loaded = performance.now();
        vq.Event.on('metadatasync', () => syncs.push(performance.now() - loaded));`,
    },
  });
  const { server, page } = app;
  // The values arrive as strings and must be converted: 'true' becomes true, '12.5 lakh' becomes
  // 12.5, and the first name is added to the globals as userName.
  const details = {
    userDetails: { firstName: 'First' },
    globals: { K: 'V' },
    isProfileUpdateFlag: 'true',
    sellerHomeData: '12.5 lakh',
  };
  server.answer({ INPUT_ACTION: 'APP_DETAILS' }, { json: { JSON_MAP: details } });
  server.answer(
    { method: 'GET', path: '/fulfilment/sdauth' },
    { text: ({ fields }) => returnPage(fields.code) },
  );
  const base = `${server.url}/fulfilment/`;
  // The device's fields are encoded already and are encoded once more as part of the address:
  // A%26B turns into A%2526B. Decoding the parameter once then gives back the query as it was.
  const returnAddress = encodeURIComponent(`${base}sdauth?${deviceFields}`);
  expect(window.url()).toBe(`${server.url}/VAVIZU/oauth/doLogin?redirect_uri=${returnAddress}`);

  const closed = window.waitForEvent('close');
  await window.getByRole('button', { name: 'Sign on' }).click();
  await closed;
  await page.waitForURL('**/VQHome.html');
  await page.waitForFunction('globalThis.syncs?.length');
  // There must be one request only, with the fields of the device unchanged and the code at their
  // end.
  expect(sessionStarts()).toMatchObject([{ query: `${deviceFields}&code=SAMPLE-CODE-1` }]);
  const stored = await page.evaluate(() => ({ ...localStorage }));
  expect(openLocked(stored.response)).toBe(answer);
  expect(stored.APP_LAYOUT).toBe('ZAV');

  // Looks again at each call, since requests are still arriving, and leaves out all up to the
  // start of the session.
  const requests = () =>
    server.requests.slice(server.requests.indexOf(sessionStarts()[0] as never) + 1);
  const names = () =>
    requests().map(
      ({ method, path, fields }) => `${method} ${path} ${fields.module ?? fields.INPUT_ACTION}`,
    );
  // These requests run in parallel, and the sync doesn't wait for the last two.
  await expect
    .poll(() => names().sort())
    .toEqual([
      'GET /fulfilment/MetadataServlet INIT',
      'GET /fulfilment/MetadataServlet JSRBL',
      'GET /fulfilment/MetadataServlet PREFERENCES',
      'POST /fulfilment/WidgetControllerServlet APP_DETAILS',
      'POST /fulfilment/WidgetControllerServlet GET_USER_PREF',
    ]);
  // A missing action would give -1 and pass as the earlier one, but the poll above has already
  // found both names. The leading space makes the whole name count.
  const positionOf = (action: string) => names().findIndex((name) => name.endsWith(` ${action}`));
  expect(positionOf('PREFERENCES')).toBeLessThan(positionOf('APP_DETAILS'));
  expect(requests()[positionOf('APP_DETAILS')]?.fields).toMatchObject({
    INPUT_ACTION: 'APP_DETAILS',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    INPUT_PRODUCT: 'VARNEL',
    INPUT_SUB_PRODUCT: 'VARNEL',
    PAGE_CODE_TYPE: 'APPDETAILS_HYBRID',
    PRODUCT_NAME: 'VARNEL',
    _asywnmb: expect.stringMatching(/./),
  });

  // Each open load mask has an entry in this queue, so an empty one means that the screen is free
  // again.
  await page.waitForFunction(() => VQLOADMASKMANAGER.loadMaskRequestQueue.length === 0);
  await page.waitForFunction(() => vq.zav?.sellerHomeData);
  // Within this time, a second sync would start.
  await page.clock.runFor(300);
  const state = await page.evaluate(() => ({
    zav: vq.zav,
    controller: vq.workspace?.metadata?.getController(),
    openMasks: VQLOADMASKMANAGER.loadMaskRequestQueue,
    syncs: (globalThis as unknown as { syncs: number[] }).syncs,
    content: document.body.textContent.trim(),
  }));
  expect(state).toMatchObject({
    zav: {
      globals: { K: 'V', userName: 'First' },
      isProfileUpdateFlag: true,
      sellerHomeData: 12.5,
      orderPaymentStatus: 'PAID',
    },
    controller: `${base}WidgetControllerServlet`,
    openMasks: [],
    content: '',
  });
  expect(state.syncs).toHaveLength(1);
  // The event must not come as soon as the module has loaded, but after a pause.
  expect(state.syncs[0]).toBeGreaterThanOrEqual(195);
  expect(app.errors).toEqual([]);
});

it('a tap while the session starts opens no second window', async () => {
  const window = await openSignOn();
  const { context, page, server } = app;
  const start = { method: 'POST', path: '/fulfilment/sdauth' };
  const asked = server.next(start);
  // With the start of the session held, the landing page stays in place long enough for another
  // tap.
  const letThrough = server.hold(start);
  await window.getByRole('button', { name: 'Sign on' }).click();
  await asked;
  const opened: unknown[] = [];
  // Notes a window at any time until the end of the test, instead of waiting for one that should
  // not come.
  page.on('popup', (other) => opened.push(other));
  await page.getByRole('button', { name: 'Proceed to Login' }).click();
  // A window opens as soon as the data of the device have loaded.
  await context.clock.runFor(1000);
  letThrough();
  await page.waitForURL('**/VQHome.html');
  expect(opened).toEqual([]);
});

it.each([
  ['refuses', { status: 500 }],
  ['never answers', { silent: true }],
])('a session that the server %s leaves the user on the landing page', async (_, reply) => {
  const window = await openSignOn();
  const start = { method: 'POST', path: '/fulfilment/sdauth' };
  // The answer is set before the sign-on, since the session's request follows it without further
  // action.
  app.server.answer(start, reply);
  const asked = app.server.next(start);
  await window.getByRole('button', { name: 'Sign on' }).click();
  await asked;
  // One minute is enough for both cases, so the silent server must lead to the same message as the
  // refusing one.
  await app.context.clock.runFor(60_000);
  const dialog = app.page.getByRole('dialog', { name: 'Varnel Technology' });
  expect((await dialog.innerText()).split(/\n+/)).toEqual([
    'Varnel Technology',
    'Login Error',
    'ok',
  ]);
  expect(new URL(app.page.url()).pathname).toBe('/');
  // The answer of the return page is stored before the session starts, and stays although the
  // start has failed.
  expect(await app.page.evaluate(() => localStorage.getItem('response'))).toBeTruthy();
});

it('only the page of the configured server can hand over a code', async () => {
  const window = await openSignOn();
  const signOnPage = window.url();
  // This page has the same server and the same content as the true return page and differs only in
  // its path, so the path must be what decides.
  app.server.answer({ path: '/VAVIZU/oauth/elsewhere' }, { text: returnPage('STOLEN') });
  await window.goto(`${app.server.url}/VAVIZU/oauth/elsewhere`);
  // Gives the app time to look at the window. It must neither use the code nor close the window.
  await app.context.clock.runFor(1500);
  expect(sessionStarts()).toEqual([]);
  expect(window.isClosed()).toBe(false);

  // If the stolen code could start a session, the request would have come before this one.
  await window.goto(signOnPage);
  await window.getByRole('button', { name: 'Sign on' }).click();
  await app.page.waitForURL('**/VQHome.html');
  expect(sessionStarts()).toMatchObject([{ query: `${deviceFields}&code=SAMPLE-CODE-1` }]);
});

it('a wrong configuration is told, and no window opens', async () => {
  app = await openApp();
  const { server, page } = app;
  // The sample server is reached without TLS, so this setting contradicts the address in the same
  // file.
  changeSettings(server, { 'ssl-validation-required': 'true' });
  await app.start();
  await page.getByRole('button', { name: 'Proceed to Login' }).click();
  const message = 'Please make sure given url is ssl enabled!';
  await page.getByRole('dialog').getByText(message).waitFor();
  // The context lists its windows too, so a sign-on window would show up here beside the page.
  expect(app.context.pages()).toEqual([page]);
});

it('a user signs on although the web storage has no room for the answer', async () => {
  const window = await openSignOn();
  await app.page.evaluate(() => {
    // A value left by another user must not survive when the new one can't be written, or the app
    // would later take it for the answer of this user. So the entry has to be gone at the end, not
    // just unchanged.
    localStorage.setItem('response', 'of the user before');
    Storage.prototype.setItem = () => {
      throw new DOMException('The storage is full.', 'QuotaExceededError');
    };
  });
  const closed = window.waitForEvent('close');
  await window.getByRole('button', { name: 'Sign on' }).click();
  await closed;
  await app.page.locator('.ws-list-row').first().waitFor();
  // The failure is reported as an error, but the start goes on.
  expect(app.errors.join()).toContain('The storage is full.');
  expect(await app.page.evaluate(() => localStorage.getItem('response'))).toBeNull();
});

it('where a page of the same server shows the app in a frame, a user signs on and logs out there', async () => {
  app = await openApp({}, desk);
  const { page, server } = app;
  const body = '<iframe src="/VQWeb.html" width="1200" height="700">';
  // The outer page is supplied in the browser under the server's own address, so it and the app in
  // the frame have the same origin.
  await page.route('**/portal', (route) => route.fulfill({ contentType: 'text/html', body }));
  await page.goto(`${server.url}/portal`);
  const framed = page.frameLocator('iframe');
  const press = (name: string) => framed.getByRole('button', { name, exact: true }).click();
  const opened = page.waitForEvent('popup');
  await press('Proceed to Login');
  // A window opened from within the frame is reported by the page around it, so the wait is on the
  // page.
  await (await opened).getByRole('button', { name: /^web1/ }).click();
  await framed.getByText('What the market offers').waitFor();
  for (const name of ['Log out', 'Yes', 'OK']) await press(name);
  await framed.getByRole('button', { name: 'Proceed to Login' }).waitFor();
  // Signing on and logging out change the address of the frame only. If the app had moved the
  // whole window, the outer page would be gone.
  expect(page.url()).toBe(`${server.url}/portal`);
});
