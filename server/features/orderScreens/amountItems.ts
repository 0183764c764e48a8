import { item } from '../../builders/forms';

/** Makes an item as wide as both columns of an invoice's form. */
export const wide = { colSpan: '2' };

export const amount = (id: string, properties = {}) =>
  item(id, 'AMOUNT', { linkedCurrComp: 'INR', ...properties });

/** Builds an item whose value the app computes. */
export const result = (id: string, properties = {}) =>
  item(id, 'TEXT', { editableInd: 'N', ...properties });

/** Builds an amount that the app computes. It shows as those do that the seller types. */
export const sum = (id: string, properties = {}) => amount(id, { editableInd: 'N', ...properties });

export const freight = [
  amount('FREIGHT'),
  amount('FREIGHT_CESS'),
  amount('FREIGHT_CGST'),
  amount('FREIGHT_GST_TYPE'),
  sum('FREIGHT_GST'),
  sum('FREIGHT_ITEM_PRICE'),
];
