import { needs } from '#core/needs';
import { isPlainAmount, usersStyle } from '#core/numbers/amountFormatter';
import { type GroupingStyle, groupAmount, usStyle } from '#core/numbers/grouping';
import { isNumber } from '#core/values/kinds';
import { allowsTyping } from '../../checks/keyFilter';

/** Writes all digits, where `String` would use an exponent. */
const digitsOf = (number: number) =>
  (number || 0).toLocaleString('en-US', { useGrouping: false, maximumFractionDigits: 20 });

/** A "," anywhere else may be meant as a decimal sign, so the text is no amount. */
const groupedByCommas = /^-?[1-9]\d{0,2}(,\d{2,3})*,\d{3}(\.\d*)?$/;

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

export const ungrouped: GroupingStyle = { ...usStyle, groupSeparator: '' };

/** Cuts off the decimals beyond so many. What is no amount stays as it is. */
export function cutDecimals(plain: string, kept: number): string {
  const [, fraction = ''] = plain.split('.');
  const isCut = isPlainAmount(plain) && fraction.length > kept;
  return isCut ? groupAmount(plain, kept, ungrouped) : plain;
}

/** Cuts the zeros off with which servers and formats fill a number up. They count neither as digits nor as decimals. */
export const unfilled = (plain: string): string =>
  isPlainAmount(plain) && plain.includes('.') ? plain.replace(/(\d)\.?0*$/, '$1') : plain;

/** This format's code asks for pairs before the last three digits, whatever its record says. */
const pairedFormat = '###,###,###,###,###.###';

/** Groups by three in every binding. */
const threefoldFormat = '#,###.##';

/**
 * Returns how an amount is grouped while the user types it. Bindings differ in a format that is neither of the
 * two above.
 */
export function typingStyle(pairsOthers = false): GroupingStyle {
  const format = needs.preferences.getAmountFormat();
  const isPaired = pairsOthers ? format !== threefoldFormat : format === pairedFormat;
  return isPaired ? { ...usersStyle(), groupSize: 3, leadingGroupSize: 2 } : usersStyle();
}

/**
 * Removes the group separators of a whole number, but only if each stands where groups stand. Every binding also
 * reads the pairs that only some write, since a text so grouped can mean nothing else.
 */
function withoutGroups(whole: string): string {
  const digits = whole.replaceAll(usersStyle().groupSeparator, '');
  const isGroupedIn = (style: GroupingStyle) => groupAmount(digits, 0, style) === whole;
  const isGrouped = isPlainAmount(digits) && [usersStyle(), typingStyle(true)].some(isGroupedIn);
  return isGrouped ? digits : whole;
}

/**
 * Returns the plain amount of a text in the user's format, which may name the given currency. A
 * lone "." that separates no group is the decimal sign, since some keypads offer no other. What is
 * no amount stays so, and the field's check finds it.
 */
export function readAmount(typed: string, currency = ''): string {
  const parts = typed.replace(currency, '').trim().split(usersStyle().decimalSeparator);
  const [whole = '', ...fractions] = parts;
  return plainAmount([withoutGroups(whole), ...fractions].join('.'));
}

/** Returns what an input holds while it has the focus: no groups, and the user's decimal sign. */
export const amountToEdit = (stored: unknown): string =>
  plainAmount(stored).replaceAll('.', usersStyle().decimalSeparator);

/** Filters the keys of a number field. The user's decimal sign passes wherever "." does. */
export const allowsAmountTyping = (typed: string, dataType = 'AMOUNT'): boolean =>
  allowsTyping(dataType, typed.replaceAll(usersStyle().decimalSeparator, '.'));

/** Returns a value that code gives a field as the form is to send it. A number stays one. */
export const amountToSend = (given: unknown): unknown =>
  isNumber(given) ? given : plainAmount(given);

/** Lets digits and separators pass, for a field that takes no sign. */
export function isAmountKey(typed: string): boolean {
  const { groupSeparator, decimalSeparator } = usersStyle();
  const separators = ['.', ',', groupSeparator, decimalSeparator];
  return [...typed].every((key) => /\d/.test(key) || separators.includes(key));
}

/** Keeps letters out. Without any other key that was typed, what is left would be another number. */
export const isNumberKey = (typed: string): boolean => !/\p{Letter}/u.test(typed);
