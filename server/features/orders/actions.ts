import type { Action } from '../../core/feature';
import { onlyFor, ownOrganisation } from '../../core/sessions/roles';
import { recordAnswer } from '../../core/transport/envelopes';
import type { Fields } from '../../core/transport/request';
import { SELLER } from './records/parties';
import { findOrderFor, ordersOf } from './state';

/** Only its seller changes an order. An unknown number is left for the change to refuse. */
const bySeller = (change: Action): Action =>
  onlyFor(['seller'], (fields: Fields, context) => {
    if (ordersOf(context).find(fields.orderNo ?? '')) ownOrganisation(context, SELLER.orgId);
    return change(fields, context);
  });

export const acceptOrder = bySeller(({ orderNo = '' }, context) =>
  ordersOf(context).accept(orderNo),
);

export const declineOrder = bySeller(({ orderNo = '', rejectedReason = '' }, context) =>
  ordersOf(context).decline(orderNo, rejectedReason),
);

export const answerCancellation = bySeller(({ orderNo = '', user_response = '' }, context) =>
  recordAnswer(ordersOf(context).answerCancellation(orderNo, user_response)),
);

/** Answers with what the signing service needs to know of a contract. */
export const contractHash: Action = ({ contractNumber = '' }, context) => {
  const order = findOrderFor(context, contractNumber);
  // The app shows the text that has this key.
  if (!order) return { status: 'fail', message: 'NO_AVAIL_ORDERS' };
  const payload = { aadhaar_number: '999999999999', contract_number: order.contract_number };
  return { status: 'success', message: '', json_data: { payload } };
};
