/*
 * Runs the rules of ads against plain values, without a view or a server. One table takes whole
 * rules through isRuleMet with fixed facts, two compare single values and dates, and the last test
 * cuts rules into their parts.
 */
import { expect, test } from 'vitest';
import {
  getAllSubRules,
  getQualiferValue,
  isRuleMet,
  isRuleQualified,
  isRuleQualified_date,
} from './adRules';

const facts = { PRODUCT: 'LOANS', LANGUAGE: 'en', DATE: '15/08/2026' };

test.each([
  ['', true],
  [null, true],
  ['(LANGUAGE = en)', true],
  ['(LANGUAGE <> en)', false],
  ['(DATE <= 20/08)', true],
  ['(DATE >= 01/08) & (DATE < 15/08)', false],
  ['(PRODUCT = LOANS)&(LANGUAGE = en)', true],
  ['(PRODUCT = CARDS)|(LANGUAGE = en)', true],
  ['(PRODUCT = CARDS)|(LANGUAGE = xx)', false],
  ['(PLACE <> Pune)', false],
  ['(toString <> x)', false],
  ['(LANGUAGE en)', false],
])('the rule %o holds: %s', (rule, isMet) => {
  expect(isRuleMet(rule, facts)).toBe(isMet);
});

// The text '10' meets "<9" since '1' sorts before '9', while the number 10 turns the operand into
// 9 and fails. An operand of "x" becomes NaN, which no number equals, so "<>" holds.
test.each([
  ['10', '<9', true],
  [10, '<9', false],
  [5, '=5', true],
  [5, '<=5', true],
  [5, '>x', false],
  [5, '<>x', true],
  ['a=b', '<>a=b', false],
  ['b', '', false],
])('the value %o with "%s" qualifies: %s', (value, expression, isQualified) => {
  expect(isRuleQualified(value, expression)).toBe(isQualified);
});

// Both sides become month/day before they are compared: "<14/09" asks whether 08/15 sorts before
// 09/14.
test.each([
  ['=15/08', true],
  ['<>15/08/2014', false],
  ['<=20/08', true],
  ['>=16/07', true],
  ['<14/09', true],
  ['>15/08', false],
])('on 15 August "%s" holds: %s, whatever the year', (expression, isQualified) => {
  expect(isRuleQualified_date('15/08/2026', expression)).toBe(isQualified);
});

test('a rule is split at "&" first, and the longest operator decides', () => {
  expect(getAllSubRules('(A = 1)&(B = 2)|(C = 3)')).toEqual(['(A = 1)', '(B = 2)|(C = 3)']);
  expect(['(A <> b )', '(A <= 5)', '(A > 5)', '(A)'].map(getQualiferValue)).toEqual([
    '<>b',
    '<=5',
    '>5',
    undefined,
  ]);
});
