/** The indexes of a row and a column. Hidden columns count, too. */
export interface CellPosition {
  row: number;
  column: number;
}

export const keyOf = ({ row, column }: CellPosition): string => `${row}/${column}`;

export const isSame = (position: CellPosition, other: CellPosition | false): boolean =>
  other !== false && keyOf(position) === keyOf(other);

/** Returns the cells between two corners, row by row from the top. */
export function rectangle(start: CellPosition, end: CellPosition): CellPosition[] {
  const cells: CellPosition[] = [];
  const [top, bottom] = [Math.min(start.row, end.row), Math.max(start.row, end.row)];
  const [first, last] = [Math.min(start.column, end.column), Math.max(start.column, end.column)];
  for (let row = top; row <= bottom; row++) {
    for (let column = first; column <= last; column++) cells.push({ row, column });
  }
  return cells;
}
