/*
 * Takes one order through invoicing, dispatch, delivery and payment in a single long test. The
 * setup pays for and accepts the order directly on the server; the rest happens on the screen. The
 * steps are functions that share `stage` and the order's records, and each starts from the screen
 * and the bookings that the one before has left, so their order matters. Of the four chairs, three
 * go out with invoice A-1 and the last with A-2.
 */
import type { Route } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { dispatchesOf } from '#server/features/orders/records/shipments';
import { expectTexts } from './marketStage';
import { type OrderStage, openOrders } from './orderStage';
import { swipe } from './stage';

const contract = 'CN-2026-0004';
/**
 * Day, month and year: the request for a delivery carries the same day as 2026-03-10.
 */
const today = '10/03/2026';

let stage: OrderStage;

/** The order has been accepted, and consists of four chairs for one consignee. */
beforeEach(async () => {
  stage = await openOrders({ encryption: true });
  const { orders } = stage.server;
  // The replies are checked here so that a failed preparation shows up at once, and not as a
  // puzzling screen later.
  expect(orders.pay(contract, '59.00')).toMatchObject({ responseCode: 'SUCCESS' });
  expect(orders.accept(contract)).toMatchObject({ responseCode: 'SUCCESS' });
});

afterEach(() => stage.close());

const dialog = () => stage.page.getByRole('dialog');
/**
 * Restricted to the visible panel, so that the helpers work on whichever tab is open.
 */
const panel = () => stage.page.locator('[role=tabpanel]:visible');

async function openTab(name: string) {
  await stage.page.getByRole('tab', { name }).tap();
  await stage.atRest();
}

const dispatches = () => panel().locator('tbody tr');

/**
 * The tab with the shipments must be open, as the row is sought in the visible panel.
 */
async function showDispatch(invoiceNo: string) {
  const row = dispatches().filter({ hasText: invoiceNo });
  await row.getByText('Details', { exact: true }).tap();
  await dialog().locator('.shipment_wise_details').waitFor();
  await stage.atRest();
}

async function openDetails() {
  const { page, atRest, card } = stage;
  await card(contract).getByText(contract).tap();
  await panel().waitFor();
  await atRest();
  expect(await page.getByRole('tab').count()).toBe(3);
}

/** Fills in the form for some of the order's chairs, and opens the server's preview of the invoice. */
async function previewInvoice(INVOICE_NO: string, mode: string, rest: Record<string, string>) {
  const { field, type, atRest } = stage;
  await openTab('Consignee wise');
  await panel().locator('.process-order-btn').tap();
  await field('INVOICE_NO').waitFor();
  await atRest();
  await type({ INVOICE_NO, INVOICE_DATE: today, DISPATCH_DATE: today });
  await field('BILL_ADDR').selectOption('1 Sample Street, Pune');
  await field('DISPATCH_MODE').selectOption(mode);
  // Typed after the way of dispatch has been chosen: the call for a courier brings tracking fields
  // along, the one for delivery by hand only a quantity.
  await type(rest);
  await stage.button('Preview invoice').tap();
  await stage.button('Create invoice').waitFor();
  await atRest();
}

const creations = () => stage.sent({ INPUT_ACTION: 'CREATE_INVOICE' });

async function createInvoice() {
  const { page, atRest, tapTwice, acknowledge } = stage;
  await previewInvoice('A-1', 'Courier', {
    tracking_code: 'T-77',
    tracking_url: 'https://example.org/t/77',
    SuppliedQty: '3',
    FREIGHT: '200',
    FREIGHT_CGST: '18',
    FREIGHT_GST_TYPE: '18',
  });
  await expectTexts(dialog(), 'Tax invoice A-1', '₹ 7,736.00');
  // The preview offers no close button, and the back key leaves it open as well.
  expect(await dialog().getByRole('button', { name: 'Close' }).count()).toBe(0);
  await page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  expect(await dialog().count()).toBe(1);

  const warning = page.getByText('Please select the terms & conditions.');
  expect(await warning.isVisible()).toBe(false);
  await stage.button('Create invoice').tap();
  await warning.waitFor();
  const terms = page.getByRole('checkbox');
  // The refused attempt also moves the focus to the checkbox that is missing.
  expect(await terms.evaluate((box) => box === document.activeElement)).toBe(true);
  await terms.tap();
  await warning.waitFor({ state: 'hidden' });

  await tapTwice(stage.button('Create invoice'));
  // One request in total: the attempt without the terms has sent none, and the double tap only
  // one.
  expect(creations()).toHaveLength(1);
  await acknowledge('Invoice created. Marketplace number Z-1004-1-1');
  await panel().waitFor();
  await atRest();

  // Nothing is left to do on the screen of the invoice, so no step leads there.
  await page.goBack();
  await stage.card(contract).waitFor();
  await atRest();
  // The second step forward shows that no later entry of the history leads to the invoice either.
  for (let step = 0; step < 2; step++) {
    await page.goForward();
    await panel().waitFor();
    await atRest();
    expect(page.url()).toContain('#WORKSPACE_ID=ORDER_SUMMARY');
  }
}

async function seeDispatch() {
  const { page, documents } = stage;
  await openTab('Shipment wise');
  expect(await dispatches().count()).toBe(1);
  await expectTexts(dispatches(), /^A-1 .* 3 ₹ 7,736.00/);
  await showDispatch('A-1');
  // Neither certificate nor payment exists before the delivery. `seePayment` opens the same window
  // again when both do.
  await expectTexts(
    dialog(),
    'T-77',
    'The acceptance certificate (CRAC) has not been generated yet',
    'The payment has not been made yet',
  );
  const link = page.getByRole('link', { name: 'https://example.org/t/77' });
  expect(await link.getAttribute('href')).toBe('https://example.org/t/77');
  await dialog().locator('.flaticon-modal-close').tap();
  await panel().getByText('Download', { exact: true }).tap();
  await expect.poll(documents).toEqual(['S1004-1-1_receipt.pdf']);
}

