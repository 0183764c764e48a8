/*
 * Checks what `takeListAnswer` writes into an answer: the quantity of each order, the data for the
 * list's head, and the payment and logging switches. The answer is changed in place, so the tests
 * look at the same object that they passed in.
 */
import { expect, it } from 'vitest';
import { vq } from '#core/root';
import { ns } from '#core/values/namespace';
import { takeListAnswer } from './listAnswer';

function taken(value?: object) {
  ns('vq.zav');
  // Without a value the answer is a bare array, which has no `response` at all.
  const answer = (value ? { response: { value } } : []) as Parameters<typeof takeListAnswer>[3];
  const search = { FILTER1_FIELD: 'contract_number', FILTER1_VALUE_TXT: 'CN' };
  takeListAnswer('ORDERS_APP', search, 'ACTIVE', answer);
  return value;
}

it('counts the pieces of each order, however the server writes what is missing', () => {
  const order_items = [{ quantity: '2' }, { quantity: 3 }];
  const records = [{ order_items }, { order_items: '' }];
  // The text '2' and the number 3 add up to 5, and the empty text counts as 0.
  expect(taken({ ALL_RECORDS: records, ADDITIONAL_DATA: '' })).toEqual({
    ALL_RECORDS: [
      { order_items, quantity: 5 },
      { order_items: '', quantity: 0 },
    ],
    ADDITIONAL_DATA: { searchText: 'CN', stage: '0', TOTAL_NUM_RECORDS: 2 },
  });
  expect(taken({ ALL_RECORDS: '' })).toMatchObject({ ALL_RECORDS: [{ noData: true }] });
});

it.each([
  [{ TOTAL_NUM_RECORDS: '60' }, '60'],
  ['', 0],
  [{ TOTAL_NUM_RECORDS: '' }, 0],
])('with %j the head of an empty list counts %j orders', (ADDITIONAL_DATA, TOTAL_NUM_RECORDS) => {
  // The server's '60' stays a text. An empty total becomes 0 and not 1, because the records are
  // counted before the `noData` row is added.
  const value = taken({ ALL_RECORDS: '', ADDITIONAL_DATA });
  expect(value).toMatchObject({ ADDITIONAL_DATA: { TOTAL_NUM_RECORDS } });
});

it('reads whether paying is on, and takes the bare rows of the desktop too', () => {
  taken({ ADDITIONAL_DATA: { ADDL_LIST_CONFIG: { PaymentEnabled: 'YES', LoggingEnabled: 'NO' } } });
  expect([vq.zav.paymentEnabled, vq.zav.LoggingEnabled]).toEqual([true, false]);
  expect(() => taken()).not.toThrow();
});
