import type { Page } from 'playwright-core';
import { expect } from 'vitest';

const exactly = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/**
 * Finds what the user of a form sees within a part of the page, and presses it with a finger or a mouse. Of several,
 * the one that lies on top counts.
 */
export function formIn(page: Page, selector: string, press: 'tap' | 'click' = 'tap') {
  const place = page.locator(selector);
  const named = (label: string) => new RegExp(`^${exactly(label)}\\*{0,2}$`);
  return {
    place,
    input: (label: string) => place.getByRole('textbox', { name: named(label) }).last(),
    list: (label: string) => place.getByRole('combobox', { name: named(label) }).last(),
    /** Waits until so many rows have this input. */
    rows: (label: string, count: number) =>
      expect.poll(() => place.getByRole('textbox', { name: named(label) }).count()).toBe(count),
    press: (name: string) => place.getByRole('button', { name, exact: true }).last()[press](),
    choose: (name: string) => place.getByText(name, { exact: true }).last()[press](),
    addFile: (label: string, fileName: string) =>
      place
        .getByRole('group', { name: named(label) })
        .locator('input[type=file]')
        .setInputFiles({ name: fileName, mimeType: 'application/pdf', buffer: Buffer.from('x') }),
  };
}
