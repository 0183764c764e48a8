/*
 * Opens the indexed layout in a real browser and follows one child at a time from the click on its
 * entry to its removal. The fixture records each built child, so the tests can tell a rebuilt
 * child from a kept one and read the heights it was given. Further tests feed buttons and tools in
 * at the child panel and look at what arrives in the bottom bar and in the frame. The last one
 * puts the whole layout into a window.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Panel } from '../../toolkit/panel/panel';
import type { WidgetPanel } from '../../widgets/widget';
import { openLayout, PlainWidget } from '../layoutFixture';
import type { ChildPanel } from './childPanel';
import { IndexedMultiWidget } from './indexedWidget';
import { showIndexedWindow } from './indexedWindow';

const children = [
  { WIDGET_ID: 'SALES', WIDGET_DISPLAY_NM: 'Sales' },
  { WIDGET_ID: 'BIDS', WIDGET_DISPLAY_NM: 'Bids' },
];

const open = (settings = {}, childWidgets = children) =>
  openLayout(IndexedMultiWidget, childWidgets, settings);

/**
 * The index is the first item and the panel of the child the second, whichever side the index is
 * at.
 */
const childOf = (layout: IndexedMultiWidget) => layout.items[1] as ChildPanel;
const entry = (name: string) => page.getByRole('button', { name });
/**
 * Gives the texts of the buttons in the order in which the bar shows them.
 */
const bar = (layout: IndexedMultiWidget) =>
  [...(layout.bottomBar?.element.querySelectorAll('button') ?? [])].map((one) => one.textContent);

