import dayjs from 'dayjs';
import type { ModelData } from '#forms/model/modelData';
import { dayOf } from '#forms/values/dates/typedDate';
import { type ItemRow, isIncluded, itemRows } from './itemRows';

function momentOf(stored: unknown): string {
  const day = dayOf(stored);
  return day ? dayjs(day).format() : '';
}

const withoutGaps = (row: ItemRow): ItemRow =>
  Object.fromEntries(Object.entries(row).map(([field, value]) => [field, value || '']));

/** Returns the fields for the server that are not among the form's own items. */
export function invoiceDetails(values: ModelData, addresses: readonly unknown[]): ModelData {
  const { INVOICE_DATE, DISPATCH_DATE, BILL_ADDR, TOTAL_PRODUCT_QNTY } = values;
  const total = String(TOTAL_PRODUCT_QNTY ?? '');
  return {
    items: itemRows(values).filter(isIncluded).map(withoutGaps),
    INVOICE_DATE1: momentOf(INVOICE_DATE),
    DISPATCH_DATE1: momentOf(DISPATCH_DATE),
    BILLING_ADDRESS: addresses.find((_, index) => String(index) === String(BILL_ADDR)),
    // The total begins with the currency's sign.
    ...(total && { TOTAL_PRICE: total.slice(1) }),
  };
}
