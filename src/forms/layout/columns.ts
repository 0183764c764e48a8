import type { ItemConfig } from '../contract/itemConfig';

type LaidOut = Pick<ItemConfig, 'xtype' | 'colSpan'>;

export interface Place<Item> {
  item: Item;
  /** Counts from 0. */
  column: number;
  span: number;
}

/** Returns the width of one of so many columns, in twelfths of the row. */
export const columnWidth = (count: number): number => Math.max(Math.floor(12 / count), 1);

const ownSpan = ({ colSpan }: LaidOut) => Math.max(Math.trunc(Number(colSpan)) || 1, 1);

/**
 * Deals items out to rows of columns. An empty row takes the rest of its row, and an item that is
 * too wide for that rest begins the next row.
 */
export function placesOf<Item extends LaidOut>(
  items: Item[],
  count: number,
  spanOf: (item: Item) => number = ownSpan,
): Place<Item>[] {
  let next = 0;
  return items.map((item) => {
    const span = item.xtype === 'wux-rowclear' ? count - next : Math.min(spanOf(item), count);
    const column = next + span > count ? 0 : next;
    next = (column + span) % count;
    return { item, column, span };
  });
}