afterEach(() => {
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

test('one child shows at a time, and its entry looks pressed', async () => {
  // No child has the index 7, so the layout falls back to the first one.
  const { layout, built, appMVRegistry } = open({ selectedIndex: 7 });
  await expect.element(entry('Sales')).toHaveClass('x-btn-pressed', 'btn-SALES');
  expect(childOf(layout).items).toEqual([built[0]]);
  await userEvent.dblClick(entry('Bids'));
  await expect.element(entry('Sales')).not.toHaveClass('x-btn-pressed');
  await userEvent.click(entry('Bids'));
  await expect.element(entry('Bids')).toHaveClass('x-btn-pressed');
  // The double click built BIDS once, as its second click is ignored. The single click after it
  // built BIDS again, although it was on show, and destroyed the earlier one.
  expect(built.map(({ itemId, isDestroyed }) => [itemId, isDestroyed])).toEqual([
    ['SALES', true],
    ['BIDS', true],
    ['BIDS', false],
  ]);
  expect(childOf(layout).widgetInPanel?.mv).toBe(built[2]);
  expect(layout.getActiveChild()).toBe(built[2]);
  expect(appMVRegistry.getWidget('BIDS')).toBe(built[2]);
});

test('the index of an only child is closed, and can be opened at either side', async () => {
  const { layout, built } = open({ indexPosition: 'right' }, children.slice(0, 1));
  const refresh = vi.fn();
  // Stands in for the header of a child with a grid, so that the refresh after the index opens can
  // be counted.
  const mvh = { getGridCmp: () => ({ getView: () => ({ refresh }) }) };
  Object.assign(built[0] ?? {}, { mvh });
  const [index] = layout.items as [Panel];
  expect([index.id, index.collapsed]).toEqual([`${layout.id}_east`, true]);
  await userEvent.click(entry('Expand'));
  await expect.element(entry('Sales')).toBeVisible();
  expect(refresh).toHaveBeenCalledOnce();
  const left = (panel?: Panel) => panel?.element.getBoundingClientRect().left ?? 0;
  expect(left(index)).toBeGreaterThan(left(childOf(layout)));
});

/**
 * The classes matter here: the positive and the negative button turn up in the merged bars below,
 * while the plain one is in none of them.
 */
const ofChild = [
  { text: 'Sell', cls: 'portal_pos_btn' },
  { text: 'Keep', cls: 'portal_neg_btn' },
  { text: 'Other', cls: 'plain' },
];

test.each([
  [
    'its own buttons around those of the child',
    { mergeWidgetActions: true, loadDefaultActions: true },
    'Ok Sell Keep Cancel',
  ],
  ['the buttons of the child', { mergeWidgetActions: true }, 'Sell Keep'],
  ['its own buttons', { loadDefaultActions: true }, 'Ok Cancel'],
  ['nothing, and is hidden', {}, ''],
  [
    'buttons of business code after those of the child',
    { mergeWidgetActions: true, loadDefaultNegativeButtons: () => [{ text: 'Back' }] },
    'Sell Keep Back',
  ],
])('the bar has %s', (_, settings, expected) => {
  const { layout } = open(settings);
  // Reports the buttons as a child would, through the panel around it. The layout then decides
  // whether to use them.
  childOf(layout).showBottomBarButtons(ofChild);
  // An empty text stands for a bar without buttons, which must also be hidden.
  expect([bar(layout).join(' '), layout.bottomBar?.hidden]).toEqual([expected, !expected]);
});

test('the next child does not inherit the buttons of the last one', async () => {
  const { layout } = open({ mergeWidgetActions: true });
  childOf(layout).showBottomBarButtons(ofChild);
  await userEvent.click(entry('Bids'));
  expect(bar(layout)).toEqual([]);
});

test('a child that has its view already hands over its tools and buttons, too', async () => {
  const { layout, getWidget } = open({ mergeWidgetActions: true });
  // Imitates a child whose header exists as soon as it is built. Its own bottom bar must be
  // hidden, since its buttons move to the bar of the layout.
  const mv = Object.assign(new PlainWidget(), {
    mvh: undefined as unknown,
    // The panel calls this once the child has been added, so the buttons arrive after the bar was
    // emptied for the change of child.
    updateOwner: () => childOf(layout).showBottomBarButtons(ofChild),
  });
  const bottomBar = new Panel();
  mv.mvh = Object.assign(new Panel({ bbar: bottomBar }), {
    getSelectedPanel: () => new Panel(),
    getSystemViewTitle: () => 'Bids',
  });
  getWidget.mockReturnValue({ mv: mv as unknown as WidgetPanel });
  await userEvent.click(entry('Bids'));
  expect([bar(layout), bottomBar.hidden]).toEqual([['Sell', 'Keep'], true]);
});

test.each([
  [{}, 370],
  [{ loadDefaultActions: true }, 340],
  [{ mergeWidgetActions: true }, 340],
  [{ mergeWidgetActions: true, loadDefaultActions: true }, 340],
])('with %o a child in 400 pixels gets %i', (settings, height) => {
  // The frame takes 30 of the 400, which leaves 370. A bar takes 30 more, which leaves 340. With
  // merging, a child that has no header yet counts as having a bar, so the third case gives 340
  // even without default buttons.
  const { layout, owner } = open(settings);
  vi.spyOn(owner, 'getHeight').mockReturnValue(400);
  expect(layout.loadWidget('BIDS').mv).toMatchObject({ heights: [height] });
});

test('a new height reaches the child, less what the bar takes', () => {
  const { layout, built } = open({ loadDefaultActions: true });
  const bottom = layout.bottomBar?.getHeight() ?? 0;
  layout.updateHeight(500);
  expect(bottom).toBe(30);
  // Of 500 pixels, 30 go to the bar and 30 to the frame, so the child gets 440.
  expect(built[0]?.heights.at(-1)).toBe(500 - bottom - 30);
});

// Leaving the setting out is not the same as false: the tools stay out of the frame only for
// false.
test.each([
  [undefined, { PDF_IND: true }],
  [true, { PDF_IND: true }],
  [false, {}],
])('with merging %s the frame shows the tools %o', (mergeWidgetActions, expected) => {
  const { layout, owner, built } = open({ mergeWidgetActions });
  const handleToolAction = vi.fn();
  Object.assign(built[0] ?? {}, { handleToolAction });
  // The method is put on the panel at run time by the passing of calls, so it is read by name.
  Reflect.get(childOf(layout), 'showToolIcon')({ PDF_IND: true });
  expect(owner.showToolIcon).toHaveBeenLastCalledWith(expected);
  // Goes the other way, from the layout through the panel down to the child.
  Reflect.get(layout, 'handleToolAction')('PDF');
  expect(handleToolAction).toHaveBeenCalledExactlyOnceWith('PDF');
});

test('the window around an index has a menu of tools, and closes with all in it', async () => {
  const { owner, layout, built } = open();
  const updateOwner = vi.fn();
  // The child was built before the window existed, so it has to report once more to the new owner.
  Object.assign(built[0] ?? {}, { updateOwner });
  const mv = Object.assign(owner as unknown as WidgetPanel, { titleText: 'All', mwc: layout });
  // The empty windowHeight leaves the choice to height, hence the 400 below.
  showIndexedWindow({ mv, windowHeight: '', height: 400 });
  const window = mv.owner as Panel & { showToolIcon(flags: object): void };
  expect([window.width, window.height, mv.isParentPortlet]).toEqual([705, 400, true]);
  expect(updateOwner).toHaveBeenCalledOnce();
  const custom = [{ MENU_ID: 'SORT', MENU_DESC: 'Sort' }];
  window.showToolIcon({
    TOOLS_IND: true,
    PREFS_IND: true,
    CUSTOM_TOOLS_IND: true,
    CUSTOM_TOOLS: custom,
  });
  // The flags for tools, preferences and custom tools add no visible icon of their own beside
  // these two.
  const shown = Object.values(window.toolMap).filter((tool) => tool.isVisible());
  expect(shown.map(({ id }) => id)).toEqual(['pin', 'close']);
  await userEvent.click(page.getByRole('button', { name: 'Close' }));
  expect([window.isDestroyed, mv.isDestroyed]).toEqual([true, true]);
});
