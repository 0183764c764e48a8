import { isNumber } from '#core/values/kinds';
import type { Side } from '#kit/layouts/columns';
import type { WidgetSettings } from '../widget';

export interface WidgetPosition {
  WIDGET_ID: string;
  BLOCK_POSITION: string;
  POSITION: number;
}

/** Returns the position of each widget in some columns. */
export const positionsIn = (sides: Side[], columns: string[][]): WidgetPosition[] =>
  columns.flatMap((widgetIds, column) =>
    widgetIds.map((WIDGET_ID, POSITION) => ({
      WIDGET_ID,
      BLOCK_POSITION: sides[column]?.toUpperCase() ?? '',
      POSITION,
    })),
  );

/** Only positions that a container has written are numbers. Those from the server are ignored here. */
const positionOf = ({ POSITION }: WidgetSettings): number =>
  isNumber(POSITION) ? POSITION : Number.POSITIVE_INFINITY;

/** Returns the widgets in the user's order. New ones come last, in the order of the metadata. */
export const inOrder = (widgets: WidgetSettings[]): WidgetSettings[] =>
  widgets.toSorted((one, other) => {
    const [position, otherPosition] = [positionOf(one), positionOf(other)];
    return position === otherPosition ? 0 : position - otherPosition;
  });
