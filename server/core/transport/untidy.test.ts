/*
 * Checks `untidy` with one variation at a time, comparing a tidy answer with its varied form, and
 * then checks records nested as JSON text.
 */
import { expect, test } from 'vitest';
import { untidy } from './untidy';
import type { VariationName } from './variations';

// Members are gathered by list name across all records, so both inner `list` records get B and C.
// Names such as ORDER_ID, VERSION and REASON_CODE are exempt from changes to their values. An
// empty list turns into null if its name has an even length (`rows`, 4), otherwise into an empty
// text (`items`, 5).
test.each<[VariationName, object, object]>([
  [
    'unset',
    { rows: [{ A: 1, list: [{ B: 1 }] }, { list: [{ C: 1 }] }] },
    {
      rows: [
        { A: 1, list: [{ B: 1, C: null }] },
        { A: null, list: [{ B: null, C: 1 }] },
      ],
    },
  ],
  [
    'references',
    { NAME: 'Rao & Sons', CITY: 'Pune', REASON_CODE: 'not as ordered', TEXT: '<b>One two</b>' },
    { NAME: 'Rao &amp; Sons', CITY: 'Pune', REASON_CODE: 'not as ordered', TEXT: '<b>One two</b>' },
  ],
  ['references', { TITLE: 'Payment is due' }, { TITLE: 'Payment&#32;is due' }],
  ['zeros', { PRICE: '2.50', VERSION: '2.0' }, { PRICE: '2.5000', VERSION: '2.0' }],
  ['numbers', { COUNT: 3, ORDER_ID: 7, DAYS: '30' }, { COUNT: '3', ORDER_ID: 7, DAYS: 30 }],
  ['emptyLists', { rows: [], items: [], full: [1] }, { rows: null, items: '', full: [1] }],
])('%s writes %j as %j', (name, tidy, written) => {
  expect(untidy(tidy, [name])).toEqual(written);
});

// The text in `value` is parsed, varied and written back, so width "30" becomes 30. `jsonConf` is
// returned before any parsing, so its "30" stays a text.
test('a record in a text is written so, too, but not the conditions of a form', () => {
  const conditions = '{"value":"30"}';
  const record = { id: 'F', value: JSON.stringify([{ width: '30', jsonConf: conditions }]) };
  expect(untidy(record, ['numbers'])).toEqual({
    id: 'F',
    value: JSON.stringify([{ width: 30, jsonConf: conditions }]),
  });
});
