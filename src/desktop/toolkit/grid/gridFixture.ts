/*
 * Builds a small grid of made-up orders in the page and reads back what its rows show. The records
 * go through a store into the panel, and the readers look only at the drawn elements.
 */
import { Store } from '../data/store';
import { GridPanel } from './gridPanel';
import type { GridSettings } from './gridTypes';

/** Orders from N-001 on. Their ids are those of the server. */
export const orders = (count: number, first = 1) =>
  Array.from({ length: count }, (_, index) => {
    const number = first + index;
    // For example, `orders(2, 4)` gives N-004 in Agra with 40 and N-005 in Pune with 50.
    return {
      id: number,
      NO: `N-${String(number).padStart(3, '0')}`,
      CITY: number % 2 ? 'Pune' : 'Agra',
      AMT: number * 10,
    };
  });

const columns = ['NO', 'CITY', 'AMT'].map((id) => ({
  id,
  dataIndex: id,
  header: id,
  sortable: true,
}));

/**
 * Each grid gets its own column objects, so a width or order set on them can't reach the next
 * grid. The settings come last and replace any default.
 */
export const openGrid = (settings: GridSettings = {}): GridPanel =>
  new GridPanel({
    store: new Store({ data: orders(6), reader: { idProperty: 'id' } }),
    cm: columns.map((column) => ({ ...column })),
    width: 400,
    height: 200,
    renderTo: document.body,
    ...settings,
  });

export const rowsOf = (grid: GridPanel): HTMLTableRowElement[] => [
  ...grid.body.querySelectorAll<HTMLTableRowElement>('.x-grid3-row'),
];

/** Returns what the rows show in a column. */
export const textsOf = (grid: GridPanel, column = 0): string[] =>
  rowsOf(grid).map((row) => row.cells[column]?.textContent ?? '');
