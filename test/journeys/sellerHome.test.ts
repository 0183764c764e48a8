/*
 * Takes a seller with a touch screen through the dashboard: notices, counts, market charts,
 * calendar and the pages that open over the app. `openDashboard` starts the app with the details a
 * test chooses, and goes through the menu until the order counts are drawn. The helpers find tiles
 * by widget id and read the shared `app` only when called, so they work once `openDashboard` has
 * set it. What the screen shows is compared with `server.requests`, which tells whether a tile
 * asked for its data or had it already.
 */
import { afterEach, expect, it } from 'vitest';
import { listAnswer } from '#server/core/transport/envelopes';
import type { SampleServerOptions } from '#server/sampleServer';
import { appFolders } from '../../vite.config';
import { type App, openApp } from './app';
import { builtFiles } from './builtFiles';
import { widgetFrame } from './stage';

/**
 * Too long for the tile, which cuts it after "or ask", while the dialog has to show it whole.
 */
const sentence =
  'Deliver all goods ordered before 31 March within ten working days, or ask the buyer for more time.';

/**
 * Raw amounts, which the tile shortens: 2500000 is 25 times 100000 and appears as ₹ 25.0L, while
 * 950 stays ₹ 950.
 */
const totals = {
  TOTAL_VAL_OF_PRODUCT_ORDERS: '2500000',
  PRODUCT_ORDERS: '12',
  TOTAL_VAL_OF_SERVICE_ORDERS: '950',
  SERVICE_ORDERS: '3',
};

/**
 * The first entry is the chart that takes its data from `sysProdTrend`; the market test relies on
 * that position.
 */
const charts = [
  'LAST_SIX_MONTH_TREND__PROD_APP',
  'LAST_SIX_MONTH_TREND__SERVICE_APP',
  'LOCATION_WISE_TRANSACTIONS_PROD_APP',
  'LOCATION_WISE_TRANSACTIONS_SERVICE_APP',
  'TOTAL_VAL_OF_ORDERS_APP',
  'TOP_TEN_CATEGORY_WISE_VOLUME_APP',
];

let app: App;

afterEach(() => app.close());

const tile = (id: string) => widgetFrame(app.page, id);
/**
 * Without a name this matches whichever dialog is open, which also serves to check that there is
 * none.
 */
const dialog = (name?: string) => app.page.getByRole('dialog', { name, exact: true });
const tapTab = (name: string) => app.page.getByRole('tab', { name }).tap();
const dataOf = (WIDGET_ID: string) => ({ INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID });

/**
 * Counts only the requests for a widget's first data, so other actions of the same widget do not
 * show up.
 */
const requestsOf = (id: string) =>
  app.server.requests
    .map(({ fields }) => fields)
    .filter(
      ({ INPUT_ACTION, WIDGET_ID }) => INPUT_ACTION === 'INIT_DATA_ACTION' && WIDGET_ID === id,
    );

async function openDashboard(details: SampleServerOptions['details'], prepare?: () => void) {
  app = await openApp({ details }, { hasTouch: true });
  const { page } = app;
  // Runs when the page and server exist but nothing has been loaded, so that listeners and
  // prepared answers catch the very first requests.
  prepare?.();
  await app.startAtHome();
  await page.locator('.ws-list-row').first().waitFor();
  await page.getByRole('link', { name: 'Menu' }).tap();
  await page.getByRole('link', { name: 'Dashboard' }).tap();
  // Counts that can be tapped show that the tile has its data, not just its frame.
  await tile('ORDER_STATUS_APP').locator('.Counthyperlink').first().waitFor();
}

const notifying = (DESC: string) => ({ bulletinmessage: { DashboardNotification: [{ DESC }] } });

