/*
 * Turns the loosely typed values of the invoice form into an Invoice, or throws a RequestFault at
 * the first value that cannot be used. readInvoice leads, with readItem for the lines and readTime
 * for the dates; textOf and amountOf below them make missing values "" and 0, which the checks
 * then catch. Whether the quantities are still open is not decided here, since that needs the
 * order.
 */
import { midnight } from '../../../core/indiaTime';
import { objectInField } from '../../../core/transport/jsonField';
import type { Fields } from '../../../core/transport/request';
import { RequestFault } from '../../../core/transport/requestFault';
import { rupees } from '../records/money';
import type { ItemAmounts, Shipment } from '../records/order';

const amountIds: (keyof ItemAmounts)[] = [
  'CGST',
  'GST_TYPE',
  'GST',
  'CESS',
  'FREIGHT',
  'FREIGHT_CGST',
  'FREIGHT_GST_TYPE',
  'FREIGHT_GST',
  'FREIGHT_CESS',
];

export interface InvoiceItem {
  itemId: string;
  /**
   * A whole number of at least 1.
   */
  quantity: number;
  amounts: ItemAmounts;
}

/** The values that the seller has typed into the form. */
export interface Invoice {
  /** These fields are copied into the order's record. */
  head: Pick<
    Shipment,
    | 'sellerInvoiceNo'
    | 'BILL_ADDR'
    | 'invoiceDate'
    | 'shipped_at'
    | 'dispatchMode'
    | 'tracking_code'
    | 'tracking_url'
    | 'total'
  >;
  items: InvoiceItem[];
  /**
   * Kept outside head, so booking does not copy it into the dispatch.
   */
  billingAddress: { address: string; gstin: string };
}

type Values = Record<string, unknown>;

const textOf = (value: unknown): string => String(value ?? '').trim();

/** People write amounts with commas. */
export const amountOf = (value: unknown): number => Number(textOf(value).replaceAll(',', ''));

/** Returns the day that a user has chosen, in the user's own time zone, or "" for an invalid text. */
export const chosenDay = (time = ''): string => /^(\d{4}-\d\d-\d\d)T/.exec(time)?.[1] ?? '';

function readItem(item: Values): InvoiceItem {
  const quantity = amountOf(item.SuppliedQty);
  // "1,200" is read as 1200, while "2.5", "abc" and an empty field, which counts as 0, are
  // refused.
  if (!Number.isInteger(quantity) || quantity < 1) {
    throw new RequestFault(`"${textOf(item.SuppliedQty)}" is no quantity.`);
  }
  // Blank amounts are left out altogether, so an item carries only the keys that were filled in,
  // as trimmed text.
  const typed = amountIds.filter((id) => textOf(item[id]) !== '');
  const amounts = Object.fromEntries(typed.map((id) => [id, textOf(item[id])]));
  return { itemId: textOf(item.itemId), quantity, amounts };
}

function readTime(values: Values, field: string): string {
  const day = chosenDay(textOf(values[field]));
  if (!day) throw new RequestFault(`${field} holds no date.`);
  return midnight(day);
}

/** Reads the invoice from a request. Refuses one that can't come from the form. */
export function readInvoice(fields: Fields): Invoice {
  const values = objectInField(fields, 'INVOICE_DETAILS');
  // Anything but a list counts as no items and is refused below as an empty invoice.
  const items = Array.isArray(values.items) ? values.items.map(readItem) : [];
  const total = amountOf(values.TOTAL_PRICE);
  const sellerInvoiceNo = textOf(values.INVOICE_NO);
  // Written as a negation so that NaN, from a total that is no number, is refused too.
  if (items.length === 0 || !(total > 0)) throw new RequestFault('The invoice is empty.');
  // refusalOf holds each line against the open quantity separately. With 10 pieces left, two lines
  // of 6 for one item would both pass, and 12 would be booked.
  if (new Set(items.map(({ itemId }) => itemId)).size < items.length) {
    throw new RequestFault('The invoice names an item twice.');
  }
  if (!sellerInvoiceNo) throw new RequestFault('The invoice has no number.');
  // Object() turns a missing address into an empty object, so the destructuring does not throw and
  // both texts become "".
  const { address, gstin } = Object(values.BILLING_ADDRESS);
  return {
    head: {
      sellerInvoiceNo,
      BILL_ADDR: textOf(values.BILL_ADDR),
      invoiceDate: readTime(values, 'INVOICE_DATE1'),
      shipped_at: readTime(values, 'DISPATCH_DATE1'),
      dispatchMode: textOf(values.DISPATCH_MODE),
      tracking_code: textOf(values.tracking_code),
      tracking_url: textOf(values.tracking_url),
      total: rupees(total),
    },
    items,
    billingAddress: { address: textOf(address), gstin: textOf(gstin) },
  };
}
