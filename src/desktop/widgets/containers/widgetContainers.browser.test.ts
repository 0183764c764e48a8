/*
 * Draws the one, two and three column containers in a real page and checks where widgets stand,
 * how they close and return, and how heights follow. The function draw fills the shared
 * workspaceMetadata with one layout, and show builds a container from whatever is there. Calling
 * show alone therefore redraws a layout as the user left it. The helpers read the variable
 * container, and afterEach destroys what it holds.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CommManager } from '#core/bus/commManager';
import { vq } from '#core/root';
import { dragItem } from '#kit/document/gestures/dragFixture';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { VCDM } from '#workspace/dock/dockModel';
import { reopenWidget } from '../../docks/reopenWidget';
import { type Component, create } from '../../toolkit/base/component';
import { widgetFactory } from '../building/widgetFactory';
import type { Portlet } from '../frame/portlet';
import type { WidgetPanel } from '../widget';
import type { WidgetContainerSettings } from '../widgetContainer';
import type { WidgetColumns } from './widgetColumns';
import './widgetContainers';
import '../../workspaces/prepareLayout';

/**
 * A global that the side-effect import of prepareLayout puts in place. This line gives it only a
 * type.
 */
declare const prepareLayout: (data: object) => Component | undefined;

/**
 * The container that columns and header look into. A test that builds one by other means has to
 * assign it here, or the helpers and the cleanup work on the wrong one.
 */
let container: WidgetColumns;

/** Draws a layout of the current workspace. Each widget has one letter as its id. */
function draw(
  kind: 'stack' | 'twocolumn' | 'threecolumn',
  widgets: (Partial<WidgetEntry> & { WIDGET_ID: string })[],
  settings: Partial<WidgetContainerSettings> = {},
): WidgetColumns {
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [
      {
        WORKSPACE_ID: 'DESK_WS',
        WD_CHANNEL_ID: 'A',
        CHILD_LAYOUTS: [{ LAYOUT_ID: 'TODAY', CHILD_WIDGETS: widgets }],
      },
    ],
  });
  return show(kind, settings);
}

/** Opens the layout with the present state of its metadata. */
function show(kind: string, settings: Partial<WidgetContainerSettings> = {}): WidgetColumns {
  // The settings are spread last, so a test can override the rest. With renderTo undefined the
  // container is built but not drawn.
  container = create({
    xtype: `quorvel-${kind}`,
    itemId: 'TODAY',
    childWidgets: workspaceMetadata.getUpdatedLayoutDef('TODAY')?.CHILD_WIDGETS,
    renderTo: document.body,
    ...settings,
  } as WidgetContainerSettings) as WidgetColumns;
  return container;
}

/**
 * These entries have no BLOCK_POSITION, so the container itself chooses the columns.
 */
const named = (...names: string[]) =>
  names.map((WIDGET_ID) => ({ WIDGET_ID, WGT_TITLE: `Title of ${WIDGET_ID}` }));

/** Returns the widgets of each column, from the top. */
const columns = () =>
  [...container.element.querySelectorAll('.vq-portal-column')].map((column) =>
    [...column.querySelectorAll('.x-portlet')]
      .map((frame) => (frame as HTMLElement).dataset.itemId?.replace('_PORTLET', ''))
      .join(''),
  );

const header = (widgetId: string): Element =>
  container.element.querySelector(`.vq-portlet-${widgetId} > header`) as Element;

beforeEach(async () => {
  await page.viewport(1000, 900);
  preferences.setAppDrag(true);
  systemPreferences.setDefaultWidgetMinHeight(100);
  systemPreferences.setDefaultWidgetMaxHeight(500);
  // Any name in the register yields a function that makes a plain widget with its name as content,
  // so no real widget class is needed. X yields one that throws. The constant fail is declared
  // further down, which works because the getter first runs when a test draws.
  vq.view = {
    ...vq.view,
    appRegisterMap: new Proxy(
      {},
      {
        get: (_, name) => (name === 'X' ? fail : () => ({ mv: { items: { html: String(name) } } })),
      },
    ),
  };
});

/**
 * Reads the metadata and not the page, so it tells what the next drawing will start from.
 */
const entryOf = (widgetId: string) =>
  workspaceMetadata
    .getWidgetsByWorkspaceId('DESK_WS')
    .find(({ WIDGET_ID }) => WIDGET_ID === widgetId);

const fail = () => {
  throw new Error('no such widget');
};

