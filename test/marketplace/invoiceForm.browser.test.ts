/*
 * Tests the invoice form from the entry of figures to the request for a preview. Each test opens
 * the form through openInvoice, which stores an order and company addresses, draws the form and
 * returns helpers for fields and dialogs. The rows of items come from the shipment in that order,
 * and fields without an index belong to the first row. Amounts flow from quantity, freight and
 * freight taxes into the total, and the preview is sent only once the checks pass. Most previews
 * are answered with a failure, which leaves the form open so that its state afterwards can be
 * examined.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { DialogConfig } from '#core/needs';
import { vq } from '#core/root';
import { VFEC } from '#forms/formEvents';
import { userDetails } from '#marketplace/common/session/userDetails';
import { replace } from '../replace';
import '#marketplace/orders/invoice/form/invoiceListener';
import type { OrderRecord } from '#marketplace/orders/record/orderRecord';
import { dataStore } from '#marketplace/orders/record/screenStore';
import { openMarket } from '../market/market';
import { openForm } from '../suites/forms/stage';
import { phone } from '../suites/phone/forms/driver';

const previews = { INPUT_ACTION: 'GENRATE_INVOICE_PREVIEW' };

const addresses = [{ address: '1 Sample Street, Pune' }, { address: '7 Depot Road, Surat' }];

/**
 * A function, so each test gets its own record. Item 41 has a numeric identifier and 42 a text,
 * and both must be matched with their shipment items. S1 is split off from P1 and took 4 of the 10
 * desks, so 6 remain there.
 */
const order = (): OrderRecord => ({
  number: '1004',
  confirmed_at: '2026-01-10T11:00:00+05:30',
  order_items: [
    { id: 41, title: 'Office chair', unit_price: { value: '2500.00' } },
    { id: '42', title: 'Desk', unit_price: { value: '100.50' } },
  ],
  consignees: [
    {
      post_id: 'C1',
      shipments: [
        {
          number: 'P1',
          parentShipmentNumber: -1,
          shipment_items: [
            { order_item_id: 41, quantity: 4 },
            { order_item_id: '42', quantity: 10, dispatchedQty: 4 },
          ],
        },
        {
          number: 'S1',
          parentShipmentNumber: 'P1',
          sellerInvoiceNo: 'INV-7',
          invoiceDate: '2026-02-01T00:00:00+05:30',
          shipped_at: '2026-02-01T00:00:00+05:30',
          dispatchMode: 'Courier',
          tracking_code: 'T-1',
          shipment_items: [{ order_item_id: '42', quantity: 4, dispatchedQty: 4 }],
        },
      ],
    },
  ],
});

/** Records the texts of the dialogs, without showing them. */
function watchDialogs(): unknown[] {
  const texts: unknown[] = [];
  const Dialog = class {
    constructor(private readonly config: DialogConfig) {}
    /**
     * An arrow function as a field keeps `this` bound to the dialog, even if show is passed on by
     * itself.
     */
    show = () => void texts.push(this.config.message);
    close = () => {};
  };
  replace(vq, 'Dialog', Dialog);
  return texts;
}

async function openInvoice(shippingId = 'P1', editInvoice?: string, record?: OrderRecord) {
  const market = await openMarket();
  userDetails.setDetails({ companyAddress: addresses });
  // The order and the addresses must be in place before the form is drawn, because its rows and
  // prices are taken from them.
  dataStore.SELECTED_ORDER = record ?? order();
  const extraParams = { consigneeId: 'C1', shippingId, editInvoice };
  const form = await openForm({ formId: 'INVOICE_CREATION_FORM', extraParams, mode: undefined });
  const field = (itemId: string, index?: number) => phone.field(form, itemId, index);
  const enter = async (entries: Record<string, string>, index?: number) => {
    // One entry after the other, in the order of the keys. FREIGHT must stand before its taxes,
    // because they are locked until there is a freight.
    for (const [itemId, text] of Object.entries(entries)) await field(itemId, index).enter(text);
  };
  return {
    market,
    form,
    field,
    enter,
    dialogs: watchDialogs(),
    shown: (...itemIds: string[]) => itemIds.map((itemId) => field(itemId).shown()),
    process: () => field('PROCRESS_BTN').control().click(),
    /** Waits until the answer has been handled. Otherwise its message would cover the next test's form. */
    untilFree: () => vi.waitFor(() => expect(field('PROCRESS_BTN').isEnabled()).toBe(true)),
    fillHead: () =>
      enter({
        INVOICE_NO: 'A-1',
        INVOICE_DATE: '12/01/2026',
        DISPATCH_DATE: '12/01/2026',
        BILL_ADDR: '1',
        DISPATCH_MODE: 'By hand',
      }),
  };
}

