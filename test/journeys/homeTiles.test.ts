import { afterEach, expect, it } from 'vitest';
import { listAnswer } from '#server/core/transport/envelopes';
import type { SampleServerOptions } from '#server/sampleServer';
import { type App, openApp } from './app';
import { widgetFrame } from './stage';

let app: App;

afterEach(() => app.close());

const tile = (id: string) => widgetFrame(app.page, id);
const dataOf = (WIDGET_ID: string) => ({ INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID });
const answerWith = (records: object[], additionalData?: object) => ({
  json: listAnswer(records, records.length, additionalData),
});
const refresh = (id: string) =>
  app.page.evaluate((one) => vq.widgets.getWidget(one)?.refresh(), id);

async function open(options: SampleServerOptions = {}): Promise<void> {
  app = await openApp(options, { hasTouch: true });
}

const startOnDashboard = (userName: string) =>
  app.startAtHome({}, '#WORKSPACE_ID=NEW_SELLER_DASHBOARD', userName);

it('a seller whose details come late is greeted by name, and sees what is still to do', async () => {
  await open();
  const release = app.server.hold({ INPUT_ACTION: 'APP_DETAILS' });
  const module = app.page.waitForResponse('**/WSPACE_NEW_SELLER_DASHBOARD*.js*');
  await startOnDashboard('seller2');
  await module;
  await app.page.waitForFunction(() => 'calculate' in globalThis);
  release();
  await tile('SELLER_APP').getByRole('heading', { name: 'Hello Vikram!' }).waitFor();
  await tile('SELLER_APP').getByText('No rating yet').waitFor();
  await tile('REGISTRATION_APP').getByText('40%').waitFor();
  await tile('ACTIVITY_LOG_APP').getByText('Nothing is waiting for you.').waitFor();
  expect(app.errors).toEqual([]);
});

it('the activity log lists the orders to accept first, and an entry without a type as it is', async () => {
  await open();
  await startOnDashboard('seller1');
  const entries = tile('ACTIVITY_LOG_APP').locator('.zav-activity');
  await expect
    .poll(() => entries.first().innerText())
    .toMatch(
      /^Order Acceptance Pending\s+Order #CN-[\d-]+ is pending for acceptance\.\s+Expires on: in /,
    );
  const DUE_DATE = new Date(Date.now() - 73 * 3_600_000).toISOString();
  app.server.answer(dataOf('ACTIVITY_LOG_APP'), answerWith([{ ORDER_NO: 'Audit', DUE_DATE }]));
  await refresh('ACTIVITY_LOG_APP');
  await entries.getByText('Audit').waitFor();
  expect(await entries.innerText()).toMatch(/^Audit\s+3 days ago$/);
  expect(app.errors).toEqual([]);
});

it('the way back from an order leads to the activity from which it was opened', async () => {
  await open();
  const { page } = app;
  await startOnDashboard('seller1');
  const links = tile('ACTIVITY_LOG_APP').locator('.order-details-link');
  const first = await links.first().innerText();
  await app.atRest();
  await tile('ACTIVITY_LOG_APP').getByRole('button', { name: 'Next' }).tap();
  await expect.poll(() => links.first().innerText()).not.toBe(first);
  const opened = await links.last().innerText();
  await links.last().tap();
  await page.waitForURL(/ORDER_SUMMARY/);
  await app.atRest();
  await page.goBack();
  const link = links.filter({ hasText: opened });
  await link.waitFor();
  await app.atRest();
  const { y = -1 } = (await link.boundingBox()) ?? {};
  expect(y > 0 && y < 780).toBe(true);
});

it("the administrator's charts say when they are empty, and a category opens its catalogue", async () => {
  await open({ details: { productCount: [], serviceCount: [] } });
  const { page, server } = app;
  const goods = 'NEW_LOCATION_WISE_TRANSACTIONS_PROD_APP';
  const services = 'NEW_LOCATION_WISE_TRANS_SERVICE_APP';
  const listing = 'CATEGORY_WISE_LISTING_GRD_APP';
  server.answer(dataOf(goods), answerWith([], { chartProperties: {} }));
  server.answer(dataOf(services), answerWith([]));
  server.answer(
    dataOf(listing),
    answerWith([
      { CATEGORY_ID: '0', CATEGORY_NAME: '--NA--' },
      { CATEGORY_ID: '', CATEGORY_NAME: 'Unfiled' },
      { CATEGORY_ID: 'a/b #1', CATEGORY_NAME: 'Lamps' },
    ]),
  );
  await startOnDashboard('admin1');
  await tile('ORG_VOLUME_APP').getByText('Local bodies').waitFor();
  await tile(goods).getByText('No Orders Fulfilled').waitFor();
  await tile(services).getByText('No Data', { exact: true }).waitFor();

  for (const name of ['--NA--', 'Unfiled']) await tile(listing).getByText(name).tap();
  const lamps = tile(listing).getByText('Lamps');
  for (const tap of [() => lamps.tap(), () => lamps.dblclick()]) {
    const opened = page.waitForEvent('popup');
    await tap();
    const catalogue = await opened;
    await catalogue.waitForURL('**/market/MARKET_CATALOG/a%2Fb%20%231');
    expect(app.context.pages()).toHaveLength(2);
    await catalogue.close();
  }
  expect(app.errors).toEqual([]);
});

it.each([
  ['DCEO,ACEO', 'ACEO_MUL_APP'],
  ['INCIDENT ACTION APPROVER', 'ACEO_MUL_APP'],
  ['DCEO, ACEO', 'DCEO_MULTI_APP'],
])('an officer of the groups "%s" gets %s', async (groupName, dashboard) => {
  await open({ details: { userDetails: { groupName } } });
  const chart = 'INCIDENT_STATUS_COUNT_CHART_APP';
  app.server.answer(dataOf(chart), answerWith([], { chartProperties: {} }));
  await startOnDashboard('dceo1');
  await app.page
    .locator(`.DCEO_EMPTY_APP [data-widgetid="${dashboard}---${chart}"]`)
    .getByText("No Incidents In DCEO'S Queue")
    .waitFor();
  expect(app.errors).toEqual([]);
});

it.each(['M', 'D'])('with the device "%s" each tile of a tab is a card', async (setDevice) => {
  await open({ settings: { setDevice } });
  await startOnDashboard('seller1');
  const frame = app.page.locator('[data-widgetid="ACTIVITY_LOG_APP"] .vq-app').first();
  await frame.locator('.zav-activity').first().waitFor();
  expect(await frame.evaluate((card) => getComputedStyle(card).borderTopWidth)).toBe('1px');
});
