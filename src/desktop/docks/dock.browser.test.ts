/*
 * Checks the docks in a real browser together with the shared model of closed widgets. Adding an
 * icon to that model makes it appear in a dock, and a click on it runs the way back into a
 * workspace, which a helper replaces by two containers that record each step. Other tests add
 * entries straight to a dock and measure positions, sizes and labels. As the model, the page and
 * some globals outlive a test, they are reset after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { VCDM } from '#workspace/dock/dockModel';
import { DockedIcons } from '../catalogue/dockedIcons';
import { Component } from '../toolkit/base/component';
import { Container } from '../toolkit/base/container';
import type { Dock } from './dock';
import { FisheyeMenu, FisheyeMenuWorkspace, Tabletop } from './fisheyeMenus';

/**
 * The host is named by its id, so the element has to be on the page before a dock is created.
 */
const sizes = { itemWidth: 40, catalogWidth: 900, curveHeight: 60, renderTo: 'dock' };
let dock: Dock | undefined;

beforeEach(async () => {
  // Positions and widths are compared in pixels, so the size of the page has to be fixed.
  await page.viewport(1200, 800);
  document.body.innerHTML = '<div id="dock"></div>';
});

afterEach(() => {
  dock?.destroy();
  // The model is shared by the whole module, so icons left in it would turn up in the dock of the
  // next test.
  VCDM.emptyAppDock();
  document.body.replaceChildren();
  document.dir = '';
  globalThis.QMM = undefined;
  vi.restoreAllMocks();
});

/**
 * Queried anew at each call, because the icons change as widgets are closed and opened.
 */
const icons = () => [...document.querySelectorAll<HTMLElement>('.item-show')];
const names = () => icons().map(({ ariaLabel }) => ariaLabel);
const button = (name: string) => page.getByRole('button', { name, exact: true });

/** Opens a workspace whose layout can build these widgets. */
function openWorkspace(...buildable: string[]) {
  // Collects the calls in the order in which they happen. The test gets this same array, so it
  // also sees the steps that come later.
  const steps: unknown[][] = [];
  class Widgets extends Container {
    addWidget(widgetId: string): void {
      steps.push(['addWidget', this.itemId, widgetId]);
      // The attempt is recorded in any case, but a child appears only for a buildable widget. A
      // missing child is how a failed build looks from outside.
      if (buildable.includes(widgetId))
        this.add({ xtype: 'component', itemId: `${widgetId}_PORTLET` });
    }
  }
  const [main, side] = ['MAIN', 'SIDE'].map((itemId) => new Widgets({ itemId })) as [
    Widgets,
    Widgets,
  ];
  const workspace = new Container({ items: [main, side] });
  // MAIN is the container that the workspace offers by itself. SIDE can only be reached through
  // the LAYOUT_ID of an item.
  vi.spyOn(workspaceMetadata, 'getCurrentWorkspace').mockImplementation(() => {
    steps.push(['getCurrentWorkspace']);
    return Object.assign(workspace, { getWidgetContainer: () => main }) as never;
  });
  vi.spyOn(workspaceMetadata, 'getCurrentLayoutId').mockReturnValue('MAIN');
  vi.spyOn(workspaceMetadata, 'updateWidgetDef').mockImplementation((...given) => {
    steps.push(['updateWidgetDef', ...given]);
  });
  globalThis.QMM = { markWidgetOpened: (widgetId) => steps.push(['markWidgetOpened', widgetId]) };
  // The array also serves as the scope of the listener.
  VCDM.on('appundocked', (widgetId) => steps.push(['appundocked', widgetId]), steps);
  return steps;
}

