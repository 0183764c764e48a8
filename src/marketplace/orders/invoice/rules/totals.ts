import Big from 'big.js';
import { decimalOf } from '../../../common/values/decimals';
import { type ItemRow, isIncluded } from './itemRows';

/** A negative amount is invalid, and counts as 0 in sums. */
export function countedOf(value: unknown): Big {
  const amount = decimalOf(value);
  return amount.lt(0) ? new Big(0) : amount;
}

export const sumOf = (values: unknown[]): Big =>
  values.reduce<Big>((sum, value) => sum.plus(countedOf(value)), new Big(0));

/** Returns the sum of two taxes as it is, without rounding. */
export const taxSum = (...taxes: unknown[]): string => sumOf(taxes).toFixed();

/** Returns a row's totals with two decimals. Without freight the total for it is empty. */
export function rowTotals(row: ItemRow, unitPrice: unknown): ItemRow {
  const quantity = countedOf(row.SuppliedQty).round(0, Big.roundDown);
  const itemTotal = decimalOf(unitPrice).times(quantity).toFixed(2);
  const { FREIGHT, FREIGHT_GST, FREIGHT_CESS } = row;
  const freightTotal = sumOf([FREIGHT, FREIGHT_GST, FREIGHT_CESS]).toFixed(2);
  return {
    itemTotalPrice: itemTotal,
    ITEM_PRICE: itemTotal,
    FREIGHT_ITEM_PRICE: countedOf(FREIGHT).eq(0) ? '' : freightTotal,
  };
}

/** Returns the total of the rows that belong to the invoice, or an empty text if there are none. */
export function invoiceTotal(rows: ItemRow[]): string {
  const included = rows.filter(isIncluded);
  if (included.length === 0) return '';
  const total = sumOf(included.flatMap((row) => [row.itemTotalPrice, row.FREIGHT_ITEM_PRICE]));
  return `₹${total.toFixed()}`;
}
