/*
 * Follows the ways that lead to the touch page or away from it: sign-on, addresses with a
 * workspace, stored links and accounts that belong elsewhere. Before each journey a new app is
 * opened and its context is watched, so that the journeys can ask which bindings a page has
 * loaded.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type App, openApp } from '../app';
import { watchBindings } from '../loadedBindings';

let app: App;
let bindingsOn: (home: string) => string[];

beforeEach(async () => {
  app = await openApp({}, { hasTouch: true });
  // The watch starts before any journey opens a page, or early loads would be missed.
  bindingsOn = watchBindings(app.context);
});
afterEach(() => app.close());

const isDrawn = () =>
  app.page.locator('#CONTENT_DIV.container-fluid').waitFor({ state: 'attached' });

it('sign-on leads to the touch page, which loads the code of no other binding', async () => {
  const { start, page, server } = app;
  await start();
  // Signing in opens a second window, so the wait for it is set up before the tap.
  const popup = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Proceed to Login' }).tap();
  await (await popup).getByRole('button', { name: /^touch1/ }).tap();
  await page.waitForURL('**/VQTouch.html');
  const cards = page.locator('.workspaceIconBlock');
  await cards.first().waitFor();
  const { workspaces = [] } = server.marketplace.accounts.get('touch1')?.user ?? {};
  // The number comes from the account on the server, so the journey holds however many workspaces
  // the sample gives this user.
  expect(await cards.count()).toBe(workspaces.length);
  expect(bindingsOn('/VQTouch.html')).toEqual(['src/touch']);

  await page.reload();
  await cards.first().waitFor();
  // A reload adds no entry to the history. One step back must therefore reach the sign-on page,
  // without a stop at a page that only redirects.
  await page.goBack();
  expect(page.url()).toBe(`${server.url}/`);
});

it('the way to a workspace goes through the right page, also without a network', async () => {
  const { startAtHome, page, server } = app;
  // Has both a query and a hash, as the redirect must carry over the two of them.
  const address = '?a=1#WORKSPACE_ID=LISTS_WS';
  await startAtHome({}, address, 'touch1');
  await page.waitForURL(`${server.url}/VQTouch.html${address}`);
  await page.locator('#LISTS_WS_WORKSPACE_CONTAINER tbody tr').first().waitFor();

  // Takes effect with the next document. The browser only claims to be offline; the server can
  // still be reached.
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'onLine', { get: () => false });
  });
  await page.goto(`${server.url}/VQHome.html${address}`);
  await page.waitForURL(`${server.url}/VQTouch.html${address}`);
  await isDrawn();
});

it('a link from outside and a pending action wait for the right page', async () => {
  const { startAtHome, page, server } = app;
  await page.addInitScript(() => {
    const performed: unknown[] = [];
    Object.assign(globalThis, { performed });
    // Waits until the page's own scripts have created vq, then puts in a push object that only
    // notes the names of the actions.
    document.addEventListener('DOMContentLoaded', () => {
      vq.push = { on() {}, actionPerformAfterLogin: (name) => performed.push(name) };
    });
  });
  const stored = { IWS: '#WORKSPACE_ID=LISTS_WS', actionToBePerformed: 'accept' };
  await startAtHome(stored, '', 'touch1');
  await page.waitForURL(`${server.url}/VQTouch.html${stored.IWS}`);
  // The text is evaluated in the page, where the array is global. It must hold exactly one action,
  // so performing it twice would fail.
  await page.waitForFunction("performed.join() === 'accept'");
});

it('the touch page sends others to theirs', async () => {
  const { startAtHome, page, server } = app;
  await startAtHome({}, '', 'seller1');
  await page.goto(`${server.url}/VQTouch.html`);
  await page.waitForURL('**/VQHome.html*');
  await page.locator('.ws-list-row').first().waitFor();
  expect(bindingsOn('/VQHome.html')).toEqual(['src/phone']);
});
