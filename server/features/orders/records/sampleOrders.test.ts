import { describe, expect, test } from 'vitest';
import { withMarks } from '../../../core/transport/marks';
import examples from './exampleOrders.json';
import type { Order, ShipmentItem } from './order';
import { Orders } from './orders';
import { sampleOrders } from './sampleOrders';

const now = new Date('2026-03-10T12:00:00+05:30');

/** Goods and services in each state. */
const STATES = {
  'OrderPlaced, WaitingForSellerConfirmation, Order placed': [6, 3],
  'OrderPlaced, WaitingForSellerPayment, Waiting for your payment': [3, 1],
  'OrderPlaced, WaitingForPaymentConfirmation, Payment being confirmed': [2, 1],
  'OrderPlaced, WaitingForEpbgConfirmation, Bank guarantee being checked': [2, 0],
  'OrderPlaced, OrderExpired, Order expired': [2, 1],
  'OrderAccepted, SellerAccepted, Order accepted': [8, 4],
  'FullfillmentInProgress, PartlyDispatched, Being delivered': [8, 4],
  'OrderPaid, PaymentCompleted, Order paid': [5, 2],
  'OrderCompleted, OrderCompleted, Order completed': [3, 1],
  'OrderCancelled, OrderCancelled, Order cancelled': [2, 1],
  'OrderRejected, OrderRejected, Order declined': [1, 0],
};

const sum = <T>(list: T[], read: (element: T) => number | string | undefined) =>
  list.reduce((total, element) => total + Math.round(Number(read(element) ?? 0) * 100), 0) / 100;

/** Returns the figures of an order beside the sums that they must match. */
function checkSums(order: Order): void {
  const { order_items: items, consignees } = order;
  expect(Number(order.total.value)).toBe(sum(items, (item) => item.total.value));
  expect(order.totalQuantity).toBe(sum(items, (item) => item.quantity));
  expect(Number(order.paymentTransactionCharge)).toBeCloseTo(Number(order.total.value) * 0.0059, 1);
  const parents = consignees.flatMap((one) => one.shipments.slice(0, 1));
  const consignments = consignees.flatMap((one) => one.shipments.slice(1));
  const shares = parents.flatMap((parent) => parent.shipment_items);
  const loads = consignments.flatMap((shipment) => shipment.shipment_items);
  for (const item of items) {
    const isOfItem = (part: ShipmentItem) => part.order_item_id === item.id;
    const [allotted, sent] = [shares.filter(isOfItem), loads.filter(isOfItem)];
    expect(Number(item.total.value)).toBeCloseTo(Number(item.unit_price.value) * item.quantity, 6);
    expect(sum(allotted, (part) => part.quantity)).toBe(item.quantity);
    expect(sum(allotted, (part) => part.dispatchedQty)).toBe(item.dispatchedQty);
    expect(sum(sent, (part) => part.quantity)).toBe(item.dispatchedQty);
    const received = sum(sent, (part) => (part.acceptedQty ?? 0) + (part.rejectedQty ?? 0));
    expect(received).toBe(item.receivedQty);
  }
  for (const { shipments } of consignees) {
    expect(shipments[0]?.parentShipmentNumber).toBe(-1);
    expect(shipments[0]?.shipment_items.every((part) => part.quantity > 0)).toBe(true);
    for (const shipment of shipments.slice(1)) {
      expect(shipment.parentShipmentNumber).toBe(shipments[0]?.number);
      const priceOf = (part: ShipmentItem) =>
        Number(items.find((item) => item.id === part.order_item_id)?.unit_price.value);
      const value = sum(shipment.shipment_items, (part) => priceOf(part) * part.quantity);
      expect(Number(shipment.total?.value)).toBe(value);
      expect(Date.parse(shipment.shipped_at ?? '')).toBeLessThan(now.getTime());
    }
  }
}

