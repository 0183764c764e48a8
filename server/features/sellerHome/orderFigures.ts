import { sum, times } from '../orders/records/money';
import type { Amount, Order, Shipment } from '../orders/records/order';

export const PAYMENT_STATES = ['Not yet due', 'Due', 'Paid'];

const paidStages = ['OrderPaid', 'OrderCompleted'];
const runningStages = ['OrderAccepted', 'FullfillmentInProgress'];

const isPaid = ({ wfStage }: Order) => paidStages.includes(wfStage);

const isRunning = ({ wfStage }: Order) => runningStages.includes(wfStage);

/** Returns true for an order that the seller has accepted, and that nobody has cancelled. */
export const isTransaction = (order: Order) => isPaid(order) || isRunning(order);

/** Returns the dispatched consignments. A parent shipment is only a consignee's whole quantity. */
const consignmentsOf = ({ consignees }: Order): Shipment[] =>
  consignees.flatMap(({ shipments }) => shipments).filter((one) => one.parentShipmentNumber !== -1);

/** Returns the consignments that the buyer has accepted, but not paid. */
const unpaidOf = (order: Order) =>
  consignmentsOf(order).filter(({ wfStage }) => wfStage === 'ShipmentAccepted');

/** An order that is no transaction has no payment. */
export function paymentState(order: Order): string | undefined {
  if (isPaid(order)) return 'Paid';
  if (isRunning(order)) return unpaidOf(order).length > 0 ? 'Due' : 'Not yet due';
}

const rupeesIn = (amounts: Amount[]) => Number(sum(amounts).value);

/** Formats a sum in whole rupees, grouped by thousands, lakhs and crores. */
export const writtenSum = (amounts: Amount[]) =>
  Math.round(rupeesIn(amounts)).toLocaleString('en-IN');

const totalsOf = (shipments: Shipment[]) => shipments.flatMap(({ total }) => total ?? []);

const valueAndCount = (name: string, amounts: Amount[]) => ({
  [`${name}_value`]: writtenSum(amounts),
  [`${name}_count`]: amounts.length,
});

export const pendingPayments = (orders: Order[]) =>
  valueAndCount('pending_crac_payments', totalsOf(orders.flatMap(unpaidOf)));

/** A consignment that has not arrived is late as soon as its delivery date has passed. */
function isLate({ deliveryDate, shipment_items }: Shipment, now: Date): boolean {
  const arrival = deliveryDate ? Date.parse(deliveryDate) : now.getTime();
  return shipment_items.some(({ expected_delivery_date: due = '' }) => arrival > Date.parse(due));
}

/** Returns the value of the items that still have to be sent, or nothing if there are none. */
function stillToSend({ order_items }: Order): Amount[] {
  const open = order_items.filter(({ quantity, dispatchedQty }) => dispatchedQty < quantity);
  const values = open.map((item) => times(item.unit_price, item.quantity - item.dispatchedQty));
  return open.length > 0 ? [sum(values)] : [];
}

export function shipmentAnalysis(orders: Order[], now: Date) {
  const sent = orders.flatMap(consignmentsOf);
  return {
    ...valueAndCount('on_time_shipment', totalsOf(sent.filter((one) => !isLate(one, now)))),
    ...valueAndCount('delayed_shipment', totalsOf(sent.filter((one) => isLate(one, now)))),
    ...valueAndCount('pending_shipment', orders.filter(isRunning).flatMap(stillToSend)),
  };
}

/** Returns for each step the share of the transactions' value that still waits for it, in per cent. */
export function pendency(orders: Order[]) {
  const transactions = orders.filter(isTransaction);
  const running = transactions.filter(isRunning);
  const total = rupeesIn(transactions.map((order) => order.total));
  const waiting = {
    Dispatch: running.flatMap(stillToSend),
    Acceptance: totalsOf(running.flatMap(consignmentsOf).filter((one) => !one.acceptanceDate)),
    Payment: totalsOf(running.flatMap(unpaidOf)),
  };
  return Object.entries(waiting).map(([STEP, amounts]) => ({
    STEP,
    PENDENCY: total && Math.round((100 * rupeesIn(amounts)) / total),
  }));
}
