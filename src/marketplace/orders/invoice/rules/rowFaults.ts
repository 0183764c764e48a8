import { decimalOf, withoutCommas } from '../../../common/values/decimals';
import type { ItemRow } from './itemRows';

/** A fault in a row. The bundle's text for the key is used before the fixed text. */
export interface Fault {
  itemId: string;
  text: string;
  key?: string;
}

const quantityTexts = {
  ERR_INVALID_FLOAT_QTY: 'Invalid qty',
  ERR_INVALID_QTY: 'Qty s/b less than remaining qty',
  ERR_ZERO_SUPP_QTY: 'Supplied Qty cannot be 0',
};

const refusedQuantity = (key: keyof typeof quantityTexts): Fault => ({
  itemId: 'SuppliedQty',
  key,
  text: quantityTexts[key],
});

/** Returns the fault in the quantity that a row supplies. An empty one counts as 0. */
export function quantityFault({ SuppliedQty, pendingQty }: ItemRow): Fault | undefined {
  const quantity = withoutCommas(SuppliedQty) || '0';
  if (!/^\d+(\.0*)?$/.test(quantity)) return refusedQuantity('ERR_INVALID_FLOAT_QTY');
  if (decimalOf(quantity).gt(decimalOf(pendingQty))) return refusedQuantity('ERR_INVALID_QTY');
  return decimalOf(quantity).eq(0) ? refusedQuantity('ERR_ZERO_SUPP_QTY') : undefined;
}

/** The ids of the amounts that the seller types in a row. */
export const amountIds = [
  'CGST',
  'GST_TYPE',
  'CESS',
  'FREIGHT',
  'FREIGHT_CGST',
  'FREIGHT_GST_TYPE',
  'FREIGHT_CESS',
];

export const amountFault = (row: ItemRow, itemId: string): Fault | undefined =>
  decimalOf(row[itemId]).lt(0) ? { itemId, text: 'Invalid amount' } : undefined;

export const rowFaults = (row: ItemRow): Fault[] =>
  [quantityFault(row), ...amountIds.map((itemId) => amountFault(row, itemId))].flatMap(
    (fault) => fault ?? [],
  );
