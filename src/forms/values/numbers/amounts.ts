import { isPlainAmount, usersStyle } from '#core/numbers/amountFormatter';
import { decimalsOf, knownCurrency } from '#core/numbers/currencies';
import { groupAmount } from '#core/numbers/grouping';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import {
  type CheckRules,
  checkMessage,
  judgeWithMessage,
  rulesWith,
  type Verdict,
} from '../../checks/judge';
import { lengthFault } from '../../checks/textChecks';
import type { Count } from '../../contract/definition';
import { amountToEdit, cutDecimals, plainAmount, readAmount, ungrouped } from './plainAmount';

export interface AmountSettings {
  /** Holds what `chosenCurrency` has found. */
  currency?: string;
  appendCurrMode?: string;
  /** If true, the amount also names a currency that the server hasn't listed. */
  namesUnlisted?: boolean;
  /** The amount is cut to so many decimals before it is filled to those of its currency. */
  decimalPrecision?: Count;
}

export interface AmountParts {
  number: string;
  /** Missing when the amount names no currency. */
  code?: { text: string; side: 'before' | 'after' };
}

const sides = new Map<string | undefined, 'before' | 'after'>([
  ['PREFIX', 'before'],
  ['PRE_CODE', 'before'],
  ['SUFFIX', 'after'],
  ['SUF_CODE', 'after'],
]);

function numberOf(stored: unknown, settings: AmountSettings, style = usersStyle()): string {
  const { currency, decimalPrecision } = settings;
  const plain = plainAmount(stored);
  if (!isPlainAmount(plain)) return amountToEdit(plain);
  const cut = isEmpty(decimalPrecision) ? plain : groupAmount(plain, decimalPrecision, ungrouped);
  return groupAmount(cut, decimalsOf(currency), style);
}

/** Returns a plain amount as a binding stores it that gives each one the decimals of its currency. */
export const withDecimals = (plain: string, currency?: string): string =>
  groupAmount(plain, decimalsOf(currency), ungrouped);

/** Cuts off the decimals that the currency or the field does not have, since no screen shows them. */
export function withoutExcessDecimals(plain: string, settings: AmountSettings): string {
  const { currency, decimalPrecision } = settings;
  const shown = decimalsOf(currency);
  const kept = isEmpty(decimalPrecision) ? shown : Math.min(shown, Number(decimalPrecision));
  return cutDecimals(plain, kept);
}

function codeOf(settings: AmountSettings): AmountParts['code'] {
  const { currency, appendCurrMode, namesUnlisted } = settings;
  const text = namesUnlisted ? currency : knownCurrency(currency);
  const side = sides.get(appendCurrMode);
  return text && side ? { text, side } : undefined;
}

/** Serves a binding that draws the code in an element of its own, also beside an empty input. */
export const amountParts = (stored: unknown, settings: AmountSettings = {}): AmountParts => ({
  number: numberOf(stored, settings),
  code: codeOf(settings),
});

function withCode(number: string, stored: unknown, settings: AmountSettings): string {
  const code = codeOf(settings);
  if (!code || !isPlainAmount(plainAmount(stored))) return number;
  return code.side === 'before' ? `${code.text} ${number}` : `${number} ${code.text}`;
}

/** Returns an amount in the user's format. A text that is no amount is shown as it was typed. */
export const shownAmount = (stored: unknown, settings: AmountSettings = {}): string =>
  withCode(numberOf(stored, settings), stored, settings);

/** Returns the shown text without its group separators. */
export function exportedAmount(stored: unknown, settings: AmountSettings = {}): string {
  const style = { ...usersStyle(), groupSeparator: '' };
  return withCode(numberOf(stored, settings, style), stored, settings);
}

/** An amount without a maximum length of its own may have so many characters. */
export const usualAmountLength = (): number =>
  Number.parseInt(VRB.getFWBundleValue('AMOUNT_FIELD_MAXLENGTH'), 10);

/** Returns the message for a plain amount that the field refuses to store when the user leaves it. */
export function amountLengthFault(plain: string, rules: CheckRules): string | undefined {
  const fault = lengthFault(plain, rules);
  if (fault !== undefined || !isEmpty(rules.maxLength)) return fault;
  return plain.length > usualAmountLength() ? checkMessage('ERR_INVALID_AMOUNT') : undefined;
}

/**
 * Replaces `amountLengthFault` in a field that formats while the user types. It takes the
 * text before it is formatted, counts only digits, and applies only with a maximum length.
 */
export const typingLengthFault = (typed: string, rules: CheckRules): string | undefined =>
  isEmpty(rules.maxLength) ? undefined : lengthFault(readAmount(typed).replace(/\D/g, ''), rules);

export const judgeAmount = (stored: unknown, rules: CheckRules): Verdict =>
  judgeWithMessage(
    plainAmount(stored),
    rulesWith(rules, { dataType: rules.dataType || 'AMOUNT' }),
    'ERR_INVALID_AMOUNT',
  );
