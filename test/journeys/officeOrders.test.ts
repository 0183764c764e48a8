/*
 * These tests take an office user through the work on orders: correcting an invoice, recording a
 * delivery, proving a bank guarantee and paying a charge. They share one browser and one server,
 * which the first call of showList opens, so whatever a test changes is there for the next ones.
 * Each test therefore works on a contract of its own and begins by going back to the list. Buttons
 * that send something are pressed twice, and the recorded requests show whether it was sent once.
 */
import { afterAll, expect, it } from 'vitest';
import { desk, nextAddress } from './marketStage';
import { type OrderStage, openOrders } from './orderStage';

/**
 * Stays undefined until a test opens the stage, so the closing at the end also copes with a start
 * that failed.
 */
let stage: OrderStage | undefined;

afterAll(() => stage?.close());

/** The tests use the same browser, each with an order of its own. */
async function showList(listPage: string): Promise<OrderStage> {
  // The first call opens the browser and signs the user on; later calls reuse both.
  stage ??= await openOrders({ userName: 'office1', browser: desk });
  const { page, atRest } = stage;
  // The link leads back to the list from wherever the previous test ended. The list has to settle
  // before the page is chosen, since loading could otherwise replace it after the click.
  await page.getByRole('link', { name: 'Orders', exact: true }).first().click();
  const pageButton = page.getByRole('button', { name: `Page ${listPage}`, exact: true });
  await pageButton.waitFor();
  await atRest();
  await pageButton.click();
  await atRest();
  return stage;
}

async function openOrder({ page, card, atRest }: OrderStage, contract: string): Promise<void> {
  await card(contract).getByText(contract).click();
  // The third tab serves as the sign that the order's details have been drawn.
  await page.getByRole('tab').nth(2).waitFor();
  await atRest();
}

it('an invoice is corrected, and its delivery is recorded', async () => {
  const list = await showList('1');
  const { page, atRest, sent, tapTwice, acknowledge, server, errors } = list;
  const controller = '**/WidgetControllerServlet*';
  // While the order loads, the server's answers are altered on their way to the page: a "YES" for
  // validBankDetails becomes "NO", and the rest stays as it was. This brings up the message about
  // the bank account below.
  await page.route(controller, async (route) => {
    const response = await route.fetch();
    const body = (await response.text()).replace(/("validBankDetails"):"YES"/, '$1:"NO"');
    await route.fulfill({ response, body });
  });
  await openOrder(list, 'CN-2026-0010');
  // From here on the page gets the server's answers unaltered. The order keeps the value it was
  // loaded with.
  await page.unroute(controller);
  await page.getByRole('tab', { name: 'Shipment wise' }).click();
  await page.getByRole('button', { name: 'Regenerate' }).click();

  const quantity = page.locator('[name="SuppliedQty"]');
  await quantity.waitFor();
  await acknowledge('You have not specified a Primary bank account');
  // The form starts with the quantity of the existing invoice, 4, and the message about the bank
  // account doesn't stop the correction.
  expect(await quantity.inputValue()).toBe('4');
  await page.getByText(/^Still to be sent\s*10$/).waitFor();
  await quantity.fill('5');
  await page.locator('[name="BILL_ADDR"]').selectOption('1 Sample Street, Pune');
  await page.getByRole('button', { name: 'Preview invoice' }).click();
  await page.getByLabel('I agree').check();
  await tapTwice(page.getByRole('button', { name: 'Create invoice' }));
  expect(sent({ INPUT_ACTION: 'REGENRATE_INVOICE' })).toHaveLength(1);
  await acknowledge('Shipment modified successfully.');
  await page.getByRole('tab', { name: 'Shipment wise' }).click();
  const row = page.getByRole('row', { name: 'INV-7' }).first();
  // The amount in the row must be the one for the corrected quantity of 5, which shows that the
  // order was loaded again.
  expect(await row.innerText()).toContain('₹ 502.50');

  const update = row.getByRole('button', { name: 'Update date' });
  await update.click();
  const date = row.getByRole('textbox');
  // A typed digit must leave the date as it is, because the calendar is the way to change it.
  await date.pressSequentially('7');
  expect(await date.inputValue()).toBe('10/03/2026');
  await date.click();
  const calendar = page.locator('.vq-date-picker');
  const days = calendar.locator('[data-day]:not(.-disabled-)');
  // The calendar's attribute puts the month first, while the field puts the day first. So
  // "03/10/2026" is the 10th of March, the day already in the field, and no later day can be
  // chosen.
  expect(await days.last().getAttribute('data-day')).toBe('03/10/2026');
  await calendar.locator('[data-action="prev"]').click();
  // One month back, the first day on offer is the 1st of February, and the button for going
  // further back is disabled.
  expect(await days.first().getAttribute('data-day')).toBe('02/01/2026');
  expect(await calendar.locator('[data-action="prev"].-disabled-').count()).toBe(1);
  await calendar.locator('[data-day="02/05/2026"]').click();

  const delivery = { INPUT_ACTION: 'UPDATE_INVOICE' };
  // The first attempt is refused once. The chosen date must still be in the field, so that the
  // user can simply press again.
  server.answer(delivery, { json: { responseCode: 'FAIL' }, times: 1 });
  await update.click();
  await acknowledge('Error');
  expect(await date.inputValue()).toBe('05/02/2026');
  await tapTwice(update);
  // The first request is the refused one, and the two quick presses after it must add exactly one
  // more. The day chosen as "02/05/2026" is sent as the start of the 5th of February with the
  // offset +05:30, next to the earlier date in the form in which the screen shows it.
  expect(sent(delivery).slice(1)).toEqual([
    expect.objectContaining({
      orderNo: '1010',
      shipment_number: 'S1',
      invoice_No: 'INV-7',
      DELIVERY_DATE: '2026-02-05T00:00:00+05:30',
      receivedDate: '10/03/2026',
    }),
  ]);
  await acknowledge('Success');
  // The shipments stay on the screen while the order loads anew.
  await atRest();
  expect(await row.innerText()).toContain('05/02/2026');
  expect(errors).toEqual([]);
});

