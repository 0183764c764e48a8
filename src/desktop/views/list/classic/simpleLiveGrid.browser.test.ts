/*
 * Drives the classic grid through its paging bar in a browser, against a shared test server object
 * that holds the records and logs the requests. Each test sets the records, opens the list, and
 * compares the last request with the rows on the page. Records must be set before open, since
 * opening sends the first request. Pages have 25 records unless a test says otherwise.
 */
import '../../../controls/columns/columns';
import '../../../toolkit/toolkit';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { MultiViewRenderer } from '../../renderer/renderer';
import { openList } from '../panel/listFixture';
import { askTestServer, testServer } from '../panel/testServer';
import type { SimpleLiveGrid } from './simpleLiveGrid';
import './simpleLiveGrid';

askTestServer();

/**
 * Numbers start at 1 and are padded to three digits, so the row at offset 75 reads N-076.
 */
const numbered = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ NO: `N-${String(index + 1).padStart(3, '0')}` }));

let renderer: MultiViewRenderer;
let grid: SimpleLiveGrid;

beforeEach(() => {
  // The server object is shared by the tests, which change its records and its isDown flag, so
  // each one starts from a full reset.
  Object.assign(testServer, { records: numbered(120), sent: [], isDown: false });
});

afterEach(() => renderer.destroy());

function open(view: Partial<ViewMetadata> = {}): void {
  const opened = openList({
    FLD_VIEW_TYPE: 'CLASSIC_GRID',
    FLD_SELECTION_TYPE: 'ROW_SINGLE',
    FLD_RECORDS_PER_PAGE: '25',
    FLD_COLUMN_LIST: [{ FLD_COLUMN_ID: 'NO', FLD_SORTABLE_IND: 'Y' }],
    ...view,
  });
  renderer = opened.renderer;
  grid = opened.grid as SimpleLiveGrid;
}

/** Returns the first row, the last one and their count. */
function seen() {
  const rows = [...grid.element.querySelectorAll('tbody tr')].map(({ textContent }) => textContent);
  return [rows[0], rows.at(-1), rows.length];
}

const asked = () => {
  const { start, limit, sort } = testServer.sent.at(-1) ?? {};
  return { start, limit, ...(sort !== undefined && { sort }) };
};
const button = (name: string) => page.getByRole('button', { name });
const pageField = page.getByRole('textbox', { name: 'Page' });

test('a page begins with its first rows, and shows the others on demand', async () => {
  open({ INITIAL_RECORDS_COUNT: '10' });
  // The request still covers the whole page of 25, and the initial count of 10 limits only the
  // rows drawn.
  expect([asked(), seen()]).toEqual([{ start: 0, limit: 25 }, ['N-001', 'N-010', 10]]);
  grid.getSelectionModel().selectRow(3);

  // The first click already replaces the button by its counterpart. The second click of the pair
  // must not trigger that one, or the page would shrink back to 10 rows at once.
  await userEvent.dblClick(button('Show the whole page'));
  expect(seen()).toEqual(['N-001', 'N-025', 25]);
  await expect.element(button('Show the whole page')).not.toBeInTheDocument();
  grid.getSelectionModel().selectRow(20);

  // The other button has taken over the focus.
  await userEvent.keyboard('{Enter}');
  // The selected row at index 20 isn't among the 10 that remain, so the selection has to go with
  // it.
  expect([seen(), grid.getSelectedData()]).toEqual([['N-001', 'N-010', 10], []]);

  await userEvent.click(button('Next page'));
  // The new page starts shortened again, with 10 of its 25 records.
  expect([asked(), seen()]).toEqual([{ start: 25, limit: 25 }, ['N-026', 'N-035', 10]]);
  expect(grid.store.totalLength).toBe(120);
});

