/*
 * Reads the invoice's rows from the form, and writes values, marks of faults and totals back into
 * it. Each read asks the form for its current data, so code that has changed a field should read
 * the row again before it computes with it.
 */
import { bundleMarkup } from '#core/texts/bundleText';
import type { FormManager } from '#forms/manager/formManager';
import { setItemValue } from '#forms/manager/itemValues';
import { ownText } from '../../../common/values/ownText';
import { orderDetails } from '../../record/orderDetails';
import type { Id } from '../../record/orderRecord';
import { type ItemRow, itemRows, rowsId } from '../rules/itemRows';
import { type Fault, quantityFault } from '../rules/rowFaults';
import { invoiceTotal, rowTotals } from '../rules/totals';

export const rowsOf = (form: FormManager): ItemRow[] => itemRows(form.getModelData());

/**
 * An index without a row gives an empty object, so callers can read its fields without a check.
 */
export const rowAt = (form: FormManager, index: number): ItemRow => rowsOf(form)[index] ?? {};

export function showInRow(form: FormManager, index: number, values: ItemRow): void {
  for (const [itemId, value] of Object.entries(values)) {
    setItemValue(itemId, value, index, form, rowsId);
  }
}

export function markFault(form: FormManager, index: number, { itemId, key, text }: Fault): void {
  // A fault without a key, or with a key that yields no text, shows its own text instead.
  const message = key && bundleMarkup('fulfilment', key);
  form.markInvalid(itemId, message || ownText(text), index, rowsId);
}

export const showInvoiceTotal = (form: FormManager): void =>
  form.model.setValue('TOTAL_PRODUCT_QNTY', invoiceTotal(rowsOf(form)));

/** Computes the totals of a row. With an invalid quantity it has no price. */
export function showRowTotals(form: FormManager, index: number): void {
  const row = rowAt(form, index);
  const totals = rowTotals(row, orderDetails.getUnitPrice(row.itemId as Id));
  const { FREIGHT_ITEM_PRICE } = totals;
  // With an invalid quantity, only the freight's price is written. The other totals keep what they
  // showed before.
  showInRow(form, index, quantityFault(row) ? { FREIGHT_ITEM_PRICE } : totals);
}

/** Computes the totals of a row, and that of the invoice. */
export function showTotals(form: FormManager, index: number): void {
  // The invoice's total is computed from the rows, so this row has to be up to date first.
  showRowTotals(form, index);
  showInvoiceTotal(form);
}
