/*
 * Opens the stack and the two-column layout through a shared fixture and checks the heights, the
 * order and the tool calls that come out. The preferences for row heights are mocked, so that the
 * expected pixels don't hang on real settings.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { preferences } from '#metadata/preferences/preferences';
import { openLayout } from '../layoutFixture';
import { MultiWidgetStack } from './stack';
import { MultiWidgetTwoColumn } from './twoColumns';

const named = (WIDGET_ID: string, more = {}) => ({
  WIDGET_ID,
  WIDGET_DISPLAY_NM: WIDGET_ID,
  ...more,
});

afterEach(() => {
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

test('a stack shares its height among its children, or gives them their rows, and scrolls', () => {
  vi.spyOn(preferences, 'getGridCellHeight').mockReturnValue(20);
  vi.spyOn(preferences, 'getGridHeaderHeight').mockReturnValue(24);
  const children = [
    named('A', { CONTAINER_FLAG: 'Y' }),
    named('B', { NO_OF_ROWS: '8' }),
    named('C', { NO_OF_ROWS: 0 }),
  ];
  const { layout, heights, getWidget } = openLayout(MultiWidgetStack, children, { height: 700 });
  // 700 / 3 rounds down to 233 for A and C, since 0 rows counts as none given. B takes the height
  // of its 8 rows instead.
  expect(heights()).toEqual({ A: [233], B: [210], C: [233] });
  // Each box is 25 higher than its child, and 258 + 235 + 258 = 751 exceeds the 700 of the layout,
  // which is why it scrolls.
  expect(layout.items.map((box) => box.getHeight())).toEqual([258, 235, 258]);
  expect(layout.body.scrollHeight).toBeGreaterThan(layout.body.clientHeight);
  // Such a child may hold others, so the factory needs its whole record.
  expect(getWidget.mock.calls.map(([record]) => record)).toEqual(children);
});

test('the frame of a stack has no menu of tools', () => {
  const { layout, owner } = openLayout(MultiWidgetStack, [named('A')]);
  layout.showToolIcon({ TOOLS_IND: true, COLLAPSE_IND: true });
  expect(owner.showToolIcon).toHaveBeenCalledWith({ TOOLS_IND: false, COLLAPSE_IND: true });
  expect(layout.getToolsMap()).toEqual({ pin: {} });
});

test('the children are dealt into two columns, the left one first', () => {
  const children = ['A', 'B', 'C', 'D', 'E'].map((id) => named(id));
  const { layout, areaOf } = openLayout(MultiWidgetTwoColumn, children);
  const ids = layout.items.map(({ id }) => id);
  expect(ids).toEqual(['BOX_LEFT_WRAPPER', 'BOX_RIGHT_WRAPPER']);
  // A goes left as both columns are empty, B right as the left one then holds more, and C left
  // again at one each.
  expect(layout.items.map(({ element }) => element.textContent)).toEqual(['ACE', 'BD']);
  expect(areaOf('B')[0]).toBeGreaterThanOrEqual(areaOf('A')[2] ?? 0);
});

// The numbers are the child's height at first and after the layout shrinks from 500 to 400. A
// title bar takes 25 of an imposed height, which gives 475 and 375, while a height from rows stays
// at 68.
test.each([
  ['imposed, with a title bar', true, named('A'), 475, 375],
  ['imposed, without a name', true, { WIDGET_ID: 'A' }, 500, 400],
  ['its own', false, named('A'), 500, 400],
  ['that of its rows', false, named('A', { NO_OF_ROWS: '1' }), 68, 68],
])(
  'in two columns the height of a child is %s',
  (_, applyParentHeight, child, height, afterwards) => {
    vi.spyOn(preferences, 'getGridCellHeight').mockReturnValue(20);
    vi.spyOn(preferences, 'getGridHeaderHeight').mockReturnValue(22);
    const settings = { height: 500, applyParentHeight };
    const { layout, built, heights } = openLayout(MultiWidgetTwoColumn, [child], settings);
    expect([heights(), built[0]?.owner?.height]).toEqual([{ A: [height] }, height + 25]);
    layout.updateHeight(400);
    // The height is set again even if it stays the same, so 68 is listed twice.
    expect([heights(), built[0]?.owner?.height]).toEqual([
      { A: [height, afterwards] },
      afterwards + 25,
    ]);
  },
);
