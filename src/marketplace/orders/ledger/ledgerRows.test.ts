/*
 * Checks how `ledgerRows` unwraps an answer: packed rows come out as they are, and an empty or
 * missing list becomes the single `noData` row. Only a real refusal carries a reason.
 */
import { expect, it } from 'vitest';
import { ledgerRows } from './ledgerRows';

const none = [{ noData: true }];
const rows = [{ contract_number: 'CN-1' }];
const success = (data?: object) => [{ responseCode: 'SUCCESS', data }];

// The last case has a first record without a `responseCode`, so the result is `undefined` and not
// the `noData` row.
it.each([
  ['no record', [], { records: none }],
  ['rows', success({ details: rows }), { records: rows }],
  ['an empty list', success({ details: [] }), { records: none }],
  ['no list', success({}), { records: none }],
  ['no data', success(), { records: none }],
  [
    'the news that there are none',
    [{ responseCode: 'FAIL', message: 'Data not found' }],
    { records: none },
  ],
  [
    'a refusal',
    [{ responseCode: 'FAIL', message: 'Locked' }],
    { records: none, refusal: 'Locked' },
  ],
  [
    'a refusal without a reason',
    [{ responseCode: 'FAIL' }],
    { records: none, refusal: 'Something went wrong.' },
  ],
  ['rows that are not packed', rows, undefined],
])('an answer with %s', (_, records, expected) => {
  expect(ledgerRows(records, 'details')).toEqual(expected);
});
