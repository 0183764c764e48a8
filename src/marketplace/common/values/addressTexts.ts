/** The codes of one character, which has up to four bytes. */
const percentCodes =
  /%[0-7][\da-f]|%[cd][\da-f]%[\da-f]{2}|%e[\da-f](?:%[\da-f]{2}){2}|%f[\da-f](?:%[\da-f]{2}){3}/gi;

/** Decodes a text from an address. Users also type percent signs, so only valid codes are decoded. */
export const readable = (text?: string | null): string =>
  (text ?? '').replace(percentCodes, (code) => {
    try {
      return decodeURIComponent(code);
    } catch {
      return code;
    }
  });

/** Encodes a text for an address, unless it is encoded already. */
export function addressText(text = ''): string {
  const isWritten = /^[\w.!~*'()-]*$/.test(text.replace(percentCodes, ''));
  return isWritten ? text : encodeURIComponent(text);
}
