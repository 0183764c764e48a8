import type { SortDirection } from '#kit/lists/sorting';

export interface TableColumn {
  id: string;
  title: string;
  /** The type of its values decides how they sort, and on which side they stand. */
  type?: string;
  /** Only the details of a row show it. */
  isHidden?: boolean;
}

export interface TableCell {
  /** A text is shown as it is. Markup comes as an element. */
  content: Node | string;
  /** The record's own value, by which the rows sort. Without it the text shown counts. */
  value?: unknown;
}

export interface TableRow {
  /** The index of its record in the list. */
  index: number;
  /** One for each column, in their order. */
  cells: TableCell[];
  /** Stands in a cell before the columns, as the box that selects the row does. */
  lead?: Node;
}

export interface TableSettings {
  /** All columns that the rows have, in their order. */
  columns: TableColumn[];
  /** The number of columns that stay on the narrowest screen, usually 2. */
  kept?: number;
  /** Stands before the titles of the columns. The rows then have a lead too. */
  lead?: Node;
  /** Shows the details of all rows at once. */
  opensAll?: boolean;
  /** Hears of each row that has opened or closed. */
  onToggle?(row: HTMLTableRowElement, isOpen: boolean): void;
}

export interface TableOrder {
  columnId: string;
  direction: SortDirection;
}
