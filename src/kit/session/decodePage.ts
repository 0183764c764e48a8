import { plainText } from '#core/dialogs/plainText';
import { decode } from '#core/values/encoding';

/** Reads data that may be the body of a page, since some servlets send it like that. */
export function decodePage(text: string) {
  try {
    return decode(text);
  } catch {
    return decode(plainText(text));
  }
}
