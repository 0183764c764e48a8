type Measure = (text: string) => number;

/** Returns the text, or as much of it as fits before an ellipsis. */
export function shorten(text: string, width: number, measure: Measure): string {
  if (measure(text) <= width) return text;
  // An ellipsis must not separate a letter from its vowel signs.
  const letters = text.match(/\P{M}\p{M}*/gu) ?? [];
  let kept = '';
  for (const letter of letters) {
    if (measure(`${kept}${letter}…`) > width) break;
    kept += letter;
  }
  return `${kept.trimEnd()}…`;
}

/** Breaks a text between its words. A word that is wider than the width gets a line of its own. */
export function breakLines(text: string, width: number, measure: Measure): string[] {
  const lines: string[] = [];
  for (const word of text.trim().split(/\s+/)) {
    const longer = `${lines.at(-1)} ${word}`;
    if (lines.length > 0 && measure(longer) <= width) lines[lines.length - 1] = longer;
    else lines.push(word);
  }
  return lines;
}

/** Breaks a text into at most this many lines, and shortens what is still too wide. */
export function fitText(text: string, width: number, mostLines: number, measure: Measure): string {
  const lines = breakLines(text, width, measure);
  const rest = lines.splice(Math.max(mostLines, 1) - 1).join(' ');
  return [...lines, ...(rest ? [rest] : [])]
    .map((line) => shorten(line, width, measure))
    .join('\n');
}
