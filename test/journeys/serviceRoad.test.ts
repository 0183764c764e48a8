/*
 * Follows one service from its contract to the paid invoice, with a seller and a consignee who
 * each have a screen of their own. The single test at the end calls the steps in a fixed order,
 * and a step relies on the screen and the data that the steps before it left. What the seller logs
 * is looked for on the consignee's screen, and the month that the consignee has approved is then
 * invoiced by the seller. The variable stage stands for the seller's screen throughout, while the
 * consignee's is handed from step to step.
 */
import type { Locator } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { recordAnswer } from '#server/core/transport/envelopes';
import { cleaning, fourthWeek, thirdWeek } from '#server/features/services/testMarket';
import { expectTexts, type UserScreen } from './marketStage';
import { diaryOf, openServices, requests, type ServiceStage } from './serviceStage';

const contract = cleaning.contract_number;
/**
 * Quotes and angle brackets would show a mistake in escaping, since the text goes through JSON and
 * is shown again on two screens.
 */
const comment = 'Key "B" <lost>';

const { sellersSave, sellersSubmission, consigneesSave, consigneesSubmission } = requests;

const asked = (aggregate_cycle_id: string) => ({ aggregate_cycle_id });

let stage: ServiceStage;

beforeEach(async () => {
  stage = await openServices();
});

afterEach(() => stage.close());

const dialog = ({ page }: UserScreen) => page.getByRole('dialog');

/**
 * Reads the label of the chosen option as the user sees it, not its value.
 */
const chosenIn = (field: Locator) => field.locator('option:checked').innerText();

/** Finds one of the two services in the contract's details. */
const service = (index: number) =>
  stage.page.getByRole('tabpanel').first().getByRole('article').nth(index);

const cycle = (month: number) =>
  stage.page.locator('.service-invoice-cell-row').filter({ hasText: `Month - ${month}` });

/**
 * Needs the contract's details on the screen. The wait for the third month makes sure that the
 * list is there before a step counts its rows.
 */
async function openCycles() {
  const { atRest } = stage;
  await service(0).getByRole('button', { name: 'Invoice Details' }).tap();
  await cycle(3).waitFor();
  await atRest();
}

async function seeContract() {
  const { page, card, openContract } = stage;
  await card(contract).getByText('Items (2)').tap();
  await expectTexts(card(contract), 'Rhythm: Daily');
  expect(await card(contract).innerText()).not.toContain('Material');

  await openContract(contract);
  expect(await page.getByRole('tab').count()).toBe(2);
  await expectTexts(page.getByRole('tabpanel').first(), 'Service start date: 01/01/2026');
  // The order of the buttons counts too. The first service has no resources to assign, so its
  // first step is the diary.
  const steps = (index: number) => service(index).locator('.zav-buttons').innerText();
  expect(await steps(0)).toMatch(/^Log Diary\s+Invoice Details$/);
  expect(await steps(1)).toMatch(/^Assigned Resources\s+Log Diary\s+Invoice Details$/);

  await openCycles();
  expect(await page.locator('.InvoiceDetails_bread_crumb').count()).toBe(1);
  expect(await page.locator('.service-invoice-cell-row').count()).toBe(3);
  expect(await page.getByText('View Invoice').count()).toBe(1);
  await cycle(1).getByText('View Invoice').waitFor();
  // No month can be invoiced yet. Later, openInvoice finds February ready, after the review.
  expect(await stage.button('Generate').count()).toBe(0);
}

async function openDiary() {
  const { page, field, atRest } = stage;
  const { rows, cell, buttons, chooseWeek } = diaryOf(stage);
  await page.getByRole('link', { name: 'Order details' }).tap();
  await service(0).getByRole('button', { name: 'Log Diary' }).tap();
  await rows.first().waitFor();
  await atRest();
  expect(await field('Location').innerText()).toBe('Nagpur');
  // The diary opens with the latest week of February without a choice by the user. The 22nd to the
  // 28th make the 7 rows below.
  expect(await chosenIn(field('Billing_Cycle'))).toBe('Month - 2 (01/02/2026 - 28/02/2026)');
  expect(await chosenIn(field('Aggregation_Cycle'))).toBe('1 Week (22/02/2026 - 28/02/2026)');
  expect(await rows.count()).toBe(7);
  expect(await buttons.allInnerTexts()).toEqual(['Save', 'Submit']);
  // These columns belong to the consignee, so the seller sees them but cannot change them.
  const reviewed = ["Consignee's comments", 'Deduction', 'SLA applies', 'SLA clause', 'SLA amount'];
  for (const heading of reviewed) {
    expect(await cell('22/02/2026', heading).isDisabled()).toBe(true);
  }

  // This week is no longer open to the seller: it has no buttons, and none of its fields can be
  // changed. The way back to the 22nd brings both buttons again.
  await chooseWeek('15/02/2026');
  expect(await buttons.count()).toBe(0);
  expect(await rows.locator('input:enabled, select:enabled').count()).toBe(0);
  await chooseWeek('22/02/2026');
  expect(await buttons.count()).toBe(2);
}

