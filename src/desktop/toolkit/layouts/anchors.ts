/** A size as a share of the room, and some pixels more or less. */
interface Anchor {
  share: number;
  pixels: number;
}

/**
 * Reads such as "50%", "-20" for 20 pixels less than the room, and "right", which keeps the distance that the item
 * had from that edge. Other texts anchor nothing.
 */
function readAnchor(anchor = '', itemSize = 0, referenceSize = 0): Anchor | undefined {
  if (/^(r|right|b|bottom)$/i.test(anchor)) return { share: 1, pixels: itemSize - referenceSize };
  if (anchor.includes('%')) {
    const percentage = Number.parseFloat(anchor);
    return Number.isNaN(percentage) ? undefined : { share: percentage / 100, pixels: 0 };
  }
  return /^[+-]?\d+$/.test(anchor) ? { share: 1, pixels: Number(anchor) } : undefined;
}

/** Returns the width for the style. An item without an anchor fills its container. */
export function anchorWidth(anchor?: string): string {
  const { share, pixels } = readAnchor(anchor) ?? { share: 1, pixels: 0 };
  return pixels ? `calc(${share * 100}% + ${pixels}px)` : `${share * 100}%`;
}

/** Returns a function that turns the size of the room into that of the item. */
export function parseAnchor(
  anchor?: string,
  itemSize?: number,
  referenceSize?: number,
): ((room: number) => number) | false {
  const read = readAnchor(anchor, itemSize, referenceSize);
  return read ? (room) => Math.floor(room * read.share) + read.pixels : false;
}