// The cases sit on both sides of each limit: 25 records fill one page and 26 need a second, while
// 10 match the initial count and 11 leave one row hidden.
test.each([
  ['fits one page', 25, {}, false],
  ['is as long as its beginning', 10, { INITIAL_RECORDS_COUNT: '10' }, false],
  ['is empty', 0, { INITIAL_RECORDS_COUNT: '10' }, false],
  ['has further pages', 26, {}, true],
  ['hides some rows', 11, { INITIAL_RECORDS_COUNT: '10' }, true],
])('a list that %s has a bar for it only if there is more to see', (_, count, view, isShown) => {
  testServer.records = numbered(count);
  open(view);
  expect(grid.bottomBar.isVisible()).toBe(isShown);
});

test('a typed page is kept by a refresh, and left by a sort or a filter', async () => {
  open();
  await userEvent.fill(pageField, '4');
  await userEvent.keyboard('{Enter}');
  // Page 4 skips three pages of 25, so it starts at offset 75.
  expect([grid.getCurrentPage(), seen()[0]]).toEqual([4, 'N-076']);
  grid.reloadData();
  expect(asked()).toEqual({ start: 75, limit: 25 });
  grid.store.singleSort('NO');
  // Sorting changes which records belong to a page, so the list returns to its beginning.
  expect([asked(), grid.getCurrentPage()]).toEqual([{ start: 0, limit: 25, sort: 'NO' }, 1]);

  await userEvent.fill(pageField, '99');
  await userEvent.keyboard('{Enter}');
  // 120 records at 25 a page make five pages, the last with 20 records, so 99 is brought down to 5
  // and there is no next page.
  expect([grid.getCurrentPage(), button('Next page').element()]).toEqual([
    5,
    expect.objectContaining({ disabled: true }),
  ]);
  grid.refresh();
  // Unlike reloadData, which kept offset 75 above, refresh starts over from the first page.
  expect(asked()).toMatchObject({ start: 0, limit: 25 });
});

test('a refresh while another page is on its way loads that page again', async () => {
  open();
  // The reload raises loadstart itself, so without single the listener would call itself again and
  // again.
  grid.store.on('loadstart', () => grid.reloadData(), grid, { single: true });
  grid.bottomBar.turnTo(3);
  // The three requests are the opening, the turn to page 3 and the reload that interrupts it.
  await vi.waitFor(() => expect(testServer.sent).toHaveLength(3));
  // The reload must aim at the page under way, offset 2 × 25 = 50, and not at page 1, which is
  // still on show.
  expect([asked().start, seen()[0], grid.getCurrentPage()]).toEqual([50, 'N-051', 3]);
});

test('the keys go on in the bar when they have reached the last page', async () => {
  // Two full pages, so a single step reaches the last one.
  testServer.records = numbered(50);
  open();
  // A list can't be used while it is covered.
  await vi.waitFor(() => expect(document.querySelector('.vq-mask')).toBeNull());
  (button('Next page').element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  expect(seen()[0]).toBe('N-026');
  // The button for the next page has no use on the last page, so the focus moves to the page field
  // and keyboard users keep their place in the bar.
  await expect.poll(() => document.activeElement).toBe(pageField.element());
});

test('the user stays on the page when the next one fails', async () => {
  open();
  testServer.isDown = true;
  await userEvent.click(button('Next page'));
  // The page number must change only with a successful answer, otherwise the second click below
  // would ask for page 3 and not for N-026.
  expect([seen()[0], grid.getCurrentPage()]).toEqual(['N-001', 1]);
  testServer.isDown = false;
  await userEvent.click(button('Next page'));
  expect(seen()[0]).toBe('N-026');
});

test('when the records of the last page have gone, the one before it shows', async () => {
  // The 26th record is alone on page 2. Once it is gone, a reload at offset 25 finds nothing, and
  // the grid has to go back to page 1 by itself.
  testServer.records = numbered(26);
  open();
  await userEvent.click(button('Next page'));
  testServer.records = numbered(25);
  grid.reloadData();
  await expect.poll(seen).toEqual(['N-001', 'N-025', 25]);
});
