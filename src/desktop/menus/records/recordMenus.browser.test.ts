/*
 * Drives the record menus in a browser page through the global renderer that importing
 * recordMenuRenderer sets up. The tests call offer to replace the QMM global with one root of
 * nodes, then open menus, icons or apps and check the page and the mocked handlers. Stubs, the
 * condition of ORDERS_VIEW, open menus and the page's content are reset after each test, but
 * handlers registered in VMHR stay, so a test that needs one registers its own.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { formContainerManager } from '#forms/containers/containerManager';
import { formHandlerExecutor } from '#kit/menus/recordActions';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';
import '../../forms/wrapper/formWrapper';
import { Container } from '../../toolkit/base/container';
import { hideMenus } from '../../toolkit/menu/menu';
import { Panel } from '../../toolkit/panel/panel';
import type { WidgetPanel } from '../../widgets/widget';
import type { MenuRecord } from './recordViews';
import './recordMenuRenderer';

interface Renderer {
  getContextMenu(widget: WidgetPanel, record: MenuRecord, event?: MouseEvent): void;
  getContextAsIconItems(viewId: string): { handler(...given: unknown[]): void }[] | undefined;
  getContextAsAppItems(bundle: unknown, record: MenuRecord, source: WidgetPanel): Panel[];
}

const renderer = (globalThis as unknown as { WUXCONTEXTMENU: Renderer }).WUXCONTEXTMENU;

/**
 * The id doubles as the shown name, and `more` comes last so that it can replace the type MENU.
 */
const node = (menu_id: string, more: Partial<RecordMenuNode> = {}): RecordMenuNode => ({
  menu_id,
  display_key_nm: menu_id,
  context_type: 'MENU',
  ...more,
});

const widget = new Panel({ itemId: 'ORDERS', title: 'All orders' }) as WidgetPanel;
/**
 * Only a cancelable event reports defaultPrevented after preventDefault, which the tests check.
 */
const press = () => new MouseEvent('contextmenu', { clientX: 50, clientY: 50, cancelable: true });

/** Gives the widget's view these entries. */
function offer(child_nodes: RecordMenuNode[], VIEW_MD = {}): void {
  // The view and the list ignore the id they are asked for, so each widget's view gets the same
  // entries.
  vi.stubGlobal('QMM', {
    getDefaultView: (widgetId: string) => `${widgetId}_VIEW`,
    getView: () => ({ VIEW_MD }),
    getContextMenuList: () => [{ menu_id: 'ROOT', child_nodes }],
  });
}

/** Returns the entries of the open menu, with a dash for each line. */
const entries = () =>
  Array.from(document.querySelectorAll('[role=menu] > *'), (one) => one.textContent || '-');

const item = (name: string) => page.getByRole('menuitem', { name, exact: true });

beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  hideMenus();
  // Null isn't a function, so the view then has no condition and allows all entries.
  VMHR.registerCondition('ORDERS_VIEW', null);
  vi.unstubAllGlobals();
  document.body.replaceChildren();
});

test('a record offers what the condition of its view allows, or what it names itself', async () => {
  const handler = vi.fn();
  VMHR.registerHandler('APPROVE', handler);
  VRB.appendBundle('framework', { LBL_APPROVE: 'Approve &amp; send' });
  // Each node takes another path: an entry, a line, a type that menus skip, an entry the condition
  // refuses, a container with a child, and a container without one, which is left out.
  offer([
    node('APPROVE', { od_product_code: 'P' }),
    node('LINE', { menu_separator: 'Y' }),
    node('PRINT', { context_type: 'ICON' }),
    node('DROP'),
    node('MORE', { container_flag: 'Y', child_nodes: [node('HOLD')] }),
    node('EMPTY', { container_flag: 'Y' }),
  ]);
  // MORE isn't listed, yet it shows below: containers with children aren't checked against the
  // condition, only the entries inside them.
  const condition = vi.fn(() => ['APPROVE', 'HOLD']);
  VMHR.registerCondition('ORDERS_VIEW', condition);
  const record: MenuRecord = { data: { id: 1 } };
  const event = press();
  renderer.getContextMenu(widget, record, event);
  expect(event.defaultPrevented).toBe(true);
  expect(condition).toHaveBeenCalledWith({ data: record });
  // The entity in the bundle's text shows as a plain ampersand.
  expect(entries()).toEqual(['Approve & send', '-', 'MORE']);
  await userEvent.click(item('MORE'));
  await expect.element(item('HOLD')).toBeVisible();
  await userEvent.click(item('Approve & send'));
  const [given] = handler.mock.lastCall ?? [];
  expect(given).toMatchObject({ menuId: 'APPROVE', wsId: 'ORDERS_VIEW', productCode: 'P' });
  expect(given.record).toBe(record);
  expect(record.widObj).toBe(widget);

  // The record's own list overrules the condition: DROP appears although the condition refuses it,
  // and APPROVE goes although it is allowed.
  renderer.getContextMenu(widget, { MENUS_AVAILABLE: { DROP: 1 } }, press());
  expect(entries()).toEqual(['-', 'DROP', 'MORE']);
  condition.mockReturnValue([]);
  // Ten openings must leave one menu. The entries of any earlier one still on the page would show
  // up in the list as well.
  for (let times = 0; times < 10; times += 1) renderer.getContextMenu(widget, {}, press());
  expect(entries()).toEqual(['Approve & send', '-', 'DROP', 'MORE']);
  hideMenus();

  offer([node('DROP')]);
  // The record names no entries, so the menu is made but stays invisible because it is empty.
  renderer.getContextMenu(widget, { MENUS_AVAILABLE: {} }, press());
  expect(document.querySelector('[role=menu]')?.checkVisibility()).toBe(false);
  hideMenus();
  offer([]);
  // Without any nodes, no menu is made at all, not even an invisible one.
  renderer.getContextMenu(widget, record, press());
  expect(document.querySelector('[role=menu]')).toBeNull();
});

