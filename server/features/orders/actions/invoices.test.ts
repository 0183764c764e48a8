/*
 * Tests the life of an invoice: preview, booking as a dispatch, replacement, delivery, acceptance
 * and payment. Requests are sent as the form would send them, and the results are mostly read from
 * the server's orders. Order 1004 has to be paid for and accepted before it can be invoiced, while
 * order 1010 already has the dispatch S1. Acceptance and payment follow by the server's clock,
 * which the tests move with skip.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { versionOf } from '../../../core/versions';
import { type SampleServer, startSampleServer } from '../../../sampleServer';
import { openClient } from '../../../testClient';
import { invoicedPart } from '../invoices/booking';

let server: SampleServer;
let client: ReturnType<typeof openClient>;

beforeEach(async () => {
  server = await startSampleServer({ now: '2026-03-10T12:00:00+05:30' });
  client = openClient(server);
});
afterEach(() => server.close());

const act = (action: string, fields: Record<string, string>) =>
  client.send(`${action} / ZAV_FULFILMENT`, fields);

/** Sends an invoice like the form. */
function send(action: string, orderNo: string, shipment: string, details: object) {
  // The quantity and the item go into the invoice's single row, and VERSION goes with the
  // shipment. The remaining details replace fields of the invoice, so a test that passes items
  // replaces the whole row.
  const {
    SuppliedQty = '3',
    itemId = '41',
    VERSION,
    ...values
  } = details as Record<string, unknown>;
  const day = '2026-03-10T00:00:00+05:30';
  // The amounts fit the default of three chairs: 3 × 2500 is 7500, 9% of it is 675, and twice that
  // is 1350. The total of 7736 is 7500 + 200 + 36, without the 1350. They stay the same if a test
  // changes the quantity.
  const amounts = { CGST: '675', GST_TYPE: '675', GST: '1350', FREIGHT: '200', FREIGHT_GST: '36' };
  const invoice = {
    INVOICE_NO: 'A-1',
    INVOICE_DATE1: day,
    DISPATCH_DATE1: day,
    BILL_ADDR: '0',
    BILLING_ADDRESS: { address: '1 Sample Street, Pune', gstin: '27AAAAA0000A1Z5' },
    DISPATCH_MODE: 'Courier',
    tracking_code: 'T-77',
    tracking_url: 'https://example.org/t/77',
    TOTAL_PRICE: '7736',
    items: [{ itemId, SuppliedQty, ...amounts, CESS: '' }],
    ...values,
  };
  return act(action, {
    orderNo,
    INVOICE_DETAILS: JSON.stringify(invoice),
    shippmentDetail: JSON.stringify({ number: shipment, VERSION }),
  });
}

/**
 * The first shipment of a consignee is the open one from which goods are sent, so the dispatches
 * start at index 1. An unknown order gives an empty list.
 */
const dispatches = (orderNo: string) =>
  server.orders.find(orderNo)?.consignees[0]?.shipments.slice(1) ?? [];

/**
 * The charge of 59.00 is paid first, then the order is accepted. Without this an invoice for it is
 * refused as ERR_NOT_INVOICEABLE.
 */
function acceptChairs(): void {
  server.orders.pay('1004', '59.00');
  server.orders.accept('1004');
}

test('an invoice is shown, then booked as a dispatch with all that was typed', async () => {
  acceptChairs();
  const preview = await send('GENRATE_INVOICE_PREVIEW', '1004', 'P1004-1', {});
  const page = Buffer.from(preview.invoice_html, 'base64').toString();
  for (const text of ['A-1', 'Office chair', 'Store One', '27AAAAA0000A1Z5', '₹\u00a07,736.00']) {
    expect(page).toContain(text);
  }
  // The preview must leave no trace, or the booking below would be refused for using the same
  // invoice number twice.
  expect(dispatches('1004')).toEqual([]);

  expect(await send('CREATE_INVOICE', '1004', 'P1004-1', {})).toMatchObject({
    responseCode: 'SUCCESS',
    zavInvoiceNo: 'Z-1004-1-1',
  });
  // The quantity is counted twice, on the order's item and on the open shipment, and both must say
  // 3. The empty object stands for the new dispatch, which is checked in detail below.
  expect(server.orders.find('1004')).toMatchObject({
    wfStatus: 'PartlyDispatched',
    order_items: [{ dispatchedQty: 3 }],
    consignees: [
      { shipments: [{ wfStatus: 'ShipmentOpen', shipment_items: [{ dispatchedQty: 3 }] }, {}] },
    ],
  });
  expect(dispatches('1004')).toMatchObject([
    {
      number: 'S1004-1-1',
      wfStatus: 'ShipmentDispatched',
      sellerInvoiceNo: 'A-1',
      shipped_at: '2026-03-10T00:00:00+05:30',
      tracking_code: 'T-77',
      BILL_ADDR: '0',
      total: { value: '7736.00' },
      shipment_items: [{ order_item_id: '41', quantity: 3, CGST: '675', FREIGHT: '200' }],
    },
  ]);
});

