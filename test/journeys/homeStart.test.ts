import type { Route } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Reply } from '#server/core/transport/replies';
import { type App, openApp } from './app';
import { ownPath } from './builtFiles';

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

it('a pending action waits for the preferences, which hold the token for its requests', async () => {
  const { page, server } = app;
  await page.addInitScript(() => {
    document.addEventListener('DOMContentLoaded', () => {
      const actionPerformAfterLogin = () =>
        Object.assign(globalThis, { token: vq.systempreferences?.getCSRFUniqueId() });
      vq.push = { on() {}, actionPerformAfterLogin };
    });
  });
  const endReply = server.answer({ module: 'PREFERENCES' }, { status: 500 });
  await app.startAtHome({ actionToBePerformed: 'accept' });
  await failure().waitFor();
  expect(await storedKeys()).toContain('actionToBePerformed');
  endReply();
  await page.getByRole('button', { name: 'Try again' }).click();
  await isStarted();
  expect(await page.evaluate('globalThis.token')).toEqual(expect.any(String));
});

it('a script is read in the character set that the server names', async () => {
  const { page } = app;
  await page.route('**/MetadataServlet?module=JSRBL', (route) =>
    route.fulfill({
      contentType: 'text/javascript; charset=ISO-8859-1',
      body: Buffer.from('globalThis.price = "£5";', 'latin1'),
    }),
  );
  await app.startAtHome();
  await isStarted();
  expect(await page.evaluate('price')).toBe('£5');
});

const thrown: Reply = { text: 'throw new Error("damaged");' };

it.each<[string, Record<string, string>, Reply]>([
  ['texts that do not come', { module: 'JSRBL' }, { status: 500 }],
  ['preferences that do not come', { module: 'PREFERENCES' }, { status: 500 }],
  ['preferences without a body', { module: 'PREFERENCES' }, { text: '' }],
  ['definitions without a body', { module: 'INIT' }, { text: '' }],
  [
    'a sync that does not come',
    { path: '/fulfilment/module/own/VQ_METADATA_SYNC.js' },
    { status: 404 },
  ],
  ['definitions that do not run', { module: 'INIT' }, thrown],
  [
    'a loader that does not come',
    { path: ownPath('fulfilment/module/VQ_METADATA_LOADER.js') },
    { status: 404 },
  ],
])('%s: the user is told and can try again', async (_, request, reply) => {
  const { server } = app;
  const endReply = server.answer(request, reply);
  await app.startAtHome();
  await failure().waitFor();
  await app.page.waitForFunction(() => VQLOADMASKMANAGER.loadMaskRequestQueue.length === 0);
  endReply();
  await app.page.getByRole('button', { name: 'Try again' }).click();
  await isStarted();
});

it.each<[string, Reply]>([
  ['fail', { status: 500 }],
  ['do not run', thrown],
  ['are empty', { text: '' }],
])('later starts go on with the kept scripts when those of the server %s', async (_, reply) => {
  const { server, page } = app;
  await app.startAtHome();
  await isStarted();
  for (const module of ['PREFERENCES', 'INIT', 'JSRBL']) server.answer({ module }, reply);
  for (const _start of ['second', 'third']) {
    await page.reload();
    await isStarted();
    expect(await page.evaluate(() => vq.systempreferences?.getFramework())).toBe('jqtbs');
  }
});

it('preferences without a layout do not replace the kept ones', async () => {
  const { server, page } = app;
  const kept = () => page.evaluate(() => localStorage.getItem('APP_PREFERENCES'));
  await app.startAtHome();
  await isStarted();
  const good = await kept();
  server.answer({ module: 'PREFERENCES' }, { text: "vq.systempreferences.setFramework('jqtbs');" });
  await page.reload();
  await isStarted();
  expect(await kept()).toBe(good);
});

it('the scripts run in their order, whichever comes first, and the page lives meanwhile', async () => {
  const { page } = app;
  const modules = ['PREFERENCES', 'INIT', 'JSRBL'];
  const held = new Map<string | null, Route>();
  await page.route('**/MetadataServlet?*', (route) => {
    held.set(new URL(route.request().url()).searchParams.get('module'), route);
  });
  await app.startAtHome();
  await expect.poll(() => held.size).toBe(3);
  await page.evaluate('globalThis.ran = []');
  for (const module of modules.toReversed()) {
    const route = held.get(module) as Route;
    const script = await (await route.fetch()).text();
    await route.fulfill({ body: `${script};ran.push('${module}');` });
  }
  await isStarted();
  expect(await page.evaluate('ran')).toEqual(modules);
});

