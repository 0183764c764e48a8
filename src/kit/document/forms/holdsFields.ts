/**
 * Returns whether the user can enter something in the box. Closing it by accident would lose that.
 */
export const holdsFields = (box: Element): boolean =>
  box.querySelector('input, select, textarea, [contenteditable]') !== null;
