/** A position and a size on the page. */
export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

export interface Alignment {
  /** A point of the box, a dash and the point of the anchor on which it lies, such as "br-br". */
  pair: string;
  /** The distance from there, towards the end of the line and down. */
  offsets?: [across: number, down: number];
  /** True on a page from right to left, where "l" is the right side. */
  isMirrored?: boolean;
}

/** Returns how far a point such as "tl" or "b" lies across a box and down, from 0 to 1. */
function pointOf(name = ''): { across: number; down: number } {
  const part = (start: string, end: string) =>
    (1 + Number(name.includes(end)) - Number(name.includes(start))) / 2;
  return { across: part('l', 'r'), down: part('t', 'b') };
}

/** Returns the position of a box of this size beside or upon its anchor. */
export function alignBox(
  size: Pick<Box, 'width' | 'height'>,
  anchor: Box,
  { pair, offsets: [across, down] = [0, 0], isMirrored }: Alignment,
): Pick<Box, 'left' | 'top'> {
  const [own, other] = pair.split('-').map(pointOf);
  const point = own ?? pointOf();
  const target = other ?? pointOf();
  const fromStart = anchor.width * target.across + across - size.width * point.across;
  return {
    left: anchor.left + (isMirrored ? anchor.width - fromStart - size.width : fromStart),
    top: anchor.top + anchor.height * target.down + down - size.height * point.down,
  };
}