/** Shows a list twice. Its records have a menu in the first one only. */
function showTwice(list: string) {
  offer([node('DROP')]);
  // The same markup twice gives two lists that differ only in the listener, which the first one
  // gets below.
  document.body.innerHTML = list + list;
  const [orders, bills] = document.body.children as unknown as [Element, Element];
  orders.addEventListener('click', (event) =>
    renderer.getContextMenu(widget, {}, event as MouseEvent),
  );
  return { orders, bills };
}

test('the menu of a record closes when its list scrolls, and stays when another one does', async () => {
  const { orders, bills } = showTwice(
    '<ul style="height: 50px; overflow: auto"><li style="height: 500px">Order</li></ul>',
  );
  // The listener is added before the list moves, and the event is awaited because the browser
  // sends it later, not during the assignment.
  const scroll = async (one: Element) => {
    const end = new Promise((resolve) => one.addEventListener('scroll', resolve, { once: true }));
    one.scrollTop += 20;
    await end;
  };
  // The menu is opened by a real click and by one from a script, which comes without a pointer
  // press.
  for (const open of [
    () => userEvent.click(orders),
    () => (orders.firstElementChild as HTMLElement).click(),
  ]) {
    // This scroll may be reported only after the menu has opened. It must not close the menu,
    // whose opener has not moved since then.
    orders.scrollTop += 20;
    await open();
    // The menu hears this scroll too, but its own opener keeps its position, so it stays.
    await scroll(bills);
    expect(entries()).toEqual(['DROP']);
    await scroll(orders);
    expect(entries()).toEqual([]);
  }
});

test('the menu of a record closes when its list loads again, and stays when another one does', async () => {
  const { orders, bills } = showTwice('<ul><li>First order</li><li>Second order</li></ul>');
  // Observers of changes run before the next frame, so the menu has reacted by then.
  const rest = () => new Promise(requestAnimationFrame);
  // The first load replaces the pressed entry with a copy, so it leaves the page. The second keeps
  // it but pushes it down. Either must close the menu.
  for (const load of [
    () => orders.replaceChildren(...orders.cloneNode(true).childNodes),
    () => orders.prepend(document.createElement('li'), 'New order'),
  ]) {
    await userEvent.click(orders.lastElementChild as Element);
    // The menu watches the whole body, so it notices this change as well. The second list stands
    // below the first and moves nothing there.
    bills.append('New bill');
    await rest();
    expect(entries()).toEqual(['DROP']);
    load();
    await rest();
    expect(entries()).toEqual([]);
  }
});

