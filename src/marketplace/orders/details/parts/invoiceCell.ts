import { ifCond } from '../../../common/templateHelpers/operators';

/** The fields of an order's record about the bank guarantee that a contract from a bid may need. */
interface OrderState {
  offering_type?: string;
  isBidEpbgEnable?: string;
  is_bidEpbg_issuer_Detail_filled?: string;
  wfStage?: string;
}

export type GuaranteeMark = 'Y' | 'P' | 'N';

const invoicedStages = ['OrderAccepted', 'FullfillmentInProgress'];

/** "Y" lets the seller raise invoices. With "P" the bank still has to confirm the guarantee. */
function guaranteeMark(order: OrderState): GuaranteeMark {
  const { isBidEpbgEnable = '', is_bidEpbg_issuer_Detail_filled: isFilled } = order;
  if (['No', 'verified', 'partial_match'].includes(isBidEpbgEnable)) return 'Y';
  return isFilled === 'Yes' ? 'P' : 'N';
}

/**
 * Returns the content of an invoice's cell: the mark of its button, "--" if everything has been dispatched, or an
 * empty text.
 */
export function invoiceCell(
  order: OrderState,
  dispatched: unknown,
  quantity: unknown,
): GuaranteeMark | '--' | '' {
  // Services have invoices of their own.
  if (order.offering_type === 'services') return '';
  if (!ifCond(dispatched, '<', quantity)) return '--';
  return invoicedStages.includes(order.wfStage ?? '') ? guaranteeMark(order) : '';
}
