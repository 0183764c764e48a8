const reserved: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/** Writes the characters that markup reserves as character references. */
export const htmlEncode = (text: unknown): string =>
  String(text ?? '').replace(/[&<>"']/g, (character) => reserved[character] as string);

/** Reads all character references. The rest stays text: no tag in it comes to life. */
export function htmlDecode(text: unknown): string {
  const written = String(text ?? '');
  if (!written.includes('&')) return written;
  const reader = document.createElement('textarea');
  // A browser would also read the beginning of "Sales&notes" as a reference, which has no semicolon.
  reader.innerHTML = written.replace(/&(?!#?\w+;)/g, '&amp;');
  return reader.textContent;
}