/** The server books the invoice, but its answer is lost, so the seller tries again. */
async function createInvoiceTwice() {
  const { page, context, server, field, acknowledge, atRest } = stage;
  // One chair is left, as three of the four are on A-1.
  await previewInvoice('A-2', 'By hand', { SuppliedQty: '1' });
  await page.getByRole('checkbox').tap();
  const loseAnswer = async (route: Route) => {
    // `fetch` lets the server handle the request in full, and `abort` then keeps the answer from
    // the page. Aborting alone would leave nothing booked.
    await route.fetch();
    await route.abort();
  };
  // The pattern fits any request to this address, whatever its action, so the route is set right
  // before the tap. It works once, and the second attempt gets through.
  await context.route('**/WidgetControllerServlet', loseAnswer, { times: 1 });
  await stage.button('Create invoice').tap();
  await acknowledge('No answer has arrived');
  const release = server.hold({ INPUT_ACTION: 'CREATE_INVOICE' });
  await stage.button('Create invoice').tap();
  // Goes back while the second attempt is pending. The listener is registered before the step, and
  // awaiting it makes sure that the step has begun before the answer is released.
  await page.evaluate(async () => {
    const step = new Promise((resolve) =>
      navigation.addEventListener('navigate', resolve, { once: true }),
    );
    setTimeout(() => history.back());
    await step;
  });
  release();
  await acknowledge('An invoice with this number exists already.');
  const order = server.orders.find(contract);
  // The number is refused the second time, so A-2 is booked once despite two attempts.
  expect(order && dispatchesOf(order).map(({ sellerInvoiceNo }) => sellerInvoiceNo)).toEqual([
    'A-1',
    'A-2',
  ]);

  await stage.button('Cancel').tap();
  await dialog().waitFor({ state: 'detached' });
  // Cancelling the preview returns to the form with its entries, which is why leaving the form
  // brings up the question below.
  expect(await field('INVOICE_NO').inputValue()).toBe('A-2');
  expect(await field('SuppliedQty').inputValue()).toBe('1');
  await stage.button('Back').tap();
  const question = dialog().filter({ hasText: 'What you entered will be lost.' });
  await question.getByRole('button', { name: 'OK' }).tap();
  await panel().waitFor();
  await atRest();
  await openTab('Consignee wise');
  // Three chairs and one make four, so dashes stand where the button for another invoice was.
  expect(await panel().locator('.zav-buttons--end').innerText()).toBe('--');
  await page.goBack();
  await stage.card(contract).waitFor();
  await page.goForward();
  await panel().waitFor();
  await atRest();
}

async function recordDelivery(invoiceNo: string, shipment_number: string) {
  const { page, field, type, tapTwice, sent } = stage;
  await page.locator('[data-widgetid="INVOICE_DETAILS_APP"]').getByText(invoiceNo).tap();
  await type({ DELIVERY_DATE: today });
  await tapTwice(field('UPDATE_POD_BTN'));
  const updates = sent({ INPUT_ACTION: 'UPDATE_INVOICE', shipment_number });
  // The array must match in length too, so the double tap may have sent only one update. The
  // filter by shipment keeps the updates of the two invoices apart.
  expect(updates).toMatchObject([{ orderNo: '1004', DELIVERY_DATE: '2026-03-10T00:00:00+05:30' }]);
  expect(updates[0]).not.toHaveProperty('invoice_No');
  // Looks up what is drawn at the centre of the banner. If something covers it, or if that point
  // is outside the window, the result isn't part of the banner and the check fails.
  const isInView = await page.locator('.alert-success').evaluate((banner) => {
    const { x, y, width, height } = banner.getBoundingClientRect();
    return banner.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  });
  expect(isInView).toBe(true);
}

/** After a delivery, the screen and its controls are drawn anew. */
async function tryControls() {
  const { page, atRest } = stage;
  await openTab('Consignee wise');
  const table = panel().locator('table').first();
  // The first tap folds the table away and the second brings it back.
  for (const state of ['hidden', 'visible'] as const) {
    await panel().locator('.butpoparrow').first().tap();
    await table.waitFor({ state });
  }
  await swipe(page, 300, -200);
  await atRest();
  expect(await page.getByRole('tab', { selected: true }).innerText()).toBe('Shipment wise');
}

async function seePayment() {
  const { page, server, atRest, card, progress } = stage;
  server.skip(30);
  await page.locator('[data-item-id="gotoOrders"]').tap();
  await card(contract).waitFor();
  await atRest();
  await expectTexts(card(contract), 'Order paid');
  expect(await progress(contract)).toBe('3 3 3 3 3');

  await openDetails();
  await openTab('Shipment wise');
  await showDispatch('A-1');
  await dialog().getByText('Download CRAC').waitFor();
  // Checked before the tap, to show that the payment details start out folded.
  expect(await dialog().getByText('NEFT').isVisible()).toBe(false);
  await dialog().getByText('Payment details').tap();
  await dialog().getByText('NEFT').waitFor();
}

it('goods are invoiced, delivered, accepted and paid, all by sealed requests', async () => {
  await openDetails();
  await createInvoice();
  await seeDispatch();
  await createInvoiceTwice();
  await recordDelivery('A-1', 'S1004-1-1');
  await tryControls();
  await recordDelivery('A-2', 'S1004-1-2');
  await seePayment();
  // The answer dropped in `createInvoiceTwice` leaves a failed request among the errors. Only that
  // kind is left out.
  expect(stage.errors.filter((error) => !error.includes('ERR_FAILED'))).toEqual([]);
});
