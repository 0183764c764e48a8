/*
 * Takes one order from its charge to the preview of its invoice, with encryption switched on. The
 * steps share `stage` and must run in their written order, because each starts from the state the
 * one before it left: the payment makes Accept ask for a code, the acceptance precedes the invoice
 * form, and the filled form is what gets sent. The checks compare what the page shows with the
 * requests the server received.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { expectTexts } from './marketStage';
import { type OrderStage, openOrders } from './orderStage';
import { swipe } from './stage';

const contract = 'CN-2026-0004';

let stage: OrderStage;

beforeEach(async () => {
  stage = await openOrders({ encryption: true });
});

afterEach(() => stage.close());

const card = () => stage.card(contract);
const accept = () => card().getByRole('button', { name: 'Accept' });
const dialog = () => stage.page.getByRole('dialog');

/** Returns the texts of the filled buttons in the open window, which are the only white ones. */
const mainButtons = () =>
  dialog()
    .getByRole('button')
    .evaluateAll((all) =>
      all
        .filter((one) => getComputedStyle(one).color === 'rgb(255, 255, 255)')
        .map(({ textContent }) => textContent),
    );

async function payCharge() {
  const { page, atRest, tapTwice, sent, documents } = stage;
  await tapTwice(accept());
  // The headings must be exactly this one, so a double tap may not open a second window.
  await expect.poll(() => dialog().getByRole('heading').allInnerTexts()).toEqual(['Accept Order']);
  expect(await dialog().locator('.userOTP').count()).toBe(0);
  // No code may be requested while the charge is unpaid.
  expect(sent({ LOG_API: 'GENERATE_OTP' })).toEqual([]);
  const pay = dialog()
    .locator('[data-item-id="vq-modal-footer"]')
    .getByRole('button', { name: 'Proceed to payment' });
  expect(await pay.isDisabled()).toBe(true);

  await dialog().getByRole('combobox').selectOption('1 Sample Street, Pune');
  await atRest();
  const taxes = sent({ PAYMENT_API: 'GET_TAX_PERCENTAGE' }).at(-1);
  expect(taxes).toMatchObject({ orderNo: contract, state: 'Maharashtra' });
  // The charge is 0.5% of the order's 10,000.00, which is 50.00. Two taxes of 4.50 bring it to
  // 59.00, the amount the payment page must receive.
  await expectTexts(dialog(), '27AAAAA0000A1Z5', '@ 0.5%', / 50.00 .*( 4.50 .*){2} 59.00/);
  expect(await mainButtons()).toEqual(['Proceed to payment']);

  const loaded: string[] = [];
  // Collects full loads of the opening page from here on. The list must stay empty, so the return
  // from the payment has to redraw the orders within the same document.
  page.on('load', () => loaded.push(page.url()));
  // The wait is set up before the tap, as the popup could otherwise open unnoticed. The wait for
  // its closing is likewise set up before 'Pay' is tapped.
  const opened = page.waitForEvent('popup');
  await tapTwice(pay, () => opened);
  const payment = await opened;
  const closed = payment.waitForEvent('close');
  await payment.getByRole('button', { name: 'Pay', exact: true }).tap();
  await closed;
  await page.locator('.alert-success', { hasText: 'Payment received' }).waitFor();
  // The list has opened anew, and the order to accept is not among the first ones.
  const distance = () => accept().evaluate((button) => button.getBoundingClientRect().top);
  await expect.poll(distance).toBeLessThan(700);
  expect(loaded).toEqual([]);
  // Exactly one request is expected, although the button was tapped twice.
  expect(sent({ path: '/fulfilment/paymentPage.jsp' })).toEqual([
    { contract_number: contract, amount: '59.00' },
  ]);
  await card().getByText('Payment Receipt').tap();
  await expect.poll(documents).toEqual([`${contract}_receipt.pdf`]);
  await atRest();
}

/**
 * Taps the same Accept button as payCharge. With the charge paid, the window now asks for a code.
 */
