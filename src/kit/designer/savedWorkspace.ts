import {
  type LayoutDefinition,
  type WidgetEntry,
  widgetsOf,
} from '#metadata/holders/workspaces/definitions';
import { type Side, sidesByCount, sidesOf } from '../layouts/columns';

/** A slot for one widget in a column on the screen. */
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

/** The kind of layout that the designer makes of this many columns. */
export const designOf = (columns: number): string | undefined => designs[columns - 1];

/** Returns 0 for a layout that the designer cannot show. */
export const columnsOfDesign = (layout = ''): number => designs.indexOf(layout) + 1;

/**
 * Returns the column in which the designer shows a stored widget, or -1 if it names no column of
 * the layout.
 */
export function designedColumn(layout: string, { BLOCK_POSITION }: WidgetEntry): number {
  const sides = sidesOf(layout) ?? [];
  return sides.length > 1 ? sides.findIndex((side) => blockOf(side) === BLOCK_POSITION) : 0;
}

/**
 * Returns whole percentages. The server takes that of a single column as a number, and several as a
 * text.
 */
export function proportionOf(total: number, widths: number[]): string | number {
  // Without the rounding errors of the division, a half is rounded as a half.
  const shares = widths.map((width) => Number(((width / total) * 100).toFixed(3)));
  if (shares.length === 1) return Math.floor(shares[0] as number);
  return shares.map(shares.length === 2 ? Math.ceil : Math.floor).join(',');
}

/**
 * Returns the widgets that the designer saves. Each list is a column, although all entries say
 * "LEFT".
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
  // Widgets for other devices are not on the screen, and must not be lost here.
  const widgets = asStored(
    widgetsOf(layout).filter(({ WIDGET_ID }) => !shownIds.includes(WIDGET_ID)),
  );
  for (const [side, slots] of columns) {
    const block = blockOf(side);
    widgets[block].unshift(...savedSlots(slots, block));
  }
  return widgets;
}

/** Returns a layout that is not on the screen, as a save of its workspace sends it. */
export const storedLayout = (layout: LayoutDefinition) => ({
  PROPORTION: layout.LAYOUT_PROPORTION,
  CHILD_WIDGETS: asStored(widgetsOf(layout)),
  LAYOUT_CATAGORY: layout.LAYOUT_LAYOUT,
  LAYOUT_DISPLAY_NM: layout.LAYOUT_DISPLAY_NM,
  BUNDLE_KEY: layout.LD_BUNDLE_KEY,
});
