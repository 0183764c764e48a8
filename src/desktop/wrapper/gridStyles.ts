import { isDefined } from '#core/values/kinds';
import type { StyleRequest } from '#kit/widgets/wrapper/targets';
import type { Grid } from '../toolkit/grid/gridTypes';

type Cell = [row: number | string, column: number | string | undefined];

const cellsAt = (grid: Grid, cells: Cell[]): HTMLElement[] =>
  cells.flatMap(([row, column]) => grid.getView().getCell(Number(row), Number(column)) ?? []);

const indexesOf = (grid: Grid, columnIds: string[] = []): number[] =>
  columnIds.map((id) => grid.getColumnModel().getIndexById(id));

/** Returns the elements that a request names, as far as the grid shows them. */
function elementsOf(grid: Grid, request: StyleRequest, columns: Cell[]): HTMLElement[] {
  const { selector = '', rowIndex = [], cells = [] } = request;
  switch (selector.toUpperCase()) {
    case 'ROW':
      return rowIndex.flatMap((row) => grid.getView().getRow(Number(row)) ?? []);
    case 'COLUMN':
      return cellsAt(grid, columns);
    case 'CELL':
      return cellsAt(
        grid,
        cells.map((cell) => [cell.rowIndex, cell.columnIndex]),
      );
    default:
      return [];
  }
}

/** A change of a column reaches all of its cells. */
export function elementsToChange(grid: Grid, request: StyleRequest): HTMLElement[] {
  const { columnId, columnIndex = [] } = request;
  const columns = isDefined(columnId) ? indexesOf(grid, columnId) : columnIndex;
  const rows = [...grid.getStore().rows.keys()];
  return elementsOf(
    grid,
    request,
    columns.flatMap((column) => rows.map((row): Cell => [row, column])),
  );
}

/** The look of a column is that of its first cell. */
export function elementsToRead(grid: Grid, request: StyleRequest): HTMLElement[] {
  const { columnId, columnIndex } = request;
  const columns = columnIndex ?? indexesOf(grid, columnId);
  return elementsOf(
    grid,
    request,
    columns.map((column) => [0, column]),
  );
}

/** A piece may hold several names itself. */
export const classesOf = ({ className = '', delimiter }: StyleRequest): string[] =>
  className
    .split(delimiter || ' ')
    .flatMap((piece) => piece.split(/\s+/))
    .filter(Boolean);
