export interface PageState {
  /** A window or the side bar lies over the page. */
  isCovered: boolean;
  scrolled: number;
  contentHeight: number;
  windowHeight: number;
}

/** At the top of a long page, the footer bar is hidden until the user scrolls. */
export const isFooterBarShown = ({
  isCovered,
  scrolled,
  contentHeight,
  windowHeight,
}: PageState): boolean => !isCovered && (scrolled > 0 || contentHeight <= windowHeight);
