/** The printed form of a table. All of it is plain text. */
export interface PrintedTable {
  columns: PrintedColumn[];
  /** Each row has one text for each column. */
  rows: string[][];
}

export interface PrintedColumn {
  title: string;
  /** Numbers are aligned at the end of their cells. */
  isAtEnd?: boolean;
}
