/*
 * Checks the menu bar from its metadata to the effect of a click. The helper open stores a tree
 * for one workspace, draws its tools and makes that workspace current, so handlers for the load
 * event must be registered before it. Tools are then found by role and accessible name, as a user
 * would meet them. The texts, the click pause and the workspace are set up around each test,
 * because the code reads them from shared state.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWMC, VWMH } from '#core/registries/menuHandlers';
import { VRB } from '#core/texts/resourceBundle';
import { formContainerManager } from '#forms/containers/containerManager';
import { launchState } from '#kit/layouts/launchState';
import { appContainers } from '#metadata/holders/appContainers';
import { type MenuNode, menu } from '#metadata/holders/menu';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import '../forms/wrapper/formWrapper';
import { Container } from '../toolkit/base/container';
import { hideMenus } from '../toolkit/menu/menu';
import { getMenuToolById } from './menuItems';
import { getMenuTools } from './menuTools';

/**
 * By default an entry is clickable, labelled, on the left and without children. Its id is also its
 * display key, so a test finds it by its id unless the bundle has a text for it.
 */
const node = (item_id: string, more: Partial<MenuNode> = {}): MenuNode => ({
  item_id,
  display_key_nm: item_id,
  container_flag: 'N',
  label_ind: 'Y',
  block_position: 'LEFT',
  ...more,
});

const item = (name: string) => page.getByRole('menuitem', { name, exact: true });
const button = (name: string) => page.getByRole('button', { name, exact: true });

let workspace: Container;

/** Draws the menu bar of the workspace with the present metadata. */
function open(nodes: MenuNode[]): void {
  // The tree has to be stored first, since getMenuTools reads it on the next line.
  menu.initalize({ MENU_METADTA: [{ item_id: 'DESK_WS', child_nodes: nodes }] });
  workspace = new Container({ renderTo: document.body, items: getMenuTools('DESK_WS').flat() });
  workspaceMetadata.setCurrentWorkspace(workspace);
}

beforeEach(async () => {
  await page.viewport(1200, 800);
  // With no pause, quick clicks on the same tool all count, until a test sets another value.
  globalThis.MENUCLICKTIMESET = 0;
  // The entity and the tags check that names arrive as plain text, as "Look & feel" and "Help".
  VRB.addBundle('desk', { LOOK: 'Look &amp; feel', HELP: '<b>Help</b>' });
  vi.spyOn(workspaceMetadata, 'getWorkSpaceById').mockReturnValue({
    WORKSPACE_ID: 'DESK_WS',
    BUNDLE_KEY: 'desk',
  });
});

afterEach(() => {
  hideMenus();
  workspace.destroy();
  workspaceMetadata.setCurrentWorkspace(null);
  globalThis.MENUCLICKTIMESET = undefined;
});

test('the tools stand in three groups, in the order of the metadata, and each is told when it is drawn', () => {
  const loaded = vi.fn();
  for (const id of ['A', 'C']) VWMH.registerHandler(id, VWMC.EVENT_LOAD, loaded);
  open([
    node('A', { od_product_code: 'P' }),
    node('C', { block_position: 'CENTER', icon_ind: 'Y', label_ind: 'N' }),
    node('HELP', { block_position: 'RIGHT' }),
    node('B'),
  ]);
  // B comes last in the metadata but joins A in the first group, as order only counts within a
  // group. This call returns descriptions and draws nothing, so it adds no load events to those
  // counted below.
  const ids = getMenuTools('DESK_WS').map((group) => group.map(({ itemId }) => itemId));
  expect(ids).toEqual([['A', 'B'], ['C'], ['HELP']]);
  expect(getMenuTools('OTHER_WS')).toEqual([[], [], []]);
  expect(
    loaded.mock.calls.map(([{ srcObj, productCode }]) => [srcObj.itemId, productCode]),
  ).toEqual([
    ['A', 'P'],
    ['C', undefined],
  ]);
  // Without a label the name becomes the tip, and the button can still be found by it.
  expect(button('C').element().textContent).toBe('');
  expect(getMenuToolById('HELP')?.element).toBe(button('Help').element());
  workspaceMetadata.setCurrentWorkspace(null);
  expect(getMenuToolById('HELP')).toBeNull();
});