it('a bank guarantee is downloaded and proved before the first invoice', async () => {
  const list = await showList('4');
  const { context, page, atRest, sent, tapTwice, acknowledge, server, errors } = list;
  await openOrder(list, 'CN-2026-0049');
  // Until the guarantee is proved, this button brings a message instead of the invoice form.
  const generate = page.getByRole('button', { name: 'Generate,' }).first();
  await generate.click();
  await acknowledge('Please verify the bank guarantee to proceed.');

  // Both waits start before the press, because an event that fires earlier than its wait is
  // missed.
  const opening = context.waitForEvent('page');
  const asking = nextAddress(context);
  await tapTwice(page.getByRole('button', { name: 'Download ePBG' }));
  const document = await opening;
  expect(sent({ INPUT_ACTION: 'INIT_DOWNLOAD_EPBG' })).toHaveLength(1);
  expect(await asking).toMatch(/\/fds\?contract_number=CN-2026-0049$/);
  // Just one page may have been added, even though the button was pressed twice.
  expect(context.pages()).toEqual([page, document]);
  await document.close();

  await tapTwice(page.getByRole('button', { name: 'Verify ePBG' }));
  const form = page.getByRole('dialog').filter({ hasText: 'Verify the bank guarantee' });
  // The IFSC has a 1 as its fifth character and is refused. The code entered afterwards has a 0
  // there and is accepted, in small letters too.
  for (const [name, value] of Object.entries({
    EPBG_REF_NUMBER: 'BG-7',
    EPBG_ISSUING_BANK_NAME: 'Mill Bank',
    EPBG_ISSUING_BANK_BRANCH: 'Pune',
    EPBG_ISSUING_BANK_IFSC: 'PQRS1123456',
    EPBG_ISSUING_BANK_MANAGER_NAME: 'K. Iyer',
    EPBG_ISSUING_BANK_MANAGER_EMAIL: 'k@example.org',
  })) {
    await form.locator(`[name="${name}"]`).fill(value);
  }
  const submit = form.getByRole('button', { name: 'Submit' });
  await submit.click();
  await form.getByText('Invalid IFSC').waitFor();
  await form.getByLabel('IFSC').fill('pqrs0123456');
  await submit.click();
  await acknowledge('Please upload required files');
  const proof = { INPUT_ACTION: 'VERIFY_EPBG' };
  // Neither the wrong code nor the lacking file may let a request through to the server.
  expect(sent(proof)).toEqual([]);

  // Choosing a file isn't enough: it has to be uploaded before the form can be submitted.
  const file = { name: 'guarantee.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') };
  await form.locator('[type="file"]').setInputFiles(file);
  await form.getByRole('button', { name: 'Upload' }).click();
  await form.getByText('Uploaded').waitFor();
  server.answer(proof, { json: { responseCode: 'FAIL' }, times: 1 });
  await submit.click();
  await acknowledge('Error while processing data.');
  await tapTwice(submit);
  // The first request is the one that failed and is skipped. The second holds the details to
  // check, and a third would mean that the double press was sent twice.
  const [, { EPBG_DETAILS = '' } = {}, ...more] = sent(proof);
  expect(more).toEqual([]);
  expect(JSON.parse(EPBG_DETAILS)).toMatchObject({
    contract_number: 'CN-2026-0049',
    qev_seller_id: 'S-9',
  });
  await acknowledge('Details submitted.');

  // The button still requires the proof until the order has been reloaded.
  await atRest();
  await generate.click();
  await acknowledge('The bank guarantee is being verified.');
  await tapTwice(page.getByRole('button', { name: 'Issuing Bank Details' }));
  // The dialog shows the code as it was typed, in small letters. The s flag lets the pattern run
  // across line breaks.
  expect(await page.getByRole('dialog').innerText()).toMatch(/Mill Bank.*Pune.*pqrs0123456/s);

  // The verification becomes visible after the server has skipped ahead and the page has been
  // loaded again. The same button then opens the invoice form.
  server.skip(15);
  await page.reload();
  await page.getByText('verified', { exact: true }).waitFor();
  await page.getByRole('heading', { name: 'CN-2026-0049' }).waitFor();
  await generate.click();
  await page.locator('[name="INVOICE_NO"]').waitFor();
  await atRest();
  expect(errors).toEqual([]);
});

