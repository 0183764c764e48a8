import { VFVR } from '#core/registries/validationTypes';
import { type TypedItem, typingMask } from '#forms/checks/enteredText';

export interface TypedCharacters extends TypedItem {
  /** Names a type of `VFVR`, which scripts have registered for the web page's fields. */
  validationType?: string;
  vtype?: string;
  maskRe?: RegExp | string;
}

/** These types of the form's own keep characters out. The text of any other is judged as a whole. */
const filteredTypes = ['ALPHANUMERIC', 'NUMERIC'];

/** Scripts read the members of a registered type in the item itself, and so do the checks of its text. */
export function takeRegisteredType(item: TypedCharacters): void {
  const type = VFVR.getVtype(item.validationType);
  if (!type) return;
  const { name, mask, text, globalRe } = type;
  Object.assign(item, { vtype: name, maskRe: mask, invalidText: text });
  item.vType ||= name;
  item.globalRe ??= globalRe;
}

/** Returns what each typed character has to match, or nothing where the user may type any. */
export function characterMask(item: TypedCharacters): RegExp | undefined {
  if (filteredTypes.includes(item.vType?.trim().toUpperCase() ?? '')) return typingMask(item);
  try {
    return item.maskRe ? new RegExp(item.maskRe) : undefined;
  } catch {
    // A script's broken pattern must not keep the user from typing.
    return undefined;
  }
}
