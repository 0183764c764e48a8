/*
 * Tests the invoice of a month, from its preview to its payment and download, through requests to
 * a running server. The setup approves all weeks of February, because a month with open weeks
 * cannot be invoiced. A valid form is then sent as it is or with a few fields replaced, and the
 * status of the month shows whether anything was booked.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openClient } from '../../testClient';
import { cleaning, february, type Market, openMarket } from './testMarket';

let market: Market;

/** Approves the log of February. */
beforeEach(async () => {
  // A new market for each test keeps an invoice booked in one from blocking the next.
  market = await openMarket();
  for (const { aggregate_cycle_id } of await market.weeks('seller1', february)) {
    // The seller has to submit before the consignee can approve. For weeks that are approved
    // already, both requests succeed without effect.
    await market.ask('seller1', 'SUBMIT_SELLER_AGGREGATE_CYCLE', { aggregate_cycle_id });
    await market.ask('consignee1', 'SUBMIT_CONSIGNEE_AGGREGATE_CYCLE', { aggregate_cycle_id });
  }
});
afterEach(() => market.server.close());

/**
 * The share's total includes the other charges: 14250.00 + 2565.00 + 0.10 + 0.20 = 16815.30. With
 * 118.00 for freight, 16933.30 is due.
 */
const share = { value: '14250.00', CGST: '1282.50', GST: '2565.00', CESS: '0.10' };
const freight = { value: '100.00', GST: '18.00', CESS: '0.00', totalValue: '118.00' };

/** Sends an invoice like the form. */
const send = (operation: string, changes: object = {}, user = 'seller1') =>
  market.ask(user, operation, {
    invoiceDetails: JSON.stringify({
      ...cleaning,
      billing_cycle_id: february,
      seller_invoice_number: 'SV-2',
      invoice_date: '2026-03-10T00:00:00',
      billing_address: JSON.stringify({ address: '1 Sample Street', gstin: '27AAAAA0000A1Z5' }),
      pro_rata: { ...share, totalValue: '16815.30' },
      freight,
      other_charges: { value: '0.20' },
      other_charges_remarks: 'Keys <b>',
      totalAmountDue: '16933.3',
      ...changes,
    }),
  });

const state = async () =>
  (await market.months('seller1')).find((one) => one.billing_cycle_id === february)?.wfStatus;

test('an invoice is shown, booked once, accepted and paid, and can be downloaded', async () => {
  const { invoice_html } = await send('GENERATE_SERVICE_INVOICE_PREVIEW');
  const page = Buffer.from(invoice_html, 'base64').toString();
  for (const text of ['SV-2', 'Office cleaning', 'Keys &lt;b&gt;', '₹\u00a016,933.30']) {
    expect(page).toContain(text);
  }
  // The preview has booked nothing, so the month still waits and its file is not found.
  expect(await state()).toBe('WaitingToGenerateInvoice');
  const path = `/fulfilment/fds?billing_cycle_id=${february}`;
  expect((await openClient(market.server).get(path)).status).toBe(404);

  expect(await send('GENERATE_SERVICE_INVOICE')).toEqual({ responseCode: 'SUCCESS' });
  expect(await send('GENERATE_SERVICE_INVOICE')).toEqual({
    responseCode: 'FAIL',
    message: 'This cycle has an invoice already.',
  });
  expect(await state()).toBe('InvoiceGenerated');
  // The status moves on with the server's clock alone, without a request from either party.
  market.server.skip(15);
  expect(await state()).toBe('CracGenerated');
  market.server.skip(15);
  expect(await state()).toBe('InvoicePaid');

  const file = await openClient(market.server, 'consignee1').get(path);
  expect(file.headers.get('content-type')).toBe('application/pdf');
  expect(await file.text()).toContain('Invoice SV-2: INR 16,933.30');
  // Other users get the same 404 as for a missing file.
  for (const user of ['seller2', 'buyer1']) {
    expect((await openClient(market.server, user).get(path)).status).toBe(404);
  }
});

// The first case is 0.01 short, the second leaves the other charges of 0.20 out of both totals,
// and the third has a freight total that no longer fits its GST. The fourth adds up in itself,
// 99999.00 + 2565.00 + 0.10 + 0.20 = 102564.30, but its share differs from the log.
test.each([
  [{ totalAmountDue: '16933.29' }, 'do not add up'],
  [{ pro_rata: { ...share, totalValue: '16815.10' }, totalAmountDue: '16933.1' }, 'do not add up'],
  [{ freight: { ...freight, GST: '9.00' } }, 'do not add up'],
  [
    {
      pro_rata: { ...share, value: '99999.00', totalValue: '102564.30' },
      totalAmountDue: '102682.3',
    },
    'do not add up',
  ],
  [{ seller_invoice_number: ' ' }, 'fill all the required fields'],
  [{ invoice_date: 'Invalid date' }, 'fill all the required fields'],
  [{ billing_cycle_id: '19113' }, 'not approved all weeks'],
  [{ billing_cycle_id: '' }, 'Only the seller'],
])('an invoice with %o is refused', async (changes, reason) => {
  // The preview has to refuse what the booking refuses, with the same reason.
  for (const operation of ['GENERATE_SERVICE_INVOICE_PREVIEW', 'GENERATE_SERVICE_INVOICE']) {
    const answer = await send(operation, changes);
    expect(answer).toEqual({ responseCode: 'FAIL', message: expect.stringContaining(reason) });
  }
  expect(await state()).toBe('WaitingToGenerateInvoice');
});

test('only the seller invoices, and no amount is below 0', async () => {
  expect(await send('GENERATE_SERVICE_INVOICE', {}, 'consignee1')).toMatchObject({
    responseCode: 'FAIL',
  });
  const below = await send('GENERATE_SERVICE_INVOICE', { freight: { ...freight, CESS: '-1' } });
  // A negative amount is a fault of the request, not a refusal, so the text is in error instead of
  // message.
  expect(below.error).toBe('"-1" is no amount.');
  expect(await state()).toBe('WaitingToGenerateInvoice');
});
