import { type Control, type Controls, named, within } from '../../../forms/fields/control';

const text: Control = { shown: (cell) => named(cell).textContent.trim() };

const listOf = (selector: string): Control => ({
  shown: (cell) => [...cell.querySelectorAll(selector)].map((one) => one.textContent).join(', '),
});

const wholeCell: Control = { shown: (cell) => cell.textContent.trim() };

export const controls: Controls = {
  'wux-button': text,
  'wux-label': text,
  'wux-title': text,
  'wux-hyperlink': text,
  'wux-panel': text,
  'wux-logo': { shown: (cell) => within(cell, 'img').getAttribute('src') ?? '' },
  'wux-imagepanel': { shown: (cell) => within(cell, '.active > img').getAttribute('src') ?? '' },
  'wux-mandatoryText': wholeCell,
  'wux-conditionalMandatoryText': wholeCell,
  'wux-displayfield': text,
  'wux-staticfield': text,
  'wux-staticamountfield': text,
  'wux-statictextarea': text,
  'wux-staticdatefield': text,
  'wux-displayratefield': text,
  'wux-radiogroupstaticfield': text,
  'wux-checkboxgroupstaticfield': text,
  'wux-staticcombobox': text,
  'wux-staticitemselector': listOf('[data-item-type="itemSelectorItem"]'),
  'vq-staticuploadpanel': listOf('.vq-static-uploadpanel_file'),
};
