/*
 * Works through the menus of the desk: the menu bar with its tools, the way to a form, and the
 * menu of a single record. Much of the setup runs as script in the page, where handlers and
 * conditions are registered with the same global objects that the menus consult. The tests then
 * open menus by mouse, key or call, and read back the entries or the values that the handlers have
 * left in global variables. Each test starts with a new desk.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
let page: Page;

beforeEach(async () => {
  desk = await openDesk();
  ({ page } = desk);
});

afterEach(() => desk.close());

const tool = (name: string) => page.getByRole('button', { name, exact: true });
const entry = (name: string) => page.getByRole('menuitem', { name, exact: true });
const frame = (name: string) => page.getByRole('menuitemradio', { name, exact: true });

it('the menu bar tells each tool that it stands, and runs what a screen has registered once', async () => {
  await page.evaluate(`
    calls = [];
    for (const id of ['DESK_HELP', 'MESSAGES']) {
      VWMH.registerHandler(id, VWMC.EVENT_LOAD, ({ srcObj }) => calls.push(srcObj.itemId));
    }
    VWMH.registerHandler('DESK_HELP', VWMC.EVENT_CLICK, ({ wsId }) => calls.push(wsId));
    // The menus are asked for at each opening, so that a sync takes effect.
    const [{ child_nodes: tools }] = vq.metadata.menu.getMenuMetaData();
    tools[0].child_nodes.push({ item_id: 'EMPTY', container_flag: 'Y', child_nodes: [] });
  `);
  await desk.openTab('Notices');
  await desk.openTab('My desk');
  // Taking the calls out also empties the list, so the next check sees just what came after this
  // one.
  const calls = () => page.evaluate('calls.splice(0)');
  expect(await calls()).toEqual(['DESK_HELP', 'MESSAGES']);
  // Both clicks of a double click reach the tool, yet its handler may run once only.
  await tool('Help').dblclick();
  expect(await calls()).toEqual(['DESK_WS']);

  await tool('Look').click();
  const names = ['Frame', 'Right to left', 'Tools in a row', 'Resizable columns'];
  // The names are complete: the container without children that was added above isn't among them.
  expect(await page.locator('[role=menu] > *').allTextContents()).toEqual(names);
});

it('the menus open and close by key', async () => {
  await tool('Look').focus();
  await page.keyboard.press('Enter');
  await entry('Frame').waitFor();
  await page.keyboard.press('ArrowRight');
  // The arrow has opened the frames, and the one in use is marked as checked.
  expect(await frame('Tabs').getAttribute('aria-checked')).toBe('true');
  await page.keyboard.press('End');
  await expect.poll(() => frame('Menu').evaluate((one) => one.matches(':focus'))).toBe(true);
  // One Escape closes the inner menu, the next one the menu that it belongs to.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  expect(await page.getByRole('menuitem').count()).toBe(0);
});

it('an entry that leads to a form opens it', async () => {
  await page.evaluate(
    "vq.menuitems.metadata.callFormContainerHandler({ containerId: 'PICKUP_CONT' })",
  );
  await page.getByRole('dialog').getByRole('textbox', { name: 'Contact' }).waitFor();
});

it('a record has a menu of what its view offers and allows', async () => {
  // The view offers four entries, while the condition allows APPROVE and HOLD. The container MORE
  // isn't named by the condition but has an allowed child. Opening the menu ten times in a row
  // checks that each opening replaces the last.
  await page.evaluate(`
    const entry = (menu_id, more) =>
      ({ menu_id, display_key_nm: menu_id, context_type: 'MENU', ...more });
    const child_nodes = [
      entry('APPROVE'),
      entry('LINE', { menu_separator: 'Y' }),
      entry('DROP'),
      entry('MORE', { container_flag: 'Y', child_nodes: [entry('HOLD')] }),
    ];
    globalThis.QMM = {
      getDefaultView: () => 'ORDERS_VIEW',
      getView: () => ({ VIEW_MD: {} }),
      getContextMenuList: () => [{ menu_id: 'ORDERS_VIEW', child_nodes }],
    };
    VMHR.registerCondition('ORDERS_VIEW', () => ['APPROVE', 'HOLD']);
    VMHR.registerHandler('APPROVE', (given) => (chosen = given));
    record = { data: { ORDER: 7 } };
    openMenu = (subject) => {
      const event = new MouseEvent('contextmenu', { clientX: 300, clientY: 300 });
      WUXCONTEXTMENU.getContextMenu({ itemId: 'ORDERS' }, subject, event);
    };
    for (let times = 0; times < 10; times += 1) openMenu(record);
  `);
  const menu = page.getByRole('menu');
  const shown = () => menu.first().locator('> *').allTextContents();
  expect(await menu.count()).toBe(1);
  // DROP is missing because the condition doesn't name it, and the empty text is the separator.
  expect(await shown()).toEqual(['Approve', '', 'More']);
  await entry('More').click();
  await entry('HOLD').waitFor();
  await entry('Approve').click();
  // The comparison runs in the page, since a record passed to the test would be a copy and never
  // identical.
  expect(await page.evaluate('[chosen.menuId, chosen.record === record]')).toEqual([
    'APPROVE',
    true,
  ]);

  // A subject that brings its own MENUS_AVAILABLE overrules the condition: DROP appears and
  // APPROVE goes.
  await page.evaluate('openMenu({ MENUS_AVAILABLE: { DROP: 1 } })');
  expect(await shown()).toEqual(['', 'DROP', 'More']);
  await entry('More').click();
  // HOLD is no longer allowed, so More stays in the menu but opens nothing.
  expect(await page.getByRole('menuitem').allTextContents()).toEqual(['DROP', 'More']);
});

it('in a window over half of the screen, each entry of the menu bar can be pressed', async () => {
  await page.setViewportSize({ width: 683, height: 768 });
  // A trial waits until nothing covers the entry, but doesn't press it.
  const press = { trial: true, timeout: 3000 };
  for (const name of ['Look', 'Ledger', 'Help', '2 messages']) await tool(name).click(press);
});
