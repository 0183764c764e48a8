/*
 * Turns the list of orders into the rows that the charts draw. Most functions first drop the lost
 * orders with salesIn, then group the rest and add up each group with worth. The keys of the rows,
 * such as MONTH or VALUE, are the ids of the columns in screens.ts. Nothing is stored or changed
 * here, so the same orders give the same rows.
 */
import type { Order } from '../orders/records/order';
import { STAGE_NAMES } from '../orders/records/stages';
import { dayOf } from '../views/values';

/** Orders with these statuses are not sales. */
const lostStatuses = ['OrderExpired', 'OrderCancelled', 'OrderRejected'];
/**
 * These are compared with wfStage, whereas the lost ones above are values of wfStatus.
 */
const paidStages = ['OrderPaid', 'OrderCompleted'];

const monthNames = new Intl.DateTimeFormat('en-US', {
  month: 'short',
  year: 'numeric',
  timeZone: 'UTC',
});

const salesIn = (orders: Order[]) =>
  orders.filter(({ wfStatus }) => !lostStatuses.includes(wfStatus));

/** Returns the value of the orders in whole rupees. */
const worth = (orders: Order[]): number =>
  Math.round(orders.reduce((sum, { total }) => sum + Number(total.value), 0));

/** Returns the groups in the order of their keys. */
function groupsOf(orders: Order[], keyOf: (order: Order) => string): [string, Order[]][] {
  // The keys are sorted as texts, which suits cities as well as months written like 2026-03.
  const keys = [...new Set(orders.map(keyOf))].sort();
  return keys.map((key) => [key, orders.filter((order) => keyOf(order) === key)]);
}

export const salesByCity = (orders: Order[]) =>
  groupsOf(salesIn(orders), ({ buyer }) => buyer.city).map(([CITY, group]) => ({
    CITY,
    VALUE: worth(group),
  }));

/**
 * Counts lost orders too, since declined ones have a stage of their own. The rows follow the order
 * of STAGE_NAMES, and stages without orders are left out.
 */
export const ordersByStage = (orders: Order[]) =>
  Object.entries(STAGE_NAMES)
    .map(([stage, STAGE]) => ({
      STAGE,
      ORDERS: orders.filter(({ wfStage }) => wfStage === stage).length,
    }))
    .filter(({ ORDERS }) => ORDERS > 0);

/**
 * Groups by year and month and names the months afterwards, as the names would sort Apr before
 * Jan. A date such as 2026-03 is read as midnight UTC on the first, so the formatter has to use
 * UTC, or zones west of it would show February. A month without sales has no row.
 */
const monthsOf = (orders: Order[]) =>
  groupsOf(salesIn(orders), ({ confirmed_at }) => dayOf(confirmed_at).slice(0, 7)).map(
    ([month, group]) => ({ MONTH: monthNames.format(new Date(month)), group }),
  );

export const salesByMonth = (orders: Order[]) =>
  monthsOf(orders).map(({ MONTH, group }) => ({
    MONTH,
    GOODS: worth(group.filter(({ offering_type }) => offering_type === 'goods')),
    SERVICES: worth(group.filter(({ offering_type }) => offering_type === 'services')),
  }));

export const valueAndCount = (orders: Order[]) =>
  monthsOf(orders).map(({ MONTH, group }) => ({
    MONTH,
    VALUE: worth(group),
    ORDERS: group.length,
  }));

export function paidShare(orders: Order[]) {
  const paid = worth(orders.filter(({ wfStage }) => paidStages.includes(wfStage)));
  const all = worth(salesIn(orders));
  // Gives per cent with one decimal: 1 paid of 3 makes 333.33, rounded to 333, and so 33.3.
  return all ? [{ PAYMENTS: 'Paid', SHARE: Math.round((1000 * paid) / all) / 10 }] : [];
}

/**
 * One row for each order, lost ones included, as nothing is filtered here.
 */
export const orderValues = (orders: Order[]) =>
  orders.map((order) => ({
    ORDER: order.number,
    CITY: order.buyer.city,
    OFFERING: order.offering_type === 'goods' ? 'Goods' : 'Services',
    VALUE: worth([order]),
  }));