async function confirmByCode() {
  const { atRest, tapTwice, sent, acknowledge } = stage;
  await tapTwice(accept());
  const received = 'We have received the payment of Rs. 59.00';
  await expectTexts(dialog(), received, 'XXXXXX0001', 'aXha@example.org');
  expect(await mainButtons()).toEqual(['Verify']);
  const code = dialog().getByLabel('Enter OTP');
  const verify = dialog().getByRole('button', { name: 'Verify' });
  // Blanks count as no code: the page itself objects, and nothing is sent for validation.
  await code.fill('  ');
  await verify.tap();
  await acknowledge('Please enter OTP');
  expect(sent({ LOG_API: 'VALIDATE_OTP' })).toEqual([]);
  await code.fill('111111');
  await verify.tap();
  // The message that follows the wrong code has to contain 123456, the code entered next.
  await acknowledge('123456');

  await code.fill('123456');
  await tapTwice(verify);
  await dialog()
    .filter({ hasText: `${contract} accepted` })
    .waitFor();
  // Selecting by the code leaves out the earlier attempt with 111111. What remains must be a
  // single request despite the double tap.
  const [validation, ...others] = sent({ LOG_API: 'VALIDATE_OTP', otp: '123456' });
  expect(others).toEqual([]);
  expect(validation).toMatchObject({
    organization_id: 'ORG-1',
    user_id: 'seller1',
    action: 'acceptOrderValidate',
    otp_reference: 'REF-1',
  });
  expect(validation).not.toHaveProperty('otp_resend');
  expect(sent({ INPUT_ACTION: 'ACCEPT_ORDER' })).toMatchObject([{ orderNo: contract }]);
  await acknowledge(`${contract} accepted`);
  await atRest();
  await expectTexts(card(), 'Order accepted');
  expect(await stage.progress(contract)).toBe('3 1 0 0 0');
}

async function openInvoiceForm() {
  const { page, atRest, tapTwice } = stage;
  await card().getByText(contract).tap();
  await page.getByRole('tabpanel').first().waitFor();
  await atRest();
  expect(await page.getByRole('tab').count()).toBe(3);
  const panel = page.locator('[role=tabpanel]:visible');
  await expectTexts(panel, '₹ 10,000.00');
  // The locator is evaluated anew at each use. It finds nothing in the first tab's panel, and
  // after the swipe it finds the button in the panel then visible.
  const invoice = panel.locator('.process-order-btn');
  expect(await invoice.count()).toBe(0);
  const address = page.url();
  await swipe(page, 300, -200);
  await atRest();
  expect(await page.getByRole('tab', { selected: true }).innerText()).toBe('Consignee wise');
  // Changing the tab must leave the address as it was.
  expect(page.url()).toBe(address);

  await tapTwice(invoice);
  await expectTexts(page.locator('[data-widgetid="INVOICE_TEMPLATE_APP"]'), 'Store One');
  await expect.poll(() => cell('ITEM_NAME').allInnerTexts()).toEqual(['Office chair']);
  // Four pieces remain to be sent, which is the limit for the quantities tried in fillInvoice.
  await expectTexts(cell('pendingQty'), / 4$/);
}

/**
 * openInvoiceForm above uses this too, which works because it runs only after the whole module has
 * been evaluated.
 */
const cell = (itemId: string) => stage.page.locator(`[data-item-id="${itemId}"][data-item-type]`);
const preview = () => stage.page.getByRole('button', { name: 'Preview invoice' });
const focusedName = () => stage.page.evaluate(() => document.activeElement?.getAttribute('name'));
const previewRequests = () => stage.sent({ INPUT_ACTION: 'GENRATE_INVOICE_PREVIEW' });

