/** Says whether the user can enter something there, which closing it by a slip would lose. */
export const holdsFields = (box: Element): boolean =>
  box.querySelector('input, select, textarea, [contenteditable]') !== null;
