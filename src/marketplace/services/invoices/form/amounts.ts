import type Big from 'big.js';
import { isPlainAmount } from '#core/numbers/amountFormatter';
import { isObject } from '#core/values/kinds';
import type { ModelData } from '#forms/model/modelData';
import { amountText, decimalOf, withoutCommas } from '../../../common/values/decimals';
import { countedOf, sumOf } from '../../../orders/invoice/rules/totals';

/** The amounts are items of this sub-form, which has one row. The model has a list for each item. */
export const amountsId = 'SERVICE_INVOICE_ITEMS_FORM';

/** The amounts by item id. */
export type Amounts = ModelData;

export const amountsIn = ({ [amountsId]: stored }: ModelData): Amounts =>
  Object.fromEntries(
    Object.entries(isObject(stored) ? stored : {}).map(([itemId, values]) => [
      itemId,
      (values as unknown[])[0],
    ]),
  );

/** The seller types these amounts. */
export const typedIds = [
  'CGST',
  'SGST_UTGST_IGST',
  'CESS',
  'OTHER_CHARGES',
  'FREIGHT',
  'FREIGHT_CESS',
  'FREIGHT_CGST',
  'FREIGHT_GST_TYPE',
];

/** Returns an amount as its field shows it. An empty or invalid text stays as it was typed. */
export const typedText = (value: unknown): unknown =>
  isPlainAmount(withoutCommas(value)) ? amountText(value) : value;

/** Returns true for a negative amount, which is invalid and not part of any sum. */
export const isRefused = (value: unknown): boolean => decimalOf(value).lt(0);

const sum = (amounts: Amounts, ...itemIds: string[]): Big =>
  sumOf(itemIds.map((itemId) => amounts[itemId]));

/** The functions that compute the other amounts. Their order matters, since later ones need earlier results. */
export const results = {
  TAXES_OTHERS: (amounts: Amounts) => sum(amounts, 'CGST', 'SGST_UTGST_IGST').toFixed(2),
  FREIGHT_GST: (amounts: Amounts) => sum(amounts, 'FREIGHT_CGST', 'FREIGHT_GST_TYPE').toFixed(2),
  FREIGHT_ITEM_PRICE: (amounts: Amounts) =>
    sum(amounts, 'FREIGHT', 'FREIGHT_GST', 'FREIGHT_CESS').toFixed(2),
  TOTAL_AMOUNT: (amounts: Amounts) =>
    sum(amounts, 'SUB_TOTAL', 'OTHER_CHARGES', 'TAXES_OTHERS', 'CESS')
      .minus(countedOf(amounts.SLA_PENALTIES))
      .toFixed(),
};

export const totalDue = ({ TOTAL_AMOUNT, FREIGHT_ITEM_PRICE }: Amounts): string =>
  decimalOf(TOTAL_AMOUNT).plus(decimalOf(FREIGHT_ITEM_PRICE)).toFixed();
