import type { Locator } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';
import { widgetFrame } from './stage';

let app: App;

afterEach(() => app.close());

const dashboard = 'NEW_SELLER_DASHBOARD';

/** A busy machine takes long to draw sharp pages that move. */
const phone = { hasTouch: true, reducedMotion: 'reduce', deviceScaleFactor: 1 } as const;

/** These are for demonstration, and have journeys of their own. */
const demoWorkspaces = [
  'CLAIMS_WS',
  'REPORTS_WS',
  'INF_REPORT',
  'WIDGETS_WS',
  'LISTS_WS',
  'FORMS_WS',
  'REQUESTS_WS',
  'ORDER_SAMPLES_WS',
  'DYV',
];

const bundleKey = /\b[A-Z][A-Z0-9]*(_[A-Z0-9]+)+\b/g;

async function pick(name: string): Promise<void> {
  const opened = app.page.waitForEvent('popup');
  await app.page.getByRole('button', { name: 'Proceed to Login' }).tap();
  await (await opened).getByRole('button', { name: new RegExp(`^${name} `) }).tap();
  await app.page.waitForURL('**/VQHome.html*');
}

async function chooseInMenu(name: string): Promise<void> {
  await app.page.getByLabel('Menu', { exact: true }).tap();
  await app.page.locator('.zav-menu').getByRole('link', { name, exact: true }).tap();
}

const shownText = () => app.page.locator('body').innerText();

/** Waits for the workspace, and expects a screen that a user can read and leave. */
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
  expect(await wayBack().isVisible(), workspaceId).toBe(true);
}

const backLink = (): Locator => app.page.getByRole('link', { name: 'Back to the dashboard' });

const wayBack = (): Locator =>
  backLink()
    .or(app.page.getByLabel('Menu', { exact: true }))
    .filter({ visible: true })
    .first();

async function returnToDashboard(): Promise<void> {
  if (await backLink().isVisible()) await backLink().tap();
  else await chooseInMenu('Dashboard');
  await expectScreen(dashboard);
}

it.each([
  ['seller1', 'ORDERS_WS'],
  ['rtl1', 'ORDERS_WS'],
  ['seller2', dashboard],
  ['buyer1', dashboard],
  ['consignee1', dashboard],
  ['admin1', dashboard],
  ['dceo1', dashboard],
  ['aceo1', dashboard],
])(
  '%s starts on %s and finds a screen behind every link',
  async (name, first) => {
    // The window of the show-cause notices would cover the menu, and has a journey of its own.
    app = await openApp({ details: { globals: { SCN_ACKNOWLEDGE: 'N' } } }, phone);
    await app.start();
    await pick(name);
    await expectScreen(first);
    if (first !== 'ORDERS_WS') {
      await chooseInMenu('Orders');
      await expectScreen('ORDERS_WS');
    }
    await returnToDashboard();

    const links = widgetFrame(app.page, 'GO_TO_APP').getByRole('navigation').getByRole('link');
    const addresses = await links.evaluateAll((all) =>
      all.map((link) => link.getAttribute('href')),
    );
    const workspaceIds = addresses.map((address) => String(address).replace('#WORKSPACE_ID=', ''));
    expect(workspaceIds).toContain('INCIDENT_WS');
    // The dashboard is the slowest screen, so the way does not lead over it each time.
    for (const id of workspaceIds.filter((one) => !demoWorkspaces.includes(one))) {
      await app.page.evaluate((hash) => location.assign(hash), `#WORKSPACE_ID=${id}`);
      await expectScreen(id);
    }
    await returnToDashboard();
    expect(app.errors).toEqual([]);
  },
  120_000,
);

it("a buyer who signs on after the seller sees nothing of the seller's", async () => {
  app = await openApp({}, phone);
  const { page, server } = app;
  await app.start();
  await pick('seller1');
  await expectScreen('ORDERS_WS');
  await returnToDashboard();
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
  expect(app.errors).toEqual([]);
});
