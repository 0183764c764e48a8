/*
 * Joins an order's items with its shipments, so that templates can show quantities, delivery dates
 * and payment details. An item's id is matched with the order_item_id of a shipped item, and lists
 * pass through listOf before they are read. Loading the module also puts two functions on
 * globalThis.
 */
import type { HelperOptions } from 'handlebars';
import { readCalendarDay } from '#core/dates/dateTimes';
import { isEmpty, isObject } from '#core/values/kinds';
import { condition } from '#kit/templateHelpers/conditions';
import { listOf, sumOfField } from '../values/sums';
import { toPreferedDate } from './dates';
import { areAlike } from './operators';

type Item = Record<string, unknown>;

/**
 * getPaymentData hands out only these fields and transaction_date. For another name it returns NA
 * even if the payment has such a field, so a new field must be added here before it can show.
 */
const paymentFields = [
  'sanction_number',
  'voucher_number',
  'token_number',
  'bill_number',
  'bank_name',
  'cheque_number',
  'dd_number',
  'transaction_number',
  'pfms_transaction_number',
  'bank_transaction_number',
  'amount_paid',
];

/** Returns the sum of a field over the parent shipments, which hold the whole quantities. */
function getTotalOf(shipments: unknown, field: string): number {
  const allotments = listOf(shipments).map(({ parentShipment }) => parentShipment);
  // A shipment whose parentShipment is no record adds 0.
  return allotments.reduce<number>(
    (sum, allotment) =>
      sum + (isObject(allotment) ? sumOfField(allotment.shipment_items, field) : 0),
    0,
  );
}

/** Returns a value inside nested records, by a path with "$" between the names. */
const getProductDetails = (source: unknown, path: string): unknown =>
  path.split('$').reduce((level, name) => (isObject(level) ? level[name] : undefined), source);

// Neither function is exported, so code outside this module reaches them only as globals, by these
// names.
Object.assign(globalThis, { getTotalOf, getProductDetails });

/**
 * Dates are turned into numbers only to compare them, and the winner is returned as it came. An
 * unreadable date counts as 0 and never replaces another. An empty list gives undefined, and of
 * two equal days the first stays.
 */
const latest = (dates: unknown[]): unknown =>
  dates.reduce(
    (one, other) =>
      Number(readCalendarDay(other) ?? 0) > Number(readCalendarDay(one) ?? 0) ? other : one,
    undefined,
  );

export const shipmentBlocks = {
  isFulfilmentEnabledForService: condition((items) =>
    listOf(items).some(({ isFulfilmentRequired }) => String(isFulfilmentRequired) === 'true'),
  ),

  /** Draws the order's item with the quantities of the shipment. */
  shipmentWiseProduct(items: unknown, shipped: Item | undefined, { fn }: HelperOptions): string {
    if (!shipped) return '';
    // The ids are compared loosely, so an id of 7 finds an order_item_id of '7'.
    const item = listOf(items).find(({ id }) => areAlike(id, shipped.order_item_id));
    if (!item) return '';
    const { dispatchedQty, acceptedQty, rejectedQty } = shipped;
    // The shipment's three quantities replace those of the found item, and the block gets that
    // same object as its context. A quantity that the shipment lacks becomes undefined.
    return fn(Object.assign(item, { dispatchedQty, acceptedQty, rejectedQty }));
  },
};

export const shipmentValues = {
  /** Leaves out the parent shipment, which is no dispatch but the consignee's whole quantity. */
  dispatches: (shipments: unknown) =>
    listOf(shipments).filter(({ parentShipmentNumber }) => Number(parentShipmentNumber) !== -1),

  maxDate(items: unknown, shippedItems: unknown): string {
    const dates = listOf(shippedItems).flatMap(({ order_item_id }) => {
      // Only an item that is found exactly once gives a date. With no match or several, the
      // shipped item adds nothing to the list.
      const found = listOf(items).filter(({ id }) => areAlike(id, order_item_id));
      return found.length === 1 ? found.map(({ max_delivery_date }) => max_delivery_date) : [];
    });
    return toPreferedDate(latest(dates));
  },

  /** Templates only call this inside comments. */
  getMaxExpectedDate: () => '',

  getExpectedDeliveryDate(items: unknown, shippedItems: unknown): string {
    const ids = new Set(listOf(items).map(({ id }) => id));
    // The first shipped item that belongs to these items and has a date decides. Unlike in
    // maxDate, later dates are not compared.
    const expected = listOf(shippedItems).find(
      (item) => ids.has(item.order_item_id) && !isEmpty(item.expected_delivery_date),
    );
    return toPreferedDate(expected?.expected_delivery_date);
  },

  getPaymentData(payment: Item | undefined, field: string): unknown {
    if (isEmpty(payment)) return 'NA';
    if (field === 'transaction_date') return toPreferedDate(payment[field]);
    const value = paymentFields.includes(field) ? payment[field] : undefined;
    return isEmpty(value) ? 'NA' : value;
  },
};
