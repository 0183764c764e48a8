/*
 * Takes an administrator on a touch screen through the product approval workspace, and checks what
 * stays and what is dropped when they leave a list and come back. Both tests begin with
 * openApproval, which fills the shared app variable that the locator helpers read, so no helper
 * works before it. The first test carries a filter and a page number through an incident and back.
 * The second follows taps on chart marks into the detail list. The checks compare the screen, the
 * hash of the address and the request fields that the test server has recorded.
 */
import { afterEach, expect, it } from 'vitest';
import { openClient } from '#server/testClient';
import { type App, openApp } from './app';
import { widgetFrame } from './stage';

/**
 * Set anew by openApproval in each test. The helpers below are functions, not constants, because
 * they have to read the app of the test that is running.
 */
let app: App;
afterEach(() => app.close());

const goodsId = 'PRODUCT_APPROVAL_APP';
const servicesId = 'PRODUCT_APPROVAL_SERVICE_APP';
const detailId = 'PRODUCT_ADMIN_DETAIL_APP';

/** In a stack, the element of a child has an id that starts with that of the container. */
const widgetOf = (id: string) => app.page.locator(`[data-widgetid$="${id}"]`);
/**
 * Keeps only the paths with a hex fill other than white, so paths without a fill or with a
 * gradient are not taken for marks.
 */
const marksOf = (id: string) =>
  widgetOf(id).locator('.vq-chart path[fill^="#"]:not([fill="#ffffff"])');
const rowsOf = (id: string) => widgetOf(id).locator('[data-grid-records]');
const openTab = (name: string) =>
  widgetOf('PRE_CONTRACT_APP').getByText(name, { exact: true }).first().tap();
/**
 * Reads the hash like a query string: `#WORKSPACE_ID=INCIDENT_WS&tabId=0` gives an object with two
 * string values. An address without a hash gives an empty object.
 */
const address = () => Object.fromEntries(new URLSearchParams(app.page.url().split('#')[1]));
const lastRequest = (id: string) =>
  app.server.requests.findLast(
    ({ fields }) => fields.WIDGET_ID === id && fields.INPUT_ACTION === 'INIT_DATA_ACTION',
  )?.fields;

async function openApproval(): Promise<void> {
  app = await openApp({}, { hasTouch: true });
  await app.startAtHome({}, '', 'admin1');
  await widgetFrame(app.page, 'GO_TO_APP').getByText('Product approval').tap();
  // Once the rows are drawn, the request for them is in the server's log, so a test may call
  // lastRequest right away.
  await expect.poll(() => rowsOf(goodsId).count()).toBe(10);
}

async function openFirstIncident(id: string): Promise<void> {
  await app.atRest();
  await rowsOf(id).first().getByText(/: /).first().tap();
  await expect.poll(address).toMatchObject({ WORKSPACE_ID: 'INCIDENT_WS' });
}

