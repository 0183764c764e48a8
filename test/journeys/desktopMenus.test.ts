/*
 * Tries the menus of the desktop: the bar at the top, an entry that leads to a form, and the
 * context menu of a record. Every test starts from the same desk at rest, set up before it in the
 * shared `app` and `page`. Handlers and menu data are put into the page as script text, and global
 * names there carry the results from one `evaluate` to the next.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type App, openApp } from './app';
import { desk } from './marketStage';

let app: App;
let page: Page;

beforeEach(async () => {
  app = await openApp({}, desk);
  ({ page } = app);
  await app.startAtHome({}, '', 'desk1');
  await page.locator('[data-item-id=DESK_LOOK]').waitFor();
  await app.atRest();
});

afterEach(() => app.close());

const menuEntry = (name: string) => page.getByRole('menuitem', { name, exact: true });

it('the menu bar runs what a screen has registered, once, and its menus open by key', async () => {
  await page.evaluate(`
    calls = [];
    VWMH.registerHandler('DESK_HELP', VWMC.EVENT_CLICK, ({ wsId }) => calls.push(wsId));
  `);
  // A double click is two clicks in quick succession, yet the handler may run once; a second entry
  // in `calls` would fail the comparison.
  await page.getByRole('button', { name: 'Help', exact: true }).dblclick();
  expect(await page.evaluate('calls')).toEqual(['DESK_WS']);

  await page.getByRole('button', { name: 'Look', exact: true }).focus();
  await page.keyboard.press('Enter');
  await menuEntry('Frame').waitFor();
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('End');
  // The focus is polled, because the submenu may still be opening when the keys are pressed.
  await expect.poll(() => menuEntry('Menu').evaluate((one) => one.matches(':focus'))).toBe(true);
  // Two menus are open by now, the outer one and its submenu, and each Escape closes one of them.
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  expect(await page.getByRole('menuitem').count()).toBe(0);
});

it('an entry that leads to a form says that forms are still to come', async () => {
  await page.evaluate("vq.menuitems.metadata.callFormContainerHandler({ containerId: 'NOTE' })");
  await page.getByRole('dialog').getByText('This step is not available').waitFor();
});

it('a record has a menu of what its view offers and allows', async () => {
  // Ten openings in a row must leave a single menu. The condition allows APPROVE and HOLD: DROP
  // falls away, the separator shows as an empty text, and MORE stays because its child HOLD is
  // allowed. `chosen` and `record` are globals, so the check after the click can compare the very
  // same object.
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
  expect(await menu.count()).toBe(1);
  expect(await menu.locator('> *').allTextContents()).toEqual(['Approve', '', 'More']);
  await menuEntry('Approve').click();
  expect(await page.evaluate('[chosen.menuId, chosen.record === record]')).toEqual([
    'APPROVE',
    true,
  ]);

  // A subject that brings its own MENUS_AVAILABLE gets another choice: DROP appears and APPROVE is
  // gone, although the registered condition has not changed.
  await page.evaluate('openMenu({ MENUS_AVAILABLE: { DROP: 1 } })');
  expect(await menu.locator('> *').allTextContents()).toEqual(['', 'DROP', 'More']);
});
