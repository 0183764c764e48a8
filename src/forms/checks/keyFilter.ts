import { fitsMask, VFVR } from '#core/registries/validationTypes';

/**
 * Checks the text of an input event. Pasted text is not filtered, but the value is checked later.
 */
export function allowsTyping(dataType: string | undefined, typed: string): boolean {
  const type = VFVR.getVtype(dataType);
  return !type || fitsMask(typed, type.mask);
}
