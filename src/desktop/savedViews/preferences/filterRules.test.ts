/*
 * Checks filterFaults against a table that pairs each filter with the faults expected for it, in
 * order.
 */
import { expect, test } from 'vitest';
import { filterFaults } from './filterRules';

/**
 * The column's ending decides its kind: TOTAL_AMT takes amounts and DUE_DT takes dates.
 */
const filter = (column: string, constraint = '', text = '', first = '', second = '') => ({
  column,
  constraint,
  text,
  first,
  second,
});

// Two equal days are a fault, whereas 30/05 to 02/06 passes because days are compared, not text.
test.each([
  [filter(''), []],
  [filter('CITY'), ['constraint']],
  [filter('CITY', 'contains'), ['text']],
  [filter('CITY', 'contains', 'Pu'), []],
  [filter('TOTAL_AMT', '>', '5x'), ['text']],
  [filter('TOTAL_AMT', '<>', '-5.5'), []],
  [filter('DUE_DT', 'dtEquals'), ['first']],
  [filter('DUE_DT', 'range'), ['first', 'second']],
  [filter('DUE_DT', 'range', '', '02/06/2026', '02/06/2026'), ['second']],
  [filter('DUE_DT', 'range', '', '30/05/2026', '02/06/2026'), []],
  // The menus of a list offer further conditions, which this window keeps but doesn't offer.
  [filter('DUE_DT', 'PREVIOUS_MONTH'), []],
  [filter('DUE_DT', 'LAST_N_DAY', '7'), []],
])('of %j, the faults are %j', (values, faults) => {
  expect(filterFaults(values)).toEqual(faults);
});
