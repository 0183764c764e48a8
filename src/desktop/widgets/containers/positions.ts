import { isNumber } from '#core/values/kinds';
import type { Side } from '#kit/layouts/columns';
import type { WidgetSettings } from '../widget';

export interface WidgetPosition {
  WIDGET_ID: string;
  BLOCK_POSITION: string;
  POSITION: number;
}

/** Says where each widget of some columns stands. */
export const positionsIn = (sides: Side[], columns: string[][]): WidgetPosition[] =>
  columns.flatMap((widgetIds, column) =>
    widgetIds.map((WIDGET_ID, POSITION) => ({
      WIDGET_ID,
      BLOCK_POSITION: sides[column]?.toUpperCase() ?? '',
      POSITION,
    })),
  );

/** Only positions that a container has written are numbers. Those of the server mean nothing here. */
const placeOf = ({ POSITION }: WidgetSettings): number =>
  isNumber(POSITION) ? POSITION : Number.POSITIVE_INFINITY;

/** Returns the widgets as the user has ordered them. New ones stand last, as the metadata has them. */
export const inOrder = (widgets: WidgetSettings[]): WidgetSettings[] =>
  widgets.toSorted((one, other) => {
    const [place, otherPlace] = [placeOf(one), placeOf(other)];
    return place === otherPlace ? 0 : place - otherPlace;
  });
