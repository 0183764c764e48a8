/*
 * Saves an arrangement of columns as a view, updates it, restarts the app and finally removes the
 * view. The whole test is one chain on one desk, and the visibility of CITY and DUE_DT tells which
 * state is shown: the standard view has both, the finished view neither. It also opens the grid in
 * a full-screen copy with a menu of views of its own.
 */
import { afterEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
afterEach(() => desk.close());

it('a user keeps invoices as arranged, and finds them so at the next start', async () => {
  desk = await openDesk();
  const { page, atRest, openTab } = desk;
  const grid = page.locator('#INVOICES_APP__GRID');
  const header = (id: string) => grid.locator(`th[data-column-id=${id}]`);
  // Gives the answers in the order of the ids and does not wait, so the page has to be at rest
  // before.
  const isShown = (...ids: string[]) => Promise.all(ids.map((id) => header(id).isVisible()));

  const openInvoices = async () => {
    await openTab('Ledger');
    await openTab('Invoices');
    await grid.locator('tr[data-row-index]').first().waitFor();
  };
  const frame = desk.frame('INVOICES_APP');
  // The button is searched in its owner, the grid's frame or the large copy, but the menu is
  // searched in the whole page.
  const choose = async (entry: string, owner = frame) => {
    await owner.getByRole('button', { name: 'Saved views' }).click();
    await page.getByRole('menu').getByText(entry, { exact: true }).click();
    await atRest();
  };
  const press = async (name: string) => {
    await page.getByRole('button', { name, exact: true }).last().click();
    await atRest();
  };
  // Works through the menu of the NUMBER header, so that column has to stay visible. The click
  // toggles the entry: a second call for the same column would show it again.
  const hide = async (id: string) => {
    await header('NUMBER').hover();
    await header('NUMBER').getByRole('button').click();
    await page.getByRole('menuitem', { name: 'Columns' }).click();
    await page.locator(`[data-item-id=col-${id}]`).click();
    await page.keyboard.press('Escape');
    await page.keyboard.press('Escape');
    await atRest();
  };

  await openInvoices();
  await hide('CITY');
  await choose('Save view as');
  // The field has the focus already, so the keyboard is enough.
  await page.keyboard.type('Mine');
  // Tab leaves the name for the next control, and Space presses it.
  for (const key of ['Tab', 'Space']) await page.keyboard.press(key);
  await page.getByText('The view was saved.').waitFor();
  await atRest();
  await page.keyboard.press('Space');
  await atRest();
  expect(await isShown('CITY', 'DUE_DT')).toEqual([false, true]);
  // The view was saved with DUE_DT in it, so only the update that follows can make the view lose
  // it.
  await hide('DUE_DT');
  await choose('Update view');
  await press('Update view');
  await page.getByText('The view was updated.').waitFor();
  await press('OK');
  expect(await isShown('NUMBER', 'CITY', 'DUE_DT')).toEqual([true, false, false]);

  // Session storage outlives a reload, so it is emptied to leave nothing there that could restore
  // the columns.
  await page.evaluate(() => sessionStorage.clear());
  await page.reload();
  await openInvoices();
  // The app starts with the standard view; the saved one applies only once it is chosen.
  expect(await isShown('CITY', 'DUE_DT')).toEqual([true, true]);
  await choose('Mine');
  await grid.locator('tr[data-row-index]').first().waitFor();
  expect(await isShown('NUMBER', 'CITY', 'DUE_DT')).toEqual([true, false, false]);

  // The large copy opens with the view on the page, whatever the user has chosen in the last one.
  const copy = page.getByRole('dialog');
  const maximize = () => frame.getByRole('button', { name: 'Full screen' }).click();
  await maximize();
  await atRest();
  await choose('Invoices', copy);
  await page.keyboard.press('Escape');
  // The copy was last switched to Invoices, while the page still shows Mine, so the new heading
  // tells which of the two it follows.
  await maximize();
  await atRest();
  expect(await copy.getByRole('heading').innerText()).toBe('Mine');
  await page.keyboard.press('Escape');

  await choose('Remove view');
  await press('Remove view');
  await press('OK');
  // With its view removed, the grid falls back to the standard columns.
  expect(await isShown('CITY', 'DUE_DT')).toEqual([true, true]);
  expect(desk.errors).toEqual([]);
});
