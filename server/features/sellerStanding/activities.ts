import type { Order } from '../orders/records/order';

const TIME_TO_ACCEPT = 48 * 60 * 60 * 1000;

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

/** Returns the earliest expected delivery among the items that are not dispatched yet. */
const firstOpenDelivery = ({ consignees }: Order): string | undefined =>
  consignees
    .flatMap(({ shipments }) => shipments)
    .filter(({ wfStatus }) => wfStatus === 'ShipmentOpen')
    .flatMap(({ shipment_items }) => shipment_items)
    .flatMap(({ expected_delivery_date }) => expected_delivery_date ?? [])
    .sort()[0];

function acceptanceOf(order: Order): Activity[] {
  if (order.wfStatus !== 'WaitingForSellerConfirmation') return [];
  const expiry = new Date(Date.parse(order.confirmed_at) + TIME_TO_ACCEPT);
  return [activity(order, 'order_acceptance', expiry.toISOString())];
}

function shipmentOf(order: Order): Activity[] {
  const isUnderWay = ['OrderAccepted', 'FullfillmentInProgress'].includes(order.wfStage);
  const due = isUnderWay && firstOpenDelivery(order);
  return due ? [activity(order, 'shipment_pending', due)] : [];
}

const byDueDate = (one: Activity, other: Activity) =>
  Date.parse(one.DUE_DATE) - Date.parse(other.DUE_DATE);

/** Returns the orders that the seller can still accept, followed by the shipments that are due. */
export const pendingActivities = (orders: Order[], now: number): Activity[] => [
  ...orders
    .flatMap(acceptanceOf)
    .filter(({ DUE_DATE }) => Date.parse(DUE_DATE) > now)
    .sort(byDueDate),
  ...orders.flatMap(shipmentOf).sort(byDueDate),
];
