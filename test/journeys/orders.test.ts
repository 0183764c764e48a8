/*
 * Runs the order list in a touch browser, from signing on through paging, filters and search to a
 * start without a network. A test calls open or openOrders, which fill the shared `app` and
 * `page`, and the helpers read these when called. Actions that load the list mostly go through
 * reload, which waits until the old rows are replaced and returns the fields of the latest list
 * request. Checks thus compare the screen with what the sample server recorded.
 */
import { setTimeout } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { Orders } from '#server/features/orders/records/orders';
import { orderList } from '#server/features/orders/screens';
import type { SampleServerOptions } from '#server/sampleServer';
import { type App, openApp } from './app';
import { doubleTap } from './stage';
import { tapPause } from './tapPause';

let app: App;
let page: Page;

afterEach(() => app.close());

/**
 * Starts the app's surroundings without loading a page, so a test can still hold answers or add
 * scripts before it calls start or startAtHome.
 */
async function open(options?: SampleServerOptions) {
  app = await openApp(options, { hasTouch: true });
  ({ page } = app);
}

/**
 * A page of the list has ten rows, so the tenth tells that it is complete. This doesn't suit a
 * list with fewer orders.
 */
async function openOrders(options?: SampleServerOptions) {
  await open(options);
  await app.startAtHome();
  await rows().nth(9).waitFor();
}

const rows = () => page.locator('.ws-list-row');
/**
 * Works for the numbers 1 to 9, because the zeros before the digit are fixed: 10 would give
 * CN-2026-00010.
 */
const card = (number: number) => rows().filter({ hasText: `CN-2026-000${number}` });
const button = (number: number, name: string) => card(number).getByRole('button', { name });

const listRequests = (widgetId = 'ORDERS_APP') =>
  app.server.requests
    .map(({ fields }) => fields)
    .filter(
      (fields) => fields.INPUT_ACTION === 'INIT_DATA_ACTION' && fields.WIDGET_ID === widgetId,
    );

/** Runs an action that loads the list, and waits for its rows. */
async function reload(action: () => Promise<unknown>) {
  // Keeps hold of a row of the old list. Waiting for rows alone would end at once, since the old
  // ones are still there. If there was no row, the wait for its removal ends immediately.
  const shown = await rows().first().elementHandle();
  await action();
  await page.waitForFunction((row) => !row?.isConnected, shown);
  await rows().first().waitFor();
  return listRequests().at(-1);
}

const refresh = () => page.evaluate(() => vq.widgets.getWidget('ORDERS_APP')?.refresh());

it('leads from the landing page to the first orders', async () => {
  await open();
  await app.start();
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Proceed to Login' }).tap();
  const window = await opened;
  const closed = window.waitForEvent('close');
  await window.getByRole('button', { name: 'Sign on' }).tap();
  await closed;
  await rows().nth(9).waitFor();
  expect(await rows().count()).toBe(10);
  expect(await rows().first().innerText()).toContain('CN-2026-0001');
  // Signing on must load the list once, not once for each part of the app that starts.
  expect(listRequests()).toHaveLength(1);
  expect(listRequests()[0]).toMatchObject({
    PAGE_CODE_TYPE: 'VDF_CODE',
    VIEW_ID: 'ORDERS_VIEW2',
    WORKSPACE_ID: 'ORDERS_WS',
    forceCallbacks: 'true',
    start: '0',
    limit: '10',
    currentPage: '1',
    FILTER1_FIELD: 'offering_type',
    FILTER1_CONSTRAINT: 'contains',
    FILTER1_VALUE_TXT: 'goods',
    COLUMN_COUNT: '1',
    IS_FILTER_FORM: 'true',
  });
  expect(app.errors).toEqual([]);
});

it('tells what each order waits for, and how far it has come', async () => {
  await openOrders();
  expect(await page.locator('.zav-orders-head').count()).toBe(1);
  expect(await rows().first().getByText('(42)').count()).toBe(1);
  await card(1).getByText('41 hours').waitFor();
  // The head of the list lies inside the first row, so its buttons and the arrow have to be left
  // out to get those for the order.
  const buttonsOf = (number: number) =>
    card(number).locator('button:not(.butpoparrow, .zav-orders-head button)');
  expect(await buttonsOf(1).allInnerTexts()).toEqual(['Decline', 'Accept']);
  expect(await buttonsOf(2).count()).toBe(0);
  expect(await card(2).getByText('Payment Receipt').isVisible()).toBe(true);
  expect(await card(5).innerText()).toContain('Ordered twice by mistake');
  expect(await buttonsOf(5).allInnerTexts()).toEqual(['Yes', 'No']);

  const steps = (number: number) => card(number).locator('.myorder-status li');
  const progress = (number: number) =>
    steps(number).evaluateAll((all) => all.map((step) => step.dataset.done).join(' '));
  expect(await progress(1)).toBe('1 0 0 0 0');
  expect(await progress(2)).toBe('3 1 0 0 0');
  expect(await progress(3)).toBe('3 3 3 3 3');
  const circles = () => page.locator('.myorder-status li > .staround').count();
  // Ten rows with five steps each make 50 circles. The same number after a refresh shows that none
  // is drawn twice.
  expect(await circles()).toBe(50);
  await reload(refresh);
  expect(await circles()).toBe(50);
});