it('a charge is paid outside the app, and the user is still signed on afterwards', async () => {
  const { page, card, atRest, sent, tapTwice, errors } = await showList('1');
  const contract = 'CN-2026-0004';
  // The contract is still to be accepted, and the acceptance dialog is where the payment starts.
  await card(contract).getByRole('button', { name: 'Accept' }).click();
  const acceptance = page.getByRole('dialog');
  await acceptance.getByRole('combobox').selectOption('1 Sample Street, Pune');
  await atRest();
  const pay = acceptance.getByRole('button', { name: 'Proceed to payment' }).last();
  // The double press counts as done once the browser has left for the payment page.
  await tapTwice(pay, () => page.waitForURL('**/paymentPage.jsp'));
  // The list is taken apart so that a second payment request would be left in others.
  const [payment, ...others] = sent({ path: '/fulfilment/paymentPage.jsp' });
  expect(others).toEqual([]);
  expect(payment).toMatchObject({ contract_number: contract, amount: '59.00' });
  expect(JSON.parse(payment?.billingAddress ?? '')).toMatchObject({ gstin: '27AAAAA0000A1Z5' });

  await page.getByRole('button', { name: 'Pay' }).click();
  // The way back loads the app anew from another page. Seeing the receipt at the order shows that
  // the payment was booked and that no new sign-on was needed.
  await page.getByRole('link', { name: 'Back to the orders' }).click();
  await card(contract).getByText('Payment Receipt').waitFor();
  expect(errors).toEqual([]);
});
