/*
 * Derives a seller's open tasks from the orders. One function looks for an acceptance and another
 * for a shipment, and each returns an array with one activity or none, so that flatMap drops the
 * orders without a task. The two groups are sorted by due date separately and then joined.
 */
import type { Order } from '../orders/records/order';
import { endOfAcceptance } from '../orders/records/orderState';
import { firstDelivery } from '../orders/records/shipments';

/**
 * The type is part of the id, so that an acceptance and a shipment of the same order would not
 * share one.
 */
const activity = (order: Order, type: string, due: string) => ({
  ACTIVITY_ID: `${type}:${order.contract_number}`,
  EVENT_TYPE: type,
  ORDER_NO: order.contract_number,
  BUYER_NAME: order.buyer.name,
  DUE_DATE: due,
  OFFERING_TYPE: order.offering_type,
  ORDER_STAGE: order.wfStage,
});

type Activity = ReturnType<typeof activity>;

function acceptanceOf(order: Order): Activity[] {
  if (order.wfStatus !== 'WaitingForSellerConfirmation') return [];
  return [activity(order, 'order_acceptance', endOfAcceptance(order).toISOString())];
}

function shipmentOf(order: Order): Activity[] {
  const isUnderWay = ['OrderAccepted', 'FullfillmentInProgress'].includes(order.wfStage);
  // This is false for other stages and may be empty if no delivery is open. Either way the next
  // line returns no activity.
  const due = isUnderWay && firstDelivery(order, 'ShipmentOpen');
  return due ? [activity(order, 'shipment_pending', due)] : [];
}

/**
 * Compares points in time instead of texts, with the earliest first.
 */
const byDueDate = (one: Activity, other: Activity) =>
  Date.parse(one.DUE_DATE) - Date.parse(other.DUE_DATE);

/** Returns the orders that the seller can still accept, followed by the shipments that are due. */
export const pendingActivities = (orders: Order[]): Activity[] => [
  ...orders.flatMap(acceptanceOf).sort(byDueDate),
  ...orders.flatMap(shipmentOf).sort(byDueDate),
];
