import { type Control, type Controls, within } from '../../../forms/fields/control';

const display: Control = { shown: (cell) => within(cell, '.vq-display').textContent };

/** If the text is no amount, it doesn't include the code of the currency. */
const amount: Control = {
  shown(cell) {
    const number = display.shown(cell);
    const code = cell.querySelector('.linkedCCyStatic-SUF')?.textContent ?? '';
    return /\d$/.test(number) ? `${number} ${code}` : number;
  },
};

/** Several texts are separated by a comma without a space. */
const several: Control = { shown: (cell) => display.shown(cell).replaceAll(',', ', ') };

export const controls: Controls = {
  'wux-checkboxgroupstaticfield': several,
  'wux-displayfield': display,
  'wux-displayratefield': display,
  'wux-imagepanel': { shown: (cell) => cell.textContent },
  'wux-radiogroupstaticfield': display,
  'wux-staticamountfield': amount,
  'wux-staticcombobox': display,
  'wux-staticdatefield': display,
  'wux-staticfield': display,
  'wux-staticitemselector': several,
  'wux-staticmultiselectcombobox': several,
  'wux-statictextarea': display,
};
