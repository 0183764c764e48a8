/*
 * Checks the invoice rules as plain functions, without a form or a screen. Typed values pass
 * through the faults for quantities, amounts and tax limits, then through the sums of a row and of
 * the whole invoice. Two shipments under one order feed the checks of the starting values, and a
 * form's data feeds the check of what goes to the server.
 */
import { expect, it } from 'vitest';
import type { OrderRecord } from '../../record/orderRecord';
import { invoiceDetails } from './invoiceDetails';
import { limitFault } from './limits';
import { amountFault, quantityFault } from './rowFaults';
import { dateBounds, invoicedRows, invoicedValues, newRows } from './startValues';
import { invoiceTotal, rowTotals, taxSum } from './totals';

// The quantity may equal what is open. '1,000' has to be read as 1000 to exceed 999, and a missing
// open quantity counts as 0, so that even 1 is too many. '3.0' passes as a whole number.
it.each([
  ['4', '4', undefined],
  [3, 4, undefined],
  ['3.0', '4', undefined],
  ['5', '4', 'Qty s/b less than remaining qty'],
  ['1,000', '999', 'Qty s/b less than remaining qty'],
  ['1', undefined, 'Qty s/b less than remaining qty'],
  ['2.5', '4', 'Invalid qty'],
  ['-1', '4', 'Invalid qty'],
  ['two', '4', 'Invalid qty'],
  ['0', '4', 'Supplied Qty cannot be 0'],
  ['', '4', 'Supplied Qty cannot be 0'],
])('a quantity of %j with %j open: %s', (SuppliedQty, pendingQty, text) => {
  expect(quantityFault({ SuppliedQty, pendingQty })?.text).toBe(text);
});

// The limits are inclusive: half of the price for GST (1250 of 2500) and 22% for CESS (550 of
// 2500), with the same shares of the freight. Of several faults one is reported, GST before CESS
// before the freight's taxes. Empty freight makes the limit 0, which 0.01 exceeds.
it.each([
  [{ GST: '1250', itemTotalPrice: '2500.00' }, undefined],
  [{ GST: '1250.01', itemTotalPrice: '2500.00' }, 'GST limit exceeded'],
  [{ CESS: '550', itemTotalPrice: '2500.00' }, undefined],
  [{ CESS: '550.01', GST: '9999', itemTotalPrice: '2500.00' }, 'GST limit exceeded'],
  [{ CESS: '550.01', FREIGHT_GST: '1', itemTotalPrice: '2500.00' }, 'CESS limit exceeded'],
  [{ FREIGHT: '200', FREIGHT_GST: '100', FREIGHT_CESS: '44' }, undefined],
  [{ FREIGHT: '200', FREIGHT_GST: '100.01' }, 'Freight GST limit exceeded'],
  [{ FREIGHT: '', FREIGHT_CESS: '0.01' }, 'Freight CESS limit exceeded'],
  [{ FREIGHT: '-10' }, undefined],
])('the taxes of %j: %s', (row, text) => {
  expect(limitFault(row)?.text).toBe(text);
});

it('a negative amount is refused and enters no sum', () => {
  const row = { SuppliedQty: '1', FREIGHT: '10', FREIGHT_GST: '2', FREIGHT_CESS: '-1' };
  expect(amountFault(row, 'FREIGHT_CESS')?.text).toBe('Invalid amount');
  // The CESS of -1 counts as 0, so this is 10 + 2 + 0 and not 11.00.
  expect(rowTotals(row, '5').FREIGHT_ITEM_PRICE).toBe('12.00');
  expect(rowTotals({ ...row, FREIGHT: '-10' }, '5').FREIGHT_ITEM_PRICE).toBe('');
  expect(taxSum('1.10', '-5')).toBe('1.1');
});

it.each([
  ['1.10', '2.20', '3.3'],
  ['1,000.005', '', '1000.005'],
  ['', '', '0'],
])('the taxes %j and %j make %s', (one, other, sum) => {
  expect(taxSum(one, other)).toBe(sum);
});

