import { designedWidgets } from '#kit/designer/savedWorkspace';
import type { Block, ColumnCount, LayoutData } from '../storeTypes';

/** The contents of each column, from top to bottom. The columns count from the right of the screen. */
export type Columns<T> = [right: T[], middle: T[], left: T[]];

/** "Back" and "on" are directions in the line of reading. */
export type Direction = 'up' | 'down' | 'back' | 'on';

/** The columns on show, from the left of the screen. */
const shownColumns: Record<ColumnCount, number[]> = { 1: [1], 2: [2, 1], 3: [2, 1, 0] };

export const storedColumns: Record<Block, number> = { LEFT: 2, CENTER: 1, RIGHT: 0 };

/** Returns the visible column with the fewest cards, and of several the leftmost. */
export function leastFilled<T>(columns: Columns<T>, count: ColumnCount): number {
  const sizeOf = (column: number) => columns[column]?.length ?? 0;
  return shownColumns[count].reduce((least, column) =>
    sizeOf(column) < sizeOf(least) ? column : least,
  );
}

/** Inserts a card at an index of a column, or else at its end. */
export const withCard = <T>(
  columns: Columns<T>,
  card: T,
  column: number,
  position = Number.POSITIVE_INFINITY,
): Columns<T> =>
  columns.map((cards, index) =>
    index === column ? cards.toSpliced(position, 0, card) : cards,
  ) as Columns<T>;

export const withoutCard = <T>(columns: Columns<T>, card: T): Columns<T> =>
  columns.map((cards) => cards.filter((other) => other !== card)) as Columns<T>;

/** Returns the card that gets the focus when one is removed: the next one of its column, if there is any. */
export function cardAfter<T>(columns: Columns<T>, card: T): T | undefined {
  const column = columns.find((cards) => cards.includes(card)) ?? [];
  const position = column.indexOf(card);
  const others = withoutCard(columns, card).flat();
  return column[position + 1] ?? column[position - 1] ?? others[0];
}

/** Moves the cards of hidden columns to the end of the middle one. */
export function withColumns<T>([right, middle, left]: Columns<T>, count: ColumnCount): Columns<T> {
  if (count === 3) return [right, middle, left];
  if (count === 2) return [[], [...middle, ...right], left];
  return [[], [...middle, ...left, ...right], []];
}

const steps: Record<Direction, [across: number, down: number]> = {
  up: [0, -1],
  down: [0, 1],
  back: [-1, 0],
  on: [1, 0],
};

/**
 * Moves a card by one step. From the last column it goes on to the first, and it keeps its height there. If it can't
 * move, the given columns are returned.
 */
export function moveCard<T>(
  columns: Columns<T>,
  card: T,
  direction: Direction,
  count: ColumnCount,
): Columns<T> {
  const [across, down] = steps[direction];
  const shown = shownColumns[count];
  const column = columns.findIndex((cards) => cards.includes(card));
  const position = columns[column]?.indexOf(card) ?? 0;
  const target = shown[(shown.indexOf(column) + across + shown.length) % shown.length] ?? column;
  const others = withoutCard(columns, card);
  const index = Math.min(Math.max(position + down, 0), others[target]?.length ?? 0);
  const stays = target === column && index === position;
  return stays ? columns : withCard(others, card, target, index);
}

/**
 * Returns the widths of the columns in whole per cents. The widest, or the leftmost of several, takes what the others
 * leave. The server expects the share of a single column as a number, and all others as a text.
 */
export function percentagesOf(widths: number[], total: number): string | number {
  // The browser drops fractions of a pixel, but a width that was set in whole per cents must stay the same.
  const wholeShare = (width: number) => Math.floor(Number(((width * 100) / total).toFixed(2)));
  const sum = widths.reduce((before, width) => before + width, 0);
  if (widths.length === 1) return wholeShare(sum);
  const widest = widths.indexOf(Math.max(...widths));
  return widths
    .map((width, index) => (index === widest ? 100 - wholeShare(sum - width) : wholeShare(width)))
    .join(',');
}

/** Returns the widgets in the format of the server. Those of a single column are under "CENTER". */
export function storedWidgets(
  columns: Columns<string>,
  count: ColumnCount,
): LayoutData['CHILD_WIDGETS'] {
  const shown = shownColumns[count].map((column) =>
    (columns[column] ?? []).map((widgetId) => ({ widgetId })),
  );
  const saved = designedWidgets(count === 1 ? [[], ...shown, []] : shown);
  const entriesOf = (block: Block) =>
    saved[block].map(({ WIDGET_ID, POSITION }) => ({
      WIDGET_ID,
      POSITION: Number(POSITION),
      BLOCK_POSITION: '' as const,
      CLOSED_IND: 'N' as const,
    }));
  return { LEFT: entriesOf('LEFT'), CENTER: entriesOf('CENTER'), RIGHT: entriesOf('RIGHT') };
}
