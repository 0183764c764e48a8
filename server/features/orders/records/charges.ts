import { percentOf, sum } from './money';
import type { Amount } from './order';

/** The marketplace charges the seller this much of an order, in per cent. */
const CHARGE = 0.5;

/** The marketplace has its seat here. Trade with other states bears the integrated tax. */
const HOME_STATE = 'Maharashtra';

/** Returns the charge on an order, before taxes. */
export const transactionCharge = (total: Amount): string => percentOf(total, CHARGE).value;

/** Returns the charge that a bank guarantees, with the tax as one amount. */
export function guaranteedCharge(total: Amount): string {
  const charge = percentOf(total, CHARGE);
  return sum([charge, percentOf(charge, 18)]).value;
}

/** Returns the charge with its taxes, which depend on the state of the billing address. */
export function chargesOn(total: Amount, state = '') {
  const isHome = state === '' || state === HOME_STATE;
  // The central government and the state take the same share.
  const [shared, integrated] = isHome ? [9, 0] : [0, 18];
  const charge = percentOf(total, CHARGE);
  const sharedTax = percentOf(charge, shared);
  const integratedTax = percentOf(charge, integrated);
  return {
    rates: {
      PERCENTAGE_CHARGE: CHARGE / 100,
      PERCENTAGE_CSGT: shared / 100,
      PERCENTAGE_SGST: shared / 100,
      PERCENTAGE_IGST: integrated / 100,
      PERCENTAGE_CESS: 0,
    },
    amounts: {
      TRANSACTION_CHARGE: charge.value,
      TRANSACTION_CGST: sharedTax.value,
      TRANSACTION_SGST: sharedTax.value,
      TRANSACTION_IGST: integratedTax.value,
      TRANSACTION_CESS: '0.00',
      TOTAL_TRANSACTION_CHARGE: sum([charge, sharedTax, sharedTax, integratedTax]).value,
    },
  };
}
