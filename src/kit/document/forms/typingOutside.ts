/** Only a frame itself knows whether the user types in it. */
const takesKeys = 'input, textarea, iframe, [contenteditable]';

/** Returns whether the user types outside of a form. One that opens as it loads then leaves them the keyboard. */
export function isTypingOutside(form?: Element): boolean {
  const typedInto = document.activeElement?.closest(takesKeys);
  return Boolean(typedInto && !form?.contains(typedInto));
}
