/*
 * Creates a saved view with a filter and a sort order through the preferences window, applies it,
 * and then edits it through the same window. Before the edit a column is hidden by hand, which
 * separates the state of the grid from the state of the saved view. The helpers wait for rest
 * after menus and buttons, so the steps can follow each other directly.
 */
import { afterEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
afterEach(() => desk.close());

it('a user makes a view of large invoices, and takes a column out of it', async () => {
  desk = await openDesk();
  const { page, atRest, openTab } = desk;
  const grid = page.locator('#INVOICES_APP__GRID');
  const window = page.locator('#PREF_WINDOW_TITLE');
  // Leaves out hidden headers, so a column that is still in the page but not displayed counts as
  // gone.
  const shownColumns = () =>
    grid
      .locator('th[data-column-id]:visible')
      .evaluateAll((headers) => headers.map((header) => (header as HTMLElement).dataset.columnId));

  const chooseInMenu = async (entry: string, role: 'menuitem' | 'menuitemradio' = 'menuitem') => {
    await desk.frame('INVOICES_APP').getByRole('button', { name: 'Saved views' }).click();
    await page.getByRole(role, { name: entry, exact: true }).click();
    await atRest();
  };
  const choose = async (field: string, entry: string) => {
    await window.locator(`#${field} input`).first().click();
    // Playwright refuses to click when several elements match, and the same entry is chosen here
    // for the filter and for the sort order, so the last match is taken.
    await page.getByRole('option', { name: entry, exact: true }).last().click();
  };
  const press = async (name: string) => {
    await page.getByRole('button', { name, exact: true }).last().click();
    await atRest();
  };

  await openTab('Ledger');
  await openTab('Invoices');
  await grid.locator('tr[data-row-index]').first().waitFor();
  await chooseInMenu('Preferences');
  await choose('FILTER1_COMBO_PREF_FILTER', 'Total (₹)');
  await choose('CONSTRAINT1_COM_PREF_FILTER', '>');
  // The amount has Indian grouping and stands for 100,000.
  await window.locator('#FILTER_TEXT1_PREF_FILTER input').fill('1,00,000');
  await choose('SORT_FLD_PREF', 'Total (₹)');
  await choose('SORT_DIREC_PREF', 'Ascending');
  await press('Save as new view');
  await page.getByLabel('Name').last().fill('Large');
  await press('OK');
  await press('OK');

  await chooseInMenu('Large', 'menuitemradio');
  await grid.locator('tr[data-row-index]').first().waitFor();
  // Accepts 1,00,000.00 to 1,09,999.99. In ascending order the first row holds the smallest total
  // above the limit, so this fails if either the filter or the sort order is missing.
  const total = grid.locator('tr[data-row-index="0"]').getByText(/^1,0\d,\d{3}\.\d\d$/);
  await total.first().waitFor();

  // A column that the user hides meanwhile doesn't count, since the window changes the saved view.
  await grid.locator('th[data-column-id=NUMBER]').hover();
  await grid.locator('th[data-column-id=NUMBER]').getByRole('button').click();
  await page.getByRole('menuitem', { name: 'Columns' }).click();
  await page.locator('[data-item-id=col-CITY]').click();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await expect.poll(shownColumns).not.toContain('CITY');

  await chooseInMenu('Preferences');
  await window.getByRole('checkbox', { name: 'Buyer' }).click();
  await press('Save');
  await press('OK');
  await expect.poll(shownColumns).not.toContain('BUYER');
  // CITY is back because the saved view never lost it.
  expect(await shownColumns()).toContain('CITY');
  // The filter and the order must have survived the change of columns.
  await total.first().waitFor();
  expect(desk.errors).toEqual([]);
});
