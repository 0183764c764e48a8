import { TabulatorFull } from 'tabulator-tables';
import 'tabulator-tables/dist/css/tabulator.min.css';
import { columns } from '../records';
import { type GridContender, rowHeight } from './contender';

/** This grid can't load rows from the middle of a list, so it gets all of them at the start. */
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
