/*
 * Maps the text fields to the ways a test reads them and types into them.
 */
import { userEvent } from 'vitest/browser';
import { type Controls, typed, within } from '../../../forms/fields/control';

const areaOf = (cell: HTMLElement) => within(cell, '.html-editor');

export const controls: Controls = {
  'wux-textfield': typed,
  'wux-colorfield': typed,
  'wux-textarea': typed,
  'wux-passwordfield': typed,
  'wux-hidden': { shown: typed.shown },
  'wux-htmleditor': {
    shown: (cell) => areaOf(cell).textContent,
    async enter(cell, entry) {
      await userEvent.fill(areaOf(cell), entry);
      // Leaving the area ends the entry.
      areaOf(cell).blur();
    },
    async attemptInput(cell) {
      // The forced click skips Playwright's checks, so an area that refuses input doesn't hold up
      // the test.
      await userEvent.click(areaOf(cell), { force: true });
      await userEvent.keyboard('1');
      cell.querySelector<HTMLElement>('button')?.click();
      areaOf(cell).blur();
    },
  },
};
