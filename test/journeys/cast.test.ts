import type { BrowserContextOptions, Locator } from 'playwright-core';
import { afterAll, expect, it } from 'vitest';
import { type App, openApp } from './app';
import { widgetFrame } from './stage';

let app: App;

const dashboard = 'NEW_SELLER_DASHBOARD';

/** A busy machine needs a long time to draw sharp pages with movement. */
const quick: BrowserContextOptions = { reducedMotion: 'reduce', deviceScaleFactor: 1 };
const wide = { width: 1280, height: 800 };

const devices = {
  phone: { ...quick, hasTouch: true },
  desk: { ...quick, viewport: wide, screen: wide },
};

async function openDevice(device: keyof typeof devices): Promise<App> {
  // The window of the show-cause notices would cover the menu. Another journey tests it.
  const options = { details: { globals: { SCN_ACKNOWLEDGE: 'N' } } };
  const one = await openApp(options, devices[device]);
  // If an entry opens another application, the app stays on its page.
  await one.context.route('**/market/*', (route) =>
    route.request().isNavigationRequest() ? route.fulfill({ status: 204 }) : route.fallback(),
  );
  return one;
}

const opened = new Map<string, App>();
afterAll(() => Promise.all([...opened.values()].map((one) => one.close())));

/** Passes a device on to its next user. Only the first user has to wait for a cold start. */
async function take(device: keyof typeof devices): Promise<void> {
  app = opened.get(device) ?? (await openDevice(device));
  opened.set(device, app);
  app.errors.length = 0;
}

const bundleKey = /\b[A-Z][A-Z0-9]*(_[A-Z0-9]+)+\b/g;

async function pick(name: string): Promise<void> {
  const signOn = app.page.waitForEvent('popup');
  await app.page.getByRole('button', { name: 'Proceed to Login' }).tap();
  await (await signOn).getByRole('button', { name: new RegExp(`^${name} `) }).tap();
  await app.page.waitForURL('**/VQHome.html*');
}

async function chooseInMenu(name: string): Promise<void> {
  await app.page.getByLabel('Menu', { exact: true }).tap();
  await app.page.locator('.zav-menu').getByRole('link', { name, exact: true }).tap();
}

const shownText = () => app.page.locator('body').innerText();

/** Locates the links of the head's menu, or those that some screens have instead. */
const waysOn = (): Locator =>
  app.page
    .getByLabel('Menu', { exact: true })
    .or(app.page.getByRole('link', { name: /^(Dashboard|Back to the dashboard)$/ }))
    .filter({ visible: true });

/** Waits for the workspace, and checks that a user can read and leave the screen. */
async function expectScreen(workspaceId: string): Promise<void> {
  const { page } = app;
  await page.waitForFunction(
    `globalThis.vq?.workspace?.metadata.getCurrentWorkspaceId() === '${workspaceId}'`,
  );
  const contents = page.locator('[data-item-id=portlet-main-content]:visible');
  await contents.filter({ hasText: /\w/ }).first().waitFor();
  await app.atRest();
  expect(await page.locator('.modal:visible').allInnerTexts(), workspaceId).toEqual([]);
  expect((await shownText()).match(bundleKey), workspaceId).toBeNull();
  expect(await waysOn().count(), workspaceId).toBeGreaterThan(0);
  expect(app.errors, workspaceId).toEqual([]);
}

async function open(workspaceId: string): Promise<void> {
  await app.page.evaluate((hash) => location.assign(hash), `#WORKSPACE_ID=${workspaceId}`);
  await expectScreen(workspaceId);
}

/** Returns the workspaces that the links in this area open. */
const workspacesIn = (area: Locator): Promise<string[]> =>
  area
    .locator('a')
    .evaluateAll((links) =>
      links.flatMap((link) => link.getAttribute('href')?.split('#WORKSPACE_ID=')[1] ?? []),
    );

/** Checks that each entry opens a page of the marketplace's other applications. */
async function expectPages(entries: Locator): Promise<void> {
  const { context } = app;
  for (const entry of await entries.all()) {
    const asked = context.waitForEvent('request', (request) => request.isNavigationRequest());
    await entry.dispatchEvent('click');
    const answer = await context.request.get((await asked).url());
    expect(await answer.text()).toMatch(/another application\. \w/);
  }
  for (const page of context.pages().slice(1)) await page.close();
}

it("a buyer who signs on after the seller sees nothing of the seller's", async () => {
  await take('phone');
  const { page, server } = app;
  await app.start();
  await pick('seller1');
  await expectScreen('ORDERS_WS');
  await chooseInMenu('Dashboard');
  await expectScreen(dashboard);
  await chooseInMenu('Log out');
  await page.getByRole('button', { name: 'Yes' }).tap();
  await page.waitForURL('**/index.html');

  await pick('buyer1');
  await expectScreen(dashboard);
  const wholePage = await page.locator('body').textContent();
  expect(wholePage).toContain('Rohan Mehta');
  expect(wholePage).not.toMatch(/Asha|My business|My profile|More tiles/);

  await chooseInMenu('Orders');
  await expectScreen('ORDERS_WS');
  const bought = server.orders.all.filter(({ buyer }) => buyer.departmentName === 'Public Works');
  expect((await shownText()).match(/CN-\d+-\d+/g)).toEqual(
    bought.slice(0, 10).map((order) => order.contract_number),
  );
  expect(await widgetFrame(page, 'ORDERS_APP').count()).toBe(0);

  const second = bought[1]?.contract_number ?? '';
  await page.getByRole('link', { name: second }).tap();
  await expectScreen('ORDER_SUMMARY');
  expect(await shownText()).toContain(second);
});

it.each([
  ['seller1', 'phone', 'ORDERS_WS'],
  ['rtl1', 'phone', 'ORDERS_WS'],
  ['seller2', 'phone', dashboard],
  ['buyer1', 'phone', dashboard],
  ['consignee1', 'phone', dashboard],
  ['admin1', 'phone', dashboard],
  ['dceo1', 'phone', dashboard],
  ['aceo1', 'phone', dashboard],
  ['office1', 'desk', 'ORDERS_WS'],
  ['admin2', 'desk', dashboard],
  ['helpdesk1', 'desk', dashboard],
] as const)('%s finds a screen behind every entry, at the %s', async (name, device, first) => {
  await take(device);
  const { page, startAtHome } = app;
  await startAtHome({}, '', name);
  await expectScreen(first);
  const menu = page.locator('.zav-menu, .zav-head--desktop');
  await expectPages(
    menu.locator('[data-zav-do]:not([data-zav-do=incidents], [data-zav-do^=logout])'),
  );

  await open(dashboard);
  const goTo = widgetFrame(page, 'GO_TO_APP').getByRole('navigation');
  const ids = new Set([...(await workspacesIn(menu)), ...(await workspacesIn(goTo))]);
  expect(ids).toContain('INCIDENT_WS');
  ids.delete(dashboard);
  for (const id of ids) await open(id);

  await menu.locator('[data-zav-do=incidents]').first().dispatchEvent('click');
  // Some sellers see their incidents in a window.
  const incidents = '[data-frame-of=INCIDENT_MASTER_APP], [data-frame-of=SELLER_INCIDENT_WGT]';
  await page.locator(incidents).filter({ hasText: /\w/ }).waitFor();
  // The next user's start would interrupt requests that are still running.
  await app.atRest();
  expect(app.errors).toEqual([]);
});