it('opens the items of an order, also by a double tap, and closes them', async () => {
  await openOrders();
  // The list is drawn a second time first, because the arrow has to work on renewed rows as well.
  await reload(refresh);
  const item = card(1).locator('.zav-item');
  expect(await item.isVisible()).toBe(false);
  const arrow = card(1).locator('.butpoparrow');
  const { x = 0, y = 0 } = (await arrow.boundingBox()) ?? {};
  // Two quick taps have to leave the items open. If each tap counted, the second would close them
  // again.
  await doubleTap(page, x + 5, y + 5);
  await item.waitFor();
  const text = await item.innerText();
  for (const part of ['Office chair', '₹ 2,500.00', /quantity:\s*5\b/]) expect(text).toMatch(part);
  // The pause sets the next tap apart from the double tap. This setTimeout is the one that returns
  // a promise, so it can be awaited.
  await setTimeout(tapPause);
  await arrow.tap();
  await item.waitFor({ state: 'hidden' });
});

it('turns pages, filters, searches and changes to the services', async () => {
  await openOrders();
  // With ten rows to a page, the second starts at (2 - 1) * 10 = 10.
  const secondPage = await reload(() => page.locator('[data-page="2"]').first().tap());
  expect(secondPage).toMatchObject({ start: '10' });
  expect(await rows().first().locator('.zav-orders-head').isVisible()).toBe(true);

  const stage = page.locator('[data-item-id="selectionType"]');
  // The choice is made on the second page, so `start` has to go back to 0. The filter for goods
  // moves to second place and stays in force.
  expect(await reload(() => stage.selectOption('OrderPaid'))).toMatchObject({
    FILTER1_FIELD: 'wfStage',
    FILTER1_VALUE_TXT: 'OrderPaid',
    FILTER2_VALUE_TXT: 'goods',
    start: '0',
  });
  expect(await stage.inputValue()).toBe('OrderPaid');

  const search = page.getByRole('searchbox');
  await page.locator('.trigimg').tap();
  // The blanks are cut off, and the search takes the place of the chosen stage, while the filter
  // for goods remains.
  expect(await reload(() => search.fill(' none ').then(() => search.press('Enter')))).toMatchObject(
    { FILTER1_FIELD: 'contract_number', FILTER1_VALUE_TXT: 'none', FILTER2_VALUE_TXT: 'goods' },
  );
  expect(await rows().innerText()).toContain('No orders available');
  expect(await search.inputValue()).toBe('none');
  await page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));
  const all = page.getByText('(42)');
  await all.waitFor();

  // Three ways out of a search: the cross, the Escape key and the menu. Each round searches anew,
  // so each has to bring back the full list by itself.
  for (const showAll of [
    () => page.getByRole('button', { name: 'Clear search' }).tap(),
    async () => {
      await search.press('Escape');
      await setTimeout(tapPause);
    },
    async () => {
      await page.getByRole('link', { name: 'Menu' }).tap();
      await page.locator('#menu_orders').tap();
    },
  ]) {
    await page.locator('.trigimg').tap();
    await reload(() => search.fill('0002').then(() => search.press('Enter')));
    await expect.poll(() => rows().count()).toBe(1);
    await expect
      .poll(() => search.evaluate((input) => input === document.activeElement))
      .toBe(true);
    await showAll();
    await all.waitFor();
  }

  await page.locator('.trigimg').tap();
  const cross = page.getByRole('button', { name: 'Clear search' });
  // A trial waits until the cross can be tapped but doesn't tap it, so the position read next is
  // the final one.
  await cross.tap({ trial: true });
  const { x = 0, y = 0 } = (await cross.boundingBox()) ?? {};
  await doubleTap(page, x + 20, y + 20);
  // The stages now lie where the cross was.
  expect(await stage.evaluate((select) => select === document.activeElement)).toBe(false);
  await page.locator('[data-item-id="offering_type"]').selectOption('SERVICES_APP');
  await page.getByText('(18)').waitFor();
  expect(listRequests('SERVICES_APP')).toMatchObject([
    { FILTER1_CONSTRAINT: 'equals', FILTER1_VALUE_TXT: 'services', COLUMN_COUNT: '1' },
  ]);
  expect(await page.locator('[data-item-id="offering_type"]').inputValue()).toBe('SERVICES_APP');
  // The stage chosen for goods must not carry over to the services.
  expect(await stage.inputValue()).toBe('0');

  await page.reload();
  await page.getByText('(18)').waitFor();
});

