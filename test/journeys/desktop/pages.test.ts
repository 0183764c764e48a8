/*
 * Puts a single list of parcels on a desk and checks it from two sides: the cells that the grid
 * shows, and the requests for records that the server has received. Each test calls openList
 * first, since that sets the shared desk which the hook closes after the test. The cases cover
 * paging, the parameters of a refresh, and what is left after a full-screen copy is closed.
 */
import { afterEach, expect, it } from 'vitest';
import type { WidgetParts } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { parcelList } from '#server/features/gallery/parcels';
import { expectNoLeftovers } from '../leftovers';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
afterEach(() => desk.close());

/** Opens a list of parcels as the only widget of its workspace, with some business code. */
async function openList(viewType: string, parts: WidgetParts, code = '') {
  const widgets = [parcelList('L1', viewType, parts)];
  desk = await openDesk({
    widgets,
    workspaces: [workspace('WS1', [layout('LAYOUT1', widgets)])],
    modules: { WSPACE_WS1: code },
  });
  const { page, server } = desk;
  const grid = page.locator('#L1__GRID');
  return {
    grid,
    // Reads the cells at once, without waiting for any to appear, so the first look at a list has
    // to poll.
    cells: (id: string) => grid.locator(`td[data-column-id=${id}]`).allTextContents(),
    /** Returns the requests for records so far. */
    requests: () =>
      server.requests
        .map(({ fields }) => fields)
        .filter(({ INPUT_ACTION }) => INPUT_ACTION === 'INIT_DATA_ACTION'),
  };
}

it('a list shows the beginning of a page, then all of it, and then the next page', async () => {
  const { grid, cells, requests } = await openList('CLASSIC_GRID', {
    view: { INITIAL_RECORDS_COUNT: '10', FLD_RECORDS_PER_PAGE: '25' },
  });
  // Waits for rest before it reads, so callers can compare the returned numbers directly.
  const press = async (name: string) => {
    await grid.getByRole('button', { name }).click();
    await desk.atRest();
    return cells('NO');
  };
  // Index 0 gives N-001 and index 24 gives N-025, which is one whole page.
  const numbers = Array.from(
    { length: 25 },
    (_, index) => `N-${String(index + 1).padStart(3, '0')}`,
  );
  await expect.poll(() => cells('NO')).toEqual(numbers.slice(0, 10));
  expect(await press('Show the whole page')).toEqual(numbers);
  expect(await press('Show the first rows only')).toEqual(numbers.slice(0, 10));
  expect((await press('Next page'))[0]).toBe('N-026');
  // Fields arrive as text. Two requests for three clicks show that the longer and the shorter view
  // of a page both come from the 25 records loaded at first; only the next page, from record 25
  // on, asks again.
  expect(requests().map(({ start, limit }) => [start, limit])).toEqual([
    ['0', '25'],
    ['25', '25'],
  ]);
});

it('a refresh of a sheet sends what business code adds by then', async () => {
  // The counter rises with each request, so a refresh that sent remembered parameters would show 1
  // again instead of 2.
  const code = `
    let orderNo = 0;
    VWEH.registerHandler('L1', 'extraParamsHandler', (fields) => ({ ...fields, orderNo: ++orderNo }));
  `;
  const records = [
    { PARTICULARS: 'NO', VALUE: 'N-001' },
    { PARTICULARS: 'AMT', VALUE: '10' },
  ];
  const view = { FLD_TOOLS_LIST: 'REFRESH,gear' };
  const { cells, requests } = await openList('PROPERTY', { records, view }, code);
  await expect.poll(() => cells('VALUE')).toEqual(['N-001', '10.00']);
  const { page, frame, atRest } = desk;
  await frame('L1').locator('[data-tool=pin]').click();
  await page.getByRole('menuitem', { name: 'Refresh' }).click();
  await atRest();
  expect(requests().map(({ orderNo, REFRESH_DATA }) => [orderNo, REFRESH_DATA])).toEqual([
    ['1', undefined],
    ['2', 'Y'],
  ]);
});

// The number is the zero-based index of a row that must appear in the large copy: 9 is the tenth
// row, 119 the hundred and twentieth.
it.each([
  ['CLASSIC_GRID', 9],
  ['LIST', 9],
  ['PROPERTY', 119],
  ['TREEGRID', 119],
])('a list of the type %s leaves nothing behind', async (viewType, row) => {
  await openList(viewType, { view: { FLD_TOOLS_LIST: 'maximize' } });
  const fullScreen = desk.page.locator('.maxwindow');
  await expectNoLeftovers(desk, async () => {
    await desk.frame('L1').locator('[data-tool=maximize]').click();
    await fullScreen.locator(`tr[data-row-index="${row}"]`).waitFor();
    await fullScreen.locator('[data-tool=close]').click();
    // The round ends only when the window has left the page, so a window that is still closing is
    // not taken for a leftover.
    await fullScreen.waitFor({ state: 'detached' });
  });
  expect(desk.errors).toEqual([]);
});
