import type { Action } from '../../../core/feature';
import { chargesOn } from '../records/charges';
import type { Order } from '../records/order';
import { isBeingPaid, isGuaranteed } from '../records/orderState';
import { done } from '../records/outcome';
import { findOrderFor, ordersOf } from '../state';
import { bySeller, inViewBySeller } from './bySeller';

/** Returns the data of a contract that the signing service needs. */
const contractHash: Action = ({ contractNumber = '' }, context) => {
  const order = findOrderFor(context, contractNumber);
  // The app shows the texts with these keys.
  if (!order) return { status: 'fail', message: 'NO_AVAIL_ORDERS' };
  if (ordersOf(context).refusalToAccept(order)) {
    return { status: 'fail', message: 'ERR_NOT_TO_SIGN' };
  }
  const payload = { aadhaar_number: '999999999999', contract_number: order.contract_number };
  return { status: 'success', message: '', json_data: { payload } };
};

/** The app itself computes the charge that a bank guarantees, and requests only the rates. */
function taxesOn(order: Order, state = '') {
  const { rates, amounts } = chargesOn(order.total, state);
  return {
    ...done(''),
    ...rates,
    ...(!isGuaranteed(order) && amounts),
    ...(isBeingPaid(order) && { BANK_TRANSACTION_ID: `BT-${order.number}` }),
  };
}

/** The steps with which a seller accepts or declines an order. */
export const acceptance: Record<string, Action> = {
  'GET_TAX_PERCENTAGE / VDF_CODE': inViewBySeller('orderNo', (orderNo, { state }, context) =>
    ordersOf(context).change(orderNo, (order) => taxesOn(order, state)),
  ),
  'CANCEL_ORDER_PAYMENT / VDF_CODE': inViewBySeller('contract_number', (orderNo, _, context) =>
    ordersOf(context).cancelPayment(orderNo),
  ),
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
