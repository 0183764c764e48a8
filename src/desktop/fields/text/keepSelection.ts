import type { TextField } from '../../toolkit/fields/textField';

/** Lets code write the text in which the user is typing. The browser alone would put the caret at its end. */
export function keepSelection(input: TextField['input'], write: () => void): void {
  const { selectionStart, selectionEnd } = input;
  write();
  input.setSelectionRange(selectionStart, selectionEnd);
}
