/**
 * Replaces a part wherever it stands in a text. Another firm's page around the app may have a `replaceAll` of its own, which
 * takes the part for a regular expression.
 */
export const replaceEvery = (text: string, part: string, replacement: string): string =>
  text.split(part).join(replacement);