test('the preview shows days and amounts as the seller reads them', async () => {
  acceptChairs();
  // This user reads numbers with a dot for thousands and a comma for decimals, and the month
  // before the day: 10 March is 03-10-2026.
  client = openClient(server, 'rtl1');
  const preview = await send('GENRATE_INVOICE_PREVIEW', '1004', 'P1004-1', {});
  const page = Buffer.from(preview.invoice_html, 'base64').toString();
  expect(page).toContain('03-10-2026, contract');
  // Comparing the full list of matches also fixes the order of the amounts: unit price, price of
  // three, freight, its tax, the total and the tax on the goods.
  expect(page.match(/₹\u00a0[\d.,]+/g)).toEqual([
    ...['₹\u00a02.500,00', '₹\u00a07.500,00', '₹\u00a0200,00', '₹\u00a036,00'],
    ...['₹\u00a07.736,00', '₹\u00a01.350,00'],
  ]);
});

test('a copy of an invoice goes to its seller alone', async () => {
  const download = (shipment_number: string) =>
    client.send('DOWNLOAD_INVOICE / DOWNLOAD_INVOICE', { shipment_number });
  expect(await download('S1')).toEqual({
    responseCode: 'SUCCESS',
    message: 'Invoice INV-7 is sent to asha@example.org.',
  });
  expect((await download('P1')).responseCode).toBe('FAIL');
  client = openClient(server, 'seller2');
  expect((await download('S1')).responseCode).toBe('FAIL');
});

test('the first reason against an invoice is told, and nothing is booked', async () => {
  const refusal = async (...request: Parameters<typeof send>) => {
    // A deep copy is needed, because the server's orders are live objects and would change along
    // with a mere reference.
    const before = structuredClone(server.orders.all);
    const { responseCode, errorCodes, JSON_MAP } = await send(...request);
    expect(server.orders.all).toEqual(before);
    expect(responseCode).not.toBe('SUCCESS');
    // A refusal comes in two forms, a list of error codes or a fatal error with a text, and this
    // returns whichever was sent.
    return errorCodes?.[0] ?? JSON_MAP.response.FATAL_ERROR;
  };
  expect(await refusal('CREATE_INVOICE', '1004', 'P1004-1', {})).toBe('ERR_NOT_INVOICEABLE');
  acceptChairs();
  await send('CREATE_INVOICE', '1004', 'P1004-1', {});
  const chair = { itemId: '41', SuppliedQty: '1' };
  // Three of four chairs are booked, so one is left. The first case breaks two rules, a used
  // invoice number and a quantity of 3, and has to report the number. The second has a new number
  // and fails on its quantity of 2.
  for (const [details, reason] of [
    [{}, 'ERR_DUP_INVOICE'],
    [{ INVOICE_NO: 'A-2', SuppliedQty: '2' }, 'ERR_QTY_OPEN'],
    [{ INVOICE_NO: 'A-2', SuppliedQty: '0.5' }, '"0.5" is no quantity.'],
    [{ INVOICE_NO: 'A-2', SuppliedQty: '-1' }, '"-1" is no quantity.'],
    [{ INVOICE_NO: 'A-2', items: [] }, 'The invoice is empty.'],
    [{ INVOICE_NO: 'A-2', items: [chair, chair] }, 'The invoice names an item twice.'],
  ] as const) {
    expect(await refusal('CREATE_INVOICE', '1004', 'P1004-1', details)).toBe(reason);
  }
  const rest = { INVOICE_NO: 'A-2', SuppliedQty: '1' };
  // The request itself is valid now, so the shipment is the reason: P1 is not part of this order,
  // P1004-1 has no invoice to replace, and S1004-1-1 has one already.
  expect(await refusal('CREATE_INVOICE', '1004', 'P1', rest)).toContain('has no shipment "P1"');
  expect(await refusal('REGENRATE_INVOICE', '1004', 'P1004-1', rest)).toContain('no invoice');
  expect(await refusal('CREATE_INVOICE', '1004', 'S1004-1-1', rest)).toContain('already');
  const unverified = { itemId: '491', SuppliedQty: '1' };
  const guaranteed = await refusal('GENRATE_INVOICE_PREVIEW', '1049', 'P1049-1', unverified);
  expect(guaranteed).toBe('ERR_NOT_INVOICEABLE');
});