test('the menu of a tree hangs at the node, and an entry with a form opens that with the values', async () => {
  const getWindowByFormId = vi.spyOn(formContainerManager, 'getWindowByFormId').mockReturnValue();
  // Runs the callback at once, as if the scripts had already loaded.
  vi.stubGlobal('WUXDOWNLOADMGR', { requestScripts: (_: unknown, run: () => void) => run() });
  const handler = vi.fn();
  VMHR.registerHandler('EDIT', handler);
  offer([node('EDIT', { form_container_id: 'C', form_id: 'F' })], { FLD_VIEW_TYPE: 'TREE' });
  // The node stands at 200 from the left while the press is at 50, so the menu's left edge tells
  // which of the two it has opened at.
  document.body.innerHTML = '<p style="position: absolute; top: 300px; left: 200px">Node</p>';
  const element = document.querySelector('p') as HTMLElement;
  const data = { id: 1 };
  const event = press();
  renderer.getContextMenu(widget, { data, element }, event);
  expect(event.defaultPrevented).toBe(true);
  const menu = document.querySelector('[role=menu]');
  await expect.poll(() => menu?.getBoundingClientRect().left).toBe(200);
  await userEvent.click(item('EDIT'));
  expect(getWindowByFormId).toHaveBeenCalledWith('F', 'C', data);
  // The call above compares by value. This one makes sure that the form gets a copy, so that it
  // can't change the record's data.
  expect(getWindowByFormId.mock.lastCall?.[2]).not.toBe(data);
  // The entry has both a form and a registered handler, and the form wins.
  expect(handler).not.toHaveBeenCalled();
  // A script may have no entry.
  formHandlerExecutor(undefined, 'C', 'F', { id: 2 });
  expect(getWindowByFormId).toHaveBeenLastCalledWith('F', 'C', { id: 2 });
});

test('icons run their handler, or open further icons', async () => {
  const handler = vi.fn();
  for (const id of ['PRINT', 'PDF']) VMHR.registerHandler(id, handler);
  const icon = (id: string, more = {}) => node(id, { context_type: 'ICON', ...more });
  // DROP is a menu entry and must not turn up among the icons. SEND has a child, so its handler
  // opens a menu instead of running an action.
  offer([node('DROP'), icon('PRINT'), icon('SEND', { child_nodes: [node('PDF')] })]);
  const icons = renderer.getContextAsIconItems('ORDERS_VIEW') ?? [];
  expect(icons).toMatchObject([
    { iconCls: 'ORDERS_VIEW_PRINT_ACTION', menuData: { menu_id: 'PRINT' } },
    { iconCls: 'ORDERS_VIEW_SEND_ACTION', menuData: { menu_id: 'SEND' } },
  ]);
  const records = [{ data: 0 }, { data: 1 }];
  const grid = { store: { getAt: (row: number) => records[row] } };
  // Without an event, the click counts as a single one. PRINT runs its handler, and SEND leaves
  // the menu with PDF open for the click further down.
  for (const one of icons) one.handler(grid, 1, 0, one);
  // A detail of 2 marks the second click of a double one. It is ignored, so the count below stays
  // at one.
  icons[0]?.handler(grid, 1, 0, icons[0], { detail: 2 });
  expect(handler).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ menuId: 'PRINT', record: records[1] }),
  );
  await userEvent.click(item('PDF'));
  expect(handler).toHaveBeenLastCalledWith(expect.objectContaining({ menuId: 'PDF' }));
  offer([]);
  expect(renderer.getContextAsIconItems('ORDERS_VIEW')).toBeUndefined();
});

test('the apps of a record run once forms are there, and one of them is marked', async () => {
  const handler = vi.fn();
  VMHR.registerHandler('PAY', handler);
  const requestScripts = vi.fn();
  // This stub never runs the callback by itself. The test calls it later to choose the moment when
  // the forms have loaded.
  vi.stubGlobal('WUXDOWNLOADMGR', { requestScripts });
  // Changes the imported object itself. Without a form member, executeHandler has to request the
  // scripts first.
  vi.stubGlobal('vq', Object.assign(vq, { form: undefined }));
  const app = (id: string) => node(id, { context_type: 'APP' });
  offer([node('DROP'), app('SEND'), app('PAY'), app('HIDE'), app('CUSTOM_APP')]);
  const condition = vi.fn(() => ['SEND', 'PAY', 'CUSTOM_APP']);
  VMHR.registerCondition('ORDERS_VIEW', condition);
  const record = { data: 1 };
  const items = renderer.getContextAsAppItems(null, record, widget);
  expect(condition).toHaveBeenCalledWith(record);
  const apps = new Container({ renderTo: document.body, items });
  // The apps start hidden and wait for their widget to show them, which the test does here.
  for (const one of items) one.show();
  const marked = () =>
    [...document.querySelectorAll('.LayoutAppsContainerOpacVal')].map(
      (icon) => icon.parentElement?.textContent,
    );
  // SEND is the first item and has marked itself while rendering, before any click.
  expect(marked()).toEqual(['SEND']);
  await userEvent.dblClick(page.getByRole('button', { name: 'PAY' }));
  expect(marked()).toEqual(['PAY']);
  // The request is polled, since executeHandler puts its work off until the click has been
  // handled.
  await expect.poll(() => requestScripts.mock.calls.length).toBe(1);
  expect(handler).not.toHaveBeenCalled();
  requestScripts.mock.lastCall?.[1]();
  // The scope is the renderer itself, and the grid is the widget passed as the source.
  expect(handler).toHaveBeenCalledWith(
    expect.objectContaining({ record, scope: renderer, grid: widget }),
  );
  // This app shows the notice right away and requests no scripts, so the last request is still the
  // one for PAY.
  await userEvent.click(page.getByRole('button', { name: 'CUSTOM_APP' }));
  await expect.element(page.getByText('This space is under construction')).toBeVisible();
  await userEvent.keyboard('{Escape}');

  condition.mockReturnValue([]);
  // For apps, an empty list allows none, unlike for menus.
  expect(renderer.getContextAsAppItems(null, record, widget)).toEqual([]);
  // While the forms were loading, the apps of another record have replaced these.
  apps.destroy();
  // Runs the callback for PAY again. Its app is destroyed by now, so the handler's count stays at
  // one.
  requestScripts.mock.lastCall?.[1]();
  expect(handler).toHaveBeenCalledOnce();
});