test('a drop-down is made anew for each click, without what can be neither opened nor clicked', async () => {
  const chosen = vi.fn();
  const dropped = vi.fn();
  VWMH.registerHandler('FRAME_TAB', VWMC.EVENT_CLICK, chosen);
  VWMH.registerHandler('LOOK', VWMC.EVENT_DRILL_DOWN_MENU, dropped);
  const frames = node('FRAMES', { child_nodes: [node('FRAME_TAB'), node('FRAME_CARD')] });
  // An empty string counts as no children, and the flag isn't N, so this entry is left out.
  const empty = node('EMPTY', { container_flag: 'Y', child_nodes: '' });
  open([node('LOOK', { child_nodes: [frames, empty, node('MIRROR')] })]);
  const look = button('Look & feel');
  const names = () =>
    page
      .getByRole('menuitem')
      .elements()
      .map(({ textContent }) => textContent);

  await userEvent.click(look);
  expect(names()).toEqual(['FRAMES', 'MIRROR']);
  expect(look.element().ariaExpanded).toBe('true');
  await userEvent.click(item('FRAMES'));
  await userEvent.click(item('FRAME_TAB'));
  expect(chosen).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ wsId: 'DESK_WS' }));

  // The extra entry goes into this one menu only. The later opening has just FRAMES and MIRROR
  // again, which shows that nothing is carried over.
  dropped.mockImplementationOnce(({ menu: opened }) => opened.add({ text: 'Own entry' }));
  await userEvent.click(look);
  expect(names()).toEqual(['FRAMES', 'MIRROR', 'Own entry']);
  // The menu is on show now, so this click closes it instead of making another.
  await userEvent.click(look);
  expect([names(), look.element().ariaExpanded]).toEqual([[], 'false']);
  // A double click opens the menu, too.
  await userEvent.dblClick(look);
  expect(names()).toEqual(['FRAMES', 'MIRROR']);
  // The tool destroys its menu along with itself, so an open menu doesn't outlive the bar.
  workspace.destroy();
  expect(names()).toEqual([]);
});

test('a click opens the form of the entry, else runs its handler, else launches its app', async () => {
  const getWindow = vi.spyOn(formContainerManager, 'getWindow').mockReturnValue();
  globalThis.WUXDOWNLOADMGR = { requestScripts: (_modules, callback) => callback?.() };
  const handler = vi.fn();
  const launched = vi.fn();
  // A plain function, because the test also checks the object that the handler gets as its this.
  launchState.appClickHandler = function (this: unknown, app) {
    launched(this, app);
  };
  const app = { APP_ID: 'A1' };
  appContainers.setAllAppsForMenu([app]);
  // FORM has a handler too, so the counts prove that a form comes before it. OWN has an empty
  // container id and an app, and there the handler wins over the app.
  for (const id of ['FORM', 'OWN']) VWMH.registerHandler(id, VWMC.EVENT_CLICK, handler);
  open([
    node('FORM', { container_id: 'F1' }),
    node('OWN', { app_shortcut_id: 'A1', container_id: '' }),
    node('APP', { app_shortcut_id: 'A1' }),
    node('SAME_APP', { app_shortcut_id: 'A1' }),
  ]);
  // The counts stand in the order form, handler, app.
  const calls = () => [getWindow, handler, launched].map(({ mock }) => mock.calls.length);
  await userEvent.click(button('FORM'));
  expect(getWindow).toHaveBeenCalledWith('F1');
  expect(calls()).toEqual([1, 0, 0]);
  await userEvent.click(button('OWN'));
  expect(calls()).toEqual([1, 1, 0]);

  // Each entry has its own pause.
  globalThis.MENUCLICKTIMESET = 60;
  // The first click has no earlier one to wait for and launches the app. The second falls within
  // the pause and is dropped, so there is one launch.
  await userEvent.dblClick(button('APP'));
  expect(launched).toHaveBeenCalledExactlyOnceWith({ md: app }, app);
  // The time of the last click is kept on the tool, so this one launches the same app at once and
  // brings the count to 2.
  await userEvent.click(button('SAME_APP'));
  expect(calls()).toEqual([1, 1, 2]);
});
