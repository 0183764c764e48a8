import type { Parcel } from '../records';

/** The height of the rows in all grids, so that a box shows equally many of each. */
export const rowHeight = 30;

export interface GridSource {
  parcels: Parcel[];
  /** True if there is only this page, with all rows drawn. Otherwise only the rows near the box are drawn. */
  isPage: boolean;
}

export interface DrawnGrid {
  /** Scrolls until this row, counted from 0, is the first visible one. */
  scrollTo(row: number): unknown;
  close(): void;
}

/** Draws a grid that fills the box. */
export type GridContender = (box: HTMLElement, source: GridSource) => DrawnGrid;
