/*
 * Checks that what a user has changed in a list outlives the moments when the list is drawn anew.
 * The first test moves and hides columns, reads the state kept in session storage, then compares
 * the columns in the full screen and after a visit to another workspace. The second follows the
 * selection through single clicks, the box for all rows and a sort. Each test opens its own desk
 * in the shared variable, which is closed after it.
 */
import { afterEach, expect, it } from 'vitest';
import { layout, workspace } from '#server/builders/workspaces';
import { parcelList } from '#server/features/gallery/parcels';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
afterEach(() => desk.close());

it('a list opens with the columns that the user has left in it', async () => {
  const list = parcelList('L1', 'PAGING', {
    view: { VIEW_ID: 'V1', FLD_SELECTION_TYPE: 'ROW_MULTIPLE', FLD_TOOLS_LIST: 'maximize' },
  });
  const other = parcelList('L2', 'PAGING', {});
  desk = await openDesk({
    widgets: [list, other],
    workspaces: [
      workspace('WS1', [layout('LAYOUT1', [list])]),
      workspace('WS2', [layout('LAYOUT2', [other])]),
    ],
  });
  const { page } = desk;
  const header = (id: string) => page.locator(`#L1__GRID th[data-column-id=${id}]`);
  const shown = async () => {
    const headers = await page.locator('#L1__GRID th:visible').all();
    return Promise.all(headers.map((one) => one.getAttribute('data-column-id')));
  };
  // The drop lands five pixels from the edge of NO, which puts AMT in front of it and not behind.
  await header('AMT').dragTo(header('NO'), { targetPosition: { x: 5, y: 10 } });
  await header('AMT').hover();
  await header('AMT').getByRole('button').click();
  await page.getByRole('menuitem', { name: 'Columns' }).click();
  await page.locator('[data-item-id=col-CITY]').click();
  // The first Escape closes the list of columns, the second the menu of the header.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  expect(await shown()).toEqual(['checker', 'AMT', 'NO', 'DUE']);

  const stored = await page.evaluate(() => sessionStorage.getItem('ys-L1__GRID_V1_GV'));
  // Positions count from 1 and include hidden columns: CITY keeps 4 while hidden, so DUE has 5.
  const columns = ['checker', 'AMT', 'NO', 'CITY', 'DUE'].map((_id, index) => ({
    _id,
    _hidden: _id === 'CITY' ? 'Y' : 'N',
    _position: index + 1,
  }));
  // If nothing is stored, parsing the empty text throws, and the test ends here.
  expect(JSON.parse(stored ?? '')._colProperties).toMatchObject(columns);
  expect(await page.evaluate(() => document.cookie)).not.toContain('_GV');

  const fullScreen = page.locator('.maxwindow');
  for (const _time of ['first', 'second']) {
    await desk.frame('L1').locator('[data-tool=maximize]').click();
    await fullScreen.locator('tr[data-row-index]').first().waitFor();
    expect(await fullScreen.locator('th:visible').count()).toBe(4);
    await fullScreen.locator('[data-tool=close]').click();
    // The second round must not find the window of the first one, so the loop waits until that has
    // left the page.
    await fullScreen.waitFor({ state: 'detached' });
  }

  await desk.openTab('LBL_WS2');
  await desk.openTab('LBL_WS1');
  await header('AMT').waitFor();
  expect(await shown()).toEqual(['checker', 'AMT', 'NO', 'DUE']);
  expect(desk.errors).toEqual([]);
});

it('selected records stay selected in another order, and the box above them follows', async () => {
  const list = parcelList('L1', 'PAGING', { view: { FLD_SELECTION_TYPE: 'ROW_MULTIPLE' } });
  desk = await openDesk({
    widgets: [list],
    workspaces: [workspace('WS1', [layout('LAYOUT1', [list])])],
  });
  const { page, atRest } = desk;
  const grid = page.locator('#L1__GRID');
  const all = grid.getByRole('checkbox', { name: 'Select all' });
  const selected = () =>
    grid.locator('tr[aria-selected=true] td[data-column-id=NO]').allTextContents();
  // A click toggles its row: after N-001, N-003 and N-001 again, just N-003 is left.
  for (const number of ['N-001', 'N-003', 'N-001']) await grid.getByText(number).click();
  expect(await selected()).toEqual(['N-003']);

  await all.click();
  const warning = page.getByRole('dialog');
  expect(await warning.textContent()).toContain('Only the rows loaded so far are selected.');
  await warning.getByRole('button', { name: 'OK' }).click();
  expect([(await selected()).length, await all.isChecked()]).toEqual([45, true]);
  await grid.getByText('N-001').click();
  const others = await selected();
  expect([others.length, await all.isChecked()]).toEqual([44, false]);
  await grid.locator('th[data-column-id=NO]').click();
  await atRest();
  // The order counts in this comparison too, so the 44 numbers must also stand in the same
  // sequence.
  expect(await selected()).toEqual(others);
  expect(desk.errors).toEqual([]);
});
