/*
 * Checks a list that folds its columns into one cell when it has little room, and unfolds them in
 * a wider window. The test sorts through the header menu in the narrow form, then changes the
 * width both ways and compares the number of requests.
 */
import { afterEach, expect, it } from 'vitest';
import { expectNoLeftovers } from '../leftovers';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
afterEach(() => desk.close());

it('a list beside another one shows each invoice in one cell, and its columns in a wider window', async () => {
  desk = await openDesk();
  const { page, server, atRest } = desk;
  await desk.openTab('Ledger');
  await desk.openTab('Catalogue');
  const grid = page.locator('#LATEST_INVOICES_APP__GRID');
  const row = grid.locator('tr[data-row-index="0"]');
  const headers = grid.locator('th');
  await row.locator('.vq-narrow-value').first().waitFor();
  await atRest();
  expect(await row.locator('.vq-narrow-value').allTextContents()).toEqual([
    'INV-10000',
    'Green Leaf Hotels',
    '590.00',
  ]);

  const sorted = () => server.requests.filter(({ fields }) => fields.sort === 'DUE_DT');
  // This works because the narrow form has a single header: with several matches the locator would
  // throw.
  await headers.focus();
  // In the menu, the last entry is the last column.
  const toLatest = ['Alt+ArrowDown', 'ArrowUp', 'ArrowRight', 'ArrowDown', 'Enter'];
  for (const key of toLatest) await page.keyboard.press(key);
  await expect.poll(() => sorted().map(({ fields }) => fields.dir)).toEqual(['DESC']);
  await atRest();
  // Sorting draws the list anew, and a user of the keyboard must not lose their place.
  expect(await headers.evaluate((header) => header === document.activeElement)).toBe(true);

  // A change of width rearranges records that are already loaded, so this count must be the same
  // at the end.
  const count = server.requests.length;
  await expectNoLeftovers(desk, async () => {
    await page.setViewportSize({ width: 1600, height: 800 });
    await expect.poll(() => headers.count()).toBe(4);
    await page.setViewportSize({ width: 1280, height: 800 });
    await expect.poll(() => headers.count()).toBe(1);
    // The menu must still open after the header has been replaced twice.
    await headers.press('Alt+ArrowDown');
    await page.getByRole('menuitem', { name: 'Buyer' }).waitFor();
    await page.keyboard.press('Escape');
  });
  expect(server.requests).toHaveLength(count);
  expect(desk.errors).toEqual([]);
});
