/** One character of up to four bytes. */
const percentCodes =
  /%[0-7][\da-f]|%[cd][\da-f]%[\da-f]{2}|%e[\da-f](?:%[\da-f]{2}){2}|%f[\da-f](?:%[\da-f]{2}){3}/gi;

/** Reads a text from an address. People write percent signs too, so only what is a code is decoded. */
export const readable = (text?: string | null): string =>
  (text ?? '').replace(percentCodes, (code) => {
    try {
      return decodeURIComponent(code);
    } catch {
      return code;
    }
  });

/** Writes a text for an address, unless it is written so already. */
export function addressText(text = ''): string {
  const isWritten = /^[\w.!~*'()-]*$/.test(text.replace(percentCodes, ''));
  return isWritten ? text : encodeURIComponent(text);
}
