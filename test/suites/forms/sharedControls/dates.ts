/*
 * Sets a date field through its calendar instead of typing, and reads it like a text field.
 */
import { vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { type Controls, named, typed, within } from '../fields/control';

const tap = (cell: HTMLElement, selector: string) =>
  userEvent.click(within(cell, `.vq-date-picker ${selector}`));

/** Goes from the years to the month, and picks the day. The text has the form "1/12/2025". */
async function pickDate(cell: HTMLElement, text: string): Promise<void> {
  const [day, month, year] = text.split('/').map(Number);
  await userEvent.click(named(cell));
  await vi.waitFor(() => within(cell, '.vq-date-picker'));
  // Each tap on the title goes one view up, from days to months and then to years.
  for (const _view of ['months', 'years']) await tap(cell, '.air-datepicker-nav--title');
  await tap(cell, `.-year-[data-year="${year}"]`);
  // The calendar counts months from 0, so December is 11.
  await tap(cell, `.-month-[data-month="${Number(month) - 1}"]`);
  // Days of the neighbouring months can have the same number, so they are left out.
  await tap(cell, `.-day-[data-date="${day}"]:not(.-other-month-)`);
}

export const controls: Controls = {
  'wux-datefield': { shown: typed.shown, enter: pickDate },
};
