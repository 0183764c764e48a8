/*
 * Shows records in AG Grid in one of two ways: a page gets its rows at once, while a long list
 * gets a data source that cuts blocks from the same array.
 */
import {
  AllCommunityModule,
  createGrid,
  type GridOptions,
  ModuleRegistry,
} from 'ag-grid-community';
import { columns, type Parcel } from '../records';
import { type GridContender, rowHeight } from './contender';

ModuleRegistry.registerModules([AllCommunityModule]);

/** This grid requests blocks of records as the user scrolls. */
export const agGrid: GridContender = (box, { parcels, isPage }) => {
  const blocks: GridOptions<Parcel> = {
    rowModelType: 'infinite',
    infiniteInitialRowCount: parcels.length,
    datasource: {
      // The end row is exclusive, as in slice, so 0 and 100 give the first 100 records. The second
      // argument tells the grid where the list ends.
      getRows: ({ startRow, endRow, successCallback }) =>
        successCallback(parcels.slice(startRow, endRow), parcels.length),
    },
  };
  const elem = box.appendChild(document.createElement('div'));
  elem.style.height = '100%';
  const grid = createGrid<Parcel>(elem, {
    rowHeight,
    columnDefs: columns.map((field) => ({ field, headerName: field })),
    defaultColDef: { flex: 1 },
    ...(isPage ? { rowData: parcels } : blocks),
  });
  return {
    scrollTo: (row) => grid.ensureIndexVisible(row, 'top'),
    close: () => grid.destroy(),
  };
};
