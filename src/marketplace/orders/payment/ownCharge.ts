import { decimalOf } from '../../common/values/decimals';

/**
 * Returns the transaction charge for an order of this value, its tax, and the sum of both. The app computes them if
 * the server sends no amounts.
 */
export function ownCharge(orderValue: unknown) {
  const charge = decimalOf(orderValue).times('0.005');
  const tax = charge.times('0.18');
  return { charge, tax, total: charge.plus(tax) };
}
