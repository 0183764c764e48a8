/** The height of a framed widget, and whether that is collapsed. */
export interface FramedWidget {
  height: number;
  isCollapsed: boolean;
}

const collapsedHeight = 5;
const frameHeight = 32;

/** Returns the height of a column, in which the container gives every open widget a margin. */
export const columnHeight = (widgets: FramedWidget[], margin: number): number =>
  widgets.reduce(
    (sum, { height, isCollapsed }) =>
      sum + frameHeight + (isCollapsed ? collapsedHeight : height + margin),
    0,
  );
