import type { TextField } from '../../toolkit/fields/textField';

/** Lets code write the text in which the user is typing. The browser alone would put the caret at its end. */
export function keepSelection(input: TextField['input'], write: () => void): void {
  const { value, selectionStart, selectionEnd } = input;
  write();
  // What has been typed may have grown, since some small letters have two capital ones.
  const growth = input.value.length - value.length;
  input.setSelectionRange((selectionStart ?? 0) + growth, (selectionEnd ?? 0) + growth);
}
