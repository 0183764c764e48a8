/** Has the text stored that the user is still typing in this place, which its field does when it loses the focus. */
export function endTyping(place: Element): void {
  const focused = document.activeElement;
  if (focused instanceof HTMLElement && place.contains(focused)) focused.blur();
}
