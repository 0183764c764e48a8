/**
 * Has the field stored in which the user is typing, if that is in the container. A field stores its
 * text when it loses the focus.
 */
export function endTyping(container: Element): void {
  const focused = document.activeElement;
  if (focused instanceof HTMLElement && container.contains(focused)) focused.blur();
}