test('the items of the shipment are there, and what depends on other fields is locked or hidden', async () => {
  const { field, shown, enter } = await openInvoice();
  expect(shown('ITEM_NAME', 'pendingQty')).toEqual(['Office chair', '4']);
  // Of 10 desks 4 are dispatched, so 6 are pending. The chair has no dispatched quantity, which
  // counts as none, so its 4 are all pending.
  expect([field('ITEM_NAME', 1).shown(), field('pendingQty', 1).shown()]).toEqual(['Desk', '6']);
  expect(field('FREIGHT_CGST').isEnabled()).toBe(false);
  expect(field('tracking_code').isShown()).toBe(false);
  await enter({ DISPATCH_MODE: 'India Post' });
  expect(field('tracking_code').isShown()).toBe(true);
  await enter({ DISPATCH_MODE: 'By hand' });
  expect(field('tracking_code').isShown()).toBe(false);
});

test('a refused figure is marked, and enters no total', async () => {
  const { field, enter, shown, form } = await openInvoice();
  // An accepted quantity comes first: 3 × 2,500.00 = 7,500.00. The refused entries below must
  // leave this price unchanged.
  await enter({ SuppliedQty: '3' });
  // 5 is a proper quantity but more than the 4 pending. Fractions and negative numbers are invalid
  // as such, and zero has a message of its own.
  for (const [quantity, message] of [
    ['5', 'The quantity must not exceed what remains.'],
    ['2.5', 'Invalid qty'],
    ['-1', 'Invalid qty'],
    ['0', 'Supplied Qty cannot be 0'],
  ] as const) {
    await enter({ SuppliedQty: quantity });
    expect(field('SuppliedQty').message()).toBe(message);
    expect(shown('itemTotalPrice')).toEqual(['7,500.00']);
  }
  await enter({ SuppliedQty: '3', CGST: '-5', GST_TYPE: '675' });
  // The refused CGST of -5 is left out, so GST shows the 675.00 of GST_TYPE alone and not 670.00.
  expect([field('CGST').message(), ...shown('GST')]).toEqual(['Invalid amount', '675.00']);
  expect(form.isFormValid()).toBe(false);
  // Checking the whole form must not wipe the message that the entry itself has caused.
  expect(field('CGST').message()).toBe('Invalid amount');
});

test('the total follows freight, taxes and the rows that join and leave', async () => {
  const { enter, field, shown, form } = await openInvoice();
  await enter({ SuppliedQty: '3', FREIGHT: '200', FREIGHT_CGST: '18', FREIGHT_GST_TYPE: '18' });
  // The freight costs 200 + 18 + 18 = 236, and with 3 chairs at 2,500 the total is 7,736.
  expect(shown('FREIGHT_ITEM_PRICE', 'TOTAL_PRODUCT_QNTY')).toEqual(['236.00', '₹7736']);
  await enter({ SuppliedQty: '2' }, 1);
  // Two desks add 2 × 100.50 = 201.
  expect(shown('TOTAL_PRODUCT_QNTY')).toEqual(['₹7937']);
  await enter({ SuppliedQty: '' });
  // Without a quantity the row leaves the total together with its freight, so just the desks
  // remain.
  expect(shown('TOTAL_PRODUCT_QNTY')).toEqual(['₹201']);
  await enter({ SuppliedQty: '3', FREIGHT: '' });
  // The quantity is back but the freight is empty: 7,500 + 201 = 7,701. Its old taxes no longer
  // count and are locked again.
  expect(shown('FREIGHT_ITEM_PRICE', 'TOTAL_PRODUCT_QNTY')).toEqual(['--', '₹7701']);
  expect(field('FREIGHT_CGST').isEnabled()).toBe(false);

  // Deselecting the row through the model must also empty its quantity, which takes the 201 out of
  // the total.
  form.model.updateValue('ITEM_SELECTED', '', false, 1, 'INVOICE_ITEMS_FORM');
  expect([field('SuppliedQty', 1).shown(), ...shown('TOTAL_PRODUCT_QNTY')]).toEqual(['', '₹7500']);
});

