/** Returns the text of a Base64 value, or the empty text if it cannot be decoded. */
export function decodeMarkup(base64: unknown): string {
  let characters: string;
  try {
    characters = atob(String(base64 ?? ''));
  } catch {
    return '';
  }
  const bytes = Uint8Array.from(characters, (character) => character.charCodeAt(0));
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return characters;
  }
}
