import type { Parcel } from '../records';

/** Has the rows of all grids, so that a box shows as many of each. */
export const rowHeight = 30;

export interface GridSource {
  parcels: Parcel[];
  /** There is only this page, and all its rows are drawn. Otherwise only those near the box are. */
  isPage: boolean;
}

export interface DrawnGrid {
  /** Scrolls until this row, counted from 0, is the first in sight. */
  scrollTo(row: number): unknown;
  close(): void;
}

/** Draws a grid that fills the box. */
export type GridContender = (box: HTMLElement, source: GridSource) => DrawnGrid;