async function enterLog() {
  const { page } = stage;
  const { cell, chooseWeek } = diaryOf(stage);
  const hours = cell('23/02/2026', 'Hours');
  const comments = cell('23/02/2026', "Seller's comments");
  // One hour more than a day has. The check comes when the field loses the focus, so the blur is
  // needed for the message.
  await hours.fill('25');
  await hours.blur();
  await stage.acknowledge('23/02/2026 has only 24 hours.');
  await hours.clear();
  // Typed key by key, so that the field can turn down the x. The value is checked to be 6 further
  // below.
  await hours.pressSequentially('x6');
  await comments.pressSequentially(comment);
  // The box was ticked, so the tap marks the day as not delivered, which also locks its hours.
  await cell('25/02/2026', 'Delivered').tap();

  // The wait has to begin before the reload, which stops at the browser's question about unsaved
  // changes.
  const question = page.waitForEvent('dialog');
  // A refused reload never ends.
  page.reload().catch(() => {});
  expect((await question).type()).toBe('beforeunload');
  await (await question).dismiss();

  // Nothing has been saved so far. The entries must outlast the change to another week and back.
  await chooseWeek('01/02/2026');
  await chooseWeek('22/02/2026');
  expect(await hours.inputValue()).toBe('6');
  expect(await comments.inputValue()).toBe(comment);
  expect(await cell('25/02/2026', 'Delivered').isChecked()).toBe(false);
  expect(await cell('25/02/2026', 'Hours').isDisabled()).toBe(true);
}

async function submitLog() {
  const { sent, tapTwice, acknowledge, atRest } = stage;
  const { buttons } = diaryOf(stage);
  await tapTwice(stage.button('Submit'));
  // Submit only opens a question. Until it is answered with Yes, neither the save nor the
  // submission may leave.
  expect([...sent(sellersSave), ...sent(sellersSubmission)]).toEqual([]);
  await tapTwice(dialog(stage).getByText('Yes', { exact: true }));
  const [save, ...others] = sent(sellersSave);
  expect(others).toEqual([]);
  // Only the two changed days are sent, the 23rd and the 25th, not all seven. The start time goes
  // along although the seller did not enter it.
  expect(JSON.parse(save?.seller_entered_data ?? '')).toMatchObject([
    {
      is_delivered: 'true',
      seller_comments: comment,
      seller_entered_data: { $hours: '6', $start_time: '23/02/2026 08:00:00' },
    },
    { is_delivered: 'false' },
  ]);
  expect(sent(sellersSubmission)).toMatchObject([asked(fourthWeek)]);
  // Two taps on Yes must not leave a second dialog behind the message.
  expect(await dialog(stage).count()).toBe(1);
  await acknowledge('Service Log updated successfully');
  await atRest();
  expect(await buttons.count()).toBe(0);
}

const openReview = async () => {
  const consignee = await stage.join('consignee1', '#WORKSPACE_ID=SERVICE_REVIEWS_WS');
  const { page, atRest } = consignee;
  // Within this function the name stands for the article on the page and hides the imported
  // service. The number of the contract is therefore taken from the constant at the top.
  const cleaning = page.getByRole('article').filter({ hasText: 'Office cleaning' });
  await cleaning.filter({ hasText: contract }).getByRole('link', { name: 'Log diary' }).tap();
  await diaryOf(consignee).rows.first().waitFor();
  await atRest();
  return consignee;
};

async function seeLog(consignee: UserScreen) {
  const { page, field, atRest } = consignee;
  const { cell, row, chooseWeek } = diaryOf(consignee);
  // The same head is shown to the seller and hidden from the consignee.
  expect(await stage.page.locator('#HEADER_DIV').isVisible()).toBe(true);
  expect(await page.locator('#HEADER_DIV').isVisible()).toBe(false);
  expect(await field('Services_DDL').isDisabled()).toBe(true);
  expect(await field('Consignee_Name').isDisabled()).toBe(true);
  // The consignee's diary starts with the week of the 15th, not with the one just submitted. The
  // sums fit together: 14,250.00 - 500.00 = 13,750.00.
  await row('15/02/2026').waitFor();
  await expectTexts(page.locator('#workspaceContainer'), '14,250.00', '500.00', '13,750.00');

  await chooseWeek('22/02/2026');
  expect(await cell('23/02/2026', 'Hours').inputValue()).toBe('6');
  expect(await cell('23/02/2026', "Seller's comments").inputValue()).toBe(comment);
  expect(await cell('25/02/2026', 'Delivered').isChecked()).toBe(false);
  await consignee.button('Read the agreement').tap();
  await expectTexts(dialog(consignee), 'Late start', '₹ 14,250.00');
  await dialog(consignee).getByText('Close', { exact: true }).tap();
  // The dialog has to be gone before the next step, which could otherwise tap on it instead of the
  // diary.
  await dialog(consignee).waitFor({ state: 'detached' });
  await atRest();
}

