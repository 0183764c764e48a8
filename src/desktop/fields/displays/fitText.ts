const ellipsis = '...';

/** Returns the beginning of a text that is narrower than a width, where all characters are as wide. */
export function fitText(text: string, width: number, charWidth: number): string {
  const count = Math.max(0, Math.ceil(width / Math.trunc(charWidth)) - 1);
  if (count >= text.length) return text;
  return text.slice(0, Math.max(0, count - ellipsis.length)) + ellipsis;
}

/** Fits a text into two lines of this width, less a margin. */
export function fitTwoLines(text: string, lineWidth: number, charWidth: number): string {
  const room = 2 * lineWidth - 20;
  return charWidth * text.length > room ? fitText(text, room, charWidth) : text;
}
