/** A table as it is printed. All of it is text. */
export interface PrintedTable {
  columns: PrintedColumn[];
  /** Each row has one text for each column. */
  rows: string[][];
}

export interface PrintedColumn {
  title: string;
  /** Numbers stand below each other at the end of their cells. */
  isAtEnd?: boolean;
}
