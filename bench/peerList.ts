import { TabulatorFull } from 'tabulator-tables';
import 'tabulator-tables/dist/css/tabulator.min.css';
import { columns, pageAt } from './records';

let table: TabulatorFull;
let place = 0;

export const peerList = {
  open: (elem: HTMLElement) =>
    new Promise<void>((resolve) => {
      place = 0;
      table = new TabulatorFull(elem.appendChild(document.createElement('div')), {
        height: 600,
        layout: 'fitColumns',
        data: pageAt(0),
        columns: columns.map((field) => ({ field, title: field })),
      });
      table.on('tableBuilt', resolve);
    }),
  more() {
    place += pageAt(0).length;
    return table.addData(pageAt(place));
  },
  sort: () => table.setSort('NO', 'desc'),
  clear: () => table.clearData(),
  rowCount: () => table.getDataCount(),
  close: () => table.destroy(),
};