/** Checks how much of the items is accepted, dispatched and received in the order's stage. */
function checkProgress({ wfStage, order_items: items, totalQuantity }: Order): void {
  const accepted = sum(items, (item) => item.acceptedQty);
  const dispatched = sum(items, (item) => item.dispatchedQty);
  const received = sum(items, (item) => item.receivedQty);
  if (wfStage === 'OrderPaid' || wfStage === 'OrderCompleted') {
    expect([accepted, dispatched, received]).toEqual([totalQuantity, totalQuantity, totalQuantity]);
  } else if (wfStage === 'FullfillmentInProgress' || wfStage === 'OrderAccepted') {
    expect(accepted).toBe(totalQuantity);
    expect(dispatched).toBeLessThan(totalQuantity);
    if (wfStage === 'FullfillmentInProgress') expect(dispatched).toBeGreaterThan(0);
  } else {
    expect([accepted, dispatched, received]).toEqual([0, 0, 0]);
  }
}

describe.each([1, 2, 77])('the orders of seed %i', (seed) => {
  const orders = sampleOrders(now, seed);
  const hoursLeft = (order: Order) =>
    48 - (now.getTime() - Date.parse(order.confirmed_at)) / (60 * 60 * 1000);

  test('all 60 are whole, their sums agree and fit the stage', () => {
    expect(orders.map((order) => order.number)).toEqual(
      Array.from({ length: 60 }, (_, index) => String(1001 + index)),
    );
    for (const order of orders) {
      expect(order.contract_number).toBe(`CN-2026-00${order.number.slice(2)}`);
      expect(order.contract.number).toBe(order.contract_number);
      checkSums(order);
      checkProgress(order);
    }
  });

  test('the table of states holds', () => {
    const counts: Record<string, [number, number]> = {};
    for (const { wfStage, wfStatus, stageCaption, offering_type } of orders) {
      const state = `${wfStage}, ${wfStatus}, ${stageCaption}`;
      counts[state] ??= [0, 0];
      counts[state][offering_type === 'goods' ? 0 : 1]++;
    }
    expect(counts).toEqual(STATES);
  });

  test('every kind of order is there to look at', () => {
    const waiting = orders.filter((order) => order.wfStatus === 'WaitingForSellerConfirmation');
    const left = waiting.map(hoursLeft);
    expect(left.every((hours) => hours > 0)).toBe(true);
    for (const [from, to] of [
      [24, 48],
      [12, 24],
      [0, 12],
    ] as const) {
      expect(left.some((hours) => hours > from && hours < to)).toBe(true);
    }
    const expired = orders.filter((order) => order.wfStatus === 'OrderExpired');
    expect(expired.every((order) => hoursLeft(order) < 0)).toBe(true);
    expect(new Set(waiting.map((order) => order.order_type))).toEqual(new Set(['Direct', 'Bid']));
    expect(orders.filter((order) => order.amended === 'Y')).toHaveLength(2);
    const guaranteed = orders.filter((order) => order.isBidEpbgEnable !== 'No');
    expect(guaranteed.map((order) => order.isBidEpbgEnable).sort()).toEqual([
      'Yes',
      'Yes',
      'partial_match',
      'verified',
    ]);
    expect(guaranteed.every((order) => order.tender_details?.epbg_details)).toBe(true);
    const services = orders.filter((order) => order.offering_type === 'services');
    expect(services.every((order) => order.order_items.every((item) => item.offer_params))).toBe(
      true,
    );
    const accepted = services.filter((order) => order.wfStage === 'OrderAccepted');
    expect(new Set(accepted.map((order) => order.serviceStartDate === ''))).toEqual(
      new Set([true, false]),
    );
  });
});

