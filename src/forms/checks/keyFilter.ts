import { fitsMask, VFVR } from '#core/registries/validationTypes';

/** These are the codes of a key without a character, of backspace and of enter. */
export const freeKeys = [0, 8, 13];

/** Judges the text of an input event. Pasted text is not filtered: the value's check finds it. */
export function allowsTyping(dataType: string | undefined, typed: string): boolean {
  const type = VFVR.getVtype(dataType);
  return !type || fitsMask(typed, type.mask);
}

/** Judges a key press by its character code. */
export const allowsKey = (dataType: string | undefined, code: number): boolean =>
  freeKeys.includes(code) || allowsTyping(dataType, String.fromCodePoint(code));
