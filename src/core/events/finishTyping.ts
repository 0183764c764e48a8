import { focusQuietly } from './quietFocus';

/** Lets the field with the focus take its text, as if the user had left it. The user can go on typing. */
export function finishTyping(): void {
  const focused = document.activeElement;
  if (!(focused instanceof HTMLElement)) return;
  if (!focused.matches('input, textarea') && !focused.isContentEditable) return;
  focused.blur();
  focusQuietly(focused);
}
