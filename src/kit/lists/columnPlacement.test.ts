/*
 * Checks how the text of a placement rule is read, and which orders of columns break such a rule.
 */
import { expect, it } from 'vitest';
import { misplacedColumn, placementRule } from './columnPlacement';

// Only the first prefix is cut off, so a column called "AFTER_TAX" can be a neighbour.
it.each([
  ['FIRST', { position: 'first' }],
  ['LAST', { position: 'last' }],
  ['BEFORE_AFTER_TAX', { position: 'before', neighbour: 'AFTER_TAX' }],
  ['AFTER_CITY', { position: 'after', neighbour: 'CITY' }],
  ['AFTER_', undefined],
  ['FIRSTLY', undefined],
  [undefined, undefined],
])('reads the rule %s', (text, rule) => {
  expect(placementRule(text)).toEqual(rule);
});

it.each([
  ['BEFORE_B', 'A B', 'B A'],
  ['AFTER_B', 'B A', 'A B'],
  ['FIRST', 'A B', 'B A'],
  ['LAST', 'B A', 'A B'],
])('places a column by the rule %s', (rule, allowed, refused) => {
  // C has a rule but isn't among the columns, so it must be passed over for A to be reported.
  const rules = { C: 'FIRST', A: rule };
  expect(misplacedColumn(allowed.split(' '), rules)).toBeUndefined();
  expect(misplacedColumn(refused.split(' '), rules)).toEqual({
    column: 'A',
    rule: placementRule(rule),
  });
  expect(misplacedColumn(['B'], rules)).toBeUndefined();
});
