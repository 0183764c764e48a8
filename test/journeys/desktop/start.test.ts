/*
 * Takes a browser through sign-on, reloads and moves between pages, and checks where each session
 * ends up and which code each page loads. A test gets its stage either from openWatched, which
 * adds probes for tabs, loaded code and requests, or from openApp with the desk's market. Both
 * ways leave it in the shared `app`, which the hook closes after the test. The settings and the
 * user decide whether VQ_Home.jsp, the desktop's page, or VQHome.html, the phone's, is the one
 * that stays.
 */
import type { Locator } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { workspace } from '#server/builders/workspaces';
import { bindingSettings } from '#server/core/startUp/bindings';
import { startSession } from '../../startSession';
import { type App, openApp } from '../app';
import { watchBindings } from '../loadedBindings';
import { desk } from '../marketStage';
import { openStage, widgetFrame, workspaces } from '../stage';

/**
 * Holds one app at a time: a test that opened a second one would leave the first without anybody
 * to close it.
 */
let app: App;

afterEach(() => app.close());

/**
 * The workspace with channel 'M' has no title in the list below, so each comparison with that list
 * also proves that the desktop leaves it out. The name with tags must appear as it is written:
 * read as HTML, its text would be just 'Notes'.
 */
const screens = [
  ...workspaces,
  workspace('NOTES_WS', [], { WORKSPACE_DISPLAY_NM: '<i>Notes</i>' }),
  workspace('ROAD_WS', [], { WORKSPACE_DISPLAY_NM: 'On the road', WD_CHANNEL_ID: 'M' }),
];
const titles = ['My orders', 'Claims', 'Reports', '<i>Notes</i>'];

/** Opens a browser for the desktop, and records the code that each page loads. */
async function openWatched(settings: Record<string, unknown>) {
  app = await openStage({ workspaces: screens, settings });
  const { page, context, server } = app;
  await page.setViewportSize({ width: 1280, height: 800 });
  return {
    ...app,
    // Waits for a tab to be attached, not visible, because the MENU layout hides the tabs but
    // still has them. The wait is needed since allTextContents takes what is there at once, even
    // an empty list.
    tabTitles: async () => {
      await page.locator('[role=tab]').first().waitFor({ state: 'attached' });
      return page.locator('[role=tab]').allTextContents();
    },
    bindingsOn: watchBindings(context),
    // Filters anew at each call, so the result covers the requests up to that moment.
    requestsWith: (name: string, value: string) =>
      server.requests.filter(({ fields }) => fields[name] === value),
  };
}

it("sign-on leads to the desktop's page, which has a tab for each workspace", async () => {
  const { start, page, server, errors, tabTitles, bindingsOn, requestsWith } = await openWatched(
    bindingSettings.desktop,
  );
  await start();
  // The wait begins before the click, or a popup that opens quickly would be missed.
  const popup = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Proceed to Login' }).click();
  await (await popup).getByRole('button', { name: 'Sign on' }).click();
  await page.waitForURL('**/VQ_Home.jsp');
  expect(await tabTitles()).toEqual(titles);
  // Sign-on passes through the phone's page on its way to the desktop's, and each of them loads
  // its own code and not the other's.
  expect(bindingsOn('/VQ_Home.jsp')).toEqual(['src/desktop']);
  expect(bindingsOn('/VQHome.html')).toEqual(['src/phone']);
  // Two pages have loaded by now, but together they ask for the details once.
  expect(requestsWith('INPUT_ACTION', 'APP_DETAILS')).toHaveLength(1);

  await page.reload();
  expect(await tabTitles()).toEqual(titles);
  expect(page.url()).toBe(`${server.url}/VQ_Home.jsp`);
  expect(errors).toEqual([]);
  // One step back reaches the start page, so the phone's page in between has left no entry in the
  // history that would lead forward again.
  await page.goBack();
  expect(page.url()).toBe(`${server.url}/`);

  // Without a network, the stored preferences also lead there.
  await page.addInitScript(() => {
    // The script runs in each later document before the page's own code. It changes what the
    // browser reports, while the server can still deliver the pages.
    Object.defineProperty(navigator, 'onLine', { get: () => false });
  });
  await page.goto(`${server.url}/VQHome.html`);
  await page.waitForURL('**/VQ_Home.jsp');
  expect(await tabTitles()).toEqual(titles);
});

it('a session outlives the change of page, also where it ends with the page', async () => {
  const { startAtHome, page, server, tabTitles, requestsWith } = await openWatched({
    ...bindingSettings.desktop,
    setInvalidateSessionOnBrowserClose: 'Y',
  });
  await startAtHome();
  expect(await tabTitles()).toEqual(titles);
  // The change of page during sign-on must not count as closing the browser, so no logout may have
  // gone out yet.
  expect(requestsWith('transactionCode', 'logout')).toEqual([]);
  // Set up before the page closes, as the request leaves while the page ends.
  const logout = server.next({ transactionCode: 'logout' });
  await page.close();
  await logout;
});

