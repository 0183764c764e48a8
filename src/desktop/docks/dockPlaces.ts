/** All sizes are pixels. */
export interface DockSizes {
  itemWidth: number;
  /** The items are spread over this width. */
  catalogWidth: number;
  /** The height of the strip, and of the arch on which many items stand. */
  curveHeight: number;
  /** So many items still stand close together, in a straight row. */
  threshHold: number;
  defaultPadding: number;
  /** Items grow as soon as the pointer is as near as this. */
  vicinity: number;
  zoom: boolean;
  hAlign: string;
  /** The items keep so far from both ends of the strip. */
  padding: number;
  /** The items stand in one row, so far above the foot of the strip. Otherwise many stand on an arch. */
  rowHeight?: number;
}

export interface Place {
  start: number;
  top: number;
  width: number;
}

export interface Point {
  start: number;
  top: number;
}

const isCrowded = (count: number, { threshHold }: DockSizes) => count > threshHold;

/** How far each item stands above its outer neighbour. */
const archStep = (count: number, sizes: DockSizes): number =>
  isCrowded(count, sizes) ? Math.round((sizes.curveHeight - sizes.itemWidth) / (count / 2)) : 0;

function gapOf(count: number, sizes: DockSizes): number {
  const { itemWidth, catalogWidth, defaultPadding, padding } = sizes;
  if (!isCrowded(count, sizes)) return defaultPadding;
  return Math.round((catalogWidth - 2 * padding - itemWidth * count) / (count - 1));
}

/** The labels of the outer items must not leave the page. */
const longestReach = 16;

/** How far a label may stand out of its item at each side: halfway to the next one. */
export const labelReach = (count: number, sizes: DockSizes): number =>
  Math.min(gapOf(count, sizes) / 2, longestReach);

/** Places the items, from their start on, with what each grows by. */
function placeItems(extras: number[], sizes: DockSizes): Place[] {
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
      // A single item has no gap to the next.
      start: padding + (Number.isFinite(start) ? start : 0),
      top: Math.round(curveHeight - (extra + itemWidth + rise)),
      width: itemWidth + extra,
    };
  });
}

export function placesAtRest(count: number, sizes: DockSizes): Place[] {
  const { curveHeight, rowHeight } = sizes;
  const places = placeItems(Array(count).fill(0), sizes);
  if (rowHeight === undefined) return places;
  return places.map((place) => ({ ...place, top: curveHeight - rowHeight }));
}

/** Places the items under a pointer, which is given from the start of the host and from its middle. */
export function placesUnder(
  pointer: Point,
  hostWidth: number,
  count: number,
  sizes: DockSizes,
): Place[] {
  const { itemWidth, vicinity, hAlign } = sizes;
  const room = hostWidth - itemWidth * count;
  const before = { left: 0, right: room }[hAlign] ?? room / 2 + itemWidth / 2;
  const extras = Array.from({ length: count }, (_, index) => {
    const across = pointer.start - before - index * itemWidth;
    const distance = Math.hypot(across, pointer.top) - itemWidth / 2;
    return itemWidth * (1 - Math.min(Math.max(distance, 0), vicinity) / vicinity);
  });
  return placeItems(extras, sizes);
}

/** Places the strip around its items. */
export function stripPlace(places: Place[], sizes: DockSizes): Omit<Place, 'top'> {
  const { itemWidth, catalogWidth, hAlign } = sizes;
  const count = places.length;
  const room = catalogWidth - itemWidth * count;
  const spread = room + places.reduce((grown, { width }) => grown + width - itemWidth, 0);
  const base =
    { left: -spread / Math.max(count, 1), right: room - spread / 2 }[hAlign] ?? (room - spread) / 2;
  return { start: base + 20, width: itemWidth * count + spread };
}
