export interface PageState {
  /** A window or the side bar lies over the page. */
  isCovered: boolean;
  scrolled: number;
  contentHeight: number;
  windowHeight: number;
}

/** The bar at the foot gives way to what the user reads, until they scroll. */
export const isFooterBarShown = ({
  isCovered,
  scrolled,
  contentHeight,
  windowHeight,
}: PageState): boolean => !isCovered && (scrolled > 0 || contentHeight <= windowHeight);
