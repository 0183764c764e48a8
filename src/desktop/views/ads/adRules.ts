import { formatDate as writeDate } from '#core/dates/dateText';
import { isDate, isNumber } from '#core/values/kinds';

/** The values that the rule of an ad can name. */
export interface AdFacts {
  PRODUCT: string;
  LANGUAGE: string;
  /** The day, the month and the year. */
  DATE: string;
}

type Comparable = string | number;

const comparisons = {
  '<>': (value: Comparable, operand: Comparable) => value !== operand,
  '<=': (value: Comparable, operand: Comparable) => value <= operand,
  '>=': (value: Comparable, operand: Comparable) => value >= operand,
  '<': (value: Comparable, operand: Comparable) => value < operand,
  '>': (value: Comparable, operand: Comparable) => value > operand,
  '=': (value: Comparable, operand: Comparable) => value === operand,
};

/** The longer operators come first, since some contain others. */
const operators = Object.keys(comparisons) as (keyof typeof comparisons)[];

/** Compares the value with the operand, in this order. */
function compare(
  value: Comparable,
  expression: string,
  read: (operand: string) => Comparable,
): boolean {
  const operator = operators.find((one) => expression.startsWith(one));
  if (!operator) return false;
  return comparisons[operator](value, read(expression.slice(operator.length)));
}

/** Leaves out the year, since an ad is shown on the same days of every year. */
function dayOfYear(date: string): string {
  const [day, month] = date.split('/');
  return `${month}/${day}`;
}

/**
 * Says whether a value meets an expression. Numbers are only compared with numbers, and texts character by character.
 */
export const isRuleQualified = (value: Comparable, expression: string): boolean =>
  compare(value, expression, (operand) =>
    isNumber(value) ? Number(operand || Number.NaN) : operand,
  );

export const isRuleQualified_date = (date: string, expression: string): boolean =>
  compare(dayOfYear(date), expression, dayOfYear);

export const isEqualdate = (first: string, second: string): boolean =>
  dayOfYear(first) === dayOfYear(second);

export const isGreater = (first: string, second: string): boolean =>
  dayOfYear(first) > dayOfYear(second);

export const isGreaterOrEqual = (first: string, second: string): boolean =>
  dayOfYear(first) >= dayOfYear(second);

export const isLessOrEqual = (first: string, second: string): boolean =>
  dayOfYear(first) <= dayOfYear(second);

/** Writes a date in the format of the rules, and returns anything else as it is. */
export const formatDate = (value: unknown): unknown =>
  isDate(value) ? writeDate(value, 'd/m/Y') : value;

export function getAllSubRules(rule: string): string[] {
  const separator = ['&', '|'].find((one) => rule.includes(one));
  return separator ? rule.split(separator) : [rule];
}

/** Returns the operator with its operand, as in "<=20/08". */
export function getQualiferValue(subRule: string): string | undefined {
  const operator = operators.find((one) => subRule.includes(one));
  if (!operator) return undefined;
  const [comparison = ''] = subRule.slice(subRule.indexOf(operator)).split(')');
  return operator + comparison.slice(operator.length).trim();
}

/** A sub-rule reads "(NAME operator operand)". */
function isSubRuleMet(subRule: string, facts: AdFacts): boolean {
  const name = /^[\s(]*([^<>=]*)/.exec(subRule)?.[1]?.trim();
  const expression = getQualiferValue(subRule);
  if (!expression) return false;
  if (name === 'DATE') return isRuleQualified_date(facts.DATE, expression);
  return (name === 'PRODUCT' || name === 'LANGUAGE') && isRuleQualified(facts[name], expression);
}

/**
 * Says whether a rule holds. With "&" all sub-rules have to hold, and with "|" one of them. An ad without a rule is
 * always shown.
 */
export function isRuleMet(rule: string | null | undefined, facts: AdFacts): boolean {
  if (!rule?.trim()) return true;
  const isMet = (subRule: string) => isSubRuleMet(subRule, facts);
  return rule.includes('&') ? getAllSubRules(rule).every(isMet) : getAllSubRules(rule).some(isMet);
}