it('lets only users with the right act', async () => {
  await open({ details: { userDetails: { adminUser: 'N', groupName: '' } } });
  // Set up before the app starts, so that the rows appear while the rights are still unknown.
  const sendRights = app.server.hold({ INPUT_ACTION: 'APP_DETAILS' });
  await app.startAtHome();
  for (const control of [button(1, 'Accept'), button(5, 'No'), card(2).getByText('CN-2026-0002')]) {
    await control.tap();
    // The rows do not wait for the user's rights, but the first tap does.
    sendRights();
    const dialog = page.getByRole('dialog');
    await dialog.getByText('You do not have the permission').waitFor();
    await dialog.getByRole('button', { name: 'OK' }).tap();
    // The next round looks for a dialog again and must not find this one.
    await dialog.waitFor({ state: 'detached' });
  }
});

it('shows what buyers write as text, and tracks orders on wide screens', async () => {
  const orders = new Orders({ now: () => new Date() });
  // If the name were put into the page as markup, the failing image would set `window.hit`. Shown
  // as text, it appears in full and nothing runs.
  const name = '<img src=x onerror="window.hit=1">';
  for (const order of orders.all) order.buyer = { ...order.buyer, name };
  const TEMPLATE_ID = 'sellerorderfullfilltemplate';
  const TEMPLATE_CONFIG = `templates/zav/fulfilment/${TEMPLATE_ID}.vqtpl`;
  const list = orderList('ORDERS_APP', { VIEW_ID: 'ORDERS_VIEW2', TEMPLATE_ID, TEMPLATE_CONFIG });
  await openOrders({ widgets: [{ ...list, records: orders.all }] });
  expect(await card(1).innerText()).toContain(name);
  expect(await page.evaluate('window.hit')).toBeUndefined();
  expect(await button(2, 'Track').isVisible()).toBe(true);
  // With this template the items are open without a tap on the arrow.
  expect(await card(1).locator('.zav-item').isVisible()).toBe(true);
});

// The first text is encoded and gets decoded. In the second, the percent sign has no two hex
// digits after it, which decodeURIComponent rejects, so the text has to survive that. The third
// must show its tags as text.
it.each([
  ['5%25%20charged', '5% charged'],
  ['5% charged', '5% charged'],
  ['%3Cb%3EPaid%3C%2Fb%3E', '<b>Paid</b>'],
])('the result of a payment comes back in the address as %s and shows once', async (sent, text) => {
  await open();
  // This script also runs after a reload. The window's name outlasts the reload and keeps the
  // entry from being set again, so the last check sees what the app itself has left.
  await page.addInitScript(() => {
    if (window.name === 'again' || location.pathname !== '/VQHome.html') return;
    sessionStorage.setItem('zav_displayPaymentToast', 'true');
    window.name = 'again';
  });
  await app.startAtHome({}, `#WORKSPACE_ID=ORDERS_WS&status=success&message=${sent}`);
  const banner = page.locator('.alert-success');
  await rows().nth(9).waitFor();
  expect(await banner.locator('span').innerText()).toBe(text);
  const top = async (element: typeof banner) => (await element.boundingBox())?.y ?? 0;
  expect(await top(banner)).toBeLessThan(await top(rows().first()));
  await page.reload();
  await rows().nth(9).waitFor();
  expect(await banner.count()).toBe(0);
});

it('without a network the workspace opens from the device, and the list comes with the connection', async () => {
  await open();
  const { server } = app;
  await page.addInitScript(() => {
    // The entry in localStorage outlasts the reload, so the app finds itself offline from its
    // first line on.
    Object.defineProperty(navigator, 'onLine', { get: () => !('isOffline' in localStorage) });
  });
  await app.startAtHome();
  await rows().nth(9).waitFor();
  await app.atRest();
  // The app's own files come from the phone, not from the network.
  const ofServer = /Servlet\b/;
  await page.route(ofServer, (route) => route.abort());
  await page.evaluate(() => localStorage.setItem('isOffline', ''));
  // The server has recorded requests before, so the check looks just at those that came after this
  // point.
  const asked = server.requests.length;
  await page.reload();
  const dialog = page.getByRole('dialog');
  await dialog.waitFor();
  // Only the first of several failures opens the message.
  await app.atRest();
  expect(await dialog.innerText()).toContain('You are offline.');
  expect(await dialog.count()).toBe(1);
  expect(await page.getByRole('heading', { name: 'Orders' }).isVisible()).toBe(true);
  expect(await page.locator('.overlay-container').count()).toBe(0);
  expect(await rows().count()).toBe(0);
  expect(server.requests.slice(asked)).toEqual([]);

  // The session's token is not kept on the device, so it has to come before the list.
  await page.unroute(ofServer);
  // The entry goes first, because code that reacts to the event and asks navigator.onLine would
  // otherwise still be told that there is no network.
  await page.evaluate(() => {
    localStorage.removeItem('isOffline');
    dispatchEvent(new Event('online'));
  });
  await rows().nth(9).waitFor();
});
