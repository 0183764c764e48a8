import { isArray, isObject, isString } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';

/** Returns whether a text is plain JSON, without character references in place of its quotes. */
export const isRecordText = (text: string): boolean => /^\s*[[{][\s[{]*"/.test(text);

/**
 * Resolves the character references in a text for a template. Templates resolve references, too, so an ampersand that
 * would now begin one stays as it is written.
 */
export const decodeText = (text: unknown): string =>
  htmlDecode(text).replace(/&(?=#?\w+;)/g, '&amp;');

/**
 * The server may write texts with character references. This decodes them in the record itself, at any depth. JSON
 * inside a text is not decoded before it is parsed, since a decoded quote could end one of its values.
 */
export function decodeTexts(value: unknown, decode = htmlDecode): unknown {
  if (isString(value)) return isRecordText(value) ? value : decode(value);
  if (isArray(value) || isObject(value)) {
    const record = value as Record<string, unknown>;
    for (const [name, member] of Object.entries(record)) record[name] = decodeTexts(member, decode);
  }
  return value;
}

/** Decodes the texts of a record that templates show. */
export const decodeForTemplates = (record: unknown): unknown => decodeTexts(record, decodeText);