async function reviewLog(consignee: UserScreen) {
  const { page, cut, sent, tapTwice, acknowledge, atRest } = consignee;
  const { cell, row } = diaryOf(consignee);
  await cell('25/02/2026', 'Deduction').fill('450');
  await cell('23/02/2026', 'SLA applies').tap();
  await cell('23/02/2026', 'SLA clause').selectOption('Late start');
  await cell('23/02/2026', 'SLA amount').fill('300');
  await cell('23/02/2026', 'SLA amount').blur();
  // The page has numbered the instance by itself, before anything was saved.
  expect(await row('23/02/2026').locator('[data-title="SLA instance"]').innerText()).toBe('1');

  // While the connection is cut the save fails, and the entries must stay on the screen. After
  // restore the same values are sent without being typed again.
  const restore = await cut();
  await consignee.button('Save').tap();
  await acknowledge('Error while updating Comments');
  await restore();
  await tapTwice(consignee.button('Save'));
  // The save that failed is not in the list, so the double tap after it accounts for the single
  // entry.
  const [save, ...others] = sent(consigneesSave);
  expect(others).toEqual([]);
  expect(JSON.parse(save?.consignee_approved_data ?? '')).toMatchObject([
    { sla_required: 'true', sla_clause_id: 'LATE', sla_instance: '1', sla_amount: '300' },
    { crac_deduction_amount: '450', is_delivered: 'false' },
  ]);
  await acknowledge('Service Log updated successfully');
  await atRest();
  // The new 300 joins the 500 from before: 500 + 300 = 800, and 14,250 - 800 = 13,450. The
  // deduction of 450 is kept apart and does not lower the amount that is left.
  await expectTexts(
    page.locator('#workspaceContainer'),
    'SLA amounts so far: ₹ 800.00',
    'SLA amount left: ₹ 13,450.00',
    'Deductions so far: ₹ 450.00',
  );
}

async function approveLog(consignee: UserScreen) {
  const { page, server, field, sent, tapTwice, acknowledge, atRest } = consignee;
  const { row, buttons } = diaryOf(consignee);
  const approve = async () => {
    await consignee.button('Approve').tap();
    await tapTwice(dialog(consignee).getByText('Yes', { exact: true }));
  };
  // An answer that arrives but says FAIL, unlike the cut connection above. It is given once, so
  // the second approval succeeds.
  const refusal = recordAnswer({ responseCode: 'FAIL' });
  server.answer(consigneesSubmission, { json: refusal, times: 1 });
  await approve();
  await acknowledge('Error while updating Service Logs');
  await atRest();
  // After a refusal the week stays open, and both buttons have to be there for another attempt.
  expect(await buttons.allInnerTexts()).toEqual(['Save', 'Approve']);
  await approve();
  await acknowledge('Service Log updated successfully');
  // One request for each attempt, although Yes is tapped twice each time.
  expect(sent(consigneesSubmission)).toMatchObject([asked(fourthWeek), asked(fourthWeek)]);

  // A reload brings the consignee back to the diary of the same service, again with the week of
  // the 15th. That week is approved too, which leaves neither of the two weeks open for the
  // invoice.
  await page.reload();
  await row('15/02/2026').waitFor();
  await atRest();
  expect(await chosenIn(field('Services_DDL'))).toBe('Office cleaning');
  await approve();
  await acknowledge('Service Log updated successfully');
  expect(sent(consigneesSubmission).at(-1)).toMatchObject(asked(thirdWeek));
}

async function openInvoice() {
  const { page, field, tapTwice, atRest } = stage;
  await page.getByRole('link', { name: 'Order details' }).tap();
  await openCycles();
  await expectTexts(cycle(2), 'Ready to invoice');
  // Two quick taps must still lead to one form that can be used.
  await tapTwice(cycle(2).getByText('Generate'));
  await field('ORDER_NO').waitFor();
  await atRest();
  await expectFields({ ORDER_NO: contract, INVOICE_DATE: '10/03/2026', SUB_TOTAL: '13,500.00' });
}

/**
 * Gathers the fields in one object before comparing, so that a failure shows all wrong values
 * together. Inputs are read by their value, other elements by their text.
 */
async function expectFields(values: Record<string, string>) {
  const shown = Object.keys(values).map(async (itemId) => [
    itemId,
    await stage
      .field(itemId)
      .evaluate((field) => (field instanceof HTMLInputElement ? field.value : field.textContent)),
  ]);
  expect(Object.fromEntries(await Promise.all(shown))).toEqual(values);
}

