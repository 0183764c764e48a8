/** Both count from 0, the columns with the hidden ones. */
export interface CellPlace {
  row: number;
  column: number;
}

export const keyOf = ({ row, column }: CellPlace): string => `${row}/${column}`;

export const isSame = (place: CellPlace, other: CellPlace | false): boolean =>
  other !== false && keyOf(place) === keyOf(other);

/** Returns the cells between two corners, row by row from the top. */
export function rectangle(start: CellPlace, end: CellPlace): CellPlace[] {
  const cells: CellPlace[] = [];
  const [top, bottom] = [Math.min(start.row, end.row), Math.max(start.row, end.row)];
  const [first, last] = [Math.min(start.column, end.column), Math.max(start.column, end.column)];
  for (let row = top; row <= bottom; row++) {
    for (let column = first; column <= last; column++) cells.push({ row, column });
  }
  return cells;
}
