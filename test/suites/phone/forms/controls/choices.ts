/*
 * Lets the shared field tests read and operate the phone's choice fields. Each control turns a
 * cell into text with shown and takes such a text with enter, and fields with several choices join
 * them with a comma and a blank in both directions. The map at the end picks the control by
 * component name.
 */
import { page, userEvent } from 'vitest/browser';
import { type Control, type Controls, named, typed, within } from '../../../forms/fields/control';

/**
 * Gives undefined when the cell has no such textarea, so callers fall back to the live control. An
 * empty text still counts.
 */
const readOnlyText = (cell: HTMLElement) =>
  cell.querySelector<HTMLTextAreaElement>('textarea[readonly]')?.value;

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
      // A tap cannot clear a radio button, so only checkboxes are unticked. With A ticked and "B"
      // wanted, checkboxes need two taps and radio buttons one.
      const needsTap = isWanted ? !input.checked : input.checked && input.type === 'checkbox';
      if (needsTap) await userEvent.click(label);
    }
  },
};

const iconCombo: Control = {
  shown: (cell) => named(cell).textContent.trim(),
  async enter(cell, entry) {
    await userEvent.click(named(cell));
    await page.elementLocator(cell).getByRole('menuitem', { name: entry }).click();
  },
};

async function takeSuggestion(cell: HTMLElement, label: string): Promise<void> {
  // Two letters bring up the list, which is searched on the whole page and not in the cell.
  await userEvent.fill(named(cell), label.slice(0, 2));
  await page.getByRole('listbox').getByRole('option', { name: label }).click();
  named(cell).blur();
}

const tagsIn = (cell: HTMLElement) =>
  [...cell.querySelectorAll('.vq-badge__txt')].map(({ textContent }) => textContent);

const itemSelector: Control = {
  shown: (cell) => tagsIn(cell).join(', '),
  async enter(cell, entry) {
    const wanted = entry.split(', ');
    // Surplus tags go first, then missing ones are added: from "A, B" to "B, C" removes A and
    // takes C.
    for (const tag of tagsIn(cell).filter((one) => !wanted.includes(one))) {
      await page
        .elementLocator(cell)
        .getByRole('button', { name: `Remove ${tag}` })
        .click();
    }
    for (const label of wanted.filter((one) => !tagsIn(cell).includes(one))) {
      await takeSuggestion(cell, label);
    }
  },
};

const toggle: Control = {
  shown: (cell) => (cell.querySelector('.vq-toggle-comp-on') ? 'on' : 'off'),
  async enter(cell, entry) {
    // A tap only flips the switch, so it must be left out when the state already fits.
    if (toggle.shown(cell) === entry) return;
    await userEvent.click(within(cell, '.floating-container-switch'));
  },
  // Force skips the wait for a usable element, so a locked switch can be tapped too.
  attemptInput: (cell) =>
    userEvent.click(within(cell, '.floating-container-switch'), { force: true }),
};

export const controls: Controls = {
  'wux-iconcombobox': iconCombo,
  'wux-autoSuggest': { shown: typed.shown, enter: takeSuggestion },
  'wux-itemselector': itemSelector,
  'wux-checkbox': group,
  'vq-toggle': toggle,
  'wux-colorfield': typed,
  'wux-combobox': combo,
  'wux-radiogroup': group,
  'wux-checkboxgroup': group,
  'wux-editablelookup': typed,
  'wux-lookup': typed,
};
