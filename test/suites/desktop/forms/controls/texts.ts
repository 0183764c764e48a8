/*
 * Assigns controls to the text components; a hidden field's cell is itself the input.
 */
import { type Controls, edited, typed } from '../../../forms/fields/control';

export const controls: Controls = {
  'wux-textfield': typed,
  'wux-textarea': typed,
  'wux-passwordfield': typed,
  'wux-hidden': { shown: (cell) => (cell as HTMLInputElement).value },
  'wux-htmleditor': edited('.vq-editor-text', '.vq-button'),
};
