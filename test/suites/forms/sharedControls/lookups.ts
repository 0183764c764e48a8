/*
 * Maps the fields that offer suggestions or a lookup list to controls. The suggestion fields must
 * pick from a list, while a lookup keeps the typed text.
 */
import { page, userEvent } from 'vitest/browser';
import { type Control, type Controls, named, typed } from '../fields/control';

async function takeSuggestion(cell: HTMLElement, label: string): Promise<void> {
  // Types only the first two letters, such as "Pu" for Pune, and then picks the full label from
  // the list.
  await userEvent.fill(named(cell), label.slice(0, 2));
  await page.getByRole('listbox').getByRole('option', { name: label }).click();
}

/**
 * Reads only the first node of each chip, so the text of its other content doesn't become part of
 * the label.
 */
const chipsIn = (cell: HTMLElement) =>
  [...cell.querySelectorAll('.ui-autocomplete-multiselect-item')].map(
    ({ firstChild }) => firstChild?.textContent ?? '',
  );

const itemSelector: Control = {
  shown: (cell) => chipsIn(cell).join(', '),
  async enter(cell, entry) {
    const wanted = entry.split(', ');
    // Removes the unwanted chips first, then adds the missing ones. Chips that are already right
    // stay untouched.
    for (const chip of chipsIn(cell).filter((one) => !wanted.includes(one))) {
      await page
        .elementLocator(cell)
        .getByRole('button', { name: `Remove ${chip}` })
        .click();
    }
    for (const label of wanted.filter((one) => !chipsIn(cell).includes(one))) {
      await takeSuggestion(cell, label);
    }
  },
  async attemptInput(cell) {
    await userEvent.click(cell, { force: true });
    cell.querySelector<HTMLElement>('li > span')?.click();
    await userEvent.keyboard('{Backspace}');
  },
};

const lookup: Control = {
  shown: typed.shown,
  /** Typing opens the list, which the user closes to keep the text. */
  async enter(cell, entry) {
    await typed.enter?.(cell, entry);
    const close = page.getByRole('dialog').getByRole('button', { name: 'Close' });
    // Closes the list only if it is there, because a click would wait for a missing button.
    if (document.querySelector('#LOOKUP_CONTAINER')) await close.click();
  },
};

export const controls: Controls = {
  'wux-itemselector': itemSelector,
  'wux-autoSuggest': { shown: typed.shown, enter: takeSuggestion },
  'wux-editablelookup': lookup,
  'wux-lookup': lookup,
};
