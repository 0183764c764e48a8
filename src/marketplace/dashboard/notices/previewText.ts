/** Returns the words that begin within the first characters, so that no word is cut in two. */
export function previewText(text: string, length: number): string {
  const line = text.trim().replace(/[\r\n]/g, '');
  const [restOfWord] = /^\S*/.exec(line.slice(length)) ?? [];
  return line.slice(0, length) + restOfWord;
}
