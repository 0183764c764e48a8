import { type CheckRules, checkMessage } from '../../checks/judge';
import type { Count } from '../../contract/definition';
import { amountLengthFault } from './amounts';
import { unfilled } from './plainAmount';
import { fitsDigits } from './rates';

/** Business code limits the digits on each side of the decimal sign. A limit of 0 does not apply. */
export interface DigitLimits {
  integrallength?: Count;
  decimallength?: Count;
  minintegrallength?: Count;
}

/** Says whether a plain amount has too few digits before the decimal sign. */
export function lacksDigits(plain: string, { minintegrallength }: DigitLimits): boolean {
  const [whole = ''] = plain.replace('-', '').split('.');
  return whole.length < Number(minintegrallength);
}

/**
 * Returns the message for a plain amount with too many or too few digits. Without limits for its digits, those
 * for its length hold. The most digits count only for an item with a maximum length.
 */
export function amountDigitsFault(
  plain: string,
  limits: DigitLimits,
  rules: CheckRules,
  decimals: number,
): string | undefined {
  const { integrallength, decimallength, minintegrallength } = limits;
  const number = unfilled(plain);
  if (!Number(integrallength) && !Number(minintegrallength))
    return amountLengthFault(number, rules);
  if (!decimallength || !Number(decimallength)) return undefined;
  const { elemLabel, maxLength } = rules;
  if (integrallength && maxLength && !fitsDigits(number, { integrallength, decimallength })) {
    return checkMessage('ERR_MAXLENGTH_EXCEED_AMOUNT', elemLabel, Number(integrallength), decimals);
  }
  return lacksDigits(number, limits)
    ? checkMessage('ERR_MINLENGTH_EXCEED', elemLabel, minintegrallength)
    : undefined;
}
