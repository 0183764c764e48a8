/** Only a frame itself knows whether the user types in it, and so does an element with parts of its own. */
const takesKeys = 'input, textarea, iframe, [contenteditable]';

/** Returns whether the user types outside of a form. One that opens as it loads then leaves them the keyboard. */
export function isTypingOutside(form?: Element): boolean {
  const focused = document.activeElement;
  const isTyping = focused?.matches(takesKeys) || focused?.localName.includes('-');
  return Boolean(isTyping && !form?.contains(focused));
}
