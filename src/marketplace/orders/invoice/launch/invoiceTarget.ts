import { addToRequests } from '../../../common/lists/requestFields';
import { orderDetails } from '../../record/orderDetails';

/** Names what is invoiced. With the order alone, the seller chooses the shipment on the screen. */
export interface InvoiceTarget {
  orderNo: string;
  consigneeId?: string;
  shippingId?: string;
  /** Is "Y" when the invoice replaces the shipment's last one. */
  editInvoice?: string;
}

let latest: InvoiceTarget | undefined;
let heldOrder: string | null;

/** From now on all widgets of the invoice's screen ask for this order, none for an earlier one. */
export function setInvoiceTarget(target: InvoiceTarget): void {
  latest = target;
  heldOrder = orderDetails.getOrderNumber();
  const { orderNo } = target;
  addToRequests('ORDER_SUMMARY_APP', target);
  addToRequests('INVOICE_FORM_APP', target);
  addToRequests('INVOICE_TEMPLATE_APP', target);
  addToRequests('BUYER_DETAILS_APP', { orderNo, getBuyerOnly: true });
  addToRequests('PRODUCT_DETAILS_APP', { orderNo, getProductOnly: true });
  addToRequests('ACC_DETAILS_APP', { orderNo, getSellerOnly: true });
}

/**
 * Returns what is to be invoiced. A shipment counts only while its order is the one that the seller
 * works on: the way back may lead to the screen of an earlier invoice.
 */
export const getInvoiceTarget = (): InvoiceTarget | undefined =>
  latest?.shippingId && heldOrder !== orderDetails.getOrderNumber() ? undefined : latest;