test('the tab key leads from the freight into the taxes that it unlocks', async () => {
  const { field, shown } = await openInvoice();
  await userEvent.click(field('FREIGHT').control());
  // Each tax must be unlocked before the focus moves on, or the tab key would skip it. The price
  // is then 200 + 1.20 + 18 + 18 = 237.20.
  await userEvent.keyboard('200{Tab}1.20{Tab}18{Tab}18{Tab}');
  expect(shown('FREIGHT_CESS', 'FREIGHT_CGST', 'FREIGHT_GST_TYPE', 'FREIGHT_ITEM_PRICE')).toEqual([
    ...['1.20', '18.00', '18.00', '237.20'],
  ]);
  await userEvent.click(field('SuppliedQty').control());
  await userEvent.keyboard('5{Tab}');
  // Leaving the field by key must give the message once, so the whole list is compared.
  expect(field('SuppliedQty').messages()).toEqual(['The quantity must not exceed what remains.']);
});

test('taxes above their limits are told together, and nothing is sent until they fit', async () => {
  const { enter, fillHead, process, untilFree, dialogs, market, field } = await openInvoice();
  await fillHead();
  // The thousands separator must be understood. Against 3 chairs, worth 7,500, this CGST is too
  // high, while against the 4 chairs entered later, worth 10,000, it passes.
  await enter({ SuppliedQty: '3', CGST: '3,750.01' });
  await enter({ SuppliedQty: '1', CESS: '22.12', FREIGHT: '1', FREIGHT_CESS: '1' }, 1);
  process();
  expect(dialogs).toEqual(['GST limit exceeded<br>CESS limit exceeded']);
  // The limit concerns the sum, so the message stands at GST although the figure was entered in
  // CGST.
  expect(field('GST').message()).toBe('GST limit exceeded');
  expect(field('CESS', 1).message()).toBe('CESS limit exceeded');
  expect(await market.requests(previews)).toEqual([]);
  // The taxes stay as they are. Higher quantities and freight raise the limits, and the old
  // messages must disappear.
  await enter({ SuppliedQty: '4' });
  await enter({ SuppliedQty: '2', FREIGHT: '5' }, 1);
  await market.answer(previews, { json: { responseCode: 'FAIL' } });
  process();
  await market.untilRequested(previews);
  await untilFree();
  expect([field('GST').message(), field('CESS', 1).message()]).toEqual(['', '']);
});

test('only what belongs to the invoice is checked and sent, once', async () => {
  const { enter, fillHead, process, untilFree, market, field } = await openInvoice();
  // With no quantity in any row, the missing invoice number is not marked yet. It is after the
  // first item has joined.
  process();
  expect(field('INVOICE_NO').message()).toBe('');
  await enter({ SuppliedQty: '3' });
  // Both figures are wrong, but clearing the quantity takes the row out of the invoice, so they
  // must not stop it.
  await enter({ SuppliedQty: '99', CESS: '-1' }, 1);
  await enter({ SuppliedQty: '' }, 1);
  process();
  expect([field('INVOICE_NO').message(), field('SuppliedQty', 1).message()]).toEqual([
    'Invoice no. is required.',
    '',
  ]);
  await fillHead();
  // The answer is held back, so the second click falls into the running request and the locked
  // button can be observed.
  const release = await market.hold(previews, { json: { responseCode: 'FAIL' } });
  process();
  process();
  const [sent] = await market.untilRequested(previews);
  expect(field('PROCRESS_BTN').isEnabled()).toBe(false);
  await release();
  await untilFree();

  expect(sent?.fields.orderNo).toBe('1004');
  expect(JSON.parse(sent?.fields.shippmentDetail ?? '')).toMatchObject({ number: 'P1' });
  const details = JSON.parse(sent?.fields.INVOICE_DETAILS ?? '');
  // The entry BILL_ADDR is 1, an index into the addresses that counts from zero, so the one in
  // Surat is sent. The total travels as plain text without the currency sign.
  expect(details).toMatchObject({ BILLING_ADDRESS: addresses[1], TOTAL_PRICE: '7500' });
  // Comparing with an array of one element also checks the length: the row without a quantity is
  // not sent. The identifier stays the number 41.
  expect(details.items).toMatchObject([{ itemId: 41, SuppliedQty: '3', suppliedQuantity: '3' }]);
});

test.each([
  ['new', undefined],
  ['replaced', 'Y'],
])('after a failed check, other items can join a %s invoice', async (_, editInvoice) => {
  const { enter, process, field } = await openInvoice('P1', editInvoice);
  await enter({ SuppliedQty: '3' });
  await enter({ SuppliedQty: '' }, 1);
  process();
  expect(field('INVOICE_NO').message()).toBe('Invoice no. is required.');
  // The failed check must neither lock nor mark the second row, or the user could not add that
  // item while correcting the rest.
  const quantity = field('SuppliedQty', 1);
  expect([quantity.isEnabled(), quantity.message()]).toEqual([true, '']);
});

