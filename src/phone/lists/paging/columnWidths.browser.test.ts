/*
 * Measures in a real browser how the columns of a paging list behave while pages are added.
 * `openGrowing` opens a list with prepared pages, `grow` loads one more, and `places` reports
 * where the cells of each column lie. The tests compare places from before and after a change:
 * equal means that the widths were kept.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { $ } from '#kit/document/jquery';
import { setColumnShown } from '../../wrapper/columns';
import { answerLists, column } from '../classic/listFixture';
import { openList, parcels } from './pagingFixture';

const columns = ['NO', 'CITY', 'AMT'];

/** Opens a list with this many rows on each page, and returns how to load further pages. */
async function openGrowing(...pages: object[][]) {
  // The total of 99 is far more than the pages contain, so the list still has something to load
  // after each page.
  await answerLists(...pages.map((records) => ({ records, total: 99 })));
  const narrow = column('SIZE', 'string', { FLD_PRIORITY: '2' });
  const { elem } = openList({ FLD_COLUMN_LIST: [...columns.map((id) => column(id)), narrow] });
  const rows = () => elem.querySelectorAll<HTMLTableRowElement>('[data-grid-records]');
  const shows = (count: number) => vi.waitFor(() => expect(rows()).toHaveLength(count));
  await shows(2);
  return {
    elem,
    rows,
    grow: async () => {
      const count = rows().length;
      elem.querySelector<HTMLElement>('[data-item-id="load_more"] > *')?.click();
      // Every page must have two records, or this wait never ends well.
      await shows(count + 2);
    },
    /** Returns the places of the cells of each column, without repetition. */
    places: () =>
      columns.map((id) => {
        // A header cell names its column in another attribute than the cells of the rows.
        const cells = elem.querySelectorAll(
          `[data-column-linked="${id}"]:is(th), [data-item-id="${id}"]`,
        );
        const boxes = [...cells].map((cell) => cell.getBoundingClientRect());
        // Cells that line up give the same text and collapse into one entry. Three entries for the
        // three columns therefore mean that no cell is out of line.
        return [...new Set(boxes.map(({ left, width }) => `${left} ${width}`))];
      }),
  };
}

const withAmount = (AMT: string, ...numbers: number[]) =>
  parcels(...numbers).map((parcel) => ({ ...parcel, AMT }));

it('a growing table keeps its columns, until a number is too long for one', async () => {
  const list = await openGrowing(
    withAmount('5', 1, 2),
    withAmount('67', 3, 4),
    withAmount('1234567890123456', 5, 6),
  );
  const first = list.places();
  expect(first.flat()).toHaveLength(3);
  await list.grow();
  expect(list.places()).toEqual(first);
  // `67` fitted into the kept width, but this number of 16 digits cannot wrap. The widths are
  // released in a later animation frame, hence the wait.
  await list.grow();
  await vi.waitFor(() => expect(list.places()).not.toEqual(first));
  expect(list.places().flat()).toHaveLength(3);
  const cells = [...list.rows()].flatMap((row) => [...row.cells]);
  expect(cells.filter((cell) => cell.scrollWidth > cell.clientWidth)).toEqual([]);
});

// The first change is noticed by watching the header, the second by watching the size of the
// frame. Both reports come after the change, so the test waits for new places.
it.each<[string, (elem: HTMLElement) => unknown]>([
  ['business code hides a column', (elem) => setColumnShown($(elem), { columnId: 'CITY' }, false)],
  ['the list gets wider', (elem) => elem.style.setProperty('width', '700px')],
])('the columns share the width anew when %s', async (_, change) => {
  const list = await openGrowing(withAmount('5', 1, 2), withAmount('5', 3, 4));
  await list.grow();
  const [before] = list.places();
  change(list.elem);
  await vi.waitFor(() => expect(list.places()[0]).not.toEqual(before));
  const after = list.places();
  expect(after.flat()).toHaveLength(3);
  await list.grow();
  // The new widths are kept in turn when the next page comes.
  expect(list.places()).toEqual(after);
});

it('names the role of each part, since no row of a long table looks like one to a browser', async () => {
  const { elem, grow } = await openGrowing(withAmount('5', 1, 2), withAmount('5', 3, 4));
  await grow();
  // Opens the additional row of the last record, so that a part added after the table was drawn is
  // checked for its role too.
  await page.getByRole('button', { name: 'More, ' }).last().click();
  expect($(elem).find('.vq-hidden-row')).toHaveLength(1);
  const parts = $(elem).find('table, thead, tbody, tr, th, td').filter(':visible');
  expect(parts.not('[role]').toArray()).toEqual([]);
});
