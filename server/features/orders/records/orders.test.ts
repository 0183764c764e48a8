import { expect, test } from 'vitest';
import { Orders } from './orders';

const open = () => new Orders({ now: () => new Date('2026-03-10T12:00:00+05:30') });

/** Returns the contract number of the first order with these fields. */
const first = (orders: Orders, fields: { wfStatus: string; order_type?: string }) =>
  orders.all.find((order) =>
    Object.entries(fields).every(([name, value]) => order[name as keyof typeof order] === value),
  )?.contract_number ?? '';

const cancelled = { wfStage: 'OrderCancelled', wfStatus: 'OrderCancelled' };

test.each<[string, string, (orders: Orders, order: string) => unknown, object]>([
  [
    'accepted',
    'CN-2026-0001',
    (orders, order) => orders.accept(order),
    {
      wfStage: 'OrderAccepted',
      wfStatus: 'SellerAccepted',
      stageCaption: 'Order accepted',
      order_items: [{ quantity: 5, acceptedQty: 5 }],
    },
  ],
  [
    'declined',
    '1004',
    (orders, order) => orders.decline(order, 'Out of stock'),
    {
      wfStage: 'OrderRejected',
      wfStatus: 'OrderRejected',
      stageCaption: 'Order declined',
      order_items: [{ rejectedReason: 'Out of stock' }],
    },
  ],
  [
    'paid',
    'CN-2026-0004',
    (orders, order) => orders.pay(order, '59.00'),
    {
      wfStatus: 'WaitingForSellerConfirmation',
      stageCaption: 'Order placed',
      paymentId: 'PAY-4',
      paymentTransactionCharge: '59.00',
    },
  ],
  [
    'to be paid again',
    'CN-2026-0013',
    (orders, order) => orders.cancelPayment(order),
    { wfStatus: 'WaitingForSellerPayment', paymentId: '-1' },
  ],
  [
    'cancelled as the buyer asked',
    'CN-2026-0005',
    (orders, order) => orders.answerCancellation(order, 'Y'),
    { ...cancelled, cancellation_requested: 'N', cancellation_reason: '' },
  ],
  [
    'kept although the buyer asked',
    'CN-2026-0005',
    (orders, order) => orders.answerCancellation(order, 'N'),
    { wfStatus: 'SellerAccepted', cancellation_requested: 'N', cancellation_reason: '' },
  ],
])('an order is %s, once and here alone', (_, order, change, fields) => {
  const [orders, others] = [open(), open()];
  expect(change(orders, order)).toMatchObject({ responseCode: 'SUCCESS' });
  const changed = structuredClone(orders.all);
  expect(orders.find(order)).toMatchObject(fields);
  expect(change(orders, order)).toMatchObject({ responseCode: 'FAIL' });
  expect(orders.all).toEqual(changed);
  expect(others.all).toEqual(open().all);
});

test('a test may change any part of an order, and no other server sees it', () => {
  const [orders, others] = [open(), open()];
  const before = structuredClone(others.all);
  for (const order of orders.all) {
    order.buyer.name = 'Changed';
    for (const item of order.order_items) item.title = 'Changed';
    for (const { shipping_address } of order.consignees) shipping_address.city = 'Changed';
  }
  expect(others.all).toEqual(before);
});

test('what does not fit the order is refused with the reason and changes nothing', () => {
  const orders = open();
  const before = structuredClone(orders.all);
  const bid = first(orders, { wfStatus: 'WaitingForSellerConfirmation', order_type: 'Bid' });
  const expired = first(orders, { wfStatus: 'OrderExpired' });
  for (const [outcome, reason] of [
    [orders.accept('CN-2026-0004'), 'Waiting for your payment'],
    [orders.accept(expired), 'Order expired'],
    [orders.accept('1015'), 'its challan must be paid first'],
    [orders.accept('1018'), 'it needs a bank guarantee'],
    [orders.decline(expired, 'Out of stock'), 'Order expired'],
    [orders.decline('CN-2026-0002', 'Out of stock'), 'Order accepted'],
    [orders.decline(bid, 'Out of stock'), 'bid'],
    [orders.answerCancellation('CN-2026-0001', 'Y'), 'no open request'],
    [orders.answerCancellation('CN-2026-0005', 'perhaps'), 'perhaps'],
    [orders.pay('CN-2026-0001', '59'), 'no payment'],
    [orders.pay('CN-2026-0004', 'nothing'), 'no amount'],
    [orders.cancelPayment('CN-2026-0004'), 'Waiting for your payment'],
    [orders.accept('CN-1999-0001'), 'CN-1999-0001'],
  ] as const) {
    expect(outcome).toEqual({
      responseCode: 'FAIL',
      message: expect.stringContaining(reason),
    });
  }
  expect(orders.all).toEqual(before);
});

test('an order that the seller has not accepted in time expires', () => {
  let now = new Date('2026-03-10T12:00:00+05:30');
  const orders = new Orders({ now: () => now });
  const { confirmed_at = '' } = orders.find('CN-2026-0001') ?? {};
  orders.accept('CN-2026-0001');
  now = new Date(Date.parse(confirmed_at) + 48 * 60 * 60 * 1000 - 1);
  expect(orders.find('CN-2026-0004')).toMatchObject({ wfStatus: 'WaitingForSellerPayment' });
  now = new Date(now.getTime() + 1);
  for (const order of ['CN-2026-0004', 'CN-2026-0015']) {
    expect(orders.pay(order, '59.00')).toMatchObject({ responseCode: 'FAIL' });
  }
  expect(orders.find('CN-2026-0004')).toMatchObject({ stageCaption: 'Order expired' });
  expect(orders.find('CN-2026-0001')).toMatchObject({ wfStatus: 'SellerAccepted' });
});
