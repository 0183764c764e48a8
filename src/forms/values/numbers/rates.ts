import { isPlainAmount } from '#core/numbers/amountFormatter';
import { type CheckRules, judgeWithMessage, rulesWith, type Verdict } from '../../checks/judge';
import type { Count } from '../../contract/definition';
import { shownAmount } from './amounts';
import { plainAmount, unfilled } from './plainAmount';

export interface RateSettings {
  currency?: string;
  hasPercentSign?: boolean;
}

/** Shows a rate with the decimals of an amount. The model keeps every digit that was typed. */
export function shownRate(
  stored: unknown,
  { currency, hasPercentSign }: RateSettings = {},
): string {
  const text = shownAmount(stored, { currency });
  return hasPercentSign && isPlainAmount(plainAmount(stored)) ? `${text}%` : text;
}

/** Serves a binding that limits the digits before and after the decimal sign. */
export function fitsDigits(
  plain: string,
  limits: { integrallength: Count; decimallength: Count },
): boolean {
  const [whole = '', fraction = ''] = unfilled(plain).replace('-', '').split('.');
  return (
    whole.length <= Number(limits.integrallength) && fraction.length <= Number(limits.decimallength)
  );
}

export const judgeRate = (stored: unknown, rules: CheckRules): Verdict =>
  judgeWithMessage(
    plainAmount(stored),
    rulesWith(rules, { dataType: rules.dataType || 'AMOUNT' }),
    'ERR_INVALID_DECIMAL_NUMBER',
  );
