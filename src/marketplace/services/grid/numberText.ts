import { isPlainAmount } from '#core/numbers/amountFormatter';

/**
 * Returns whether characters may be typed into a number cell, which has this text around them. Only "FLOAT" allows a
 * decimal point, and only one.
 */
export function takesTyped(vtype: string, around: string, typed: string): boolean {
  if (vtype === 'INT') return /^\d*$/.test(typed);
  if (vtype !== 'FLOAT') return true;
  return /^\d*\.?\d*$/.test(typed) && !(typed.includes('.') && around.includes('.'));
}

/** Pasted text isn't filtered, so the value is checked again before a save. */
export const isNumberText = (text: string): boolean => text === '' || isPlainAmount(text);
