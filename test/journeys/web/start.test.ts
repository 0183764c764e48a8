/*
 * Checks how a browser gets from sign-on to the right page, and how the history then moves between
 * workspaces and back out. Before each test a new app is opened and a watcher is set on its
 * browser context, so it is in place before the test loads its first page. Arrival is read from
 * the workspace container and the active tab, since an address alone does not show what was drawn.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type App, beforeHome, openApp } from '../app';
import { watchBindings } from '../loadedBindings';
import { desk } from '../marketStage';

let app: App;
let bindingsOn: (home: string) => string[];

beforeEach(async () => {
  app = await openApp({}, desk);
  bindingsOn = watchBindings(app.context);
});
afterEach(() => app.close());

const openTab = (name: string) =>
  app.page.locator('.subNav .active').getByText(name, { exact: true }).waitFor();

/**
 * The container only has to be in the document; it counts even while it has no size or is hidden.
 */
const openWorkspace = (id: string) =>
  app.page
    .locator(`.applicationContainer [item_id="WS_CONTAINER_${id}"]`)
    .waitFor({ state: 'attached' });

const rows = () => app.page.locator('.web-table tbody tr');

it('sign-on leads to the web page, which loads the code of no other binding', async () => {
  const { start, page, server } = app;
  await start();
  // The wait must start before the click, or the popup could open unnoticed and the test would
  // hang.
  const popup = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Proceed to Login' }).click();
  await (await popup).getByRole('button', { name: /^web1/ }).click();
  await page.waitForURL('**/VQWeb.html');
  await openWorkspace('CATALOGUE_WS');
  await openTab('Catalogue');
  await page.getByRole('button', { name: 'Steel cupboard' }).waitFor();
  expect(bindingsOn('/VQWeb.html')).toEqual(['src/web']);
  const isWebViewport = 'VLCR.getCmp({ VIEW_TYPE: "VIEWPORT" }) === vq.lib.viewport';
  expect(await page.evaluate(isWebViewport)).toBe(true);
  expect(await page.locator('#HEADER_DIV').innerText()).toContain('Asha Rao');
  expect(await page.locator('#FOOTER_DIV').innerText()).toBe('Sample marketplace');

  await page.locator('.subNav').getByRole('link', { name: 'Lists' }).click();
  await openWorkspace('LISTS_WS');
  await page.reload();
  await openWorkspace('LISTS_WS');
  await openTab('Lists');
  await page.goBack();
  await openWorkspace('CATALOGUE_WS');
  await openTab('Catalogue');
  // Lists lies one step above the catalogue and the catalogue one above sign-on, so an extra
  // history entry from the reload would stop this short of the root.
  await page.goBack();
  expect(page.url()).toBe(`${server.url}/`);
  expect(app.errors).toEqual([]);
});

it('the way to a workspace goes through the right page', async () => {
  const { startAtHome, page, server } = app;
  await startAtHome({}, '#WORKSPACE_ID=LISTS_WS', 'web1');
  await page.waitForURL(`${server.url}/VQWeb.html#WORKSPACE_ID=LISTS_WS`);
  await openWorkspace('LISTS_WS');
  await rows().first().waitFor();
  await page.goBack();
  expect(page.url()).toBe(`${server.url}${beforeHome}`);
});

it('the web page sends others to theirs', async () => {
  const { startAtHome, page, server } = app;
  await startAtHome({}, '', 'seller1');
  await page.goto(`${server.url}/VQWeb.html`);
  await page.waitForURL('**/VQHome.html*');
  await page.locator('.ws-list-row').first().waitFor();
  expect(bindingsOn('/VQHome.html')).toEqual(['src/phone']);
});

it('the app starts although a picture beside it never comes', async () => {
  const { page, startAtHome } = app;
  await page.route('**/VQWeb.html', async (route) => {
    const response = await route.fetch();
    // In the replacement, $& stands for the matched text, so the header tag survives behind the
    // picture.
    const body = (await response.text()).replace('<header', '<img src="/slow.png" alt="">$&');
    await route.fulfill({ response, body });
  });
  // The handler never settles the route, so the request stays pending.
  await page.route('**/slow.png', () => {});
  // The page never finishes loading.
  startAtHome({}, '', 'web1').catch(() => {});
  await openWorkspace('CATALOGUE_WS');
  // A state of 'complete' would mean that the picture held nothing up and the test proved nothing.
  expect(await page.evaluate('document.readyState')).toBe('interactive');
});
