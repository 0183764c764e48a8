/*
 * Maps the fields that are only read to the place where their text is: the named element, a part
 * of the cell or the whole cell. No control here has `enter`, so the shared driver throws an error
 * if a test tries to fill one.
 */
import { type Control, type Controls, named, within } from '../fields/control';

const text: Control = { shown: (cell) => named(cell).textContent };

/**
 * Joins the texts of all matches with commas, and gives an empty text if there are none.
 */
const listOf = (selector: string): Control => ({
  shown: (cell) => [...cell.querySelectorAll(selector)].map((one) => one.textContent).join(', '),
});

const wholeCell: Control = { shown: (cell) => cell.textContent.trim() };

export const controls: Controls = {
  'wux-button': wholeCell,
  'wux-label': { shown: (cell) => within(cell, '.labelDisplayName').textContent },
  'wux-title': wholeCell,
  'wux-hyperlink': wholeCell,
  'wux-panel': text,
  'wux-logo': { shown: (cell) => within(cell, 'img').getAttribute('src') ?? '' },
  'wux-imagepanel': { shown: (cell) => within(cell, 'img').getAttribute('src') ?? '' },
  'wux-mandatoryText': wholeCell,
  'wux-conditionalMandatoryText': wholeCell,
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