// The dock, timers and spies are shared by the tests, so what one leaves would reach the next.
// Some tests have destroyed the container already, so destroy has to bear a second call.
afterEach(() => {
  container.destroy();
  VCDM.emptyAppDock();
  vi.useRealTimers();
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

it.each([
  ['stack', ['ABC']],
  ['twocolumn', ['AC', 'B']],
  ['threecolumn', ['C', 'B', 'A']],
] as const)(
  '%s spreads widgets without a position, and goes on without a faulty one',
  (kind, expected) => {
    // X takes no turn when the columns are dealt out: with two columns A goes left, B right and C
    // left again. If X counted, the result would be AB and C. Three columns fill from the right,
    // and the closed D is left out.
    draw(kind, [...named('A', 'X', 'B', 'C'), { WIDGET_ID: 'D', CLOSED_IND: 'Y' }]);
    expect(columns()).toEqual(expected);
  },
);

test('a workspace waits for no widget of a layout that the user has left', () => {
  const isReady = vi.fn();
  widgetFactory.on('workspaceready', isReady);
  // Without renderTo the widgets are not drawn, so the workspace still waits for A and B.
  draw('stack', named('A', 'B'), { renderTo: undefined });
  expect(isReady).not.toHaveBeenCalled();
  container.removeChildren();
  expect(isReady).toHaveBeenCalledOnce();
  // The factory outlives the test, and restoring mocks doesn't remove a listener.
  widgetFactory.purgeListeners('workspaceready');
});

test('where the user has dragged a widget, it stands the next time', async () => {
  draw('twocolumn', [
    { WIDGET_ID: 'A', BLOCK_POSITION: 'LEFT', POSITION: '9' },
    { WIDGET_ID: 'B', BLOCK_POSITION: 'LEFT', POSITION: '1' },
    { WIDGET_ID: 'C', BLOCK_POSITION: 'RIGHT' },
  ]);
  // A stands above B as in the list, although its POSITION is the higher one.
  expect(columns()).toEqual(['AB', 'C']);
  const refit = vi.fn();
  const [content] = (container.find('itemId', 'C')[0] as WidgetPanel).items;
  content?.on('validdrop', refit);
  await dragItem(header('C'), header('A'));
  expect(columns()).toEqual(['CAB', '']);
  // The event may come later than the new order of the frames, so it is polled for.
  await expect.poll(() => refit).toHaveBeenCalledOnce();
  container.destroy();
  // Calling draw here would overwrite the metadata, and with it the position that the drag has
  // stored.
  show('twocolumn');
  expect(columns()).toEqual(['CAB', '']);
  // POSITION counts from 0 within the column: C has 0 and A has 1, which replaces the text 9.
  expect(entryOf('A')).toMatchObject({ BLOCK_POSITION: 'LEFT', POSITION: 1 });
});

test('a closed widget goes into the dock, and comes back from there', async () => {
  draw('threecolumn', named('A', 'B', 'C'));
  // Three columns fill from the right, so the first Close button on the page belongs to C.
  await page.getByRole('button', { name: 'Close' }).first().click();
  expect(columns()).toEqual(['', 'B', 'A']);
  expect(entryOf('C')?.CLOSED_IND).toBe('Y');
  const docked = { id: 'C', label: 'Title of C', LAYOUT_ID: 'TODAY' };
  expect(VCDM.getAppDockItems()).toEqual([docked]);

  // Losing the right to a widget takes it off the page too, and puts it into the dock, where B is
  // found at the end.
  CommManager.raiseEvent('widgetnotentitled', { WIDGET_ID: 'B' });
  expect(columns()).toEqual(['', '', 'A']);
  vi.spyOn(workspaceMetadata, 'getCurrentWorkspace').mockReturnValue({
    getWidgetContainer: () => container,
  });
  reopenWidget(docked);
  // C comes back in the middle column, not in the left one where it was closed.
  expect(columns()).toEqual(['', 'C', 'A']);
  expect(entryOf('C')?.CLOSED_IND).toBe('N');
  // Of widgets that open again, only one from elsewhere gets a height.
  container.addWidget('NEW');
  const heights = ['C', 'NEW'].map((id) => container.find('itemId', id)[0]?.height);
  expect(heights).toEqual([undefined, 100]);
  expect(VCDM.getAppDockItems()).toMatchObject([{ id: 'B' }]);
});

test('the container is as high as its highest column, and follows a frame that collapses', () => {
  draw(
    'twocolumn',
    [
      { WIDGET_ID: 'A', BLOCK_POSITION: 'LEFT', WIDGET_PXL_HT: 300 },
      { WIDGET_ID: 'B', BLOCK_POSITION: 'LEFT', WIDGET_PXL_HT: 200 },
      { WIDGET_ID: 'C', BLOCK_POSITION: 'RIGHT', WIDGET_PXL_HT: 200 },
    ],
    { containerHeight: 400 },
  );
  // The left column decides: 300 + 200 for the widgets, and 42 for the frame and spacing of each,
  // make 584.
  expect(container.getHeight()).toBe(584);
  (container.find('itemId', 'A_PORTLET')[0] as Portlet).collapse();
  // Without the 300 of A at most 284 remain, so the containerHeight of 400 holds as the lower
  // limit.
  expect(container.getHeight()).toBe(400);
});

test('the only widget of a layout fills it without a scroll bar', () => {
  draw('twocolumn', named('A'), { containerHeight: 600 });
  const [widget] = container.find('itemId', 'A');
  // The frame and spacing take 42 of the 600.
  expect(widget?.getHeight()).toBe(558);
  expect(container.getHeight()).toBe(600);
});

test('an emptied container lets the user leave the workspace, also when it ends at once', () => {
  // The timers have to be faked before removeChildren starts the delay that is tested.
  vi.useFakeTimers();
  // Both functions read container when they are called, so destroy meets the one drawn in the same
  // turn.
  for (const end of [() => vi.advanceTimersByTime(200), () => container.destroy()]) {
    draw('stack', named('A', 'B'));
    workspaceMetadata.setWorkspaceChangeAcceptable(false);
    container.removeChildren();
    expect(columns()).toEqual(['']);
    // The columns are empty at once, but leaving stays barred until the delay is over or the
    // container ends.
    expect(workspaceMetadata.getWorkspaceChangeAcceptable()).toBe(false);
    end();
    expect(workspaceMetadata.getWorkspaceChangeAcceptable()).toBe(true);
    container.destroy();
  }
});

it.each([
  ['relative', 'relative', ['header', 'portal', 'footer']],
  ['absolute', 'relative', ['portal', 'footer']],
  ['relative', 'absolute', ['header', 'portal']],
  ['relative', 'fixed', ['portal']],
])('with a %s header and a %s footer it holds %j', (headerPosition, footerPosition, expected) => {
  vi.spyOn(applicationLayout, 'getHeaderPosition').mockReturnValue(headerPosition);
  vi.spyOn(applicationLayout, 'getFooterPosition').mockReturnValue(footerPosition);
  // Both parts are on offer in each case, so the position alone decides: the container takes in
  // those that are relative.
  vi.spyOn(applicationLayout, 'getHeaderComponent').mockReturnValue({ itemId: 'header' });
  vi.spyOn(applicationLayout, 'getFooterComponent').mockReturnValue({ itemId: 'footer' });
  draw('stack', named('A'));
  expect(container.items.map(({ itemId, xtype }) => itemId ?? xtype)).toEqual(expected);
  expect(columns()).toEqual(['A']);
});

it.each([
  ['stack', ['ABC']],
  ['twocolumn', ['AC', 'B']],
  ['threecolumn', ['C', 'B', 'A']],
] as const)('a script builds a %s again from its data', (kind, expected) => {
  const earlier = draw(kind, named('A', 'B', 'C'));
  const rebuilt = prepareLayout(earlier.getLayoutData()) as WidgetColumns;
  // The variable container still holds the earlier one here. Its columns are empty because the
  // rebuilt container has taken over the widgets.
  expect(columns().join('')).toBe('');
  rebuilt.render(document.body);
  container = rebuilt;
  expect(columns()).toEqual(expected);
  expect(rebuilt.element.textContent).not.toContain('No wdget');
  expect(rebuilt.element.querySelector('.x-portlet')?.checkVisibility()).toBe(true);
  // The earlier container must not take the widgets with it when it ends. The cleanup wouldn't
  // reach it, as container now holds the rebuilt one.
  earlier.destroy();
  expect(columns()).toEqual(expected);
});

test('a layout without widgets says so', () => {
  draw('threecolumn', []);
  expect(container.element.textContent).toContain('No wdget available at this time.');
  // A frame would bring its Close button, so no button means no frame.
  expect(container.element.querySelector('button')).toBeNull();
});
