/*
 * Clicks through the tools in the title bar of a frame: which of them the flags show, what they
 * call, and how a frame closes. Frames start with the tools of getTools, and showToolIcon then
 * shows or hides these and swaps the custom ones. Most handlers look for their method on the
 * frame's first child, so a test passes its spies to createFrame. The preference for tools in a
 * row is global and read on each call of showToolIcon, so a test can switch it halfway.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import '../../catalogue/catalogueIcon';
import '../../toolkit/menu/menuItem';
import { Menu } from '../../toolkit/menu/menu';
import { Panel } from '../../toolkit/panel/panel';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import type { ToolTarget } from '../widget';
import { getTools, showToolIcon, type ToolFlags } from './frameTools';
import './widgetUtil';

const frames: Panel[] = [];

/**
 * Makes a frame that isn't drawn yet, so that a test can set flags before or after rendering. The
 * given methods end up on the child, where the handlers look for them.
 */
function createFrame(widget: ToolTarget = {}): Panel {
  const frame = new Panel({
    title: 'Orders',
    collapsible: true,
    tools: getTools(),
    items: { html: 'Three orders', ...widget },
  });
  frames.push(frame);
  return frame;
}

/**
 * Returns the ids of the visible tools in document order, so a comparison checks their order as
 * well.
 */
const shownIn = (frame: Panel) =>
  [...frame.element.querySelectorAll<HTMLElement>('header:first-of-type [data-tool]')]
    .filter((tool) => tool.checkVisibility())
    .map((tool) => tool.dataset.tool)
    .join(' ');

/**
 * Without "exact", a name would also match as part of a longer one, whatever its case.
 */
const press = (name: string) => userEvent.click(page.getByRole('button', { name, exact: true }));

afterEach(() => {
  // The splice empties the shared list while the loop runs over the removed frames. Some have been
  // closed by their test already and are destroyed a second time here.
  for (const frame of frames.splice(0)) frame.destroy();
  systemPreferences.setToolsAsLinearFlag('N');
});

/**
 * Has no flags for PDF, CSV, refresh, print or the widget switch, so those tools are missing from
 * the expected rows.
 */
const everything: ToolFlags = {
  TOOLS_IND: true,
  HELP_IND: true,
  EXCEL_IND: true,
  FILTER_IND: true,
  PREFS_IND: true,
  CHART_TOOL_IND: true,
  MAXIMIZE_IND: true,
  COLLAPSE_IND: true,
};

// Only "Y" puts the tools in a row. "true" therefore means menus, where the print flag shows
// nothing and "pin" appears. An empty record counts as no custom tools, and a collapsed frame
// shows "toggle" even without COLLAPSE_IND.
test.each<[string, ToolFlags, string]>([
  ['N', {}, 'close'],
  ['N', everything, 'toggle maximize switchChart switchView pref pin close'],
  ['Y', everything, 'toggle maximize help excel clearFilter close'],
  ['true', { TOOLS_IND: true, PRINT_IND: true }, 'pin close'],
  ['N', { CUSTOM_TOOLS_IND: true, CUSTOM_TOOLS: {} }, 'close'],
  ['N', { INIT_COLLAPSED: true }, 'toggle close'],
])(
  'with tools in a row "%s", %j shows %s, whether the frame is drawn or not',
  (row, flags, tools) => {
    systemPreferences.setToolsAsLinearFlag(row);
    // One frame gets its flags before it is drawn. The other gets them afterwards, with other
    // tools on show that the new flags must hide again.
    const [early, late] = [createFrame(), createFrame()];
    showToolIcon(early, flags);
    for (const frame of [early, late]) frame.render(document.body);
    showToolIcon(late, everything);
    late.expand();
    showToolIcon(late, flags);
    expect(shownIn(early)).toBe(tools);
    if (!flags.INIT_COLLAPSED) expect(shownIn(late)).toBe(tools);
  },
);

test('a tool runs what the widget has for it, and opens the menu that it gets', async () => {
  const menu = new Menu({ items: [{ text: 'Export all' }] });
  const handleToolAction = vi.fn();
  const frame = createFrame({ handleToolAction, getToolsMenuItems: () => menu });
  frame.render(document.body);
  showToolIcon(frame, everything);
  await press('More');
  await expect.element(page.getByRole('menuitem', { name: 'Export all' })).toBeVisible();
  menu.destroy();
  // The widget has no method for this tool.
  await press('Chart type');

  systemPreferences.setToolsAsLinearFlag('Y');
  showToolIcon(frame, { FILTER_IND: true });
  await press('Clear filter');
  // A single call also proves that the chart tool didn't fall back to this method.
  expect(handleToolAction.mock.calls).toEqual([['FILTER']]);
});

/**
 * A tree with three leaves at two depths: APPROVE, HOLD and DROP. In a row each leaf becomes a
 * tool, while in menu mode the root alone stands for all of them.
 */
const approval = {
  MENU_ID: 'APPROVAL',
  DISPLAY_NAME: 'LBL_APPROVAL',
  TOOL_TYPE: 'ROOT',
  child_nodes: [
    { MENU_ID: 'APPROVE', DISPLAY_NAME: '<i>Approve</i>', child_nodes: '' as const },
    { MENU_ID: 'MORE', child_nodes: [{ MENU_ID: 'HOLD' }, { MENU_ID: 'DROP' }] },
  ],
};
const sign = { MENU_ID: 'SIGN', child_nodes: [] };

