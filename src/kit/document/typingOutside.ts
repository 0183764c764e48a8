/** Returns whether the user types outside of a form. One that opens as it loads then leaves them the keyboard. */
export function isTypingOutside(form?: Element): boolean {
  const typedInto = document.activeElement?.closest('input, textarea');
  return Boolean(typedInto && !form?.contains(typedInto));
}
