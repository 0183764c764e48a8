import { userEvent } from 'vitest/browser';
import { type Control, type Controls, named, typed } from './control';

const readOnlyText = (cell: HTMLElement) =>
  cell.querySelector<HTMLInputElement>('input[readonly]')?.value;

const combo: Control = {
  shown: (cell) =>
    readOnlyText(cell) ?? named<HTMLSelectElement>(cell).selectedOptions[0]?.textContent ?? '',
  async enter(cell, entry) {
    const select = named<HTMLSelectElement>(cell);
    const option = [...select.options].find(({ textContent }) => textContent === entry);
    select.focus();
    await userEvent.selectOptions(select, option ?? entry);
    select.blur();
  },
};

const optionsIn = (cell: HTMLElement) =>
  [...cell.querySelectorAll<HTMLLabelElement>('label.vq-form__option')].map((label) => ({
    label,
    text: label.textContent.trim(),
    input: label.control as HTMLInputElement,
  }));

const group: Control = {
  shown: (cell) =>
    (
      readOnlyText(cell)?.split(',') ??
      optionsIn(cell).flatMap(({ input, text }) => (input.checked ? text : []))
    ).join(', '),
  async enter(cell, entry) {
    for (const { label, text, input } of optionsIn(cell)) {
      const isWanted = entry.split(', ').includes(text);
      const needsTap = isWanted ? !input.checked : input.checked && input.type === 'checkbox';
      if (needsTap) await userEvent.click(label);
    }
  },
};

export const controls: Controls = {
  'wux-combobox': combo,
  'wux-radiogroup': group,
  'wux-checkboxgroup': group,
  'wux-editablelookup': typed,
  'wux-lookup': typed,
};
