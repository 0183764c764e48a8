import type { Action } from '../../core/feature';
import { recordAnswer } from '../../core/transport/envelopes';
import { ordersOf } from './state';

export const acceptOrder: Action = ({ orderNo = '' }, context) => ordersOf(context).accept(orderNo);

export const declineOrder: Action = ({ orderNo = '', rejectedReason = '' }, context) =>
  ordersOf(context).decline(orderNo, rejectedReason);

export const answerCancellation: Action = ({ orderNo = '', user_response = '' }, context) =>
  recordAnswer(ordersOf(context).answerCancellation(orderNo, user_response));

/** Answers with what the signing service needs to know of a contract. */
export const contractHash: Action = ({ contractNumber = '' }, context) => {
  const order = ordersOf(context).find(contractNumber);
  // The app shows the text that has this key.
  if (!order) return { status: 'fail', message: 'NO_AVAIL_ORDERS' };
  const payload = { aadhaar_number: '999999999999', contract_number: order.contract_number };
  return { status: 'success', message: '', json_data: { payload } };
};
