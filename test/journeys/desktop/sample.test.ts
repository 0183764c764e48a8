/*
 * Walks through the sample desk as it comes, without special widgets or answers. One test opens
 * every tab and searches the visible text for signs of missing texts or views; the others use the
 * shortcuts and the menu of a tree. A fresh desk is opened before each test, and afterwards it
 * must have recorded no errors.
 */
import type { Locator, Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
let page: Page;

beforeEach(async () => {
  desk = await openDesk();
  // The parentheses are required, since a line that starts with a brace would be read as a block.
  ({ page } = desk);
});

afterEach(async () => {
  expect(desk.errors).toEqual([]);
  await desk.close();
});

/** Matches a key that shows because its text is missing. */
const bareKey = /\b[A-Z]{2,}_[A-Z_]{2,}\b/;

it('every workspace and layout of the desk opens with texts, and every view can be drawn', async () => {
  // Only the first list of tabs in an area counts, so tabs inside widgets are not followed.
  const tabsOf = (area: Locator) => area.getByRole('tablist').first().getByRole('tab');
  const layouts = tabsOf(page.locator('.vq-layout-wrapper-tab'));
  // Faults are collected and compared at the end, so one run names all the places and not just the
  // first.
  const faults: string[] = [];
  async function look(name: string): Promise<void> {
    const shown = await page.locator('body').innerText();
    // A text such as PAY_INVOICE counts as a key, while INV-12 or a single word in capitals does
    // not. At most one key is reported for each look.
    const key = bareKey.exec(shown)?.[0];
    if (key) faults.push(`${name}: ${key}`);
    if (shown.includes('could not answer')) faults.push(`${name}: a view without its class`);
  }
  for (const name of await tabsOf(page.locator('body')).allInnerTexts()) {
    await desk.openTab(name.trim());
    await look(name);
    // The locator is evaluated anew for each workspace. One without layout tabs gives an empty
    // list, and the loop is skipped.
    for (const layout of await layouts.allInnerTexts()) {
      await desk.openTab(layout.trim());
      await look(`${name}, ${layout}`);
    }
  }
  expect(faults).toEqual([]);
});

it('shortcuts open a widget, a form and the service of the oldest invoice', async () => {
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const openWindow = page.getByRole('dialog');
  await desk.openTab('Shortcuts');
  await press('Deliveries');
  await desk.frame('DESK_OPENED_APP').getByRole('heading', { name: 'Deliveries' }).waitFor();

  await press('Stores');
  await openWindow.getByText('Stores').waitFor();
  await page.keyboard.press('Escape');
  // The next window is found by the same locator, so this one has to be gone first.
  await openWindow.waitFor({ state: 'detached' });

  await press('Book a pickup');
  await openWindow.getByLabel('Contact').waitFor();
  // An untouched form closes without a question.
  await openWindow.getByRole('button', { name: 'Cancel' }).click();
  await openWindow.waitFor({ state: 'detached' });

  await press('Pay the oldest invoice');
  await press('Yes');
  await openWindow.getByText('is paid.').waitFor();
  // The message about the payment has appeared by now, so the request is already recorded.
  const [paid] = desk.server.requests.filter(({ fields }) => fields.INPUT_ACTION === 'PAY_INVOICE');
  const left = desk.frame('OPEN_INVOICES_APP').locator('td[data-column-id=NUMBER]').first();
  // The list begins with the oldest invoice, and every third one is open.
  const numberOf = (text = '') => Number(text.replace('INV-', ''));
  // If INV-7 was paid, the list should now begin with number 10.
  const next = numberOf(paid?.fields.NUMBER) + 3;
  await expect.poll(async () => numberOf(await left.innerText())).toBe(next);
});

it('the menu of a person in a tree acts on that person, whoever is marked', async () => {
  await desk.openTab('Widgets');
  const people = desk.frame('TREE_EXAMPLE_APP');
  await people.getByText('Meera Kulkarni').click();
  // The mark stays on one person while the menu opens on another, so an action that used the mark
  // would name the wrong one.
  await people.getByText('Farah Sheikh').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Call' }).click();
  await page.getByRole('dialog').getByText('You would call Farah Sheikh.').waitFor();
});
