/** On a mirrored page, too, the signs of a text or an amount keep their places. */
export function inOwnDirection(text: string): HTMLElement {
  const words = document.createElement('bdi');
  words.textContent = text;
  return words;
}

/** Makes an element of the printed page with a text in it. */
export function textBlock(text: string, className = ''): HTMLElement {
  const block = document.createElement('div');
  block.className = className;
  if (text) block.append(inOwnDirection(text));
  return block;
}
