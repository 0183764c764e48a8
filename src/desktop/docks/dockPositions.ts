/** All sizes are in pixels. */
export interface DockSizes {
  itemWidth: number;
  /** The width over which the items are spread. */
  catalogWidth: number;
  /** The height of the strip, and of the arch on which many items stand. */
  curveHeight: number;
  /** Up to this number, the items stand close together in a straight row. */
  threshHold: number;
  defaultPadding: number;
  /** The distance of the pointer at which items begin to grow. */
  vicinity: number;
  zoom: boolean;
  hAlign: string;
  /** The distance between the items and both ends of the strip. */
  padding: number;
  /** The height of the items above the foot of the strip. Without it, many items stand on an arch. */
  rowHeight?: number;
}

export interface ItemPosition {
  start: number;
  top: number;
  width: number;
}

export interface Point {
  start: number;
  top: number;
}

const isCrowded = (count: number, { threshHold }: DockSizes) => count > threshHold;

/** Returns the sizes for so many items. Where there is no room for all of them, they and their gaps are narrower. */
export function fittingSizes(count: number, sizes: DockSizes): DockSizes {
  const { itemWidth, catalogWidth, defaultPadding, padding } = sizes;
  const gap = isCrowded(count, sizes) ? 0 : defaultPadding;
  const share = (catalogWidth - 2 * padding) / (count * (itemWidth + gap) - gap);
  const isTight = share > 0 && share < 1;
  return isTight ? { ...sizes, itemWidth: itemWidth * share, defaultPadding: gap * share } : sizes;
}

/** Returns how far each item is above its outer neighbour. */
const archStep = (count: number, sizes: DockSizes): number =>
  isCrowded(count, sizes) ? Math.round((sizes.curveHeight - sizes.itemWidth) / (count / 2)) : 0;

function gapOf(count: number, sizes: DockSizes): number {
  const { itemWidth, catalogWidth, defaultPadding, padding } = sizes;
  if (!isCrowded(count, sizes)) return defaultPadding;
  return Math.round((catalogWidth - 2 * padding - itemWidth * count) / (count - 1));
}

/** In pixels. The labels of the outer items must not leave the page. */
const longestReach = 16;

/** Returns how far a label may reach out of its item on each side: halfway to the next one. */
export const labelReach = (count: number, sizes: DockSizes): number =>
  Math.min(gapOf(count, sizes) / 2, longestReach);

/** Returns the positions of the items from the start of the strip, given how much each one grows. */
function arrangeItems(extras: number[], sizes: DockSizes): ItemPosition[] {
  const { itemWidth, curveHeight, padding } = sizes;
  const count = extras.length;
  const step = archStep(count, sizes);
  const gap = gapOf(count, sizes);
  let grown = 0;
  return extras.map((extra, index) => {
    const rise = step * (index < count / 2 ? index : count - index - 1);
    const start = itemWidth * index + grown + index * gap;
    grown += extra;
    return {
      // A single item has no gap to the next one.
      start: padding + (Number.isFinite(start) ? start : 0),
      top: Math.round(curveHeight - (extra + itemWidth + rise)),
      width: itemWidth + extra,
    };
  });
}

export function positionsAtRest(count: number, sizes: DockSizes): ItemPosition[] {
  const { curveHeight, rowHeight } = sizes;
  const positions = arrangeItems(Array(count).fill(0), sizes);
  if (rowHeight === undefined) return positions;
  return positions.map((position) => ({ ...position, top: curveHeight - rowHeight }));
}

/**
 * Returns the positions of the items near a pointer. The pointer is measured from the start and the middle of the
 * host.
 */
export function positionsUnder(
  pointer: Point,
  hostWidth: number,
  count: number,
  sizes: DockSizes,
): ItemPosition[] {
  const { itemWidth, vicinity, hAlign } = sizes;
  const room = hostWidth - itemWidth * count;
  const before = { left: 0, right: room }[hAlign] ?? room / 2 + itemWidth / 2;
  const extras = Array.from({ length: count }, (_, index) => {
    const across = pointer.start - before - index * itemWidth;
    const distance = Math.hypot(across, pointer.top) - itemWidth / 2;
    return itemWidth * (1 - Math.min(Math.max(distance, 0), vicinity) / vicinity);
  });
  return arrangeItems(extras, sizes);
}

/** Returns the position of the strip around its items. */
export function stripPosition(
  positions: ItemPosition[],
  sizes: DockSizes,
): Omit<ItemPosition, 'top'> {
  const { itemWidth, catalogWidth, hAlign } = sizes;
  const count = positions.length;
  const room = catalogWidth - itemWidth * count;
  const spread = room + positions.reduce((grown, { width }) => grown + width - itemWidth, 0);
  const base =
    { left: -spread / Math.max(count, 1), right: room - spread / 2 }[hAlign] ?? (room - spread) / 2;
  return { start: base + 20, width: itemWidth * count + spread };
}
