import { sumOf } from '../values/sums';

type Items = Record<string, unknown>[];

/** Returns how far the order's bar has come at the step of the dispatch: 3 is all, 2 a part. */
export function checkAllQtyDispatched(quantity: unknown, items?: Items): number {
  const dispatched = sumOf(items, 'dispatchedQty');
  if (dispatched === 0) return 0;
  return dispatched >= Number(quantity) ? 3 : 2;
}

/** Returns a number for each step: 3 is done, 2 done in part, 1 reached last, 0 still to come. */
function progressOf(stage: unknown, quantity: unknown, items?: Items): number[] {
  if (stage === 'OrderAccepted') return [3, 1, 0, 0, 0];
  if (stage === 'OrderPaid' || stage === 'OrderCompleted') return [3, 3, 3, 3, 3];
  if (stage !== 'FullfillmentInProgress') return [1, 0, 0, 0, 0];
  const dispatch = checkAllQtyDispatched(quantity, items);
  const isReceived = dispatch === 3 && sumOf(items, 'receivedQty') > 0;
  return isReceived ? [3, 3, 3, 1, 0] : [3, 3, dispatch, 0, 0];
}

const steps = [
  { caption: 'ORDER_PLACED_TEMP', unit: 'QNTY_PLACED' },
  { caption: 'ORDER_ACC_TEMP', unit: 'QNTY_ACCEPTD', field: 'acceptedQty' },
  { caption: 'ORDER_DISP_TEMP', unit: 'QNTY_DISPTCH', field: 'dispatchedQty' },
  { caption: 'ORDER_RCVD_TEMP', unit: 'quantity has been received.', field: 'receivedQty' },
  { caption: 'ORDER_PAID_TEMP' },
];

/**
 * Returns the steps from the order to its payment. The steps that it has passed carry their
 * quantities.
 */
export function orderSteps(stage: unknown, quantity: unknown, items?: Items) {
  const progress = progressOf(stage, quantity, items);
  return steps.map(({ caption, unit, field }, position) => {
    const done = progress[position];
    const count = field ? sumOf(items, field) : quantity;
    return { caption, done, ...(done && { count, unit }) };
  });
}
