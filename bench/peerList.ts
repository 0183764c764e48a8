/*
 * Takes Tabulator through the same steps as our list. Opening and sorting use the table's own
 * remote loading, which gets the first page, while further pages are fetched here and handed to
 * the table. The position is kept between calls, so scrollToLastRow needs an earlier nextPage.
 */
import { TabulatorFull } from 'tabulator-tables';
import 'tabulator-tables/dist/css/tabulator.min.css';
import { card } from './card';
import type { Contender } from './contender';
import { columns, fetchPage, type Parcel } from './records';

/** The cells are about as large as ours, so that both lists show equally many rows. */
const tableOptions = {
  rowHeight: 60,
  columns: columns.map((field) => ({ field, title: field, minWidth: 120 })),
};

function drawCard(cell: { getData(): Parcel }): string {
  const parcel = cell.getData();
  // The template finds its values by position, so the named fields become an array in the order of
  // columns, beginning with the value of NO.
  const markup = card({ record: columns.map((id) => ({ VALUE: parcel[id] })) });
  return `<div class="ws-list-row" style="white-space: normal; font-size: 1rem">${markup}</div>`;
}

/**
 * A card takes up a whole row, so the table has a single column, whose formatter draws all the
 * fields.
 */
const cardOptions = { columns: [{ field: 'NO', title: 'NO', formatter: drawCard }] };

export const peerList: Contender = (elem, { pageSize, isCards }) => {
  let table: TabulatorFull;
  let start = 0;
  let lastNumber: string | undefined;
  let drawn = () => {};
  const whenDrawn = (act: () => void) =>
    new Promise<void>((resolve) => {
      drawn = resolve;
      act();
    });
  return {
    open: () =>
      whenDrawn(() => {
        table = new TabulatorFull(elem.appendChild(document.createElement('div')), {
          ...(isCards ? cardOptions : tableOptions),
          height: innerHeight,
          layout: 'fitColumns',
          index: 'NO',
          // Like ours, it lets the server sort, and starts again with the first page.
          sortMode: 'remote',
          ajaxURL: 'parcels',
          // The one sort in use is by number, descending, so any entry in the sort list means
          // descending order.
          ajaxRequestFunc: async (_url: string, _config: object, { sort }: { sort: unknown[] }) =>
            fetchPage(0, pageSize, sort.length > 0),
        });
        // Looks up the callback at each event, so that it reaches the step that is waiting now.
        table.on('dataProcessed', () => drawn());
      }),
    nextPage() {
      // With pages of 10, the first call fetches from 10 and the second from 20.
      start += pageSize;
      const page = fetchPage(start, pageSize, false);
      lastNumber = page.at(-1)?.NO;
      return isCards ? table.setData(page) : table.addData(page);
    },
    // With "bottom" it stops short of the last row.
    scrollToLastRow: () => table.scrollToRow(lastNumber, 'top'),
    // As sorting is remote, this makes the table request its data again, and the step ends when
    // they are processed.
    sort: () => whenDrawn(() => table.setSort('NO', 'desc')),
    numbers: () => table.getData('active').map(({ NO }: Parcel) => NO),
    rows: () => [...elem.querySelectorAll('.tabulator-row')],
    close: () => table.destroy(),
  };
};