it('a first start without a network says so', async () => {
  await app.page.addInitScript(() => {
    Object.defineProperty(navigator, 'onLine', { get: () => false });
  });
  await app.startAtHome();
  await failure().waitFor();
});

it.each(['index.html', 'login.html', 'VQHome.html'])(
  '%s without its settings says so',
  async (file) => {
    app.server.answer({ path: '/Hybrid.xml' }, { status: 404 });
    await app.page.goto(`${app.server.url}/${file}`);
    await failure().waitFor();
  },
);

it('a page whose script does not come says so, and can try again', async () => {
  const endReply = app.server.answer({ path: ownPath('js/VQHome.js') }, { status: 404 });
  await app.startAtHome();
  await failure().waitFor();
  endReply();
  await app.page.getByRole('button', { name: 'Try again' }).click();
  await isStarted();
});

it('an error before the definitions have run shows in the plain dialog', async () => {
  const { server, page, errors } = app;
  server.answer({ module: 'INIT' }, { silent: true });
  server.answer({ INPUT_ACTION: 'APP_DETAILS' }, { status: 500 });
  await app.startAtHome();
  await page.locator('dialog.vq-dialog').getByRole('button', { name: 'OK' }).click();
  expect(await page.getByRole('dialog').count()).toBe(0);
  expect(errors.join()).not.toContain('TypeError');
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
  await hasDetails();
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

it('after a start without a network, the first requests load the token and nothing else', async () => {
  const { server, page } = app;
  await app.startAtHome();
  await isStarted();
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'onLine', { get: () => false });
  });
  await page.reload();
  await isStarted();
  const fontSize = () => page.evaluate('vq.preferences.getFontSize()');
  const kept = await fontSize();
  server.marketplace.accounts.forEach(({ settings }) => {
    settings.setFontSize = 'LARGE';
  });
  const asked = server.requests.length;
  const notes = await page.evaluate(() => {
    const params = { INPUT_ACTION: 'LOAD_NOTE', PAGE_CODE_TYPE: 'VARNEL_NOTES' };
    const load = () =>
      new Promise((success, failure) => {
        vq.ajax({ params: { ...params }, success, failure });
      });
    return Promise.all([load(), load()]);
  });
  expect(notes).toMatchObject([{ MESSAGE: 'Call Nagpur' }, { MESSAGE: 'Call Nagpur' }]);
  expect(server.requests.slice(asked).map(({ fields }) => fields.module)).toEqual([
    'PREFERENCES',
    undefined,
    undefined,
  ]);
  expect(await fontSize()).toBe(kept);
});

it('after such a start, nothing goes out in the name of somebody who has signed on since', async () => {
  const { page } = app;
  await app.startAtHome({ response: 'of the first' });
  await isStarted();
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'onLine', { get: () => false });
  });
  // The first user has only just signed on, so the device doesn't know their name yet.
  await page.evaluate(() => {
    const { user, ...others } = JSON.parse(localStorage.APP_PREFERENCES);
    localStorage.APP_PREFERENCES = JSON.stringify({
      ...others,
      user: { ...user, getLoggedInUserName: null },
    });
  });
  await page.reload();
  await isStarted();
  await page.evaluate(() => {
    localStorage.response = 'of the second';
    vq.ajax({ params: { INPUT_ACTION: 'LOAD_NOTE' } });
  });
  await page.getByText('Another user has signed on').waitFor();
  expect(app.server.requests.at(-1)?.fields).toEqual({ module: 'PREFERENCES' });
});

it('an ended session leads to the landing page', async () => {
  const { server, page } = app;
  await page.goto(server.url);
  await page.goto(`${server.url}/VQHome.html`);
  await page.waitForURL('**/index.html');
  expect(await storedKeys()).not.toContain('APP_PREFERENCES');
});

it.each([true, false])(
  "without the binding's templates (precompiled: %s) the app says so",
  async (isPrecompiled) => {
    await app.close();
    app = await openApp({ settings: { setLoadCompiledTemplate: isPrecompiled } });
    await app.page.route(/UITEMPLATES|UITemplates/, (route) => route.fulfill({ status: 404 }));
    await app.startAtHome();
    await failure().waitFor();
  },
);

it('the app starts in a browser that refuses its storage', async () => {
  await app.startAtHome();
  const page = await app.context.newPage();
  await page.addInitScript(() => {
    const get = () => {
      throw new DOMException('Access is denied', 'SecurityError');
    };
    for (const name of ['localStorage', 'sessionStorage', 'indexedDB']) {
      Object.defineProperty(window, name, { get, configurable: true });
    }
  });
  await page.goto(`${app.server.url}/VQHome.html`);
  await page.waitForFunction('globalThis.isStarted');
});