it('a seller at a desk finds the widgets, and the next user of the browser the phone', async () => {
  app = await openApp({}, desk);
  const { start, page, errors, atRest } = app;
  async function signOn(userName: string) {
    await start();
    const popup = page.waitForEvent('popup');
    await page.getByRole('button', { name: 'Proceed to Login' }).click();
    // The pattern is tied to the start alone, so more text may follow the user's name on the
    // button.
    await (await popup).getByRole('button', { name: new RegExp(`^${userName}`) }).click();
  }
  async function expectDesk() {
    const frames = page.locator('[data-item-id$=_PORTLET]:visible');
    await expect.poll(() => frames.count()).toBe(3);
    await atRest();
    expect(await page.locator('#wstitle').textContent()).toBe('MY DESK');
    const width = (frame: Locator) => frame.evaluate(({ clientWidth }) => clientWidth);
    const [left, right] = [await width(frames.first()), await width(frames.last())];
    // One digit of precision allows a difference below 0.05. Widths of 600 and 400 give exactly
    // 0.6, and a share of 0.56 would still pass.
    expect(left / (left + right)).toBeCloseTo(0.6, 1);
  }
  await signOn('desk1');
  await expectDesk();
  await page.reload();
  await expectDesk();
  expect(errors).toEqual([]);

  await page.getByRole('button', { name: 'Log out' }).click();
  // Each click waits for a dialog with that button, so the answers must follow the order of the
  // questions.
  const answer = (name: string) => page.getByRole('dialog').getByRole('button', { name }).click();
  await answer('Yes');
  await answer('OK');
  await page.waitForURL('**/index.html');
  await signOn('seller1');
  const orders = page.locator('.ws-list-row').first();
  await orders.waitFor();
  // The user before this one worked on the desktop in the same browser. Asking for its page by
  // address must still end at the phone's, so nothing left behind by desk1 may decide.
  await page.goto(new URL('/VQ_Home.jsp', page.url()).href);
  await page.waitForURL('**/VQHome.html*');
  await orders.waitFor();
});

// Each row has the layout that is set, the one that the page then reports, and whether the tabs
// are visible. 'ZAV' comes out as 'TAB', while 'MENU' stays as it is.
it.each([
  ['MENU', 'MENU', false],
  ['ZAV', 'TAB', true],
])(
  'with the layout %s the desktop shows %s, and keeps the address',
  async (layout, shown, hasTabs) => {
    const { startAtHome, page, server, tabTitles } = await openWatched({
      ...bindingSettings.desktop,
      setApplicaionLayout: layout,
    });
    await startAtHome({}, '?a=1#WORKSPACE_ID=CLAIMS_WS');
    await page.waitForURL(`${server.url}/VQ_Home.jsp?a=1#WORKSPACE_ID=CLAIMS_WS`);
    expect(await tabTitles()).toEqual(titles);
    expect(await page.evaluate(() => vq.core.ws.metadata.getApplicationLayout())).toBe(shown);
    expect(await page.locator('[role=tablist]').isVisible()).toBe(hasTabs);
  },
);

it('a binding that the app does not know keeps the page', async () => {
  // The later entry wins in the spread, so these are the phone's settings with an unknown
  // framework.
  const { startAtHome, page, server } = await openWatched({
    ...bindingSettings.phone,
    setFramework: 'other',
  });
  await startAtHome();
  // Once this value exists, the page's code has run. Without the wait, the address could be read
  // before the page had a chance to leave.
  await page.waitForFunction('vq.zav?.orderPaymentStatus !== undefined');
  expect(page.url()).toBe(`${server.url}/VQHome.html`);
});

it("the desktop's page sends others to theirs", async () => {
  const { start, page, server, bindingsOn, context } = await openWatched({});
  await start();
  await page.goto(`${server.url}/VQ_Home.jsp`);
  await page.waitForURL('**/index.html');

  // The first visit, without a session, ended at index.html. With one, the same address leads to
  // the phone's page, since the settings here name no desktop.
  await startSession(context, server);
  await page.goto(`${server.url}/VQ_Home.jsp`);
  await widgetFrame(page, 'MORE_APP').waitFor();
  expect(page.url()).toContain(`${server.url}/VQHome.html`);
  expect(bindingsOn('/VQHome.html')).toEqual(['src/phone']);
});

it('lists and menus work in Chrome 109, the last one for Windows 7', async () => {
  app = await openApp({}, desk);
  const { page } = app;
  await page.addInitScript(() => {
    // These methods are newer than Chrome 109. They are removed before the app starts, so code
    // that still calls one throws an error during the clicks below.
    for (const name of ['toReversed', 'toSorted', 'toSpliced']) {
      Reflect.deleteProperty(Array.prototype, name);
    }
    Reflect.deleteProperty(AbortSignal, 'any');
  });
  await app.startAtHome({}, '', 'desk1');
  await page.getByRole('tab', { name: 'Ledger', exact: true }).click();
  await page.getByRole('tab', { name: 'Payments', exact: true }).click();
  await page.getByRole('row', { name: 'INV-09702' }).getByRole('button').click();
  await page.getByText('Pay', { exact: true }).click();
  await page.getByText('Book the payment of INV-09702').waitFor();
});
