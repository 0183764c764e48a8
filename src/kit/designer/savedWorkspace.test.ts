/*
 * Checks the steps between a layout on the screen and its stored form: pixel widths become
 * percentages, lists of slots become entries grouped by block, and a block leads back to a column
 * index. The helpers slots and entry build the short inputs and the expected records.
 */
import { expect, it } from 'vitest';
import type { Flag } from '#core/values/flags';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import {
  designedColumn,
  designedWidgets,
  proportionOf,
  shownWidgets,
  storedLayout,
} from './savedWorkspace';

const slots = (...ids: string[]) => ids.map((widgetId) => ({ widgetId }));
const entry = (
  WIDGET_ID: string,
  POSITION: number,
  BLOCK_POSITION = 'LEFT',
  CLOSED_IND: Flag = 'N',
) => ({
  ...{ WIDGET_ID, POSITION, BLOCK_POSITION, CLOSED_IND },
});

// 141 of 300 pixels are 47 percent, and that figure is repeated although 139 pixels alone would
// give 46. A single column gives a number, not a text.
it.each([
  [300, [100, 100, 100], '33,33,33'],
  [328, [164, 164], '50,50'],
  [300, [141, 139], '47,47'],
  [360, [360], 100],
])('columns in %i pixels of %j have the proportion %j', (total, widths, proportion) => {
  expect(proportionOf(total, widths)).toBe(proportion);
});

// Entries keep LEFT as their BLOCK_POSITION even in the RIGHT and CENTER lists. The second of two
// lists is RIGHT, but the second of three is CENTER.
it('the position of a designed column follows from its list alone, and an empty slot counts', () => {
  expect(designedWidgets([slots('A', '', 'B'), slots('C')])).toEqual({
    LEFT: [entry('A', 1), entry('B', 3)],
    RIGHT: [entry('C', 1)],
    CENTER: [],
  });
  expect(designedWidgets([slots('A'), slots('B'), slots('C')]).CENTER).toEqual([entry('B', 1)]);
});

it('a redesigned layout tells the true columns and what is closed', () => {
  const right = [{ widgetId: 'B', isClosed: true }, { widgetId: 'C' }];
  expect(
    shownWidgets([
      ['left', slots('A')],
      ['right', right],
    ]),
  ).toEqual({
    LEFT: [entry('A', 1)],
    RIGHT: [entry('B', 1, 'RIGHT', 'Y'), entry('C', 2, 'RIGHT')],
    CENTER: [],
  });
  // A missing or unknown block counts as LEFT, and stored positions are kept, not renumbered.
  const stored: WidgetEntry[] = [
    entry('A', 4, 'RIGHT'),
    { WIDGET_ID: 'B' },
    { ...entry('C', 1), BLOCK_POSITION: 'X' },
  ];
  expect(storedLayout({ LAYOUT_ID: 'L', CHILD_WIDGETS: stored }).CHILD_WIDGETS).toEqual({
    LEFT: [{ WIDGET_ID: 'B', BLOCK_POSITION: 'LEFT' }, entry('C', 1)],
    RIGHT: [entry('A', 4, 'RIGHT')],
    CENTER: [],
  });
});

// A stack has one column for every block; -1 means that the layout has no column for the block.
it.each([
  ['STACK', 'RIGHT', 0],
  ['TWO-COLUMN', 'RIGHT', 1],
  ['TWO-COLUMN', 'CENTER', -1],
  ['THREE-COLUMN', 'CENTER', 1],
])('%s shows a widget of the block %s in column %i', (layout, BLOCK_POSITION, column) => {
  expect(designedColumn(layout, { WIDGET_ID: 'A', BLOCK_POSITION })).toBe(column);
});
