/*
 * Lets the text fields be edited, except the hidden one, which is only read.
 */
import { type Controls, edited, typed } from '../fields/control';

export const controls: Controls = {
  'wux-textfield': typed,
  'wux-colorfield': typed,
  'wux-textarea': typed,
  'wux-passwordfield': typed,
  'wux-hidden': { shown: typed.shown },
  'wux-htmleditor': edited('.html-editor', 'button'),
};
