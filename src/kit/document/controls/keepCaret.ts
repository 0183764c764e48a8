/** Runs a change of an editable area that moves the caret in the same text, and puts the caret back. */
export function keepCaret(area: HTMLElement, change: () => void): void {
  const selection = getSelection();
  const { anchorNode, anchorOffset = 0, isCollapsed } = selection ?? {};
  // On an empty line, the character before the caret belongs to the line above.
  if (!isCollapsed || !(anchorNode instanceof Text) || anchorOffset === 0) {
    change();
    return;
  }
  const before = document.createRange();
  before.setStart(area, 0);
  before.setEnd(anchorNode, anchorOffset);
  let rest = before.toString().length;
  change();
  // The browser has replaced the text nodes, but their characters are the same.
  const nodes = document.createTreeWalker(area, NodeFilter.SHOW_TEXT);
  while (nodes.nextNode()) {
    const text = nodes.currentNode as Text;
    if (rest <= text.length) {
      selection?.collapse(text, rest);
      return;
    }
    rest -= text.length;
  }
}
