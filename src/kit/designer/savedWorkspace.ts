import {
  type LayoutDefinition,
  type WidgetEntry,
  widgetsOf,
} from '#metadata/holders/workspaces/definitions';
import { type Side, sidesByCount, sidesOf } from '../layouts/columns';

/** Describes a place for one widget in a column on the screen. */
export interface Slot {
  widgetId?: string;
  /** The user has closed the widget into the dock. */
  isClosed?: boolean;
}

const blocks = ['LEFT', 'CENTER', 'RIGHT'] as const;

type Block = (typeof blocks)[number];

/** A widget of a layout, as the app store takes it. */
type SavedWidget = Pick<WidgetEntry, 'WIDGET_ID' | 'POSITION' | 'CLOSED_IND'> & {
  BLOCK_POSITION: Block;
};

type SavedWidgets = Record<Block, SavedWidget[]>;

const blockOf = (side: Side) => side.toUpperCase() as Block;

const noWidgets = (): SavedWidgets => ({ CENTER: [], RIGHT: [], LEFT: [] });

const savedSlots = (slots: Slot[], BLOCK_POSITION: Block): SavedWidget[] =>
  slots.flatMap(({ widgetId, isClosed }, index) => {
    if (!widgetId) return [];
    const CLOSED_IND = isClosed ? 'Y' : 'N';
    return [{ WIDGET_ID: widgetId, POSITION: index + 1, BLOCK_POSITION, CLOSED_IND }];
  });

const designs = ['STACK', 'TWO-COLUMN', 'THREE-COLUMN'];

/** The kind of layout that the designer makes of so many columns. */
export const designOf = (columns: number): string | undefined => designs[columns - 1];

/** 0 for a layout that the designer cannot show. */
export const columnsOfDesign = (layout = ''): number => designs.indexOf(layout) + 1;

/** The column in which the designer shows a stored widget. One that names no column of the layout has -1. */
export function designedColumn(layout: string, { BLOCK_POSITION }: WidgetEntry): number {
  const sides = sidesOf(layout) ?? [];
  return sides.length > 1 ? sides.findIndex((side) => blockOf(side) === BLOCK_POSITION) : 0;
}

/** Whole per cents. The server takes those of a single column as a number, all others as a text. */
export function proportionOf(total: number, widths: number[]): string | number {
  // A half must stay a half, whatever the division leaves behind the point.
  const shares = widths.map((width) => Number(((width / total) * 100).toFixed(3)));
  if (shares.length === 1) return Math.floor(shares[0] as number);
  return shares.map(shares.length === 2 ? Math.ceil : Math.floor).join(',');
}

/**
 * Returns the widgets that the designer saves. Each list is a column; the entries themselves all
 * say "LEFT".
 */
export function designedWidgets(columns: Slot[][]): SavedWidgets {
  const widgets = noWidgets();
  for (const [index, side] of sidesByCount(columns.length).entries()) {
    widgets[blockOf(side)] = savedSlots(columns[index] ?? [], 'LEFT');
  }
  return widgets;
}

function asStored(entries: WidgetEntry[]): SavedWidgets {
  const widgets = noWidgets();
  for (const { WIDGET_ID, POSITION, BLOCK_POSITION, CLOSED_IND } of entries) {
    const block = blocks.find((one) => one === BLOCK_POSITION) ?? 'LEFT';
    widgets[block].push({ WIDGET_ID, POSITION, BLOCK_POSITION: block, CLOSED_IND });
  }
  return widgets;
}

/** Returns the widgets that the redesign saves for the layout on the screen. */
export function shownWidgets(columns: [Side, Slot[]][], layout?: LayoutDefinition): SavedWidgets {
  const shownIds = columns.flatMap(([, slots]) => slots.map(({ widgetId }) => widgetId));
  // Those for other devices are not on the screen, and must not be lost there.
  const widgets = asStored(
    widgetsOf(layout).filter(({ WIDGET_ID }) => !shownIds.includes(WIDGET_ID)),
  );
  for (const [side, slots] of columns) {
    const block = blockOf(side);
    widgets[block].unshift(...savedSlots(slots, block));
  }
  return widgets;
}

/** Returns the widgets that the redesign saves for any other layout. */
export const storedWidgets = (layout: LayoutDefinition): SavedWidgets =>
  asStored(widgetsOf(layout));