test('the fixed orders are as the screens expect them', () => {
  const orders = sampleOrders(now, 5);
  const [first, second] = examples;
  expect(orders.slice(0, 3)).toMatchObject(withMarks(examples));
  expect(orders[3]).toMatchObject({
    confirmed_at: first?.confirmed_at,
    wfStatus: 'WaitingForSellerPayment',
    total: { value: '10000.00' },
    paymentTransactionCharge: '59.00',
  });
  expect(orders[4]).toMatchObject({
    total: second?.total,
    cancellation_requested: 'Y',
    cancellation_reason: 'Ordered twice by mistake',
  });
});

test('the orders that guides and journeys name are those of the usual seed', () => {
  const orders = new Map(
    new Orders({ now: () => now }).all.map((order) => [order.contract_number, order]),
  );
  const item = (title: string, quantity: number) => ({ title, quantity });
  for (const [number, fields] of Object.entries({
    '0001': {
      wfStatus: 'WaitingForSellerConfirmation',
      order_type: 'Direct',
      paymentId: '-1',
      total: { value: '12500.00' },
    },
    '0002': { wfStatus: 'SellerAccepted', total: { value: '9000.00' } },
    '0004': {
      wfStatus: 'WaitingForSellerPayment',
      number: '1004',
      total: { value: '10000.00' },
      order_items: [item('Office chair', 4)],
      consignees: [{ shipping_address: { name: 'Store One' }, shipments: [{ number: 'P1004-1' }] }],
    },
    '0005': { wfStatus: 'SellerAccepted', cancellation_requested: 'Y' },
    '0010': {
      wfStatus: 'SellerAccepted',
      number: '1010',
      order_items: [{ quantity: 10, dispatchedQty: 4, unit_price: { value: '100.50' } }],
      consignees: [
        {
          shipments: [
            {},
            {
              number: 'S1',
              sellerInvoiceNo: 'INV-7',
              wfStatus: 'ShipmentDispatched',
              shipped_at: '2026-02-01T00:00:00+05:30',
              shipment_items: [{ quantity: 4 }],
            },
          ],
        },
      ],
    },
    '0013': { wfStatus: 'WaitingForPaymentConfirmation', number: '1013', paymentId: 'PAY-13' },
    '0015': { wfStatus: 'WaitingForEpbgConfirmation', total: { value: '2400.00' } },
    '0018': { wfStatus: 'WaitingForEpbgConfirmation', total: { value: '4500.00' } },
    '0049': {
      wfStatus: 'SellerAccepted',
      isBidEpbgEnable: 'Yes',
      is_bidEpbg_issuer_Detail_filled: 'No',
      seller: { qev_seller_id: 'S-9' },
    },
  })) {
    expect(orders.get(`CN-2026-${number}`)).toMatchObject({ offering_type: 'goods', ...fields });
  }
  for (const [number, fields] of Object.entries({
    '0019': {
      wfStatus: 'SellerAccepted',
      confirmed_at: '2025-12-29T11:00:00+05:30',
      serviceStartDate: '2026-01-01T00:00:00+05:30',
      contract: {
        start_date: '2026-01-01T00:00:00+05:30',
        end_date: '2026-10-31T00:00:00+05:30',
      },
      seller: { name: 'Sample Traders' },
      order_items: [item('Office cleaning', 10), item('Car with driver', 3)],
      consignees: [
        {
          qev_user_id: 'U1',
          shipments: [{ shipment_items: [{ totalPrice: { value: '142500.00' } }, {}] }],
        },
      ],
    },
    '0020': {
      wfStatus: 'PartlyDispatched',
      order_items: [{ isFulfilmentRequired: 'false', version: '2.0' }],
    },
    '0021': { wfStatus: 'WaitingForSellerConfirmation', order_type: 'Direct' },
    '0039': { wfStatus: 'WaitingForSellerConfirmation', order_type: 'Bid' },
    '0052': { wfStatus: 'SellerAccepted', isBidEpbgEnable: 'Yes' },
  })) {
    const expected = { offering_type: 'services', ...fields };
    expect(orders.get(`CN-2026-${number}`)).toMatchObject(expected);
  }
});
