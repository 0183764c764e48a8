import { sumOfField } from '../values/sums';

/** Returns the state of the order's dispatch for its bar: 3 for all items, 2 for some of them. */
export function checkAllQtyDispatched(quantity: unknown, items: unknown): number {
  const dispatched = sumOfField(items, 'dispatchedQty');
  if (dispatched === 0) return 0;
  return dispatched >= Number(quantity) ? 3 : 2;
}

/** Returns the order's current step, and the state of that step: 3 is done, 2 partly done, 1 only reached. */
function progressOf(
  stage: unknown,
  quantity: unknown,
  items: unknown,
): [step: number, done: number] {
  if (stage === 'OrderAccepted') return [1, 1];
  if (stage === 'OrderPaid' || stage === 'OrderCompleted') return [4, 3];
  if (stage !== 'FullfillmentInProgress') return [0, 1];
  const dispatch = checkAllQtyDispatched(quantity, items);
  const isReceived = dispatch === 3 && sumOfField(items, 'receivedQty') > 0;
  return isReceived ? [3, 1] : [2, dispatch];
}

const steps = [
  { caption: 'ORDER_PLACED_TEMP', unit: 'QNTY_PLACED' },
  { caption: 'ORDER_ACC_TEMP', unit: 'QNTY_ACCEPTD', field: 'acceptedQty' },
  { caption: 'ORDER_DISP_TEMP', unit: 'QNTY_DISPTCH', field: 'dispatchedQty' },
  { caption: 'ORDER_RCVD_TEMP', unit: 'quantity has been received.', field: 'receivedQty' },
  { caption: 'ORDER_PAID_TEMP' },
];

/** Returns the steps from the order to its payment. Those that the order has reached have their quantities. */
export function orderSteps(stage: unknown, quantity: unknown, items: unknown) {
  const [current, doneThere] = progressOf(stage, quantity, items);
  return steps.map(({ caption, unit, field }, position) => {
    if (position > current) return { caption, done: 0 };
    const done = position < current ? 3 : doneThere;
    return { caption, done, unit, count: field ? sumOfField(items, field) : quantity };
  });
}
