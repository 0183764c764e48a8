import type { Amount, Consignee, Order, OrderItem } from '../../orders/records/order';
import { isDispatch } from '../../orders/records/shipments';

/** A consignee's share of a service. It has its own log, units and invoices. */
export interface Service {
  /** The ids of its cycles, log rows and units begin with this number. */
  key: string;
  order: Order;
  item: OrderItem;
  consignee: Consignee;
  quantity: number;
  totalPrice: Amount;
}

export const servicesIn = (order: Order): Service[] =>
  order.order_items.flatMap((item) =>
    order.consignees.flatMap((consignee, index) => {
      const parent = consignee.shipments.find((shipment) => !isDispatch(shipment));
      const share = parent?.shipment_items.find(({ order_item_id }) => order_item_id === item.id);
      if (!share?.totalPrice) return [];
      const { quantity, totalPrice } = share;
      return { key: `${item.id}${index + 1}`, order, item, consignee, quantity, totalPrice };
    }),
  );

export const hasUnits = ({ item }: Service) => item.log_level === 'consumable_unit';

const unitNames: Record<string, string> = { 'Security guard': 'Guard', 'Car with driver': 'Car' };

/** Returns the names of the slots that the seller fills with persons or vehicles. */
export function slotsOf(service: Service): string[] {
  if (!hasUnits(service)) return [];
  const name = unitNames[service.item.title] ?? 'Clerk';
  return Array.from({ length: service.quantity }, (_, index) => `${name} ${index + 1}`);
}
