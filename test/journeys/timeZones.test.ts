/*
 * Follows one seller through goods, a service contract, its diary and its invoice, and compares
 * the days on screen with fixed dates, once per time zone of the browser. The steps share `stage`
 * and build on each other: `seeService` leaves the contract open for `seeLog`, which returns to
 * its details for `seeInvoice`.
 */
import { afterEach, expect, it } from 'vitest';
import { diariesOf } from '#server/features/services/state';
import { cleaning, february } from '#server/features/services/testMarket';
import { expectTexts } from './marketStage';
import { diaryOf, openServices, type ServiceStage } from './serviceStage';

const contract = cleaning.contract_number;
const goods = 'CN-2026-0003';

/** The billing cycle as the list of cycles, the diary and the invoice's form name it. */
const cycle = 'Month - 2 (01/02/2026 - 28/02/2026)';

let stage: ServiceStage;

afterEach(() => stage.close());

/**
 * Hidden panels of other tabs may stay in the page, so only the visible one counts.
 */
const panel = () => stage.page.locator('[role=tabpanel]:visible');

async function seeGoods() {
  const { page, card, showOffering, openContract, atRest } = stage;
  await showOffering('Goods');
  await expectTexts(card('CN-2026-0001'), '10/03/2026', '41 hours left to accept');
  await expectTexts(card(goods), '01/12/2025');
  await openContract(goods);
  await expectTexts(panel(), '01/12/2025', '21/12/2025');
  await page.getByRole('tab', { name: 'Shipment wise' }).tap();
  await atRest();
  await expectTexts(panel(), '05/12/2025', '08/12/2025');
  // Back to the list, where `seeService` chooses the other offering.
  await page.locator('[data-item-id="gotoOrders"]').tap();
  await card(goods).waitFor();
  await atRest();
}

async function seeService() {
  const { card, showOffering, openContract } = stage;
  await showOffering('Services');
  await expectTexts(card(contract), '29/12/2025');
  await openContract(contract);
  await expectTexts(panel(), '29/12/2025', 'start date: 01/01/2026', 'end date: 31/10/2026');
}

async function seeLog() {
  const { page, field, atRest } = stage;
  const { rows, row } = diaryOf(stage);
  await stage.button('Log Diary').first().tap();
  await rows.first().waitFor();
  await atRest();
  await expectTexts(field('Contract_Start_Date'), '01/01/2026');
  await expectTexts(field('Billing_Cycle').locator('option:checked'), cycle);
  await expectTexts(
    field('Aggregation_Cycle').locator('option:checked'),
    '22/02/2026 - 28/02/2026',
  );
  await row('22/02/2026').waitFor();
  await page.getByRole('link', { name: 'Order details' }).tap();
  await atRest();
}

async function seeInvoice() {
  const { page, server, field, atRest } = stage;
  // Changes the server's own state instead of going through an approval on screen. It has to
  // happen before the invoice details are opened, as they are to show this month's cycle.
  for (const week of diariesOf(server.marketplace).findMonth(february)?.month.weeks ?? []) {
    week.status = 'CONSIGNEE_APPROVED';
  }
  await stage.button('Invoice Details').first().tap();
  await page.locator('.service-invoice-cell-row').filter({ hasText: cycle }).waitFor();
  await stage.button('Generate').tap();
  await field('Invoice_NO').fill('SV-2');
  await atRest();
  await expectTexts(field('BILLING_CYCLE_NAME'), cycle);
  await field('BILLING_ADDRESS').selectOption({ index: 1 });
  await stage.button('Preview').tap();
  await expectTexts(page.getByRole('dialog'), '10/03/2026', '01/02/2026 to 28/02/2026');
}

// New York is behind UTC, so a day taken as midnight in UTC and shown in local time would slip:
// 01/02/2026 would become 31/01/2026. The run in UTC shows the same texts without such a shift.
it.each(['UTC', 'America/New_York'])(
  'a phone in the zone %s shows the days of the server',
  async (timezoneId) => {
    stage = await openServices({ browser: { timezoneId } });
    await seeGoods();
    await seeService();
    await seeLog();
    await seeInvoice();
    expect(stage.errors).toEqual([]);
  },
);
