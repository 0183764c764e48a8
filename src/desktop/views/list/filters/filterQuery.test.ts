/*
 * Puts two conditions into both query forms, one field per value or one JSON field, and checks
 * that `cleanParams` takes out just what `buildQuery` has put in.
 */
import { expect, test } from 'vitest';
import { buildQuery, cleanParams } from './filterQuery';

const entries = [
  { field: 'DUE', data: { type: 'date', value: '01/06/2026' } },
  { field: 'CITY', data: { type: 'list', value: 'Pune' } },
];

test.each([
  [
    false,
    {
      'f.[0][field]': 'DUE',
      'f.[0][data][type]': 'date',
      'f.[0][data][value]': '01/06/2026',
      'f.[1][field]': 'CITY',
      'f.[1][data][type]': 'list',
      'f.[1][data][value]': 'Pune',
    },
  ],
  [
    true,
    {
      'f.': JSON.stringify([
        { field: 'DUE', type: 'date', value: '01/06/2026' },
        { field: 'CITY', type: 'list', value: 'Pune' },
      ]),
    },
  ],
])('conditions go into a query, encoded: %s, and are taken out of it again', (encode, query) => {
  const form = { paramPrefix: 'f.', encode };
  expect(buildQuery(entries, form)).toEqual(query);
  expect(buildQuery([], form)).toEqual({});
  // These have to survive the cleaning: 'f.x' has the prefix but no index in brackets, 'fx[0]'
  // lacks the dot, and the last doesn't begin with the prefix.
  const others = { 'f.x': 1, 'fx[0]': 2, FILTER1_FIELD: 'NO' };
  const fields = { ...query, ...others };
  cleanParams(fields, form);
  expect(fields).toEqual(others);
});
