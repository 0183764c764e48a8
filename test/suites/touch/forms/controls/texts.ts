import { type Control, type Controls, named, typed } from '../../../forms/fields/control';

const shownText: Control = { shown: (cell) => named(cell).textContent };

export const controls: Controls = {
  'wux-textfield': typed,
  'wux-staticfield': shownText,
};
