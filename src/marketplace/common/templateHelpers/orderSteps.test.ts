/*
 * Checks orderSteps for an order of five items: how far each step is done at a given stage, and
 * which steps carry a quantity.
 */
import { expect, it } from 'vitest';
import { orderSteps } from './orderSteps';

/**
 * The accepted quantity is a text on purpose of the last test, which expects the number 5 from it.
 */
const item = (dispatchedQty: number, receivedQty: number) => ({
  acceptedQty: '5',
  dispatchedQty,
  receivedQty,
});

// The digits are the states of the five steps. With 5 dispatched and 1 received, the first three
// are done and the fourth is only reached, hence 3 3 3 1 0.
it.each([
  ['OrderPlaced', 0, 0, '1 0 0 0 0'],
  ['OrderAccepted', 0, 0, '3 1 0 0 0'],
  ['FullfillmentInProgress', 0, 0, '3 3 0 0 0'],
  ['FullfillmentInProgress', 2, 2, '3 3 2 0 0'],
  ['FullfillmentInProgress', 5, 0, '3 3 3 0 0'],
  ['FullfillmentInProgress', 5, 1, '3 3 3 1 0'],
  ['OrderPaid', 5, 5, '3 3 3 3 3'],
  ['OrderCancelled', 0, 0, '1 0 0 0 0'],
])('%s with %i dispatched and %i received has come to %s', (stage, sent, received, progress) => {
  const steps = orderSteps(stage, 5, [item(sent, received)]);
  expect(steps.map(({ done }) => done).join(' ')).toBe(progress);
});

it('each step up to where the order stands tells its quantity, also that nothing has left yet', () => {
  // A step not yet reached has no unit and gives undefined, while a reached step keeps a count of
  // 0.
  const countsOf = (stage: string) =>
    orderSteps(stage, 5, [item(0, 0)]).map(({ count, unit }) => unit && count);
  expect(countsOf('OrderPlaced')).toEqual([5, undefined, undefined, undefined, undefined]);
  expect(countsOf('FullfillmentInProgress')).toEqual([5, 5, 0, undefined, undefined]);
});
