import { vq } from '#core/root';

declare global {
  interface VqLib {
    maskmgr: typeof maskStack;
  }
}

export interface MaskItem {
  element: JQuery;
  /** Counts the element's waits beyond the first. */
  count: number;
}

const items: MaskItem[] = [];

/** Compares first elements, since callers make a new jQuery set for each call. */
const isFor =
  (element: JQuery) =>
  (item: MaskItem): boolean =>
    item.element[0] === element[0];

/** Tracks which elements wait for the server, and whether the whole page does. */
export const maskStack = {
  GLOBALMASKON: false,
  getMaskStack: () => items,
  addMaskItem(item: MaskItem): void {
    items.push(item);
  },
  findMaskItem: (element: JQuery) => items.find(isFor(element)),
  removeMaskItem(element: JQuery): void {
    items.splice(0, items.length, ...items.filter((item) => !isFor(element)(item)));
  },
  emptyItems(): void {
    items.length = 0;
  },
};

vq.lib.maskmgr = maskStack;
