/*
 * Opens workspaces from small layout definitions in a real browser page and checks what the user
 * sees: frames of widgets, the dock, notices, titles and heights. Each test calls open, which
 * fills the shared metadata holders and mounts a container in the page. The helpers then read the
 * frames from the document and the closed widgets from the dock model. Since the holders and the
 * page outlive a test, the steps after each one clear the menu and destroy the mounted container.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { type MenuNode, menu } from '#metadata/holders/menu';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type {
  ColumnsKind,
  LayoutDefinition,
  WorkspaceKind,
} from '#metadata/holders/workspaces/definitions';
import { preferences } from '#metadata/preferences/preferences';
import { VCDM } from '#workspace/dock/dockModel';
import { getContainerResizeHeight } from '#workspace/utilities/screenSizes';
import { Container } from '../toolkit/base/container';
import '../widgets/containers/widgetContainers';
import { leaveLayout, selectLayout } from './layoutSwitching';
import type { LayoutPanel } from './layouts';
import type { TabLayouts } from './tabLayouts';
import { WorkspaceContainer } from './workspaceContainer';
import './menu/menuLayouts';

/**
 * Set by open and destroyed after each test, so a test that opens two workspaces must destroy the
 * first one itself.
 */
let tab: Container;

beforeEach(async () => {
  await page.viewport(1000, 600);
  vi.useFakeTimers();
  // The proxy answers to every name, so a widget with any identifier finds an application, whose
  // content is just that name.
  vq.view = {
    ...vq.view,
    appRegisterMap: new Proxy({}, { get: (_, name) => () => ({ mv: { html: String(name) } }) }),
  };
});

afterEach(() => {
  menu.initalize({ MENU_METADTA: [] });
  tab.destroy();
  vi.useRealTimers();
  // A child left in the body means that destroying the container didn't clear away everything the
  // test had opened.
  expect(document.body.childElementCount).toBe(0);
});

/** Describes a layout. A widget with a lower-case name has been closed. */
const layout = (id: string, widgets: string, kind: ColumnsKind = 'STACK'): LayoutDefinition => ({
  LAYOUT_ID: id,
  LAYOUT_DISPLAY_NM: id,
  LAYOUT_LAYOUT: kind,
  LD_CHANNEL_ID: 'A',
  CHILD_WIDGETS: [...widgets].map((name) => ({
    WIDGET_ID: name.toUpperCase(),
    WGT_TITLE: name.toUpperCase(),
    WI_CHANNEL_ID: 'A',
    CLOSED_IND: name === name.toUpperCase() ? 'N' : 'Y',
  })),
});

/**
 * The metadata and the current identifiers are set before the container is made, because it reads
 * them while it initializes. With other orders it would find no definition for DESK.
 */
function open(kind: WorkspaceKind, layouts: LayoutDefinition[]): WorkspaceContainer {
  const workspace = { WORKSPACE_ID: 'DESK', WORKSPACE_LAYOUT: kind, WD_CHANNEL_ID: 'A' };
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [{ ...workspace, CHILD_LAYOUTS: layouts }],
  });
  workspaceMetadata.setCurrentWorkspaceId('DESK');
  tab = new Container({ itemId: 'DESK', layout: 'fit', height: 600, renderTo: document.body });
  workspaceMetadata.setCurrentWorkspace(tab);
  const container = new WorkspaceContainer({ elem: tab, WORKSPACE_ID: 'DESK' });
  tab.add(container.getItem(0) as never);
  tab.doLayout();
  return container;
}

/**
 * Gives the visible frames as one string, in document order, so "AB" means that A stands before B
 * in the page. Frames in a hidden tab are left out.
 */
const frames = () =>
  [...document.querySelectorAll<HTMLElement>('.x-portlet')]
    .filter((frame) => frame.checkVisibility())
    .map(({ dataset }) => dataset.itemId?.replace('_PORTLET', ''))
    .join('');
/**
 * Counts hidden frames too, which shows whether a layout that was left still holds its widgets.
 */
const allFrames = () => document.querySelectorAll('.x-portlet').length;
const docked = () => VCDM.getAppDockItems().map((item) => ('id' in item ? item.id : 'home'));

test('a layout that the user returns to at once has its widgets, and the other one has none', () => {
  open('TAB', [layout('TODAY', 'ABc', 'TWO-COLUMN'), layout('WEEK', 'DEfg', 'THREE-COLUMN')]);
  const [tabs] = tab.find('xtype', 'tabs') as TabLayouts[];
  expect([frames(), docked()]).toEqual(['AB', ['C']]);
  expect(workspaceMetadata.getCurrentLayoutId()).toBe('TODAY');

  tabs?.setActiveTab(1);
  // In three columns the document order differs from that of the definition: D comes first there,
  // but E comes first in the page.
  expect([frames(), docked()]).toEqual(['ED', ['F', 'G']]);
  expect(workspaceMetadata.getCurrentLayoutId()).toBe('WEEK');
  expect(workspaceMetadata.getWorkspaceChangeAcceptable()).toBe(false);
  // The user goes back 200 ms after leaving. The next 1000 ms let the pending timers run, after
  // which just the two frames of TODAY may exist, visible or not.
  vi.advanceTimersByTime(200);
  tabs?.setActiveTab(0);
  vi.advanceTimersByTime(1000);
  expect([frames(), allFrames(), docked()]).toEqual(['AB', 2, ['C']]);
  expect(workspaceMetadata.getWorkspaceChangeAcceptable()).toBe(true);
});

