/*
 * Computes the seller's business tiles from the orders that belong to the request's context.
 * `fromOrders` wraps a calculation as a `records` function, and gives it the orders and a single
 * current time. Most of the figures come from `orderFigures`, and this code shapes them into the
 * fields that the tiles show.
 */
import { plainColumn, plainList } from '../../builders/plainList';
import { templateFile, templateTile, withoutHeader } from '../../builders/screenTemplates';
import type { Context } from '../../core/marketplace';
import { inUserLanguage } from '../../core/startUp/texts';
import type { Fields } from '../../core/transport/request';
import type { Order } from '../orders/records/order';
import { ordersFor } from '../orders/state';
import {
  isTransaction,
  pendency,
  pendingPayments,
  shipmentAnalysis,
  writtenSum,
} from './orderFigures';

/** Returns records that are computed from the orders at each request. Without orders there are none. */
const fromOrders =
  <Row extends object>(count: (orders: Order[], now: Date) => Row[]) =>
  (_: Fields, context: Context): Row[] => {
    const orders = ordersFor(context);
    // The check matters because `transactions` returns a record even for an empty list, with a
    // volume of 0.
    return orders.length > 0 ? count(orders, context.now()) : [];
  };

/**
 * Orders that are neither running nor paid count in neither figure, so the volume can be lower
 * than the sum of the counts by type.
 */
function transactions(orders: Order[]) {
  const totals = orders.filter(isTransaction).map(({ total }) => total);
  return [{ TOTAL_VOLUME: totals.length, TOTAL_VALUE: `₹ ${writtenSum(totals)}` }];
}

/**
 * Counts orders in any stage. The keys are compared with the order's `offering_type`, and the
 * names are what the tile shows.
 */
const byOfferingType = (orders: Order[]) =>
  Object.entries({ goods: 'Goods', services: 'Services' }).map(([type, name]) => ({
    offering_type: name,
    count: orders.filter(({ offering_type }) => offering_type === type).length,
  }));

const pendencyColumns = [
  plainColumn('STEP', 'TILE_STEP'),
  plainColumn('PENDENCY', 'TILE_PENDENCY', 'string', {
    FLD_COL_TEMPLATE: templateFile('data-percentage'),
  }),
];

/**
 * The pendency tile calls `fromOrders` inside its own function, since it also needs the context to
 * translate each step.
 */
export const businessTiles = [
  templateTile('SELLER_TRANSACTION_APP', 'seller_transaction', {
    records: fromOrders(transactions),
  }),
  templateTile('SELLER_ORDER_COUNT_APP', 'sellerOrderCount', {
    records: fromOrders(byOfferingType),
  }),
  templateTile('DELIVERY_APP', 'delivery', {
    ...withoutHeader,
    records: fromOrders((orders, now) => [shipmentAnalysis(orders, now)]),
  }),
  templateTile('PAYMENT_APP', 'payment', {
    ...withoutHeader,
    records: fromOrders((orders) => [pendingPayments(orders)]),
  }),
  plainList('PERCENTAGE_APP', pendencyColumns, (fields, context) =>
    fromOrders(pendency)(fields, context).map(({ STEP, ...share }) => ({
      ...share,
      STEP: inUserLanguage(STEP, context),
    })),
  ),
];
