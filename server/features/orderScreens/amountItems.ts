import { item } from '../../builders/forms';

/** Makes an item as wide as both columns of an invoice's form. */
export const wide = { colSpan: '2' };

export const amount = (id: string) => item(id, 'AMOUNT', { linkedCurrComp: 'INR' });

/** Builds an item whose value the app computes. */
export const result = (id: string, properties = {}) =>
  item(id, 'TEXT', { editableInd: 'N', ...properties });

export const freight = [
  amount('FREIGHT'),
  amount('FREIGHT_CESS'),
  amount('FREIGHT_CGST'),
  amount('FREIGHT_GST_TYPE'),
  result('FREIGHT_GST'),
  result('FREIGHT_ITEM_PRICE'),
];