it('the total counts the rows that belong to the invoice', () => {
  const first = { SuppliedQty: '3', FREIGHT: '10', FREIGHT_GST: '1.8', ITEM_SELECTED: 'N' };
  const rows = [first, { SuppliedQty: '2' }].map((row) => ({ ...row, ...rowTotals(row, '100.5') }));
  expect(rows).toMatchObject([
    { itemTotalPrice: '301.50', ITEM_PRICE: '301.50', FREIGHT_ITEM_PRICE: '11.80' },
    { itemTotalPrice: '201.00', FREIGHT_ITEM_PRICE: '' },
  ]);
  // 301.50 + 11.80 is 313.30, and toFixed() without a number of places drops the last zero. The
  // second row isn't marked 'N', so its 201.00 stays out.
  expect(invoiceTotal(rows)).toBe('₹313.3');
  expect(invoiceTotal(rows.map((row) => ({ ...row, ITEM_SELECTED: 'N' })))).toBe('₹514.3');
  expect(invoiceTotal(rows.slice(1))).toBe('');
});

const parentShipment = {
  number: 'P1',
  parentShipmentNumber: -1,
  shipment_items: [
    { order_item_id: 7, quantity: 10, dispatchedQty: 4 },
    { order_item_id: '8', quantity: '2' },
  ],
};
const shipment = {
  number: 'S1',
  sellerInvoiceNo: 'INV-7',
  invoiceDate: '2026-02-01T00:00:00',
  dispatchMode: 'Courier',
  BILL_ADDR: '1',
  shipment_items: [
    { order_item_id: 7, quantity: 4, dispatchedQty: 4, CGST: '1.5', FREIGHT: '' },
    { order_item_id: '8', quantity: 0, dispatchedQty: 0 },
  ],
};
/**
 * invoicedRows looks for the consignee that holds the very same shipment object, so the order must
 * contain these objects and not copies.
 */
const order = {
  order_items: [{ id: 7, title: 'Lamp' }, { id: 8 }],
  consignees: [{ parentShipment, shipments: [parentShipment, shipment] }],
};

it('a new invoice begins with the items that the shipment still has to send', () => {
  expect(newRows(parentShipment, order)).toEqual([
    { itemId: 7, ITEM_NAME: 'Lamp', pendingQty: '6' },
    { itemId: '8', ITEM_NAME: '', pendingQty: '2' },
  ]);
});

// Of the 10 allotted 4 are dispatched, which leaves 6, and the invoice's own 4 come on top: 10.
// The second item has a dispatched quantity of 0, so it gets no amounts and no selection.
it('an invoice that is replaced shows its own values, and may take its quantities again', () => {
  expect(invoicedRows(shipment, order)).toEqual([
    {
      itemId: 7,
      ITEM_NAME: 'Lamp',
      pendingQty: '10',
      SuppliedQty: '4',
      suppliedQuantity: '4',
      ITEM_SELECTED: 'N',
      CGST: '1.5',
      GST: '1.5',
    },
    { itemId: '8', ITEM_NAME: '', pendingQty: '2' },
  ]);
  expect(invoicedValues(shipment)).toEqual({
    INVOICE_NO: 'INV-7',
    INVOICE_DATE: '01/02/2026',
    DISPATCH_MODE: 'Courier',
    BILL_ADDR: '1',
  });
});

it('a record may have null for a day', () => {
  const order = { confirmed_at: null } as unknown as OrderRecord;
  const today = new Date(2026, 2, 10);
  expect(dateBounds(order, today)).toEqual({ minValue: '10/03/2026', maxValue: '10/03/2026' });
});

const addresses = [{ address: 'Pune' }, { address: 'Surat' }];
/**
 * An id of the items form holds a column, in which the index is the row. Columns may be shorter
 * than itemId, as SuppliedQty is here.
 */
const values = {
  INVOICE_DATE: '05/03/2018',
  BILL_ADDR: '1',
  TOTAL_PRODUCT_QNTY: '₹313.3',
  INVOICE_ITEMS_FORM: { itemId: [7, 8], SuppliedQty: ['3'], CESS: [0], ITEM_SELECTED: ['N', ''] },
};

it('the server gets the included items, the address itself and moments for the days', () => {
  const details = invoiceDetails(values, addresses);
  expect(details).toMatchObject({
    items: [{ itemId: 7, SuppliedQty: '3', CESS: '', ITEM_SELECTED: 'N' }],
    DISPATCH_DATE1: '',
    BILLING_ADDRESS: addresses[1],
    TOTAL_PRICE: '313.3',
  });
  expect(details.INVOICE_DATE1).toMatch(/^2018-03-05T00:00:00[+-]\d\d:\d\d$/);
});

// Number('') is 0, so a plain conversion of the empty choice would pick the first address.
it.each(['', '-1', undefined])('the address choice %j names no address', (BILL_ADDR) => {
  expect(invoiceDetails({ ...values, BILL_ADDR }, addresses).BILLING_ADDRESS).toBeUndefined();
});
