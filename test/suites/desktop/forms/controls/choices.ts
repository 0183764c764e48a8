/*
 * Operates the desktop controls in which a user picks from options: combos, groups of boxes, and
 * the selector with two lists. Several values travel as one text, joined by ", ". Where several
 * can be chosen, `enter` compares that text with the current choice and touches only what differs.
 */
import { page, userEvent } from 'vitest/browser';
import { type Control, type Controls, named, ticked, within } from '../../../forms/fields/control';

/**
 * Takes the last list box in the page, since others can precede it. The exact name keeps "A" from
 * also matching "AB".
 */
const option = (name: string) =>
  page.getByRole('listbox').last().getByRole('option', { name, exact: true });

const combo: Control = {
  shown: (cell) => named(cell).value,
  async enter(cell, entry) {
    await userEvent.click(within(cell, '.x-form-trigger'));
    await option(entry).click();
    named(cell).blur();
  },
};

const severalInCombo: Control = {
  // The input separates values by a bare comma, so "A,B" becomes "A, B".
  shown: (cell) => named(cell).value.split(',').join(', '),
  async enter(cell, entry) {
    const chosen = severalInCombo.shown(cell).split(', ');
    const wanted = entry.split(', ');
    await userEvent.click(within(cell, '.x-form-trigger'));
    for (const text of new Set([...chosen, ...wanted])) {
      // A click toggles an option. With "A, B" chosen and "B, C" wanted, A and C are clicked and B
      // is left alone. An empty field splits into one empty text, which is skipped.
      if (text && chosen.includes(text) !== wanted.includes(text)) await option(text).click();
    }
    named(cell).blur();
  },
};

const autoSuggest: Control = {
  shown: combo.shown,
  async enter(cell, entry) {
    // Types just the second and third characters, "er" for "Berlin", so the suggestions must also
    // match inside a text.
    await userEvent.fill(named(cell), entry.slice(1, 3));
    await option(entry).click();
    named(cell).blur();
  },
};

const group = ticked('.vq-check');

const selectedIn = (cell: HTMLElement) =>
  [...cell.querySelectorAll('.vq-multi-select:last-child [role="option"]')].map(
    ({ textContent }) => textContent,
  );

const itemSelector: Control = {
  shown: (cell) => selectedIn(cell).join(', '),
  async enter(cell, entry) {
    const wanted = entry.split(', ');
    const chosen = selectedIn(cell);
    const moved = [
      ...chosen.filter((text) => !wanted.includes(text)),
      ...wanted.filter((text) => !chosen.includes(text)),
    ];
    // A double click moves an option to the other list. From "A, B" to "B, C", first A goes back
    // and then C comes over.
    for (const name of moved) {
      await page.elementLocator(cell).getByRole('option', { name, exact: true }).dblClick();
    }
  },
  async attemptInput(cell) {
    // With `force`, the click doesn't wait for the option to be enabled, so a locked field is
    // really tried.
    await userEvent.dblClick(within(cell, '[role="option"]'), { force: true });
  },
};

export const controls: Controls = {
  'wux-autoSuggest': autoSuggest,
  'wux-checkbox': group,
  'wux-checkboxgroup': group,
  'wux-combobox': combo,
  'wux-iconcombobox': combo,
  'wux-itemselector': itemSelector,
  'wux-multiselectcombobox': severalInCombo,
  'wux-radiogroup': group,
};