it('a list comes back from an incident with its filter and its page', async () => {
  await openApproval();
  const { page, server } = app;
  const goods = widgetOf(goodsId);
  // Kept from before any filter is set. It is compared with a later request, and sent again as
  // another user, at the end of the test.
  const request = lastRequest(goodsId);
  expect(request).toMatchObject({ INCIDENT_FOR: 'CATALOG', OFFERING_TYPE: 'goods' });
  expect(await page.locator('#HEADER_DIV').isVisible()).toBe(false);

  await goods.locator('.dropdown-toggle.flaticon-filter').tap();
  await goods.locator('[data-icn-action=filter] > [data-colid=TITLE]').tap();
  await goods.locator('[data-filter-form] input').fill('Wrong');
  await goods.locator('[data-action=submit]').tap();
  await expect.poll(() => lastRequest(goodsId)?.FILTER1_VALUE_TXT).toBe('Wrong');
  // The poll above ends as soon as the request is logged, which can be before its answer is drawn.
  // The pager must belong to the filtered list.
  await app.atRest();
  await goods.locator('[data-paginate=next]').tap();
  await expect.poll(() => rowsOf(goodsId).count()).toBe(7);
  const secondPage = await rowsOf(goodsId).allInnerTexts();

  await openFirstIncident(goodsId);
  expect(address()).toMatchObject({ tabId: '0', previousWorkspaceId: 'PRODUCT_APPROVAL_WS' });
  // The id in the address has to occur in the first row of page two, which shows that the tap
  // opened that row.
  expect(secondPage[0]).toContain(address().incdId);
  // Without this wait, the poll after goBack could pass on rows that had not been removed yet.
  await goods.waitFor({ state: 'detached' });
  await page.goBack();
  await expect.poll(() => rowsOf(goodsId).allInnerTexts()).toEqual(secondPage);
  expect(await goods.locator('.vq-filterbadge .vq-badge__txt').innerText()).toContain('Wrong');

  // Only the first request after the return includes the saved state.
  await openTab('Services');
  await expect.poll(() => rowsOf(servicesId).count()).toBe(8);
  await openFirstIncident(servicesId);
  await page.goBack();
  // The back key leads to the tab that the user had left.
  await expect.poll(() => rowsOf(servicesId).count()).toBe(8);
  await openTab('Goods');
  await expect.poll(() => rowsOf(goodsId).count()).toBe(10);
  // Equal fields mean that neither the filter "Wrong" nor the second page is sent any more.
  expect(lastRequest(goodsId)).toEqual(request);
  expect(app.errors).toEqual([]);

  const asSeller = await openClient(server, 'seller1').send('INIT_DATA_ACTION / VDF_CODE', request);
  expect(JSON.stringify(asSeller)).toContain('This is for administrators only.');
});

it('the overviews drive the detail list, and the return flag reopens their tab', async () => {
  await openApproval();
  const { page } = app;
  const statusId = 'PRODUCT_ADMIN_STATUS_CHART_APP';
  const labels = () => widgetOf(statusId).locator('text').allTextContents();
  await openTab('Overview');
  await expect.poll(labels).toContain('Closed');
  expect(await labels()).not.toContain('SCN Sent');
  await app.atRest();

  await marksOf(statusId).last().tap();
  const title = widgetOf(detailId).getByText('Incidents with the status Closed');
  await title.waitFor();
  // The box is measured from the top of the viewport, so this fails if the title is drawn too far
  // down. A missing box gives undefined, which fails as well.
  expect((await title.boundingBox())?.y).toBeLessThan(780);
  expect(lastRequest(detailId)).toMatchObject({
    VIEW_TYPE: 'INCIDENT_DETAIL_VIEW',
    ACTION: 'SEARCH_RECORD',
    INCIDENT_STATUS: 'Closed',
  });

  await marksOf('PRODUCT_ADMIN_REASONS_COUNT_APP').first().tap();
  await widgetOf(detailId).getByText('Incidents with the reason False claim').waitFor();
  expect(lastRequest(detailId)?.REASON).toBe('False claim');
  // toMatchObject ignores extra fields, so it takes a check of its own to show that the status
  // from the first chart is gone.
  expect(lastRequest(detailId)).not.toHaveProperty('INCIDENT_STATUS');

  await openFirstIncident(detailId);
  expect(address().tabId).toBe('1');
  const comeBack = `vq.HashManager.setHash({ WORKSPACE_ID: 'PRODUCT_APPROVAL_WS', tabId: 1 })`;
  // The flag is set before the hash changes, within one evaluation, so it is in place when the app
  // reacts to the new address.
  await page.evaluate(`autoLoad = 'Y'; ${comeBack}`);
  await widgetOf(detailId).getByText('Incidents with the reason False claim').waitFor();

  // The flag only counts once.
  await openFirstIncident(detailId);
  await page.evaluate(comeBack);
  // The address asks for tab 1 again, but without the flag the goods list opens.
  await expect.poll(() => rowsOf(goodsId).count()).toBe(10);
  expect(app.errors).toEqual([]);
});
