/*
 * Assigns orders to the holder of order details and reads them back through its getters. Assigning
 * also changes the record that is passed in: it links each parent shipment to its consignee, marks
 * shipments and decodes ids. The tests therefore check the record as well as the getters, and
 * build a new one for each assignment. Choosing a shipment depends on the order assigned before
 * it.
 */
import { expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { orderDetails } from './orderDetails';
import type { OrderRecord } from './orderRecord';

/**
 * A parent shipment is known by the parent number -1, which comes as text here and as a number
 * below.
 */
const parent = { number: 'P1', parentShipmentNumber: '-1', wfStatus: 'ShipmentOpen' };
const dispatch = { number: 12, parentShipmentNumber: 'P1', wfStatus: 'ShipmentDispatched' };
const finished = { number: 'P2', parentShipmentNumber: -1, wfStatus: 'ShipmentCompleted' };

/**
 * Shipments are copied because assigning writes into them, and the constants also serve as
 * expected values.
 */
const order = (): OrderRecord => ({
  number: '1004',
  order_items: [{ id: 7, unit_price: { value: '2.50' } }, { id: '8' }],
  consignees: [
    { post_id: 'A&amp;B', qev_user_id: 'U1', shipments: [{ ...parent }, { ...dispatch }] },
    { post_id: 2, qev_user_id: 'U2', shipments: [{ ...finished }] },
    { post_id: 3 },
  ],
});

/** Other tests of the page may have opened orders. */
const newPage = (): typeof orderDetails => Reflect.construct(orderDetails.constructor, []);

it('is empty until an order is assigned, and marks the allotments in the record', () => {
  // This hides the imported instance, so the checks of the empty state start from an unused one.
  const orderDetails = newPage();
  expect(orderDetails.getOrderNumber()).toBeNull();
  expect(orderDetails.getOrderItems()).toEqual([]);
  expect(orderDetails.getOrderItem(0)).toBeNull();
  expect(orderDetails.getSelectedShippment()).toBeNull();

  const record = order();
  orderDetails.assignOrderDetails(record);
  const [first, second, third] = record.consignees ?? [];
  // Both must be the same object, so that a mark set on one is seen through the other.
  expect(first?.parentShipment).toBe(first?.shipments?.[0]);
  // The open shipment gets 1, the dispatched one null.
  expect(first?.shipments?.map((one) => one.isDispatchCompleted)).toEqual([1, null]);
  expect(second?.parentShipment?.isDispatchCompleted).toBeNull();
  expect(third).not.toHaveProperty('parentShipment');
  expect(record.orderNo).toBe('1004');
  // The templates write these ids into the controls, whose handlers look the consignee up by them.
  expect(record.consignees?.map(({ post_id }) => post_id)).toEqual(['A&B', 2, 3]);
  // The ids are compared with their type: the number 7 finds its price, the text "7" doesn't. Item
  // "8" has no price and 9 isn't in the order, so both give 0.
  expect([7, '7', '8', 9].map((id) => orderDetails.getUnitPrice(id))).toEqual(['2.50', 0, 0, 0]);
});

it('an empty list may come as null or as the empty text', () => {
  // This shipment has no status and is marked with 1, like an open one. Its null list of items is
  // removed rather than kept.
  const unsent = { number: 'P1', parentShipmentNumber: -1, shipment_items: null };
  const record = {
    number: '1005',
    order_items: '',
    consignees: [{ post_id: 1, shipments: '' }, { shipments: null }, { shipments: [unsent] }],
  };
  orderDetails.assignOrderDetails(record as unknown as OrderRecord);
  expect(orderDetails.getOrderItems()).toEqual([]);
  expect(record.consignees[2]).toMatchObject({ parentShipment: { isDispatchCompleted: 1 } });
  expect(record.consignees[2]).not.toHaveProperty('parentShipment.shipment_items');
  orderDetails.assignOrderDetails({ number: '1006', consignees: null } as unknown as OrderRecord);
  expect(orderDetails.getOrderNumber()).toBe('1006');
});

// Here the ids are texts, yet they match numbers: "12" finds shipment 12 and "2" consignee 2. That
// consignee has no shipment P1, so just its user id remains. No consignee is 4, which leaves the
// id alone.
it.each([
  ['A&B', 'P1', { ...parent, isDispatchCompleted: 1, qev_user_id: 'U1' }],
  ['A&B', '12', { ...dispatch, isDispatchCompleted: null, qev_user_id: 'U1' }],
  ['2', 'P1', { qev_user_id: 'U2' }],
  ['4', 'P1', {}],
])('of the consignee %s it chooses the shipment %s', (post_id, number, shipment) => {
  orderDetails.assignOrderDetails(order());
  orderDetails.setSelectedShippment(post_id, number);
  // The id comes back as the text that was passed in, even where the record holds a number.
  expect(orderDetails.getSelectedShippment()).toEqual({ ...shipment, post_id });
});

it('without an order it holds none, rather than an earlier one', () => {
  const logged = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  orderDetails.assignOrderDetails(order());
  // An undefined order is logged and clears the holder, so the number 1004 from the line above
  // must be gone.
  orderDetails.assignOrderDetails(undefined);
  expect(logged).toHaveBeenCalledWith('Order details not provided.');
  expect(orderDetails.getOrderNumber()).toBeNull();
});
