import { isPlainAmount, usersStyle } from '#core/numbers/amountFormatter';
import { isNumber } from '#core/values/kinds';
import { allowsTyping } from '../../checks/keyFilter';

/** Writes all digits, where `String` would use an exponent. */
const digitsOf = (number: number) =>
  (number || 0).toLocaleString('en-US', { useGrouping: false, maximumFractionDigits: 20 });

/** A "," anywhere else may be meant as a decimal sign, so the text is no amount. */
const groupedByCommas = /^-?\d+(,\d{2,3})*,\d{3}(\.\d*)?$/;

/**
 * Returns a value of the model or of metadata as plain text. The server may send a number, or group
 * with ",". Never pass typed text here, since "," may be the user's decimal sign.
 */
export function plainAmount(stored: unknown): string {
  if (isNumber(stored)) return digitsOf(stored);
  const text = String(stored ?? '').trim();
  const plain = groupedByCommas.test(text) ? text.replaceAll(',', '') : text;
  return isPlainAmount(plain) ? plain.replace(/^(-?)\./, '$10.').replace(/\.$/, '') : plain;
}

/**
 * Returns the plain amount of a text in the user's format, which may name the given currency. What
 * is no amount stays so, and the field's check finds it.
 */
export function readAmount(typed: string, currency = ''): string {
  const { groupSeparator, decimalSeparator } = usersStyle();
  const number = typed.replace(currency, '').trim();
  return plainAmount(number.replaceAll(groupSeparator, '').replaceAll(decimalSeparator, '.'));
}

/** Returns what an input holds while it has the focus: no groups, and the user's decimal sign. */
export const amountToEdit = (stored: unknown): string =>
  plainAmount(stored).replaceAll('.', usersStyle().decimalSeparator);

/** Filters the keys of a number field. The user's decimal sign passes wherever "." does. */
export const allowsAmountTyping = (typed: string, dataType = 'AMOUNT'): boolean =>
  allowsTyping(dataType, typed.replaceAll(usersStyle().decimalSeparator, '.'));
