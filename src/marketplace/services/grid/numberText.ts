import { isPlainAmount, usersStyle } from '#core/numbers/amountFormatter';

/**
 * Returns a number with a decimal point, whatever decimal sign the user has typed. Without this, "7,5" would become 75
 * where a comma is the sign, and some keypads offer no point.
 */
export const withPoint = (typed: string): string =>
  typed.replace(usersStyle().decimalSeparator, '.');

/**
 * Returns whether characters may be typed into a number cell, which has this text around them. Only "FLOAT" allows a
 * decimal point, and only one.
 */
export function takesTyped(vtype: string, around: string, typed: string): boolean {
  if (vtype === 'INT') return /^\d*$/.test(typed);
  if (vtype !== 'FLOAT') return true;
  return /^\d*\.?\d*$/.test(typed) && !(typed.includes('.') && around.includes('.'));
}

/**
 * Pasted text isn't filtered, so the value is checked again before a save. One that the user hasn't changed only has to
 * be a number, since the user could not have typed some of those that the server stores.
 */
export const isNumberText = (vtype: string, text: string, drawn: string | null): boolean =>
  text === '' || (isPlainAmount(text) && (text === drawn || takesTyped(vtype, '', text)));