test('a stack shows all its layouts, and the dock has what is closed in any of them', () => {
  const workspace = open('STACK', [layout('MARKET', 'Ab'), layout('OWN', 'Cd')]);
  expect([frames(), docked()]).toEqual(['AC', ['B', 'D']]);
  expect(workspaceMetadata.getCurrentLayoutId()).toBe('MARKET');
  expect(workspace.getWidgetContainer()).toMatchObject({ itemId: 'MARKET' });
  // This changes the metadata alone. B appears only once the widgets are rendered again, and C
  // from the second layout must stay.
  workspaceMetadata.updateWidgetDef('MARKET', 'B', { CLOSED_IND: 'N' });
  workspace.renderWidgets();
  expect(frames()).toBe('ABC');
});

// With tabs, only the open layout counts, so a closed widget in the first one is enough for a
// notice. A stack gives a single notice if both layouts are empty, and none as soon as one of them
// has an open widget.
it.each<[WorkspaceKind, string[], number]>([
  ['TAB', ['a', 'B'], 1],
  ['STACK', ['a', 'b'], 1],
  ['STACK', ['a', 'B'], 0],
])('a workspace %s with the widgets %j says %i times that none is open', (kind, widgets, count) => {
  open(
    kind,
    widgets.map((names) => layout(names, names)),
  );
  // The text of the notice is generated by the style sheet, so it has to be read from the computed
  // style of the pseudo-element and not from the text of the panel.
  const notices = [...document.querySelectorAll('[data-empty-text]')].filter(
    (panel) =>
      panel.checkVisibility() && getComputedStyle(panel, '::before').content.includes('No widget'),
  );
  expect(notices).toHaveLength(count);
});

test('widgets that cannot be removed do not keep the user in the workspace', () => {
  open('TAB', [layout('TODAY', 'A')]);
  const [panel] = tab.find('itemId', 'TODAY_LAYOUT_CONTAINER') as LayoutPanel[];
  if (!panel) throw new Error('The layout has no panel.');
  // Replaces the method on this one panel, so that leaving the layout runs into an error. The
  // workspace must still accept a change afterwards, and selecting the layout must still show A.
  panel.removeWidgets = () => {
    throw new Error('broken');
  };
  leaveLayout(panel);
  vi.advanceTimersByTime(500);
  expect(workspaceMetadata.getWorkspaceChangeAcceptable()).toBe(true);
  selectLayout(panel);
  expect(frames()).toBe('A');
});

it.each(['TAB', 'STACK', 'L-MENU'] as const)(
  'the only widget of a workspace of the kind %s fills it, without a scroll bar',
  async (kind) => {
    // The resizing below is awaited by polling in real time, so the fake timers set up before each
    // test give way here.
    vi.useRealTimers();
    preferences.setWorkspaceHeaderHeight(0);
    preferences.setWorkspaceFooterHeight(0);
    open(kind, [layout('TODAY', 'A')]);
    const [panel] = tab.find('itemId', 'TODAY_LAYOUT_CONTAINER');
    const body = panel?.contentElement as HTMLElement;
    const frame = document.querySelector<HTMLElement>('.x-portlet');
    // Equal scroll and client heights mean that nothing overflows. The second condition allows
    // less than 20 pixels between the frame and the height of the body.
    const isFilled = () =>
      body.scrollHeight === body.clientHeight &&
      body.clientHeight - (frame?.offsetHeight ?? 0) < 20;
    expect(body.clientHeight).toBeGreaterThan(500);
    expect(isFilled()).toBe(true);
    // The window may be resized.
    for (const height of [300, 700]) {
      tab.setHeight(height);
      // The body may lose up to 60 pixels of the new height. At 700 it must therefore exceed 640,
      // which a body still sized for 300 would not.
      await expect.poll(() => body.clientHeight > height - 60 && isFilled()).toBe(true);
    }
  },
);

test('the menu bar takes room only from a workspace with a menu', () => {
  open('TAB', [layout('TODAY', 'A')]);
  const without = getContainerResizeHeight();
  // Both workspaces use the identifier DESK, and the next call of open overwrites the variable, so
  // the first container has to go now.
  tab.destroy();
  const desk: MenuNode = { item_id: 'DESK', child_nodes: [{ item_id: 'LOOK', label_ind: 'Y' }] };
  menu.initalize({ MENU_METADTA: [desk] });
  open('TAB', [layout('TODAY', 'A')]);
  // The height left for the layouts shrinks by the height of the bar, here 30 pixels.
  expect(without - getContainerResizeHeight()).toBe(30);
});

test('the title of a layout is a text, and an empty one counts', () => {
  // The empty title of WEEK must win over its display name. YEAR has no entry in the bundle, so
  // its display name is used. Tags must not show up in the text, and entities must be decoded.
  VRB.addBundle('titles', { WEEK: '', TODAY: '<b>Today</b>', PLANS: 'Plans &amp; bids' });
  const titled = (id: string) => ({ ...layout(id, 'A'), LD_BUNDLE_KEY: 'titles' });
  const named = { ...titled('YEAR'), LAYOUT_DISPLAY_NM: 'Year &amp; day' };
  open('TAB', [...['TODAY', 'WEEK', 'PLANS'].map(titled), named]);
  const titles = [...document.querySelectorAll('[role=tab]')].map((one) => one.textContent);
  expect(titles).toEqual(['Today', '', 'Plans & bids', 'Year & day']);
});
