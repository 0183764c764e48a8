import type { Order } from './order';
import { type Status, stateFields } from './stages';

/** Sellers have this long to accept an order. */
export const HOURS_TO_ACCEPT = 48;

/** Returns the time until which the seller can accept the order. */
export const endOfAcceptance = ({ confirmed_at }: Order): Date =>
  new Date(Date.parse(confirmed_at) + HOURS_TO_ACCEPT * 60 * 60 * 1000);

export const nameOf = (order: Order) => `Order ${order.contract_number}`;

export const isIn = (order: Order, ...statuses: Status[]) =>
  (statuses as string[]).includes(order.wfStatus);

export const enter = (order: Order, status: Status) => Object.assign(order, stateFields(status));

/** Returns whether the bank still has to confirm the seller's payment. */
export const isBeingPaid = (order: Order) => isIn(order, 'WaitingForPaymentConfirmation');

/** Returns whether the charge on the order is covered by a guarantee, and so not paid at once. */
export const isGuaranteed = (order: Order) => isIn(order, 'WaitingForEpbgConfirmation');

/** Returns whether the seller has accepted the order and is sending it. */
export const isBeingFulfilled = (order: Order) => isIn(order, 'SellerAccepted', 'PartlyDispatched');
