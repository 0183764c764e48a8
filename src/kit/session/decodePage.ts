import { plainText } from '#core/dialogs/plainText';
import { decode } from '#core/values/encoding';

/** Reads data that may come as the body of a page, as some servlets send it. */
export function decodePage(text: string) {
  try {
    return decode(text);
  } catch {
    return decode(plainText(text));
  }
}