it('a seller reads the notices, and goes from them and from a count to the details', async () => {
  const scripts: string[] = [];
  // The leading slash is cut off, so "/assets/a.js" becomes "assets/a.js", a path relative to the
  // build folder.
  await openDashboard(notifying(sentence), () =>
    app.page.on('request', (request) => scripts.push(new URL(request.url()).pathname.slice(1))),
  );
  const { page, server } = app;
  const starsIn = (selector: string) =>
    page.locator(`${selector} img`).evaluateAll((all) => all.map((one) => one.getAttribute('src')));
  await tile('SELLER_APP').getByText('Asha!').waitFor();
  await page.locator('.stars').tap();
  await page.locator('.popover .zav-bar').first().waitFor();
  expect(await page.locator('.popover .zav-bar').count()).toBe(4);
  expect(await starsIn('.stars')).toHaveLength(5);
  // The popover has to repeat the same images in the same order, not just the same number of
  // stars.
  expect(await starsIn('.popover')).toEqual(await starsIn('.stars'));
  await tile('SELLER_APP').getByText('Asha!').tap();
  // Traces the loaded scripts back to their source modules. The charts are on another tab, so
  // their library must not have been loaded yet.
  const sources = builtFiles(appFolders).sourcesOf(scripts.filter((file) => file.endsWith('.js')));
  expect(sources.filter((source) => source.includes('echarts'))).toEqual([]);

  expect(await page.locator('#notifyText').innerText()).toBe(
    'Deliver all goods ordered before 31 March within ten working days, or ask ... Read More',
  );
  await page.locator('[data-item-id=notification]').tap();
  await dialog('Notification').getByText(sentence).waitFor();
  await dialog().getByRole('button', { name: 'OK' }).tap();

  // The tile is hidden while it has nothing to say, so the wait is for its element and not for its
  // display.
  await page.locator('#shownotifyText').waitFor({ state: 'attached' });
  expect(await tile('DISABLE_APP').isVisible()).toBe(false);
  // A missing request gives an empty object here, and so an empty list that fails the comparison
  // below instead of throwing.
  const stateFields = Object.keys(requestsOf('DISABLE_APP')[0] ?? {}).filter((name) =>
    /^(LAST_LOGIN|NOTIFIED|DISABLE|WATCHLIST|SUSPEND)$/.test(name),
  );
  expect(stateFields).toEqual(['LAST_LOGIN']);
  const TOTAL_DEVIATION_RECORDS = { SUSPEND: [{ incident_id: '55', period: '30' }] };
  // Has to be in place before the refresh below, which makes the tile ask again and turns it into
  // a notice of 30 days.
  server.answer(dataOf('DISABLE_APP'), { json: listAnswer([{ TOTAL_DEVIATION_RECORDS }], 1) });
  await page.evaluate('vq.widgets.getWidget("DISABLE_APP").refresh()');
  await page
    .locator('#shownotifyText', { hasText: /^Your account has been suspended for 30 days/ })
    .tap();
  await dialog('Show Cause Notification').getByRole('link', { name: 'here' }).tap();
  // The 55 comes from `incident_id` in the answer, and has travelled through the notice into the
  // address.
  await page.waitForURL(/#WORKSPACE_ID=INCIDENT_WS&incdId=55/);
  await dialog().waitFor({ state: 'detached' });

  await page.goBack();
  const cancelled = tile('ORDER_STATUS_APP').getByRole('row', { name: 'Cancelled' });
  // Only the number is a link. Tapping the label must open nothing, and the wait for rest gives a
  // wrong dialog time to appear.
  await cancelled.getByText('Cancelled').tap();
  await app.atRest();
  expect(await dialog().count()).toBe(0);
  await cancelled.getByRole('link', { name: '3' }).tap();
  const orders = page
    .locator('.vq-modal__full[data-modal-id=ORDER_DETAIL_MODEL]')
    .getByText(/^CN-/);
  await orders.first().waitFor();
  // The list has to hold as many orders as the link with the 3 has promised.
  expect(await orders.count()).toBe(3);
  await dialog().getByText('Orders: Cancelled').waitFor();
  await orders.first().tap();
  await page.waitForURL(/#WORKSPACE_ID=ORDER_SUMMARY/);
  await dialog().waitFor({ state: 'detached' });
  expect(app.errors).toEqual([]);
});

it("the browser's back key closes a message or a list before it leaves the screen", async () => {
  await openDashboard({});
  const { page } = app;
  await tapTab('About');
  await page.getByRole('link', { name: 'Read the policy' }).tap();
  await dialog('Incident Management').waitFor();
  // The first step back closes the message only; the policy link shows that the tab "About" is
  // still there.
  await page.goBack();
  await dialog().waitFor({ state: 'detached' });
  await page.getByRole('link', { name: 'Read the policy' }).waitFor();
  // With no dialog open, the same key now leaves the tab, which brings the order counts back.
  await page.goBack();
  await tile('ORDER_STATUS_APP').locator('.Counthyperlink').first().tap();
  await dialog().getByText(/^CN-/).first().waitFor();
  await page.goBack();
  await dialog().waitFor({ state: 'detached' });
  await tile('ORDER_STATUS_APP').waitFor();
  // The list is already closed, so this step leaves the dashboard itself.
  await page.goBack();
  await page.locator('.ws-list-row').first().waitFor();
  expect(await dialog().count()).toBe(0);
});

it('a hostile notice, a failing tile and a missing right each stay in their place', async () => {
  const details = {
    ...notifying('Hello <img src=x onerror="window.hit=1">'),
    userDetails: { adminUser: 'N', groupName: '' },
  };
  // One tile gets an error from the start, while the others must still fill.
  await openDashboard(details, () =>
    app.server.answer(dataOf('PAYMENT_STATUS_APP'), { status: 500 }),
  );
  const { page } = app;
  await dialog('Error').getByRole('button', { name: 'OK' }).tap();
  await tile('CATALOG_STATUS_APP').getByText('Published').waitFor();
  await page.locator('[data-item-id=notification]').tap();
  // A broken image may have no visible size, so being in the document is enough.
  await dialog('Notification').locator('img').waitFor({ state: 'attached' });
  await app.atRest();
  // Checked after the page has come to rest, when a handler that was kept would have run.
  expect(await page.evaluate('window.hit')).toBeUndefined();
  // The failed tile must not leave its loading mask over the screen.
  expect(await page.locator('[data-item-id="load-mask"]:visible').count()).toBe(0);
  await dialog().getByRole('button', { name: 'OK' }).tap();

  await tile('ACTIVITY_LOG_APP').locator('.order-details-link').first().tap();
  await dialog('Error').getByText('permission').waitFor();
  // The refused link has shown a message and left the user on the dashboard.
  expect(page.url()).toContain('NEW_SELLER_DASHBOARD');
});

// With no extra details each chart has its data and nothing is asked; an empty `sysProdTrend`
// makes the first chart alone ask the server.
it.each([
  [{}, []],
  [{ sysProdTrend: [] }, [charts[0]]],
])('the market asks the server only for what the details lack: %j', async (details, asking) => {
  await openDashboard({ sysTxnTrendData: [totals], ...details });
  await tapTab('Market');
  // Text inside the drawing shows that a chart has its data, so requests for it have been made by
  // the time they are counted.
  for (const id of charts) await tile(id).locator('svg text').first().waitFor();
  const figures = tile('PROD_TRANSACTION_VQTPL_APP').locator('b');
  // Services come before products here, and polling allows for figures that are filled in after
  // the tile is drawn.
  await expect.poll(() => figures.allTextContents()).toEqual(['₹ 950', '3', '₹ 25.0L', '12']);
  const ids = ['PROD_TRANSACTION_VQTPL_APP', ...charts];
  expect(ids.filter((id) => requestsOf(id).length > 0)).toEqual(asking);
  expect(app.errors).toEqual([]);
});

it('other pages open over the app, and the calendar shows the notes of a day', async () => {
  // The slash, the blank and the hash in this name must be encoded in an address: "A/B #1" becomes
  // "A%2FB%20%231". Left as it is, the slash would split the path and the hash would end it.
  await openDashboard({ userDetails: { primaryOrgName: 'A/B #1' } });
  const { page, server } = app;
  async function expectToOpen(path: string, tap: () => Promise<void>) {
    const home = page.url();
    // Awaiting this promise twice gives the same popup, first to check its address and then to
    // close it.
    const opened = page.waitForEvent('popup');
    await tap();
    await (await opened).waitForURL(`${server.url}/market/${path}`);
    await (await opened).close();
    expect(page.url()).toBe(home);
  }
  await page.evaluate('vq.vendor()');
  await expectToOpen('NT_VENDOR_ASSESSMENT', () =>
    dialog('Vendor Assessment').getByRole('button', { name: 'OK' }).tap(),
  );

  // Holds back the first text of the notes widget, so that it arrives after the user has chosen a
  // day.
  const drawNotes = server.hold(dataOf('EVENT_NOTES_APP'));
  await tapTab('My business');
  await expectToOpen('BID_2_5/A%2FB%20%231/0/0', () =>
    page.getByRole('button', { name: 'More bids' }).tap(),
  );
  const days = tile('DEADLINES_APP').locator('[data-day]');
  const deadline = days.filter({ hasText: 'BID-4101' });
  await days.locator('.vq-month__mark').first().waitFor();
  // The bid closes the day after tomorrow.
  if ((await deadline.count()) === 0) await page.getByRole('button', { name: 'Next month' }).tap();
  await deadline.tap();
  const notes = tile('EVENT_NOTES_APP').getByText('BID-4101 closes: 120 office chairs');
  await notes.waitFor();
  // The widget's own text comes late, and leaves the notes that the user has asked for.
  drawNotes();
  await app.atRest();
  expect(await notes.isVisible()).toBe(true);

  await tapTab('About');
  await page.getByRole('link', { name: 'View More' }).tap();
  await dialog().getByText('Chief Executive Officer').waitFor();
  await dialog().getByRole('button', { name: 'OK' }).tap();
  await page.getByRole('link', { name: 'Read the policy' }).tap();
  await expectToOpen('ASSET_SERVER/resources/pdf/Incident_Management_V6_0.pdf', () =>
    dialog('Incident Management').getByRole('link', { name: 'Click here' }).tap(),
  );
  // "Cancel" does more than close the message: it goes on to the incident screen.
  await dialog().getByRole('button', { name: 'Cancel' }).tap();
  await page.waitForURL(/#WORKSPACE_ID=INCIDENT_WS/);
  expect(app.errors).toEqual([]);
});
