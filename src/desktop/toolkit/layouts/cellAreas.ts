export interface CellSpans {
  colspan?: number | string;
  rowspan?: number | string;
}

/** The cells that an item takes in a table. Columns and rows count from 0. */
export interface CellArea {
  column: number;
  row: number;
  colspan: number;
  rowspan: number;
}

/** Metadata may give numbers as texts. */
const countOf = (given: unknown): number => Math.max(Math.trunc(Number(given)) || 1, 1);

/**
 * Puts items into the cells of a table, row by row, and skips those that an earlier item covers. An item that is too
 * wide takes the rest of its row. Without a number of columns all stand in one row.
 */
export function placeCells(items: CellSpans[], columns = Number.POSITIVE_INFINITY): CellArea[] {
  const covered = new Set<string>();

  function getNextNonSpan(column: number, row: number): [column: number, row: number] {
    if (column >= columns) return getNextNonSpan(0, row + 1);
    return covered.has(`${column} ${row}`) ? getNextNonSpan(column + 1, row) : [column, row];
  }

  let next: [column: number, row: number] = [0, 0];
  return items.map((item) => {
    next = getNextNonSpan(...next);
    const [column, row] = next;
    const colspan = Math.min(countOf(item.colspan), columns - column);
    const rowspan = countOf(item.rowspan);
    for (let x = column; x < column + colspan; x += 1) {
      for (let y = row; y < row + rowspan; y += 1) covered.add(`${x} ${y}`);
    }
    return { column, row, colspan, rowspan };
  });
}
