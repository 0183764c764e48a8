/*
 * Maps each display field to the way a test reads it. No entry has a way to type, so these
 * controls can only be read.
 */
import { type Control, type Controls, named } from '../../../forms/fields/control';

const text: Control = { shown: (cell) => named(cell).textContent };

/**
 * Two matches "a" and "b" read as "a, b", and no match reads as an empty text.
 */
const listOf = (selector: string): Control => ({
  shown: (cell) => [...cell.querySelectorAll(selector)].map((one) => one.textContent).join(', '),
});

export const controls: Controls = {
  'wux-staticfield': text,
  'wux-staticdatefield': text,
  'wux-displayfield': text,
  'wux-displayratefield': text,
  'wux-statictextarea': text,
  'wux-radiogroupstaticfield': text,
  'wux-checkboxgroupstaticfield': text,
  'wux-staticcombobox': text,
  'wux-staticitemselector': text,
  'wux-staticmultiselectcombobox': text,
  'vq-staticuploadpanel': listOf('.staticFileUpload'),
};