test('the own tools of a view stand before the close tool, and go with the view', async () => {
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_APPROVAL: 'Approval' });
  const getCustomToolsMenuItems = vi.fn();
  const handleCustomToolAction = vi.fn();
  const frame = createFrame({ getCustomToolsMenuItems, handleCustomToolAction });
  frame.render(document.body);
  const flags = { CUSTOM_TOOLS_IND: true, CUSTOM_TOOLS: [approval, sign] };
  showToolIcon(frame, flags);
  expect(shownIn(frame)).toBe('APPROVAL__CUSTOM SIGN__CUSTOM close');
  // An item with children asks the widget for a menu. SIGN has an empty list, so its tool runs the
  // action at once.
  await press('Approval');
  expect(getCustomToolsMenuItems.mock.calls).toEqual([['APPROVAL']]);
  await press('SIGN');
  expect(handleCustomToolAction.mock.calls).toEqual([['SIGN']]);

  systemPreferences.setToolsAsLinearFlag('Y');
  showToolIcon(frame, flags);
  // SIGN occurs in both modes but stands here once, because the old custom tools are removed
  // before new ones are added.
  expect(shownIn(frame)).toBe('APPROVE__CUSTOM HOLD__CUSTOM DROP__CUSTOM SIGN__CUSTOM close');
  // The key has no text in the bundle, so it serves as the name itself, with its markup shown as
  // plain characters.
  await press('<i>Approve</i>');
  expect(handleCustomToolAction.mock.lastCall).toEqual([
    'APPROVE',
    frame.tool('APPROVE__CUSTOM')?.element,
  ]);

  // Custom tools are inserted before the closing tool, so showToolIcon makes a new one if it is
  // gone.
  frame.removeTool('close');
  showToolIcon(frame, {});
  expect(shownIn(frame)).toBe('close');
});

test('what the user has opened stays open when the view is drawn again', async () => {
  const frame = createFrame();
  frame.render(document.body);
  showToolIcon(frame, { INIT_COLLAPSED: true });
  expect(frame.collapsed).toBe(true);
  await press('Expand');
  // The frame is remembered as collapsed once, so the same flag has no effect the second time.
  showToolIcon(frame, { INIT_COLLAPSED: true });
  expect(frame.collapsed).toBe(false);
});

test('a window keeps its own way to close beside the tools of a view', async () => {
  const handler = vi.fn();
  const frame = createFrame();
  // Takes the place of the closing tool from getTools, as the single "close" below shows.
  frame.addTool({ id: 'close', qtip: 'Close', handler });
  frame.render(document.body);
  showToolIcon(frame, { CUSTOM_TOOLS_IND: true, CUSTOM_TOOLS: [sign] });
  expect(shownIn(frame)).toBe('SIGN__CUSTOM close');
  await press('Close');
  expect(handler).toHaveBeenCalledOnce();
});

test('a frame closes in its own way, and any other just ends', async () => {
  const handleClose = vi.fn();
  const frame = createFrame();
  Object.assign(frame, { handleClose });
  frame.render(document.body);
  await press('Close');
  // The handler passes event, element, frame and tool, so index 2 is the frame. The spy doesn't
  // destroy it, which leaves it open for the second click.
  expect(handleClose.mock.calls[0]?.[2]).toBe(frame);
  Object.assign(frame, { handleClose: undefined });
  await press('Close');
  expect(frame.isDestroyed).toBe(true);
});

test('where a screen has a catalogue of its own, closed widgets stand there once, and come back', async () => {
  const catalogue = new Panel({ id: 'WIDGET_CATALOGUE', renderTo: document.body });
  // Closing looks the catalogue up by its id, so it must not outlive this test.
  frames.push(catalogue);
  const addWidget = vi.fn();
  const container = { addWidget, find: () => ['frame'] };
  workspaceMetadata.setCurrentWorkspace({ getWidgetContainer: () => container } as object);
  // In the first round the icon is added, and clicking it hides it. In the second round the hidden
  // icon is found by its itemId and shown again, so the list still has one entry.
  for (let round = 1; round <= 2; round += 1) {
    const frame = createFrame();
    frame.itemId = 'ORDERS_PORTLET';
    frame.render(document.body);
    await press('Close');
    expect(frame.isDestroyed).toBe(true);
    expect(catalogue.items.map(({ itemId }) => itemId)).toEqual(['ORDERS_ICON']);
    await press('Orders');
    expect(addWidget).toHaveBeenCalledTimes(round);
  }
});

test('a script reads the tools of its frame, and makes some with texts of its own', () => {
  const { getCustomToolsLinear, getToolsMap } = vq.widgetUtil;
  const frame = createFrame();
  // Before rendering, the tools are a list of settings. Afterwards they are a record of the drawn
  // tools by id.
  expect(getToolsMap.call(frame)).toEqual(
    getTools().map(({ id }) => expect.objectContaining({ id })),
  );
  frame.render(document.body);
  expect(getToolsMap.call(frame)).toHaveProperty('close', frame.tool('close'));
  frame.removeTool('close');
  expect(frame.tools).not.toHaveProperty('close');

  const tools: ToolSettings[] = [];
  getCustomToolsLinear(approval, tools, { vuserBundle: { '<i>Approve</i>': 'Yes &amp; sign' } });
  getCustomToolsLinear({ MENU_ID: 'SIGN', DISPLAY_NAME: 'LBL_APPROVAL' }, tools, {
    vuserBundle: {},
  });
  // Entities in the frame's own texts are decoded. HOLD and DROP have no display name and show
  // their id. A key that the frame's bundle lacks stays as it is, without a look into the
  // framework's texts.
  expect(tools.map(({ qtip }) => qtip)).toEqual(['Yes & sign', 'HOLD', 'DROP', 'LBL_APPROVAL']);
});
