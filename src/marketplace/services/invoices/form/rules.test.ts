/*
 * Checks the invoice rules against worked figures: the amounts that follow from typed ones, the
 * text a field shows afterwards, the record for the server, and the message when a part is
 * missing. The amounts start as typed text and pass through `results` and `totalDue`, while the
 * record is built from form values and the shared `parts`. No form is drawn, so the functions are
 * called directly.
 */
import { expect, it } from 'vitest';
import { type Amounts, amountsId, results, totalDue, typedText } from './amounts';
import { invoiceRecord, missingPart } from './invoiceRecord';

/** Computes all amounts that follow from the typed ones, as the form does. */
function workOut(typed: Amounts): Amounts {
  const amounts = { ...typed };
  // Each result is written back before the next is computed, so a later one can read an earlier
  // one. The order of the keys in `results` therefore counts.
  for (const [itemId, result] of Object.entries(results)) amounts[itemId] = result(amounts);
  return { ...amounts, due: totalDue(amounts) };
}

const base = { SUB_TOTAL: '13500.00', CGST: '1215.00', SGST_UTGST_IGST: '1215.00' };

// The base gives 13500 + 1215 + 1215 = 15930, and freight of 100 + 9 + 9 = 118 raises only the
// amount due, to 16048. Adding 0.1 and 0.2 must leave no floating-point tail, amounts below 0 add
// nothing, and a penalty of 1,000.50 is subtracted despite its comma.
it.each([
  [base, { TAXES_OTHERS: '2430.00', FREIGHT_ITEM_PRICE: '0.00', TOTAL_AMOUNT: '15930' }],
  [
    { ...base, FREIGHT: '100', FREIGHT_CGST: '9', FREIGHT_GST_TYPE: '9' },
    { FREIGHT_GST: '18.00', FREIGHT_ITEM_PRICE: '118.00', due: '16048' },
  ],
  [
    { ...base, CESS: '0.1', OTHER_CHARGES: '0.2' },
    { TOTAL_AMOUNT: '15930.3', due: '15930.3' },
  ],
  [
    { ...base, CESS: '-1', FREIGHT_CESS: '-5' },
    { TOTAL_AMOUNT: '15930', due: '15930' },
  ],
  [{ ...base, SLA_PENALTIES: '1,000.50' }, { TOTAL_AMOUNT: '14929.5' }],
])('the amounts %o give %o', (typed, expected) => {
  expect(workOut(typed)).toMatchObject(expected);
});

// Halves round away from zero, also for 1.005, which binary fractions store slightly too low.
// Empty or unreadable input stays as it is.
it.each([
  ['12.5', '12.50'],
  ['1,000', '1000.00'],
  ['1.005', '1.01'],
  ['-1.005', '-1.01'],
  ['0', '0.00'],
  ['', ''],
  [undefined, undefined],
  ['1.2.3', '1.2.3'],
])('a field with %j then shows %j', (typed, shown) => {
  expect(typedText(typed)).toBe(shown);
});

const parts = {
  cycle: { billing_cycle_id: 71, billing_cycle_number: 2, wfStatus: 'WaitingToGenerateInvoice' },
  consignee: {
    post_id: 'C1',
    parentShipment: { number: 'P1' },
    shipping_address: { address: '3 Mill Road' },
  },
  consigneeId: 'U1',
  itemId: '191',
  account: { bankName: 'Sample Bank' },
  address: { address: '1 Sample Street' },
};

it('an invoice says all that the server wants to know', () => {
  // The date is day first, so 10/03/2026 becomes 10 March. Amounts come as lists with one entry
  // per row, and an empty one is sent as 0.00.
  const values = {
    ORDER_NO: 'CN-1',
    Invoice_NO: 'SV-2',
    INVOICE_DATE: '10/03/2026',
    SERVICE_TOTAL_AMOUNT_DUE: '16048',
    [amountsId]: { SUB_TOTAL: ['13500'], FREIGHT: [''], OTHER_CHARGES: ['1,000.5'] },
  };
  const record = invoiceRecord(values, parts);
  expect(record).toMatchObject({
    billing_cycle_id: 71,
    consignee_post_id: 'C1',
    parent_shipment_id: 'P1',
    invoice_date: '2026-03-10T00:00:00',
    account_details: '{"bankName":"Sample Bank"}',
    billing_address: '{"address":"1 Sample Street"}',
    shipping_address: '3 Mill Road',
    service_code: '',
    freight: { value: '0.00', GST: '0.00', currency: 'INR' },
    pro_rata: { value: '13500.00', currency: 'INR' },
    other_charges: { value: '1000.50', currency: 'INR' },
    other_charges_remarks: '',
    totalAmountDue: '16048',
  });
  // The billing cycle in `parts` has a status, which must not leak into the record.
  expect(record).not.toHaveProperty('wfStatus');
});

// The first two cases lack two parts each, which fixes the order of the checks: account before
// address, and address before cycle.
it.each([
  [{ account: undefined, address: undefined }, 'Primary bank account'],
  [{ address: undefined, cycle: undefined }, 'fill all the required fields'],
  [{ cycle: undefined }, 'Please try again'],
  [{ consignee: undefined }, 'Please try again'],
])('with %o there is no invoice', (missing, reason) => {
  expect(missingPart({ ...parts, ...missing })).toContain(reason);
  expect(missingPart(parts)).toBeUndefined();
});
