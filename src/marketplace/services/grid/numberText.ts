import { isPlainAmount } from '#core/numbers/amountFormatter';

/**
 * Says whether typed characters may enter a number cell, given the text around them. Only "FLOAT"
 * takes a decimal point, and only one.
 */
export function takesTyped(vtype: string, around: string, typed: string): boolean {
  if (vtype === 'INT') return /^\d*$/.test(typed);
  if (vtype !== 'FLOAT') return true;
  return /^\d*\.?\d*$/.test(typed) && !(typed.includes('.') && around.includes('.'));
}

/** Pasted text passes the filter, so a save asks again. */
export const isNumberText = (text: string): boolean => text === '' || isPlainAmount(text);
