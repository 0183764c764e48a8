import type { Order } from './order';
import { type Status, stateFields } from './stages';

export const nameOf = (order: Order) => `Order ${order.contract_number}`;

export const isIn = (order: Order, ...statuses: Status[]) =>
  (statuses as string[]).includes(order.wfStatus);

export const enter = (order: Order, status: Status) => Object.assign(order, stateFields(status));

/** The bank has still to confirm the seller's payment. */
export const isBeingPaid = (order: Order) => isIn(order, 'WaitingForPaymentConfirmation');

/** The charge on such an order is not paid at once. */
export const isGuaranteed = (order: Order) => isIn(order, 'WaitingForEpbgConfirmation');

/** The seller has accepted the order and sends it. */
export const isBeingFulfilled = (order: Order) => isIn(order, 'SellerAccepted', 'PartlyDispatched');
