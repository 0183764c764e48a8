import { setTimeout } from 'node:timers/promises';
import { afterEach, expect, it } from 'vitest';
import { makeIncident } from '#server/features/incidents/records/makeIncident';
import { openIncidents } from './incidentStage';
import { expectTexts, openScreen } from './marketStage';

let stage: Awaited<ReturnType<typeof openScreen>>;
afterEach(() => stage.close());

const administration = '#WORKSPACE_ID=SELLER_ADMIN_WS';

const frame = (widgetId: string) => stage.page.locator(`[data-widgetid$="${widgetId}"]`).last();

const rows = (widgetId: string) => frame(widgetId).locator('.ws-list-row, [data-grid-records]');

const requests = (widgetId: string) =>
  stage.sent({ INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: widgetId });

/** On a phone only the first tabs fit. The others are in a menu. */
async function openTab(name: string): Promise<void> {
  const { page, atRest } = stage;
  const tab = page.getByRole('tab', { name });
  const menu = page.locator('[data-widgetid="ADMIN_APP"] .dropdown-toggle').first();
  if (!(await tab.isVisible())) await menu.tap();
  await tab.tap();
  await atRest();
}

it('an administrator comes back from an incident to the same row of the same list', async () => {
  stage = await openIncidents(administration, ['ESCALATED_APP'], {
    userName: 'admin1',
    facts: { INCIDENT_STATUS: 'EscalatedToZav' },
  });
  const { page, atRest, errors } = stage;
  await openTab('Escalated');
  const list = frame('ESCALATED_APP');
  await list.locator('.dropdown-toggle.flaticon-filter').tap();
  await list.locator('[data-icn-action=filter] > [data-colid=INCIDENT_ID]').tap();
  await list.locator('[data-filter-form] input').fill('5');
  await list.locator('[data-action=submit]').tap();
  await atRest();
  for (const id of ['503', '505']) {
    await list.locator('[data-paginate=next]').tap();
    await expectTexts(rows('ESCALATED_APP').first(), id);
    await atRest();
  }
  await rows('ESCALATED_APP').first().tap();
  await page.getByText('Back to Incidents').waitFor();
  expect(Object.fromEntries(new URLSearchParams(new URL(page.url()).hash.slice(1)))).toMatchObject({
    incdId: '505',
    tabId: '1',
    previousWorkspaceId: 'SELLER_ADMIN_WS',
  });
  await atRest();

  await page.getByText('Back to Incidents').tap();
  await expectTexts(rows('ESCALATED_APP').first(), '505');
  expect(requests('ESCALATED_APP').at(-1)).toMatchObject({
    currentPage: '3',
    FILTER1_FIELD: 'INCIDENT_ID',
    FILTER1_VALUE_TXT: '5',
  });
  await expectTexts(frame('ESCALATED_APP').locator('.vq-filterbadge'), '5');
  await atRest();
  expect(await page.evaluate('scrollY')).toBeGreaterThan(0);

  await openTab('Incidents');
  const own = () => requests('ADMIN_INCIDENT_APP').at(-1);
  await page.getByLabel('Show').selectOption('Raised by me');
  await expect.poll(own).toHaveProperty('CREATED_BY', 'admin1');
  expect(own()).not.toHaveProperty('VERSION');
  await page.getByLabel('DCEO').selectOption('Leela Menon');
  await expect.poll(own).toHaveProperty('DCEO_ID', 'dceo2');
  await page.getByLabel('DCEO').selectOption('All');
  await expect.poll(own).not.toHaveProperty('DCEO_ID');
  await atRest();
  expect(errors).toEqual([]);
});

