import { isString } from './kinds';

const reserved: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/** Replaces the characters that are special in markup with character references. */
export const htmlEncode = (text: unknown): string =>
  String(text ?? '').replace(/[&<>"']/g, (character) => reserved[character] as string);

/** Resolves all character references. Tags in the text stay plain text. */
export function htmlDecode(text: unknown): string {
  const written = String(text ?? '');
  if (!written.includes('&')) return written;
  const reader = document.createElement('textarea');
  // A browser would also take the beginning of "Sales&notes" for a reference, although it has no
  // semicolon.
  reader.innerHTML = written.replace(/&(?!#?\w+;)/g, '&amp;');
  return reader.textContent;
}

/** Returns the markup that shows a text of the server, in which some characters may be references already. */
export const markupOf = (text: unknown): string => htmlEncode(htmlDecode(text));

/** Returns a text without character references, and any other value as it is. */
export const decodeIfText = (value: unknown): unknown =>
  isString(value) ? htmlDecode(value) : value;