test('a closed widget stands in the dock once, and a click puts it back into its layout', async () => {
  dock = new FisheyeMenu(sizes);
  // The label is markup on purpose: it has to show up as plain text and not become an image.
  const orders = { id: 'ORDERS', label: '<img src=x onerror=alert(1)>' };
  VCDM.addIconToAppDockModel(orders);
  // The same id again must not give a second icon.
  VCDM.addIconToAppDockModel(orders);
  VCDM.addIconToAppDockModel({ id: 'BIDS', label: 'Bids', LAYOUT_ID: 'SIDE' });
  expect(names()).toEqual([orders.label, 'Bids']);
  expect(icons().map(({ textContent }) => textContent)).toEqual([orders.label, 'Bids']);

  const steps = openWorkspace('ORDERS', 'BIDS');
  await userEvent.click(button(orders.label));
  // The order matters here: the widget is marked and stored as open, and its leaving the dock is
  // announced, before the layout is asked to add it.
  expect(steps).toEqual([
    ['getCurrentWorkspace'],
    ['markWidgetOpened', 'ORDERS'],
    ['updateWidgetDef', 'MAIN', 'ORDERS', { CLOSED_IND: 'N' }],
    ['appundocked', 'ORDERS'],
    ['addWidget', 'MAIN', 'ORDERS'],
  ]);
  expect(names()).toEqual(['Bids']);
  // Emptied in place, because the stubs go on writing to this very array.
  steps.length = 0;
  button('Bids').element().focus();
  await userEvent.keyboard('{Enter}');
  // Enter works like a click, and the widget goes to the layout that its item names instead of the
  // current one.
  expect(steps.at(-1)).toEqual(['addWidget', 'SIDE', 'BIDS']);
  expect(names()).toEqual([]);
});

test.each([
  ['a dock', () => new FisheyeMenu(sizes)],
  ['a drawer', () => new DockedIcons({ renderTo: 'dock' })],
])('a double click in %s puts back one widget, not the next one, too', async (_, create) => {
  const host = create();
  for (const id of ['ORDERS', 'BIDS']) VCDM.addIconToAppDockModel({ id, label: id });
  openWorkspace('ORDERS', 'BIDS');
  // Once the first click has removed ORDERS, BIDS can move under the pointer. The second click
  // must not open it.
  await userEvent.dblClick(button('ORDERS'));
  // The home icon has no id of its own in the model, so the key is checked before it is read.
  const left = () => VCDM.getAppDockItems().map((item) => 'id' in item && item.id);
  expect(left()).toEqual(['BIDS']);
  await userEvent.click(button('BIDS'));
  expect(left()).toEqual([]);
  host.destroy();
});

test('without widgets on the page the closed ones wait in the dock', async () => {
  dock = new FisheyeMenu(sizes);
  const told = vi.fn();
  VCDM.populateAppDockModel([{ id: 'ORDERS', label: 'Orders' }]);
  vi.spyOn(workspaceMetadata, 'getCurrentWorkspace').mockReturnValue(null);
  // The function is given as its own scope, too, so that the listener can be taken off by it at
  // the end.
  VCDM.on('appclosed', told, told);
  await userEvent.click(button('Orders'));
  // With no workspace to go to, the icon stays and no event is sent.
  expect([names(), told.mock.calls]).toEqual([['Orders'], []]);
  VCDM.purgeListeners('appclosed', told);
});

test('a widget that cannot be built stays in the dock, and stays closed', async () => {
  dock = new FisheyeMenu(sizes);
  VCDM.addIconToAppDockModel({ id: 'ORDERS', label: 'Orders' });
  // No widget is named as buildable, so the layout records the call but adds nothing.
  const steps = openWorkspace();
  await userEvent.click(button('Orders'));
  // The entry was set to open before the attempt, so it has to be set back to Y for the widget to
  // count as closed.
  expect(steps.at(-1)).toEqual(['updateWidgetDef', 'MAIN', 'ORDERS', { CLOSED_IND: 'Y' }]);
  expect(names()).toEqual(['Orders']);
});

test('the home icon stands there once and leads to the landing page', async () => {
  dock = new FisheyeMenu({ ...sizes, showTitle: false });
  // The icon comes once with the whole list and once alone, yet only one may stand in the dock.
  VCDM.populateAppDockModel([{ isHomeIcon: 'Y' }]);
  VCDM.addIconToAppDockModel({ isHomeIcon: 'Y' });
  const activate = vi.fn();
  vi.spyOn(workspaceMetadata, 'getWorkspaceManager').mockReturnValue({ activate });
  expect(icons().map(({ id, textContent }) => [id, textContent])).toEqual([['MASTER_ICON', '']]);
  // The title is hidden, but the button still has its accessible name.
  await userEvent.click(button('HOME'));
  expect(activate.mock.calls).toEqual([['MASTER_PANEL']]);
});

