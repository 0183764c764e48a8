/** Makes an element of the printed page with a text in it. */
export function textBlock(text: string, className = ''): HTMLElement {
  const block = document.createElement('div');
  block.className = className;
  block.textContent = text;
  return block;
}
