/*
 * Checks in a browser that a paged list of 45 records draws a few rows at once and the others
 * later, and that asking for a row, removing one or scrolling down completes the drawing early.
 * Each test fills the test server before it opens its own list, and the shared `list` is destroyed
 * afterwards.
 */
import { afterEach, expect, test, vi } from 'vitest';
import '../../../controls/columns/columns';
import '../../../toolkit/toolkit';
import { openList } from '../panel/listFixture';
import { askTestServer, testServer } from '../panel/testServer';
import './pagingGrid';

askTestServer();

let list: ReturnType<typeof openList>;

afterEach(() => list.renderer.destroy());

const lines = () => document.querySelectorAll('.x-grid3-row').length;

function open(): void {
  const FLD_COLUMN_LIST = [{ FLD_COLUMN_ID: 'NO', FLD_SORTABLE_IND: 'Y' as const }];
  testServer.records = Array.from({ length: 45 }, (_, index) => ({ NO: `N-${index}` }));
  list = openList({ FLD_VIEW_TYPE: 'PAGING', FLD_COLUMN_LIST });
}

test('the rows in sight come first, and the rest of the page follows by itself', async () => {
  open();
  list.grid.reload();
  expect(lines()).toBeLessThan(45);
  await vi.waitFor(() => expect(lines()).toBe(45));
  const texts = [...document.querySelectorAll('.x-grid3-row')].map((line) => line.textContent);
  expect(texts).toEqual(testServer.records.map(({ NO }) => NO));
});

test('a row that is asked for is there at once, also when others have gone', () => {
  open();
  const { grid } = list;
  grid.reload();
  expect(grid.view.getRow(44)?.textContent).toBe('N-44');
  grid.reload();
  grid.store.remove(grid.store.rows[0] as never);
  // The count is read before `getRow` runs, so the removal alone must have drawn the other rows.
  expect([lines(), grid.view.getRow(43)?.textContent]).toEqual([44, 'N-44']);
});

test('a user who has scrolled sees rows at once when the columns change', async () => {
  open();
  const { grid } = list;
  await vi.waitFor(() => expect(lines()).toBe(45));
  // Away from the top, `countInSight` returns infinity, so the refresh below draws all 45 rows
  // without waiting.
  grid.view.ensureVisible(44);
  grid.view.refresh();
  expect(lines()).toBe(45);
});
