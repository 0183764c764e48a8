import { percentOf, sum } from './money';
import type { Amount } from './order';

/** The marketplace's charge on an order, in per cent. */
const CHARGE = 0.5;

/** The state in which the marketplace is based. The integrated tax applies to trade with other states. */
const HOME_STATE = 'Maharashtra';

/** Returns the charge on an order with its tax, which is the same in all states but for a paisa. */
export function taxedCharge(total: Amount): string {
  const charge = percentOf(total, CHARGE);
  return sum([charge, percentOf(charge, 18)]).value;
}

/** Returns the charge with its taxes, which depend on the state of the billing address. */
export function chargesOn(total: Amount, state = '') {
  const isHome = state === '' || state === HOME_STATE;
  // The central government and the state get equal shares.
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
