/*
 * These tests check how the app stores the server's metadata in the browser, and for whom the
 * stored copy counts. They sign users on one after another in the same browser and judge by the
 * requests that the sample server has recorded, or by what is in the local storage. A test notes
 * the number of requests before a step and looks only at those that follow. The app has to be at
 * rest before the next start, as part of the metadata is stored after the screens appear.
 */
import { afterEach, expect, it } from 'vitest';
import type { SampleRequest } from '#server/core/transport/request';
import { startSession } from '../startSession';
import { type App, openApp } from './app';

let app: App;
afterEach(() => app.close());

const actions = () => app.server.requests.map(({ fields }) => fields.INPUT_ACTION);

/** Waits until the screens are there and can be used. */
async function hasStarted() {
  await app.page.waitForSelector('#CONTENT_DIV [data-widgetid]', { state: 'attached' });
  // A widget can be in the page while requests still hold the load mask, so the queue has to be
  // empty too.
  await app.page.waitForFunction(() => VQLOADMASKMANAGER.loadMaskRequestQueue.length === 0);
}

it('the app keeps what it needs of the server, and starts on that without a network', async () => {
  app = await openApp();
  const { page, server, errors } = app;
  await app.startAtHome();
  await hasStarted();
  expect(actions()).toEqual(expect.arrayContaining(['GET_USER_PREF', 'SYNC_METADATA']));
  expect(errors).toEqual([]);

  // The app stores some of the metadata a moment later.
  await app.atRest();
  // The script runs before the page's own scripts on the next load, so the app believes from its
  // first line that it is offline. The server still answers, and would therefore record a request
  // that the app makes in spite of this.
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'onLine', { get: () => false });
  });
  const asked = server.requests.length;
  await page.reload();
  await hasStarted();
  // Requests for records don't count, nor the one for the token that they need.
  const isForMetadata = ({ path, fields }: SampleRequest) =>
    /WidgetControllerServlet|MetadataServlet/.test(path) &&
    fields.INPUT_ACTION !== 'INIT_DATA_ACTION' &&
    fields.module !== 'PREFERENCES';
  expect(server.requests.slice(asked).filter(isForMetadata)).toEqual([]);
  expect(await page.locator('link[href*="/fulfilment-jqtbs"]').count()).toBe(1);
  expect(errors).toEqual([]);
});

// The last column is the SYNC_TIME that the second sign-on should send: some time if the stored
// metadata may be built upon, or an empty text if all of it must be fetched again.
it.each<[string, string, Record<string, string>, unknown]>([
  ['the same user', 'seller1', {}, expect.stringMatching(/./)],
  ['another user', 'buyer1', {}, ''],
  ['a namesake', 'buyer1', { setLoggedInUserName: 'Asha Rao' }, ''],
])('%s who signs on next begins with the right metadata', async (_, next, settings, since) => {
  app = await openApp({ settings });
  await app.startAtHome({}, '', 'seller1');
  await hasStarted();
  await app.atRest();
  // The first user's requests are left out, otherwise their SYNC_TIME could be taken for that of
  // the next user.
  const before = app.server.requests.length;
  await app.startAtHome({}, '', next);
  const syncTimes = () =>
    app.server.requests
      .slice(before)
      .filter(({ fields }) => fields.INPUT_ACTION === 'SYNC_METADATA')
      .map(({ fields }) => fields.SYNC_TIME);
  // The app only learns during the start that a namesake is somebody else, and then starts again.
  await expect.poll(() => syncTimes().at(-1)).toEqual(since);
  await hasStarted();
});

it("a former user's screens that arrive late don't take the place of the present user's", async () => {
  app = await openApp();
  const { context, server } = app;
  // The executor of a promise runs at once, so release is already the real function when it is
  // called below.
  let release = () => {};
  const after = new Promise<void>((resolve) => {
    release = resolve;
  });
  const sync = { INPUT_ACTION: 'SYNC_METADATA' };
  // Just one answer is held back. The sync of the second user, who signs on meanwhile, is answered
  // without delay.
  server.answer(sync, { after, times: 1 });
  const asked = server.next(sync);
  await app.startAtHome({}, '', 'seller1');
  // The session may change only once the first user's request has reached the server, or there
  // would be no late answer to test.
  await asked;

  const present = await context.newPage();
  // Both pages belong to one browser context, so they share the session and the local storage that
  // the late answer could overwrite.
  await startSession(context, server, 'office1');
  await present.goto(`${server.url}/VQHome.html`);
  // Gives undefined until the widget's entry is stored, which is why the first check polls.
  const ordersTemplate = () =>
    present.evaluate(
      () => /"TEMPLATE_ID":"(\w+)"/.exec(localStorage['vq.metadata.WIDGET|ORDERS_APP'])?.[1],
    );
  await expect.poll(ordersTemplate).toBe('sellerorderfullfilltemplate');
  release();
  await app.page.getByText('Another user has signed on').waitFor();
  await app.atRest();
  // The same entry is read again after the late answer has been dealt with, and must still be that
  // of the second user.
  expect(await ordersTemplate()).toBe('sellerorderfullfilltemplate');
});
