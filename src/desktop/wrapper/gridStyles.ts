import { isDefined } from '#core/values/kinds';
import type { StyleRequest } from '#kit/widgets/wrapper/targets';
import type { Grid } from '../toolkit/grid/gridTypes';

type Cell = [row: number | string, column: number | string | undefined];

const cellsAt = (grid: Grid, cells: Cell[]): HTMLElement[] =>
  cells.flatMap(([row, column]) => grid.getView().getCell(Number(row), Number(column)) ?? []);

const indexesOf = (grid: Grid, columnIds: string[] = []): number[] =>
  columnIds.map((id) => grid.getColumnModel().getIndexById(id));

/** Returns the elements for a request, as far as the grid shows them. */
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

/** Returns the elements whose style a request changes. For a column, these are all of its cells. */
export function elementsToChange(grid: Grid, request: StyleRequest): HTMLElement[] {
  const { columnId, columnIndex = [] } = request;
  const columns = isDefined(columnId) ? indexesOf(grid, columnId) : columnIndex;
  const { rows: held, first } = grid.getStore();
  const rows = held.map((_, index) => first + index);
  return elementsOf(
    grid,
    request,
    columns.flatMap((column) => rows.map((row): Cell => [row, column])),
  );
}

/** Returns the elements whose style a request reads. For a column, that is its first cell. */
export function elementsToRead(grid: Grid, request: StyleRequest): HTMLElement[] {
  const { columnId, columnIndex } = request;
  const columns = columnIndex ?? indexesOf(grid, columnId);
  return elementsOf(
    grid,
    request,
    columns.map((column) => [0, column]),
  );
}

/** A part between two delimiters may contain several classes itself. */
export const classesOf = ({ className = '', delimiter }: StyleRequest): string[] =>
  className
    .split(delimiter || ' ')
    .flatMap((piece) => piece.split(/\s+/))
    .filter(Boolean);