test('an invoice is replaced under its numbers until the consignee accepts the goods', async () => {
  const replace = (details: object) =>
    send('REGENRATE_INVOICE', '1010', 'S1', { itemId: '21', ...details });
  const five = { INVOICE_NO: 'INV-7', SuppliedQty: '5', TOTAL_PRICE: '502.5' };
  // The refused quantity of 11 changes nothing. The five that follow cost 100.5 each, so 502.5,
  // and the dispatch keeps its number S1.
  expect((await replace({ ...five, SuppliedQty: '11' })).errorCodes).toEqual(['ERR_QTY_OPEN']);
  expect(await replace(five)).toMatchObject({ editInvoice: 'Y', zavInvoiceNo: 'Z-7' });
  expect(dispatches('1010')).toMatchObject([
    { number: 'S1', wfStatus: 'ShipmentDispatched', total: { value: '502.50' } },
  ]);
  // The new quantity takes the place of the old one and is not added to it.
  expect(server.orders.find('1010')?.order_items).toMatchObject([{ dispatchedQty: 5 }]);

  // The version is taken before the delivery is recorded, as a form opened at that time would have
  // it.
  const shown = dispatches('1010').map((dispatch) => versionOf(invoicedPart(dispatch)))[0];
  await act('UPDATE_INVOICE', {
    orderNo: '1010',
    shipment_number: 'S1',
    DELIVERY_DATE: '2026-03-10T00:00:00+05:30',
  });
  // The goods have arrived since the form was opened, which its user has to know.
  const fromOlderForm = await replace({ ...five, SuppliedQty: '6', ...shown });
  expect(fromOlderForm.JSON_MAP.response.FATAL_ERROR).toContain('has changed since');
  // Without a version nothing is compared, so the delivered goods can still be invoiced anew, and
  // the dispatch remains delivered. Once the consignee has accepted them, 15 seconds later, this
  // ends.
  expect((await replace(five)).responseCode).toBe('SUCCESS');
  expect(dispatches('1010')).toMatchObject([{ wfStatus: 'ShipmentDelivered' }]);
  server.skip(15);
  expect((await replace(five)).errorCodes).toEqual(['ERR_NOT_INVOICEABLE']);
});

test('after the delivery the consignee accepts, the buyer pays, and the order ends', async () => {
  acceptChairs();
  await send('CREATE_INVOICE', '1004', 'P1004-1', { SuppliedQty: '4' });
  const deliver = async (day: string) => {
    // An empty day is sent as it is, to test a form in which no day was chosen.
    const DELIVERY_DATE = day && `${day}T00:00:00+05:30`;
    const fields = { orderNo: '1004', shipment_number: 'S1004-1-1', DELIVERY_DATE };
    return (await act('UPDATE_INVOICE', fields)).message;
  };
  // The dispatch and the server's today are both 10 March. The day before is too early, the day
  // after lies in the future, and the same day is allowed.
  expect(await deliver('')).toContain('choose the day');
  expect(await deliver('2026-03-09')).toContain('dispatched after this day');
  expect(await deliver('2026-03-11')).toContain('still to come');
  expect(await deliver('2026-03-10')).toBe(
    'Delivery recorded. In the sample the consignee accepts in 15 seconds, and the buyer pays 15 seconds later.',
  );
  expect(await deliver('2026-03-10')).toContain('delivered already');
  // The first 15 seconds bring the acceptance of the four chairs, and the next 15 below bring the
  // payment.
  server.skip(15);
  expect(dispatches('1004')).toMatchObject([
    {
      wfStatus: 'ShipmentReceived',
      wfStage: 'ShipmentAccepted',
      acceptanceDate: '2026-03-10T00:00:00+05:30',
      shipment_items: [{ acceptedQty: 4 }],
    },
  ]);
  expect(server.orders.find('1004')).toMatchObject({
    wfStatus: 'PartlyDispatched',
    order_items: [{ receivedQty: 4 }],
  });
  server.skip(15);
  expect(server.orders.find('1004')?.wfStatus).toBe('PaymentCompleted');
  // The amount paid is the total from the invoice form, which send leaves at 7736 although four
  // chairs were sent here.
  expect(dispatches('1004')).toMatchObject([
    {
      wfStage: 'ShipmentPaid',
      paymentType: 'NEFT',
      paymentDataJson: { amount_paid: '₹\u00a07,736.00' },
    },
  ]);
});
