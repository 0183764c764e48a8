import { VFVR } from '#core/registries/validationTypes';
import { type TypedItem, typingMask } from '#forms/checks/enteredText';

export interface TypedCharacters extends TypedItem {
  /** The name of a type in `VFVR` that scripts have registered for the web page's fields. */
  validationType?: string;
  vtype?: string;
  maskRe?: RegExp | string;
}

/** Fields of these types refuse single characters. Any other type checks the whole text. */
const filteredTypes = ['ALPHANUMERIC', 'NUMERIC'];

/** Scripts and the checks of the text read the members of a registered type from the item itself. */
export function takeRegisteredType(item: TypedCharacters): void {
  const type = VFVR.getVtype(item.validationType);
  if (!type) return;
  const { name, mask, text, globalRe } = type;
  Object.assign(item, { vtype: name, maskRe: mask, invalidText: text });
  item.vType ||= name;
  item.globalRe ??= globalRe;
}

/** Returns the pattern that each typed character has to match, or nothing where all are allowed. */
export function characterMask(item: TypedCharacters): RegExp | undefined {
  if (filteredTypes.includes(item.vType?.trim().toUpperCase() ?? '')) return typingMask(item);
  try {
    return item.maskRe ? new RegExp(item.maskRe) : undefined;
  } catch {
    // A script's broken pattern must not keep the user from typing.
    return undefined;
  }
}
