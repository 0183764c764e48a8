import type { ItemConfig } from '../contract/itemConfig';

type LaidOut = Pick<ItemConfig, 'xtype' | 'colSpan'>;

export interface GridCell<Item> {
  item: Item;
  /** The index of the column. */
  column: number;
  span: number;
}

/** Returns the width of each of these columns, in twelfths of the row. */
export const columnWidth = (count: number): number => Math.max(Math.floor(12 / count), 1);

const ownSpan = ({ colSpan }: LaidOut) => Math.max(Math.trunc(Number(colSpan)) || 1, 1);

/**
 * Distributes items among rows of columns. An empty row fills the rest of its row. If an item is
 * too wide for that rest, it begins the next row.
 */
export function gridCells<Item extends LaidOut>(
  items: Item[],
  count: number,
  spanOf: (item: Item) => number = ownSpan,
): GridCell<Item>[] {
  let next = 0;
  return items.map((item) => {
    const span = item.xtype === 'wux-rowclear' ? count - next : Math.min(spanOf(item), count);
    const column = next + span > count ? 0 : next;
    next = (column + span) % count;
    return { item, column, span };
  });
}
