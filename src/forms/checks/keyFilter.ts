import { fitsMask, VFVR } from '#core/registries/validationTypes';

/** The codes of a key without a character, of Backspace and of Enter. */
export const freeKeys = [0, 8, 13];

/**
 * Checks the text of an input event. Pasted text is not filtered, but the value is checked later.
 */
export function allowsTyping(dataType: string | undefined, typed: string): boolean {
  const type = VFVR.getVtype(dataType);
  return !type || fitsMask(typed, type.mask);
}

/** Checks a key press by its character code. */
export const allowsKey = (dataType: string | undefined, code: number): boolean =>
  freeKeys.includes(code) || allowsTyping(dataType, String.fromCodePoint(code));
