/**
 * Returns the visible text of a message that may hold markup, line by line. Nothing in the markup
 * is run or loaded.
 */
export function plainText(markup: string): string {
  if (!/[<&]/.test(markup)) return markup.trim();
  const { body } = new DOMParser().parseFromString(markup, 'text/html');
  for (const end of body.querySelectorAll('br, p, div, li, tr')) end.after('\n');
  return (body.textContent ?? '').trim();
}
