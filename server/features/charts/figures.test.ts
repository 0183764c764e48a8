/*
 * Checks the charts' figures against each other and against the sample orders, without a server.
 * The clock is fixed because the expected months depend on it.
 */
import { expect, test } from 'vitest';
import { Orders } from '../orders/records/orders';
import { ordersByStage, paidShare, salesByCity, salesByMonth, valueAndCount } from './figures';

/**
 * Each call makes a new set, so the order declined in one test is untouched in the others.
 */
const newOrders = () => new Orders({ now: () => new Date('2026-03-10T06:30:00Z') });
const sum = (values: number[]) => values.reduce((all, value) => all + value, 0);

test('the months stand in their order, and hold the same sales as the cities', () => {
  const { all } = newOrders();
  const months = salesByMonth(all);
  expect(months.slice(-4).map(({ MONTH }) => MONTH)).toEqual([
    'Dec 2025',
    'Jan 2026',
    'Feb 2026',
    'Mar 2026',
  ]);
  const total = sum(salesByCity(all).map(({ VALUE }) => VALUE));
  // Every group is rounded to whole rupees on its own, so the sums may differ a little. The
  // precision of -1 allows a difference of less than 5.
  expect(sum(months.map(({ GOODS, SERVICES }) => GOODS + SERVICES))).toBeCloseTo(total, -1);
  expect(sum(valueAndCount(all).map(({ VALUE }) => VALUE))).toBeCloseTo(total, -1);
});

test('a declined order changes its stage and is no sale any more', () => {
  const orders = newOrders();
  const figures = () => ({
    declined: ordersByStage(orders.all).find(({ STAGE }) => STAGE === 'Declined')?.ORDERS,
    sales: sum(valueAndCount(orders.all).map(({ ORDERS }) => ORDERS)),
  });
  // One order moves from one figure to the other: declined goes from 1 to 2 and sales from 53 to
  // 52.
  expect(figures()).toEqual({ declined: 1, sales: 53 });
  const open = orders.all.find(
    (order) => order.wfStatus === 'WaitingForSellerConfirmation' && order.order_type === 'Direct',
  );
  orders.decline(open?.number ?? '', 'Out of stock');
  expect(figures()).toEqual({ declined: 2, sales: 52 });
});

// The total is zero here, and the function has to return no row instead of dividing by it.
test('without sales there is no paid share', () => {
  expect(paidShare([])).toEqual([]);
});