const preview = { LOG_API: 'GENERATE_SERVICE_INVOICE_PREVIEW' };

async function enterAmounts() {
  const { page, field, type, sent, acknowledge } = stage;
  // The two taxes make 1,215 + 1,215 = 2,430, and with the subtotal 13,500 + 2,430 = 15,930.
  await type({ CGST: '1215', SGST_UTGST_IGST: '1215' });
  await expectFields({ TAXES_OTHERS: '2,430.00', TOTAL_AMOUNT: '15,930.00' });
  // Freight has its own sum, 100 + 9 + 9 = 118. It is added to the amount due, 15,930 + 118 =
  // 16,048, but not to the total.
  await type({ FREIGHT: '100', FREIGHT_CGST: '9', FREIGHT_GST_TYPE: '9' });
  const due = { FREIGHT_ITEM_PRICE: '118.00', SERVICE_TOTAL_AMOUNT_DUE: '16,048.00' };
  await expectFields(due);
  // A negative amount brings a message and is left out of the sums, which stay as they were.
  await type({ CESS: '-1' });
  await page.getByText('Invalid amount').waitFor();
  await expectFields({ TOTAL_AMOUNT: '15,930.00', ...due });
  // In binary fractions 0.1 + 0.2 gives slightly more than 0.3. The total still has to read
  // 15,930.30, and the valid value takes the message away.
  await type({ CESS: '0.1', OTHER_CHARGES: '0.2' });
  await expectFields({ TOTAL_AMOUNT: '15,930.30' });
  expect(await page.getByText('Invalid amount').isVisible()).toBe(false);

  // A single space does not count as a remark. Since other charges of 0.2 are entered, the preview
  // is refused before any request is sent.
  await type({ Invoice_NO: 'SV-2', OTHER_CHARGES_REMARKS: ' ' });
  await field('BILLING_ADDRESS').selectOption({ label: '1 Sample Street, Pune' });
  await stage.button('Preview').tap();
  await acknowledge('Please provide remarks for other charges.');
  expect(sent(preview)).toEqual([]);
}

async function previewInvoice() {
  const { type, sent, tapTwice } = stage;
  // Without the two small amounts no remarks are needed, and the sums return to 15,930.00 and
  // 16,048.
  await type({ CESS: '', OTHER_CHARGES: '' });
  await tapTwice(stage.button('Preview'));
  const [request, ...others] = sent(preview);
  expect(others).toEqual([]);
  // The date goes out with the year first, while the form shows 10/03/2026. The amounts are sent
  // without separators for thousands.
  expect(JSON.parse(request?.invoiceDetails ?? '')).toMatchObject({
    consignee_post_id: 'C1',
    parent_shipment_id: 'P1019-1',
    invoice_date: '2026-03-10T00:00:00',
    pro_rata: { totalValue: '15930.00' },
    totalAmountDue: '16048',
  });
  await expectTexts(dialog(stage), '₹');
}

async function createInvoice() {
  const { page, sent, tapTwice, acknowledge } = stage;
  const warning = page.getByText('Please select the terms & conditions.');
  const create = stage.button('Create invoice');
  const creation = { LOG_API: 'GENERATE_SERVICE_INVOICE' };
  // The terms are not accepted yet, so this tap brings the warning. The single request counted
  // below shows that it sent nothing.
  await create.tap();
  await warning.waitFor();
  await dialog(stage).getByRole('checkbox').tap();
  await tapTwice(create);
  expect(sent(creation)).toHaveLength(1);
  await acknowledge('Invoice successfully created.');
}

async function seePayment() {
  const { page, server, openContract, atRest, documents } = stage;
  await page.getByText('(18)').waitFor();
  await atRest();
  // The contract has to be opened after this, so that its months are shown as they stand once the
  // invoice is paid.
  server.skip(30);
  await openContract(contract);
  await openCycles();
  await expectTexts(cycle(2), 'Invoice paid');
  await cycle(2).getByText('View Invoice').tap();
  // The document arrives some time after the tap, so the list is read again until it matches.
  await expect.poll(documents).toEqual(['19112_receipt.pdf']);
}

it('a service is logged, reviewed, invoiced and paid', async () => {
  await seeContract();
  await openDiary();
  await enterLog();
  await submitLog();
  const consignee = await openReview();
  await seeLog(consignee);
  await reviewLog(consignee);
  await approveLog(consignee);
  await openInvoice();
  await enterAmounts();
  await previewInvoice();
  await createInvoice();
  await seePayment();
  for (const { errors } of [stage, consignee]) {
    // The connection that reviewLog cuts leaves such errors behind, so they are expected. Any
    // other error on either screen fails the test.
    expect(errors.filter((error) => !error.includes('ERR_FAILED'))).toEqual([]);
  }
}, 240_000);
