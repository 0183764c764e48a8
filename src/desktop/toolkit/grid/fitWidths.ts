import type { Column } from './column';
import { cellFrame } from './columnModel';

/** A list may give its columns shares of the width, in percent. */
type SharedColumn = Column & { colWidth?: number | string };

export interface Fitting {
  /** The width of all columns together when they were first shown. */
  natural: number;
  /** The width of the box. */
  available: number;
  /** The id of the column that takes what is left by rounding. */
  fillColumn?: string;
  /** This much stays free at the end. */
  spare?: number;
  /** True if the `colWidth` of a column is its share in percent. */
  hasShares?: boolean;
}

type Width = Pick<Column, 'width' | 'hidden' | 'fixed'>;

const isFree = ({ hidden, fixed }: Width): boolean => !hidden && !fixed;

/** Says whether the free columns share the width evenly. One of them may be a pixel narrower. */
export function areEven(columns: Width[]): boolean {
  const widths = columns.filter(isFree).map(({ width }) => width);
  return Math.max(...widths) - Math.min(...widths) <= 1;
}

/**
 * Returns the widths with which the columns fill a box. Fixed columns keep theirs, and the others share the rest
 * evenly. Columns that are together wider than the box keep their widths, and the grid scrolls.
 */
export function fitWidths(columns: SharedColumn[], fitting: Fitting): Map<Column, number> {
  const { natural, available, fillColumn, spare = 0, hasShares } = fitting;
  const widths = new Map<Column, number>();
  const fixed = columns
    .filter(({ hidden, fixed }) => fixed && !hidden)
    .reduce((total, { width }) => total + width + cellFrame, 0);
  const free = columns.filter(isFree);
  const whole = Math.max(natural, available) - spare - fixed;
  let rest = whole;
  for (const column of free) {
    const share = hasShares ? Number(column.colWidth) : 0;
    if (!share) continue;
    const box = Math.floor((share / 100) * whole);
    widths.set(column, box - cellFrame);
    rest -= box;
  }
  const sharing = free.filter((column) => !widths.has(column));
  const even = rest / sharing.length - cellFrame;
  // In a narrow box, fixed columns and shares may leave nothing for the others.
  if (even < 1) return widths;
  for (const column of sharing) {
    const takesRest = natural < available && column.id === fillColumn;
    widths.set(column, takesRest ? even - 1 : Math.floor(even));
  }
  return widths;
}