test('another widget of the layout shows the apps of the record, but not the apps of its own', async () => {
  // The widget APPS gets this node too, which names APPS itself as the target.
  offer([node('SEND', { context_type: 'APP', context_app_widget_id: 'APPS' })]);
  const shuffleItems = vi.fn();
  const mvConf = {};
  const orders = new Panel({
    itemId: 'ORDERS',
    items: [{ itemId: 'ORDERS_WIDGET_HEADER' }],
  }) as WidgetPanel;
  Object.assign(orders, { LAYOUT_ID: 'TODAY', mvh: { mvConf } });
  const view = new Container({ itemId: 'APPS_VIEW', items: [{ html: 'Choose an order' }] });
  const apps = Object.assign(new Panel({ itemId: 'APPS', items: [view] }), {
    LAYOUT_ID: 'TODAY',
    // Passes on `this`, since fillRecordApps hands over the scope, record, app id and title that
    // way and not as arguments.
    shuffleItems(this: unknown) {
      shuffleItems(this);
    },
  }) as WidgetPanel;
  const appMVRegistry = new AppMVRegistry();
  appMVRegistry.registerWidget('APPS', apps as object);
  // The widget has no title of its own, so the one in the source has to come from this frame.
  const frame = new Panel({ title: 'All orders', items: [orders] });
  const layout = new Container({ itemId: 'TODAY_LAYOUT_CONTAINER', items: [frame, apps] });
  const workspace = new Container({ renderTo: document.body, items: [layout] });
  const getWidgetContainer = () => ({ appMVRegistry });
  workspaceMetadata.setCurrentWorkspace(Object.assign(workspace, { getWidgetContainer }));

  // The target is the widget itself, so nothing is filled. Otherwise the list of calls below would
  // hold a second one.
  renderer.getContextMenu(apps, {}, press());
  const record = {};
  renderer.getContextMenu(orders, record, press());
  const source = { scope: mvConf, record, appId: 'APPS', title: 'All orders' };
  await expect.poll(() => shuffleItems.mock.calls).toEqual([[source]]);
  // The old content has faded out and been hidden before the new apps were requested.
  expect(view.items[0]?.hidden).toBe(true);
  renderer.getContextMenu(orders, record, press());
  await expect.poll(() => shuffleItems.mock.calls.length).toBe(2);
  // A widget inside another one has no id of its layout.
  Object.assign(orders, { LAYOUT_ID: undefined });
  renderer.getContextMenu(orders, record, press());
  await expect.poll(() => shuffleItems.mock.calls.length).toBe(3);
  // Before the apps come, the user selects another record.
  const isSelected = vi.fn(() => false).mockReturnValueOnce(true);
  // The record is selected when the menu opens and no longer when the fade has ended. The apps are
  // then not requested, and the old content comes back.
  const list = { getSelectionModel: () => ({ isSelected }) };
  Object.assign(mvConf, { mvh: { getGridCmp: () => list } });
  renderer.getContextMenu(orders, record, press());
  await expect.poll(() => view.items[0]?.hidden).toBe(false);
  expect(shuffleItems).toHaveBeenCalledTimes(3);
  // The view offers only an app, so no menu has opened at any time.
  expect(entries()).toEqual([]);
  workspace.destroy();
  workspaceMetadata.setCurrentWorkspace(null);
});