test('other items are locked during a preview, and then as open as before', async () => {
  const { enter, fillHead, process, untilFree, market, field } = await openInvoice();
  await fillHead();
  await enter({ SuppliedQty: '3' });
  // Lists what can be edited in the second row, which is not part of the invoice in this test.
  const open = () =>
    ['SuppliedQty', 'CGST', 'FREIGHT', 'FREIGHT_CGST'].filter((itemId) =>
      field(itemId, 1).isEnabled(),
    );
  const before = open();
  // FREIGHT_CGST is missing because that row has no freight. Unlocking everything after the
  // preview would open it by mistake, which the last check would notice.
  expect(before).toEqual(['SuppliedQty', 'CGST', 'FREIGHT']);
  const release = await market.hold(previews, { json: { responseCode: 'FAIL' } });
  process();
  await market.untilRequested(previews);
  expect(open()).toEqual([]);
  await release();
  await untilFree();
  expect(open()).toEqual(before);
});

test('an invoice that is replaced shows its values and totals, and outlasts a failed request', async () => {
  const { enter, process, untilFree, market, shown, form } = await openInvoice('S1', 'Y');
  // The stored time is midnight at +05:30, which is still 31 January in UTC. The date must
  // nevertheless read 1 February, with the day first.
  expect(shown('INVOICE_NO', 'INVOICE_DATE', 'tracking_code')).toEqual([
    'INV-7',
    '01/02/2026',
    'T-1',
  ]);
  // The 4 desks of this invoice can be supplied again, so 6 + 4 = 10 are pending. The total is 4 ×
  // 100.50 = 402.
  expect(shown('pendingQty', 'SuppliedQty', 'TOTAL_PRODUCT_QNTY')).toEqual(['10', '4', '₹402']);
  expect(form.getNumberOfSubForms('INVOICE_ITEMS_FORM')).toBe(1);
  await market.answer(previews, { status: 503 });
  // 5 desks exceed neither the 10 pending nor the order. The CGST of an item does not enter this
  // total, which becomes 5 × 100.50 = 502.50.
  await enter({ BILL_ADDR: '0', SuppliedQty: '5', CGST: '500' });
  process();
  await market.untilRequested(previews);
  await untilFree();
  expect(shown('SuppliedQty', 'TOTAL_PRODUCT_QNTY')).toEqual(['5', '₹502.5']);
});

test('the number of a parcel is part of the invoice only while the goods go by such a way', async () => {
  const { enter, process, untilFree, market, shown } = await openInvoice('S1', 'Y');
  await market.answer(previews, { json: { responseCode: 'FAIL' } });
  await enter({ BILL_ADDR: '0' });
  // Going by hand first shows that the hidden number is sent as empty but kept in the form, since
  // T-1 returns with the courier.
  for (const DISPATCH_MODE of ['By hand', 'Courier']) {
    await enter({ DISPATCH_MODE });
    process();
    await untilFree();
  }
  const numbers = (await market.requests(previews)).map(
    ({ fields }) => JSON.parse(fields.INVOICE_DETAILS ?? '').tracking_code,
  );
  expect([numbers, shown('tracking_code')]).toEqual([['', 'T-1'], ['T-1']]);
});

test('without an order nothing is sent', async () => {
  // The items are intact and just the order number is empty, so the form can be filled and fails
  // only when it is about to send.
  const { enter, fillHead, process, untilFree, market, dialogs } = await openInvoice('P1', '', {
    ...order(),
    number: '',
  });
  await fillHead();
  await enter({ SuppliedQty: '1' });
  process();
  await vi.waitFor(() => expect(dialogs).toEqual(['Something went wrong.']));
  await untilFree();
  expect(await market.requests(previews)).toEqual([]);
});

test('a server script reads and sets values in the row whose handler runs', async () => {
  const { form, enter, shown } = await openInvoice();
  form.registerHandler(VFEC.CHANGE, 'CESS', (_form, _event, itemId, _value, index) => {
    // Both values are texts, so they are joined and not added: 7 and the 4 pending chairs give 74.
    // Reading the second row instead would give 76.
    const text = vq.getItemValue(itemId, index) + vq.getItemValue('pendingQty', index);
    vq.setItemValue('GST', text, index, form, 'INVOICE_ITEMS_FORM');
  });
  await enter({ CESS: '7' });
  expect(shown('GST')).toEqual(['74.00']);
});