async function fillInvoice() {
  const { field, type } = stage;
  const today = '10/03/2026';
  // Previewing the untouched form must move the focus to the quantity and send nothing. The check
  // for requests at the end of this function covers this tap as well.
  await preview().tap();
  await expect.poll(() => focusedName()).toBe('SuppliedQty');
  await type({ INVOICE_NO: 'A-1', INVOICE_DATE: today, DISPATCH_DATE: today });
  await field('BILL_ADDR').selectOption('1 Sample Street, Pune');
  expect(await field('tracking_code').isVisible()).toBe(false);
  await stage.page
    .getByRole('group', { name: 'Office chair' })
    .getByLabel('Quantity sent')
    .waitFor();
  await field('DISPATCH_MODE').selectOption('Courier');
  await type({ tracking_code: 'T-77', tracking_url: 'https://example.org/t/77' });
  // With 4 pieces remaining, 5 is too many. The other two are refused as quantities in themselves,
  // one being a fraction and one negative.
  for (const [SuppliedQty, fault] of [
    ['5', 'The quantity must not exceed what remains.'],
    ['2.5', 'Invalid qty'],
    ['-1', 'Invalid qty'],
  ] as const) {
    await type({ SuppliedQty });
    await expectTexts(cell('SuppliedQty'), fault);
  }
  // Three pieces come to 7,500.00, so one costs 2,500.00. Freight of 200 with two taxes of 18
  // makes 236.00, and both together give the total of 7736.
  await type({ SuppliedQty: '3' });
  await expectTexts(cell('itemTotalPrice'), / 7,500.00$/);
  await type({ FREIGHT: '200', FREIGHT_CGST: '18', FREIGHT_GST_TYPE: '18' });
  await expectTexts(cell('FREIGHT_ITEM_PRICE'), / 236.00$/);
  // The last cells of a long row are as wide as the first ones.
  expect((await cell('FREIGHT_ITEM_PRICE').boundingBox())?.width).toBeGreaterThan(100);
  await expectTexts(cell('TOTAL_PRODUCT_QNTY'), / ₹7736$/);

  // This is 0.01 more than half of the 7,500.00 for the goods, and it is refused. The accepted
  // taxes of 675 each add up to 1,350.00.
  await type({ CGST: '3,750.01' });
  await preview().tap();
  await stage.acknowledge('GST limit exceeded');
  await type({ CGST: '675', GST_TYPE: '675' });
  await expectTexts(cell('GST'), / 1,350.00$/);
  expect(previewRequests()).toEqual([]);
}

async function previewInvoice() {
  const { page, atRest, cut, acknowledge, tapTwice, errors } = stage;
  const values = () =>
    page
      .locator('[data-widgetid="INVOICE_FORM_APP"] :is(input, select)')
      .evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value));
  const typed = await values();
  // Errors are checked before the connection is cut, so those the cut may cause do not count.
  expect(errors).toEqual([]);
  const restore = await cut();
  await preview().tap();
  await dialog().filter({ hasText: 'The system could not answer.' }).waitFor();
  await atRest();
  // The failure must leave a single window and no overlay, or the form would stay covered.
  expect(await dialog().count()).toBe(1);
  expect(await page.locator('.overlay-container').count()).toBe(0);
  await acknowledge('The system could not answer.');
  expect(await values()).toEqual(typed);
  await restore();

  await tapTwice(preview());
  await expect.poll(() => previewRequests().length).toBeGreaterThan(0);
  const [sent, ...others] = previewRequests();
  // The attempt made during the cut must not appear here either, so the double tap after restoring
  // leaves exactly one request.
  expect(others).toEqual([]);
  expect(sent?.orderNo).toBe('1004');
  expect(JSON.parse(sent?.shippmentDetail ?? '')).toMatchObject({ number: 'P1004-1' });
  // The details arrive as JSON text within the request. If they were missing, parsing the empty
  // string would throw and end the test here.
  const details = JSON.parse(sent?.INVOICE_DETAILS ?? '');
  expect(details.items).toHaveLength(1);
  // The total is still 7736: the 1,350.00 of tax on the goods is not added to it, while the
  // freight's taxes are included.
  expect(details).toMatchObject({
    INVOICE_DATE1: '2026-03-10T00:00:00+05:30',
    TOTAL_PRICE: '7736',
    BILLING_ADDRESS: { address: '1 Sample Street, Pune' },
  });
}

it('a seller pays for an order, accepts it and has its invoice previewed, all by sealed requests', async () => {
  await payCharge();
  await confirmByCode();
  await openInvoiceForm();
  await fillInvoice();
  await previewInvoice();
  // Read after the last step, so the check spans the whole journey. Calls not marked as encrypted
  // are kept, and a failure therefore lists exactly those.
  const calls = stage.sent({ path: '/fulfilment/WidgetControllerServlet' });
  expect(calls.filter(({ encrypted }) => encrypted !== 'true')).toEqual([]);
});
