import { TabulatorFull } from 'tabulator-tables';
import 'tabulator-tables/dist/css/tabulator.min.css';
import { columns } from '../records';
import { type GridContender, rowHeight } from './contender';

/** It can't fetch rows from the middle of a list, so it has all of them from the start. */
export const tabulatorGrid: GridContender = (box, { parcels }) => {
  const table = new TabulatorFull(box.appendChild(document.createElement('div')), {
    height: box.clientHeight,
    rowHeight,
    layout: 'fitColumns',
    index: 'NO',
    columns: columns.map((field) => ({ field, title: field })),
    data: parcels,
  });
  return {
    scrollTo: (row) => table.scrollToRow(parcels[row]?.NO, 'top'),
    close: () => table.destroy(),
  };
};