it('an entry of a watch list goes, although its form comes late', async () => {
  stage = await openScreen(administration, { userName: 'admin1' });
  const { page, server, type, acknowledge, sent, atRest, field, errors } = stage;
  server.incidents.all = [
    makeIncident({
      INCIDENT_ID: '501',
      CREATED_AT: '2026-03-01T12:00:00+05:30',
      ACTION_TAKEN: 'Delayed_buyer',
      ACTION_REASON: 'PAYMENT_OVERDUE',
    }),
  ];
  await openTab("Buyers' watch list");
  const revoke = frame('BUYER_WATCHLIST_APP').getByRole('button', { name: 'Revoke' });
  const definition = { PAGE_CODE_TYPE: 'FDF_CODE' };
  const asked = server.next(definition);
  const answer = server.hold(definition);
  await revoke.tap();
  await asked;
  // The form's values have to wait for its definition, however long that takes.
  await setTimeout(1000);
  answer();
  await type({ COMMENTS: 'Paid' });
  await page.getByRole('button', { name: 'Submit' }).tap();
  await acknowledge('Action posted successfully.');
  const [request] = sent({ INPUT_ACTION: 'AGAINST_BUYER' });
  expect(JSON.parse(request?.commentData ?? '')).toMatchObject({
    INCIDENT_ID: '501',
    ACTION: 'UPDATE',
    STATUS: 'Revoked',
  });
  await revoke.waitFor({ state: 'detached' });
  await atRest();

  await page.getByRole('button', { name: 'New', exact: true }).tap();
  await page.getByLabel('A bid').check();
  await page.getByRole('button', { name: 'Continue' }).tap();
  await type({ INCIDENT_DESC: 'Late again', BID_LOOKUP: 'BID-1003' });
  const sellers = () => field('BID_SELLERS_DROPDOWN').locator('option').allInnerTexts();
  await expect.poll(sellers).toEqual(['Select', 'Sample Traders']);
  const parties = page.locator('[data-item-id="BID_PANEL"]').first();
  await expectTexts(parties, 'Public works', 'Sample traders');

  const json = { responseCode: 'FAILURE', message: 'Unknown bid' };
  server.answer({ INPUT_ACTION: 'GET_BID_DETAILS' }, { json });
  await type({ BID_LOOKUP: 'BID-1004' });
  await acknowledge('Unknown bid');
  await expect.poll(sellers).toEqual(['Select']);
  expect(await parties.innerText()).toBe('');
  expect(await field('INCIDENT_DESC').inputValue()).toBe('Late again');
  expect(errors).toEqual([]);
});

it('an officer sees the incidents behind a counter', async () => {
  stage = await openScreen('', { userName: 'dceo1' });
  const { page, atRest, errors } = stage;
  await page.locator('#CLOSED_COUNT').tap();
  await frame('DCEO_STATUS_GRID_VIEW_APP').getByText('Closed Incidents').waitFor();
  await atRest();
  expect(requests('DCEO_STATUS_GRID_VIEW_APP').at(-1)).toMatchObject({ CURRENT_VIEW: 'CLOSED' });
  const count = Number(await page.locator('#CLOSED_COUNT b').innerText());
  expect(count).toBeGreaterThan(0);
  expect(await rows('DCEO_STATUS_GRID_VIEW_APP').count()).toBe(count);
  expect(errors).toEqual([]);
});

it('an approver sees what an officer recommends, and the administration still shows all', async () => {
  stage = await openScreen('', { userName: 'aceo1' });
  const { page, atRest, errors } = stage;
  const officer = rows('DCEO_LISTING_GRID_VIEW_WGT').filter({ hasText: 'Kapoor' });
  await officer.locator('.vq-tr', { hasText: 'To approve' }).locator('.vq-listview-val').tap();
  await frame('INCIDENT_RECOMMENDATION_APP').getByText('Recommendations - Dev Kapoor').waitFor();
  await atRest();
  expect(requests('INCIDENT_RECOMMENDATION_APP')).toMatchObject([
    { DCEO_ID: 'dceo1', STATUS_TYPE: 'RECOMMEND' },
  ]);
  await page.getByRole('link', { name: 'Incident administration' }).tap();
  await openTab('Recommendations');
  const all = requests('INCIDENT_RECOMMENDATION_APP').at(-1);
  expect(all).toHaveProperty('VERSION', '3.0');
  expect(all).not.toHaveProperty('DCEO_ID');
  expect(all).not.toHaveProperty('STATUS_TYPE');
  expect(errors).toEqual([]);
});
