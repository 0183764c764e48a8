import type { Consignee, Order, OrderItem, Place } from './order';
import { type Share, shipmentsOf } from './shipments';

/** Divides the items among the consignees' places, with shipments that match the figures of the items. */
export function consigneesOf(order: Omit<Order, 'consignees'>, places: Place[]): Consignee[] {
  const shares = order.order_items.map((item) => shareOut(item, places.length));
  return places.map((place, index) => ({
    ...place,
    orderNumber: order.number,
    shipments: shipmentsOf(
      order,
      `${order.number}-${index + 1}`,
      shares.flatMap((ofItem) => ofItem[index] ?? []),
    ),
  }));
}

/** Divides an item into equal shares. The first places have received their goods first. */
function shareOut(item: OrderItem, places: number): Share[] {
  let { dispatchedQty, receivedQty } = item;
  return Array.from({ length: places }, (_, index) => {
    const quantity = Math.ceil((item.quantity - index) / places);
    const dispatched = Math.min(quantity, dispatchedQty);
    const received = Math.min(quantity, receivedQty);
    dispatchedQty -= dispatched;
    receivedQty -= received;
    return { item, quantity, dispatched, received };
  });
}