test('workspaces stand on an arch as wide as the page, and a click moves the mark', async () => {
  const owner = new Component({ width: 1000, renderTo: document.body });
  const handler = vi.fn();
  const change = vi.fn();
  // The width is given as a string here, and the positions below have to come out as numbers all
  // the same.
  const menu = new FisheyeMenuWorkspace({ ...sizes, itemWidth: '40' as never, owner });
  dock = menu;
  menu.on('change', change);
  const add = (itemId: string, myTabIndex?: number) =>
    menu.add({ itemId, label: itemId, myTabIndex, handler });
  for (let index = 0; index < 9; index++) add(`WS-${index}`, index);
  // The tenth entry has no index, unlike the nine workspaces before it.
  add('addnewworkspace');
  const positions = () => icons().map(({ offsetLeft, offsetTop }) => [offsetLeft, offsetTop]);
  // The first half of the arch: each icon is 96 px further on and 4 px higher than the one before,
  // from 20 down to 4.
  expect(positions().slice(0, 5)).toEqual([
    [0, 20],
    [96, 16],
    [192, 12],
    [288, 8],
    [384, 4],
  ]);
  document.dir = 'rtl';
  // The row is mirrored: an icon of 40 px at 860 ends at 900. No method of the dock is called in
  // between, so the positions follow the direction of the page by themselves.
  expect(positions()[0]).toEqual([860, 20]);
  document.dir = '';

  const marked = () => [...document.querySelectorAll('.activeWS')].map(({ id }) => id);
  // The first workspace has the mark before anything is clicked.
  expect(marked()).toEqual(['WS-0']);
  await userEvent.click(button('WS-3'));
  await userEvent.click(button('addnewworkspace'));
  // The entry without an index runs its handler but doesn't take the mark from WS-3.
  expect(marked()).toEqual(['WS-3']);
  expect(handler).toHaveBeenCalledTimes(2);
  // The handler is called with the entry as this, extended by the menu it belongs to.
  expect(handler.mock.contexts[0]).toMatchObject({ itemId: 'WS-3', catalog: menu });
  // The event is sent for both clicks. A missing index arrives as NaN, so a listener can't take it
  // for a workspace.
  expect(change.mock.calls).toEqual([
    [document.getElementById('WS-3'), 3],
    [document.getElementById('addnewworkspace'), Number.NaN],
  ]);
  owner.setWidth(640);
  // A narrower owner moves the icons closer together: the last one stands at 504, which is nine
  // steps of 56, and at the same height as the first.
  expect(positions().at(-1)).toEqual([504, 20]);
});

