/** A range of rows. The end is the index after the last one. */
export interface RowRange {
  start: number;
  end: number;
}

interface Sizes {
  /** The height of the area in which the rows stand. */
  height: number;
  rowHeight: number;
  total: number;
  /** If true, a row that shows in part counts as a whole one. */
  syncRowHeight?: boolean;
}

export interface RowsInSight {
  /** The number of rows on show, with one that shows in part. */
  count: number;
  /** 1 when the last of them shows in part, and doesn't count as a whole one. */
  partial: 0 | 1;
  /** So many pixels of the rows that count as whole ones don't fit. */
  clippedHeight: number;
}

/** Returns the numbers of rows in sight. The last one usually only counts if more than a third of it shows. */
export function rowsInSight({ height, rowHeight, total, syncRowHeight }: Sizes): RowsInSight {
  const whole = Math.max(1, Math.floor(height / rowHeight));
  const spare = total > whole ? height - whole * rowHeight : 0;
  if (syncRowHeight) {
    const isClipped = spare > 0;
    const clippedHeight = isClipped ? rowHeight - spare : 0;
    return { count: whole + Number(isClipped), partial: 0, clippedHeight };
  }
  const isPartial = spare > rowHeight / 3;
  return { count: whole + Number(isPartial), partial: isPartial ? 1 : 0, clippedHeight: 0 };
}

/** Says whether the buffer has all of these rows that exist. */
export const isHeld = (rows: RowRange, buffer: RowRange, total: number): boolean =>
  rows.start >= buffer.start && Math.min(rows.end, total) <= buffer.end;

/** Returns the first row of a buffer that has the rows in sight in its middle. */
export function bufferStart({ start, end }: RowRange, size: number, total: number): number {
  const middle = Math.floor((start + end - size) / 2);
  return Math.max(0, Math.min(middle, total - size));
}

interface Move {
  rows: RowRange;
  /** The first row that was in sight before. */
  previous: number;
  buffer: RowRange;
  /** The next buffer is requested when the rows in sight come so close to the end of this one. */
  nearLimit: number;
  total: number;
}

/** Says whether the user is about to scroll out of the buffer, and there are rows beyond it. */
export function isNearEdge({ rows, previous, buffer, nearLimit, total }: Move): boolean {
  if (rows.start > previous) return buffer.end < total && rows.end + nearLimit > buffer.end;
  return rows.start < previous && buffer.start > 0 && rows.start - nearLimit < buffer.start;
}
