import type { Context } from '../../core/marketplace';
import { detailOf, hasRole } from '../../core/sessions/roles';
import type { User } from '../../core/sessions/user';
import { perServer } from '../../core/state';
import type { Order } from './records/order';
import { Orders } from './records/orders';
import { type Outcome, refused } from './records/outcome';
import { SELLER } from './records/parties';

/** All users of a server share the same orders. */
export const ordersOf = perServer(({ now, options }) => new Orders({ now, seed: options.seed }));

function isPartyTo(order: Order, user: User): boolean {
  if (hasRole(user, 'admin')) return true;
  if (hasRole(user, 'seller')) return detailOf(user, 'primaryOrgId') === SELLER.orgId;
  return (
    order.buyer.departmentName === detailOf(user, 'departmentName') ||
    order.consignees.some(({ qev_user_id }) => qev_user_id === detailOf(user, 'userId'))
  );
}

/** Returns the orders that the user sells, buys or receives. An administrator gets all. */
export const ordersFor = (context: Context): Order[] =>
  ordersOf(context).all.filter((order) => isPartyTo(order, context.user));

/** Finds one of the user's orders by either of its numbers. */
export function findOrderFor(context: Context, orderNo: string): Order | undefined {
  const order = ordersOf(context).find(orderNo);
  return order && isPartyTo(order, context.user) ? order : undefined;
}

/** Takes a step that binds the seller of an order. For everybody else there is no such order. */
export function asSellerOf(
  context: Context,
  orderNo: string,
  step: (orders: Orders) => Outcome,
): Outcome {
  const isSeller = hasRole(context.user, 'seller') && findOrderFor(context, orderNo);
  return isSeller ? step(ordersOf(context)) : refused(`There is no order "${orderNo}".`);
}

/** Finds a shipment of one of the user's orders, with its consignee. */
export function findShipmentFor(context: Context, shipmentNumber: string) {
  for (const order of ordersFor(context)) {
    for (const consignee of order.consignees) {
      const shipment = consignee.shipments.find(({ number }) => number === shipmentNumber);
      if (shipment) return { order, consignee, shipment };
    }
  }
}
