import { isArray, isObject, isString } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';

/** Says whether a text is JSON as it stands, without character references in place of its quotes. */
export const isRecordText = (text: string): boolean => /^\s*[[{][\s[{]*"/.test(text);

/**
 * The server may write texts with character references. This reads them in the record itself, however deep they
 * lie. A text that holds a record waits until that is read, or a quote in one of its values would end it.
 */
export function decodeTexts(value: unknown): unknown {
  if (isString(value)) return isRecordText(value) ? value : htmlDecode(value);
  if (isArray(value) || isObject(value)) {
    const record = value as Record<string, unknown>;
    for (const [name, member] of Object.entries(record)) record[name] = decodeTexts(member);
  }
  return value;
}
