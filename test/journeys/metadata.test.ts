import { afterEach, expect, it } from 'vitest';
import type { SampleRequest } from '#server/core/transport/request';
import { type App, openApp } from './app';

let app: App;
afterEach(() => app.close());

const actions = () => app.server.requests.map(({ fields }) => fields.INPUT_ACTION);

/** Waits until the screens are there and can be used. */
async function hasStarted() {
  await app.page.waitForSelector('#CONTENT_DIV [data-widgetid]', { state: 'attached' });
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
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'onLine', { get: () => false });
  });
  const asked = server.requests.length;
  await page.reload();
  await hasStarted();
  // Requests for records don't count.
  const isForMetadata = ({ path, fields }: SampleRequest) =>
    /WidgetControllerServlet|MetadataServlet/.test(path) &&
    fields.INPUT_ACTION !== 'INIT_DATA_ACTION';
  expect(server.requests.slice(asked).filter(isForMetadata)).toEqual([]);
  expect(errors).toEqual([]);
});
