import { focusQuietly } from './quietFocus';

/** Lets the field with the focus take its text, as if the user had left it. The user can go on typing. */
export function finishTyping(): void {
  const focused = document.activeElement;
  if (!(focused instanceof HTMLElement)) return;
  if (!focused.matches('input, textarea') && !focused.isContentEditable) return;
  const input = focused as HTMLInputElement;
  const { value, selectionStart, selectionEnd } = input;
  input.blur();
  focusQuietly(input);
  // An amount selects its whole text when it gets the focus, and the next key would replace that. A box has no caret.
  const hasCaret = typeof selectionStart === 'number';
  if (hasCaret && input.value === value) input.setSelectionRange(selectionStart, selectionEnd);
}
