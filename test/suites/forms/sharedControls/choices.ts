/*
 * Maps the fields with options to controls that choose by the text a user sees, not by the stored
 * key. Several choices are written as one text, separated by a comma and a space.
 */
import { page, userEvent } from 'vitest/browser';
import { type Control, type Controls, named, ticked, within } from '../fields/control';

const combo: Control = {
  shown: (cell) => named<HTMLSelectElement>(cell).selectedOptions[0]?.text ?? '',
  async enter(cell, entry) {
    const select = named<HTMLSelectElement>(cell);
    // Finds the option by its text. If none matches, the entry itself goes to `selectOptions`.
    const option = [...select.options].find(({ text }) => text === entry);
    select.focus();
    await userEvent.selectOptions(select, option ?? entry);
    select.blur();
  },
};

/**
 * Opens the list and returns a locator for it, so options are sought in this cell alone.
 */
const openMenu = async (cell: HTMLElement) => {
  await userEvent.click(within(cell, '.vq-select'));
  return page.elementLocator(within(cell, '[role="listbox"]'));
};

const iconCombo: Control = {
  shown: (cell) => within(cell, '.vq-select').textContent,
  async enter(cell, entry) {
    const menu = await openMenu(cell);
    await menu.getByRole('option', { name: entry, exact: true }).click();
  },
  attemptInput: (cell) => userEvent.click(within(cell, '.vq-select'), { force: true }),
};

const severalInCombo: Control = {
  ...iconCombo,
  async enter(cell, entry) {
    const wanted = entry.split(', ');
    const menu = await openMenu(cell);
    const ticked = menu.getByRole('option', { selected: true }).elements();
    const chosen = ticked.map(({ textContent }) => textContent);
    // Taps only the options that must change. If Pune is chosen and "Pune, Kochi" is wanted, only
    // Kochi is tapped. An empty entry wants nothing, so it clears the chosen ones.
    for (const name of new Set([...chosen, ...wanted])) {
      if (!name || chosen.includes(name) === wanted.includes(name)) continue;
      await menu.getByRole('option', { name, exact: true }).click();
    }
    await userEvent.click(within(cell, 'dialog .btn-primary'));
  },
};

const group = ticked('.vq-option');

const toggle: Control = {
  shown: (cell) => (named(cell).checked ? 'on' : 'off'),
  async enter(cell, entry) {
    // A tap reverses the toggle, so it is left alone if it already has the wanted state.
    if (toggle.shown(cell) !== entry) await userEvent.click(named(cell));
  },
};

export const controls: Controls = {
  'vq-toggle': toggle,
  'wux-checkbox': group,
  'wux-checkboxgroup': group,
  'wux-combobox': combo,
  'wux-iconcombobox': iconCombo,
  'wux-multiselectcombobox': severalInCombo,
  'wux-radiogroup': group,
};