test('links open only pages of the web', () => {
  const addresses = ['help.html', 'https://example.com/', 'javascript:alert(1)'];
  dock = new FisheyeMenu({ ...sizes, items: addresses.map((url) => ({ url, text: url })) });
  const links = icons() as HTMLAnchorElement[];
  // Ids are made from the id of the host and the index. The script address is replaced by one of
  // the page itself that ends in #, so a click can't run it.
  expect(links.map(({ id, textContent, href }) => [id, textContent, href])).toEqual([
    ['dock-0', 'help.html', new URL('help.html', document.baseURI).href],
    ['dock-1', 'https://example.com/', 'https://example.com/'],
    ['dock-2', 'javascript:alert(1)', expect.stringMatching(/^http.*#$/)],
  ]);
});

test('entries of the table-top dock have the tip as their label, and a picture by their id', async () => {
  const items = [{ text: 'Help', itemId: 'HELP' }];
  // One entry comes with the settings and one through add, since the two get different picture
  // classes.
  dock = new Tabletop({ renderTo: 'dock', catalogWidth: 900, items });
  dock.add({ itemId: 'BIDS', label: 'Bids', tip: 'All bids' });
  expect(icons().map(({ textContent }) => textContent)).toEqual(['Help', 'All bids']);
  const pictures = [...document.querySelectorAll('.tabletopwsiconDefault')];
  // The third class names the picture: tabletop- and the id for the entry from the settings, TTL-
  // and the id for the added one.
  expect(pictures.map(({ classList }) => classList[2])).toEqual(['tabletop-HELP', 'TTL-BIDS']);
  await userEvent.hover(button('All bids'));
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('All bids');
});

test.each([8, 13])('each of %i entries can be pressed in a narrow window', (count) => {
  const owner = new Component({ width: 640, renderTo: document.body });
  const table = new Tabletop({ renderTo: 'dock', owner });
  dock = table;
  for (let index = 0; index < count; index++) table.add({ itemId: `WS-${index}` });
  for (const icon of icons()) {
    const { left, right, top } = icon.getBoundingClientRect();
    // Looks 1 px inside the left and the right edge. If neighbours overlapped, one of these points
    // would hit another icon.
    const pressed = [left + 1, right - 1].map((x) => document.elementFromPoint(x, top + 9));
    expect(pressed).toEqual([icon, icon]);
    expect(right).toBeLessThan(640);
  }
});

test('labels and icons swap positions when the dock is aligned anew', () => {
  dock = new FisheyeMenu(sizes);
  VCDM.addIconToAppDockModel({ id: 'ORDERS', label: 'Orders' });
  // Compares the real offsets, so it holds whichever way the style sheet moves the two parts.
  const isLabelBelow = () => {
    const [picture, label] = [...document.querySelectorAll<HTMLElement>('#ORDERS > *')];
    return Number(label?.offsetTop) > Number(picture?.offsetTop);
  };
  expect(isLabelBelow()).toBe(true);
  // The dock already stands on the page, so its present icons have to change as well.
  dock.setAlign({ vAlign: 'Bottom' });
  expect(isLabelBelow()).toBe(false);
  expect(dock.el.className).toBe('menu-wrap-bottom');
});

test('a label can stand before its icon', () => {
  dock = new FisheyeMenuWorkspace({ ...sizes, vOrient: 'left' });
  dock.add({ itemId: 'A', label: 'Desk' });
  // The label comes first in the element itself, not only by its position on the screen.
  expect(icons()[0]?.firstElementChild).toHaveTextContent('Desk');
});

test('with the zoom on, an item doubles under the pointer', async () => {
  dock = new FisheyeMenu({ ...sizes, zoom: true });
  for (const label of ['Orders', 'Bids', 'Stock']) VCDM.addIconToAppDockModel({ id: label, label });
  const { left, width, top, height } = dock.el.getBoundingClientRect();
  // Three items of 40 px take 120 px in the middle of the dock. Half an item further is the centre
  // of the first one.
  const first = left + (width - 120) / 2 + 20;
  // 40 px on from there is the centre of the second item. The event is fired at the body, not at
  // the dock, so the dock has to hear movements beyond its own element.
  const event = { clientX: first + 40, clientY: top + height / 2, bubbles: true };
  document.body.dispatchEvent(new PointerEvent('pointermove', event));
  // The item under the pointer grows from 40 to 80 px, and its neighbours, one item away on either
  // side, to 72.
  expect(icons().map(({ offsetWidth }) => offsetWidth)).toEqual([72, 80, 72]);
});

test('a destroyed dock leaves its host and hears nothing more', () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  const owner = new Component({ renderTo: document.body });
  const menu = new FisheyeMenu({ ...sizes, owner });
  menu.destroy();
  // The resize and the new icon are what a living dock would react to. After its end, neither may
  // draw anything or log an error.
  owner.setWidth(640);
  VCDM.addIconToAppDockModel({ id: 'ORDERS', label: 'Orders' });
  // The host belongs to the page and stays, without the children and classes of the dock. Only the
  // empty attribute is left.
  expect(document.querySelector('#dock')?.outerHTML).toBe('<div id="dock" class=""></div>');
  expect(error).not.toHaveBeenCalled();
});
