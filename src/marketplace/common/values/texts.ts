import { LOGGER } from '#core/log/logger';
import { decode } from '#core/values/encoding';
import { htmlDecode } from '#core/values/texts';
import { decodeText, decodeTexts, isRecordText } from './decodeTexts';

export function ucFirst(value: unknown): string {
  const text = String(value ?? '');
  return text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();
}

/** Writes a name of the server in the case of a sentence. A reference would be broken by another case. */
export const shownName = (name: unknown): string => ucFirst(decodeText(name));

/** The server writes some records as texts. Either the whole text or only its values may have character references. */
export function stringToJson(text: string, caller = ''): unknown {
  try {
    return isRecordText(text) ? decodeTexts(decode(text)) : decode(htmlDecode(text));
  } catch (error) {
    LOGGER.error('Error on JSON Parse', caller, error);
  }
}

/** Checks only the format. The server verifies the check digit. */
export const isValidAadharNumber = (value: unknown): boolean =>
  /^(\d{12}|\d{16})$/.test(String(value ?? ''));
