import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Reply } from '#server/core/transport/replies';
import { type App, openApp } from './app';

let app: App;

beforeEach(async () => {
  app = await openApp({
    modules: {
      VQ_METADATA_SYNC: "vq.Event.on('metadatasync', () => { globalThis.isStarted = true; });",
    },
  });
});

afterEach(() => app.close());

const isStarted = () => app.page.waitForFunction('globalThis.isStarted');
const hasDetails = () => app.page.waitForFunction('vq.zav?.orderPaymentStatus !== undefined');
const storedKeys = () => app.page.evaluate(() => Object.keys(localStorage));
const failure = () => app.page.getByRole('dialog').getByText('The app could not start.');

it('a link from outside is followed once', async () => {
  const { page } = app;
  await app.startAtHome({ IWS: '#WORKSPACE_ID=INC_WS', incId: '77' });
  await hasDetails();
  expect(new URL(page.url()).hash).toBe('#WORKSPACE_ID=INC_WS');
  expect(await page.evaluate(() => vq.zav)).toMatchObject({
    buyerIncId: '77',
    orderPaymentStatus: 'null',
  });
  expect(await storedKeys()).not.toEqual(expect.arrayContaining(['IWS']));
  expect(await storedKeys()).not.toEqual(expect.arrayContaining(['incId']));
});

it('a link that is no route of the app is dropped', async () => {
  const { page } = app;
  await app.startAtHome({ IWS: 'javascript:alert(1)', incId: '77' });
  await hasDetails();
  expect(page.url()).toBe(`${app.server.url}/VQHome.html`);
  expect(await page.evaluate(() => vq.zav.buyerIncId)).toBeUndefined();
  expect(await storedKeys()).not.toEqual(expect.arrayContaining(['IWS']));
  expect(await storedKeys()).not.toEqual(expect.arrayContaining(['incId']));
});

it('the answer of the last sign-on is still readable', async () => {
  const response = 'U2FsdGVkX18BAgMEBQYHCFwMjVp5wQket0VUV1a0ie2ZTuzIgqQb7sf2LZ4vY5ys';
  await app.startAtHome({ response });
  await hasDetails();
  expect(await app.page.evaluate(() => vq.zav)).toMatchObject({
    orderPaymentStatus: 'PAID',
    orderPaymentContractNumber: 'null',
  });
});

it('a pending action waits for someone who performs actions, and runs once', async () => {
  const { page } = app;
  await app.startAtHome({ actionToBePerformed: 'accept', actionResult: '{"id": 1}' });
  await isStarted();
  expect(await storedKeys()).toContain('actionToBePerformed');
  await page.addInitScript(() => {
    const performed: unknown[] = [];
    Object.assign(globalThis, { performed });
    document.addEventListener('DOMContentLoaded', () => {
      vq.push = {
        on() {},
        actionPerformAfterLogin: (...given) => performed.push(given),
      };
    });
  });
  for (const performed of [[['accept', { id: 1 }]], []]) {
    await page.reload();
    await isStarted();
    expect(await page.evaluate('performed')).toEqual(performed);
  }
  expect(await storedKeys()).not.toContain('actionResult');
});

const thrown: Reply = { text: 'throw new Error("damaged");' };

it.each<[string, Record<string, string>, Reply]>([
  ['texts that do not come', { module: 'JSRBL' }, { status: 500 }],
  ['definitions that do not run', { module: 'INIT' }, thrown],
  [
    'a loader that does not come',
    { path: '/fulfilment/module/VQ_METADATA_LOADER.js' },
    { status: 404 },
  ],
])('%s: the user is told and can try again', async (_, request, reply) => {
  const { server } = app;
  const endReply = server.answer(request, reply);
  await app.startAtHome();
  await failure().waitFor();
  expect(await app.page.evaluate(() => VQLOADMASKMANAGER.loadMaskRequestQueue)).toEqual([]);
  endReply();
  await app.page.getByRole('button', { name: 'Try again' }).click();
  await isStarted();
});

it('later starts go on with the scripts of the last good one', async () => {
  const { server, page } = app;
  await app.startAtHome();
  await isStarted();
  server.answer({ module: 'INIT' }, thrown);
  server.answer({ module: 'JSRBL' }, { status: 500 });
  server.answer({ module: 'PREFERENCES' }, thrown);
  for (const _start of ['second', 'third']) {
    await page.reload();
    await isStarted();
    expect(await page.evaluate(() => vq.systempreferences?.getFramework())).toBe('jqtbs');
  }
});

it('a start without a network asks the server for nothing', async () => {
  const { server, page } = app;
  await app.startAtHome();
  await isStarted();
  const token = await page.evaluate(() => vq.systempreferences?.getCSRFUniqueId());
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain(token);
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'onLine', { get: () => false });
  });
  const asked = server.requests.length;
  await page.reload();
  await isStarted();
  expect(server.requests.slice(asked)).toEqual([]);
  const state = await page.evaluate(() => [
    vq.preferences?.getDateFormatJson().datePositionThree,
    vq.systempreferences?.isHybrid(),
    vq.systempreferences?.getCSRFUniqueId(),
    vq.workspace?.metadata?.getController(),
    VRB.getFWBundle() !== undefined,
  ]);
  const controller = `${server.url}/fulfilment/WidgetControllerServlet`;
  expect(state).toEqual(['yyyy', 'true', null, controller, true]);
});

it('an ended session leads to the landing page', async () => {
  const { server, page } = app;
  await page.goto(server.url);
  await page.goto(`${server.url}/VQHome.html`);
  await page.waitForURL('**/index.html');
  expect(await storedKeys()).not.toContain('APP_PREFERENCES');
});
