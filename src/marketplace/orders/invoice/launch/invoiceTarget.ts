import { keepInEntry } from '#kit/document/history/historyEntries';
import { addToRequests } from '../../../common/lists/requestFields';
import { orderDetails } from '../../record/orderDetails';

/** The order, and if it is known the shipment, to invoice. Without a shipment the seller chooses one on the screen. */
export interface InvoiceTarget {
  orderNo: string;
  consigneeId?: string;
  shippingId?: string;
  /** "Y" when the invoice replaces the shipment's last one. */
  editInvoice?: string;
}

let latest: InvoiceTarget | undefined;
let heldOrder: string | null;
let isInvoiced = false;

/** True until the screen has opened for the latest target. */
let isNew = false;

/** Makes all widgets of the invoice's screen load this order. */
export function setInvoiceTarget(target: InvoiceTarget): void {
  latest = target;
  isNew = true;
  isInvoiced = false;
  heldOrder = orderDetails.getOrderNumber();
  const { orderNo } = target;
  addToRequests('ORDER_SUMMARY_APP', target);
  addToRequests('INVOICE_FORM_APP', target);
  addToRequests('INVOICE_TEMPLATE_APP', target);
  addToRequests('BUYER_DETAILS_APP', { orderNo, getBuyerOnly: true });
  addToRequests('PRODUCT_DETAILS_APP', { orderNo, getProductOnly: true });
  addToRequests('ACC_DETAILS_APP', { orderNo, getSellerOnly: true });
}

/** Call this once the invoice is booked. The back key then skips its screen, where nothing is left to do. */
export function endInvoicing(): void {
  latest = undefined;
  isInvoiced = true;
}

/** Returns whether the last invoice is booked, but only once. Whoever comes again is looking for an order. */
export function takeInvoiced(): boolean {
  const wasInvoiced = isInvoiced;
  isInvoiced = false;
  return wasInvoiced;
}

/**
 * Returns what is to be invoiced. A shipment only counts for the order that is open now, since the back key may lead
 * to the screen of an earlier invoice.
 */
export const getInvoiceTarget = (): InvoiceTarget | undefined =>
  latest?.shippingId && heldOrder !== orderDetails.getOrderNumber() ? undefined : latest;

/**
 * Returns what the open screen is about. The back key may have led to it, past another shipment. If it has led past the
 * invoice of another order, there is nothing to return, since the form needs the order that was opened last.
 */
export function settleInvoiceTarget(): InvoiceTarget | undefined {
  const kept: InvoiceTarget | undefined = history.state?.invoiceTarget;
  if (!isNew && kept) {
    if (kept.orderNo !== getInvoiceTarget()?.orderNo) return undefined;
    setInvoiceTarget(kept);
  }
  isNew = false;
  const invoiceTarget = getInvoiceTarget();
  keepInEntry({ invoiceTarget });
  return invoiceTarget;
}
