import type { Action } from '../../../core/feature';
import { done } from '../records/outcome';
import { findOrderFor, ordersOf } from '../state';
import { bySeller, inViewBySeller } from './bySeller';

/** Answers with what the signing service needs to know of a contract. */
const contractHash: Action = ({ contractNumber = '' }, context) => {
  const order = findOrderFor(context, contractNumber);
  // The app shows the text that has this key.
  if (!order) return { status: 'fail', message: 'NO_AVAIL_ORDERS' };
  const payload = { aadhaar_number: '999999999999', contract_number: order.contract_number };
  return { status: 'success', message: '', json_data: { payload } };
};

/** Holds the steps by which a seller accepts an order or declines it. */
export const acceptance: Record<string, Action> = {
  'CHECK_EPBG_STATUS / VDF_CODE': inViewBySeller('orderNo', (orderNo, _, context) => {
    const orders = ordersOf(context);
    return orders.change(orderNo, (order) => ({
      ...done(''),
      epbg_status: orders.guarantee.coverOf(order),
    }));
  }),
  'ACCEPT_ORDER / ZAV_FULFILMENT': bySeller('orderNo', (orderNo, _, context) =>
    ordersOf(context).accept(orderNo),
  ),
  'DECLINE_ORDER / ZAV_FULFILMENT': bySeller(
    'orderNo',
    (orderNo, { rejectedReason = '' }, context) =>
      ordersOf(context).decline(orderNo, rejectedReason),
  ),
  'ORDER_CANCELLATION_SELLER_RESPONSE / VDF_CODE': inViewBySeller(
    'orderNo',
    (orderNo, { user_response = '' }, context) =>
      ordersOf(context).answerCancellation(orderNo, user_response),
  ),
  'GET_CONTRACT_HASH / ZAV_FULFILMENT': contractHash,
};
