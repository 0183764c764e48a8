/*
 * Maps the number fields to controls that read and operate them within a cell. Plain typing serves
 * where it can, while the spinner and the slider need input of their own.
 */
import { userEvent } from 'vitest/browser';
import { type Control, type Controls, named, typed, within } from '../fields/control';

const amount: Control = {
  ...typed,
  // Puts the currency, if the cell has one, after the number. An empty field gives an empty text
  // without the currency.
  shown(cell) {
    const { value } = named(cell);
    return (
      value && [value, cell.querySelector('.currencytype')?.textContent].filter(Boolean).join(' ')
    );
  },
};

/** Changes the number in single steps. A locked field has no buttons to tap. */
const spinner: Control = {
  shown: typed.shown,
  async enter(cell, entry) {
    const isLess = Number(entry) < Number(named(cell).value);
    const by = within(cell, isLess ? '.flaticon-minus' : '.flaticon-add');
    // Compares texts, so the entry must be one that the steps reach exactly. Otherwise the loop
    // would not end.
    while (named(cell).value !== entry) await userEvent.click(by);
  },
  async attemptInput(cell) {
    for (const button of cell.querySelectorAll('button')) button.click();
    await userEvent.click(named(cell), { force: true });
    await userEvent.keyboard('1');
  },
};

const slider: Control = {
  shown: (cell) => within<HTMLOutputElement>(cell, 'output').value,
  enter: (cell, entry) => userEvent.fill(named(cell), entry),
  async attemptInput(cell) {
    await userEvent.click(named(cell), { force: true });
    await userEvent.keyboard('{ArrowRight}');
  },
};

export const controls: Controls = {
  'wux-amountfield': amount,
  'wux-ratefield': typed,
  'wux-sliderfield': slider,
  'wux-spinnerfield': spinner,
  'wux-staticamountfield': { shown: (cell) => named(cell).textContent },
};
