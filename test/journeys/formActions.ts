import type { Locator, Page } from 'playwright-core';
import { expect } from 'vitest';
import type { App } from './app';
import { type Press, pressInTurn } from './tapPause';

const exactly = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/**
 * Finds what the user of a form sees within a part of the page, and presses it with a finger or a mouse. If several
 * elements match, the last one counts, since it is on top.
 */
export function formIn(page: Page, selector: string, press: Press = 'tap') {
  const area = page.locator(selector);
  const named = (label: string) => new RegExp(`^${exactly(label)}\\*{0,2}$`);
  return {
    area,
    input: (label: string) => area.getByRole('textbox', { name: named(label) }).last(),
    list: (label: string) => area.getByRole('combobox', { name: named(label) }).last(),
    /** Waits until this many rows have the input. */
    rows: (label: string, count: number) =>
      expect.poll(() => area.getByRole('textbox', { name: named(label) }).count()).toBe(count),
    press: (name: string) =>
      pressInTurn(area.getByRole('button', { name, exact: true }).last(), press),
    choose: (name: string) => pressInTurn(area.getByText(name, { exact: true }).last(), press),
    addFile: (label: string, fileName: string) =>
      area
        .getByRole('group', { name: named(label) })
        .locator('input[type=file]')
        .setInputFiles({ name: fileName, mimeType: 'application/pdf', buffer: Buffer.from('x') }),
  };
}

/** Fills the form for a new price, within the given part of the page. The last price is 650. */
export async function fillPriceRequest(form: Locator): Promise<void> {
  await form.getByLabel('Product').fill('Desk lamp');
  await form.getByLabel('Reason').fill('Steel costs more');
  for (const [index, [quantity = '', price = '']] of [
    ['1', '700'],
    ['10', '650'],
  ].entries()) {
    await form.getByLabel('From quantity').nth(index).fill(quantity);
    await form.getByLabel('Price', { exact: true }).nth(index).fill(price);
  }
}

/** Does the same for the whole page. It also closes the page's messages, and returns what the forms have sent. */
export const formsOn = ({ page, server }: App, press: Press = 'tap') => ({
  ...formIn(page, 'body', press),
  async acknowledge(message: string | RegExp) {
    const dialog = page.getByRole('dialog').filter({ hasText: message }).last();
    await pressInTurn(dialog.getByRole('button', { name: 'OK', exact: true }), press);
    await dialog.waitFor({ state: 'detached' });
  },
  /** Returns the values with which a form was last sent to an action. */
  sent(action: string): Record<string, unknown> {
    const found = server.requests.findLast(({ fields }) => fields.INPUT_ACTION === action);
    return JSON.parse(String(found?.fields.JSON_DATA ?? '{}'));
  },
});
