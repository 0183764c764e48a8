import type { ColumnCount } from '../storeTypes';

const columns = new Map<string, ColumnCount>([
  ['STACK', 1],
  ['TWO-COLUMN', 2],
  ['THREE-COLUMN', 3],
]);

/** Returns how many columns a layout has, unless it is none of the store's. */
export const columnsOf = (layoutId: string): ColumnCount | undefined =>
  columns.get(layoutId.toUpperCase());
