let isQuiet = false;

/** Returns whether the app gives the focus by itself. Then nothing opens by it, and no message goes. */
export const isFocusQuiet = (): boolean => isQuiet;

/** Gives an element the focus where the user has not asked for what else comes with it, such as a calendar. */
export function focusQuietly(element: HTMLElement): void {
  isQuiet = true;
  element.focus({ preventScroll: true });
  isQuiet = false;
}
