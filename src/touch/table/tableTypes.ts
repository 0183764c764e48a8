import type { SortDirection } from '#kit/lists/sorting';

export interface TableColumn {
  id: string;
  title: string;
  /** The type of the values decides how they sort and how they are aligned. */
  type?: string;
  /** Only the details of a row show it. */
  isHidden?: boolean;
}

export interface TableCell {
  /** A text is shown as it is. Markup comes as an element. */
  content: Node | string;
  /** The record's own value, by which the rows sort. Without it they sort by the text shown. */
  value?: unknown;
}

export interface TableRow {
  /** The index of its record in the list. */
  index: number;
  /** One for each column, in their order. */
  cells: TableCell[];
  /** The content of a cell before the columns, such as the box that selects the row. */
  lead?: Node;
}

export interface TableSettings {
  /** All columns that the rows have, in their order. */
  columns: TableColumn[];
  /** The number of columns that stay on the narrowest screen, usually 2. */
  kept?: number;
  /** The content of the header before those of the columns. The rows then have a lead too. */
  lead?: Node;
  /** Shows the details of all rows at once. */
  opensAll?: boolean;
  /** Takes the tap on a row. Then only the button at the row's end opens the details. */
  onTap?(row: HTMLTableRowElement): void;
  /** Called after a row has opened or closed. */
  onToggle?(row: HTMLTableRowElement, isOpen: boolean): void;
}

export interface TableOrder {
  columnId: string;
  direction: SortDirection;
}
