import { expect, it } from 'vitest';
import { chargeBreakdown, firstBreakdown } from './chargeBreakdown';
import type { PlacedOrder } from './placedOrder';
import { footerOf, showsCodeRows } from './windowState';

const order = (wfStatus: string, totalValue = '10,000.00') =>
  ({ wfStage: 'OrderPlaced', wfStatus, totalValue }) as PlacedOrder;

const taxes = {
  PERCENTAGE_CHARGE: 0.005,
  PERCENTAGE_CSGT: '0.09',
  PERCENTAGE_IGST: 0.28,
  TRANSACTION_CHARGE: '1,000.005',
  TRANSACTION_CGST: 4.5,
  TOTAL_TRANSACTION_CHARGE: 59,
  BANK_TRANSACTION_ID: 'BT-1',
};

it.each([
  ['WaitingForEPBGConfirmation', '0.5', '50.00', '9.00', '59.00'],
  ['WaitingForSellerPayment', '0.5', '0.00', '0.00', '0.00'],
])('without figures of the server, "%s" shows %s and %s', (status, rate, charge, gst, total) => {
  expect(firstBreakdown({}, order(status))).toMatchObject({
    PERCENTAGE_CHARGE: rate,
    TRANSACTION_CHARGE: charge,
    TRANSACTION_GST: gst,
    TOTAL_TRANSACTION_CHARGE: total,
    BANK_TRANSACTION_ID: '',
  });
});

it("the server's figures go before the app's own, as exact decimals", () => {
  const expected = {
    PERCENTAGE_CHARGE: '0.5',
    PERCENTAGE_CSGT: '9',
    PERCENTAGE_SGST: '0',
    PERCENTAGE_IGST: '28',
    TRANSACTION_CHARGE: '1000.01',
    TRANSACTION_CGST: '4.50',
    TRANSACTION_IGST: '0.00',
    TOTAL_TRANSACTION_CHARGE: '59.00',
    BANK_TRANSACTION_ID: 'BT-1',
  };
  expect(firstBreakdown(taxes, order('WaitingForEpbgConfirmation'))).toMatchObject(expected);
  expect(chargeBreakdown(taxes)).toMatchObject(expected);
  expect(chargeBreakdown({}).PERCENTAGE_CHARGE).toBe('0');
});

const sign = { label: 'proceed_to_e-Sign', step: 'proceedToEsign' };
const verify = { label: 'Verify', step: 'accept_dialog_eVerify' };
const pay = { label: 'proceed_to_payment_btn', step: 'proceedToPayment' };
const nothing = { label: 'proceed_to_e-Sign' };

it.each([
  ['WaitingForSellerConfirmation', '', true, sign, verify],
  ['WaitingForSellerPayment', 'acceptOrderWithInEpbg', true, pay, pay],
  ['WaitingForSellerPayment', '', false, sign, verify],
  ['WaitingForPaymentConfirmation', '', true, nothing, nothing],
  ['WaitingForPaymentConfirmation', '', false, sign, verify],
  ['WaitingForEpbgConfirmation', 'acceptOrderWithInEpbg', true, sign, verify],
  ['WaitingForEpbgConfirmation', 'epbgExausted', true, sign, verify],
  ['WaitingForEpbgConfirmation', 'epbgExceeded', true, nothing, nothing],
  ['WaitingForEpbgConfirmation', 'epbgPending', true, nothing, nothing],
  ['WaitingForEpbgConfirmation', '', true, nothing, nothing],
  ['WaitingForEpbgConfirmation', 'epbgExceeded', false, sign, verify],
])('"%s" with the guarantee "%s" (charges: %s)', (status, ebgStatus, paymentEnabled, on, off) => {
  const state = { ...order(status), ebgStatus, paymentEnabled };
  expect([footerOf(state, true), footerOf(state, false)]).toEqual([on, off]);
  expect(showsCodeRows(state)).toBe(on === sign);
});
