/*
 * Checks the menu header in a browser, above two workspaces, DESK and NOTICES. The tests change
 * the dock model or press buttons, and then read the counter, the icons, the focus and the class
 * of the workspaces from the document. The dock model outlives a single test, so the set-up
 * refills its workspaces and the clean-up empties its closed widgets.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { VCDM } from '#workspace/dock/dockModel';
import type { Panel } from '../../toolkit/panel/panel';
import { Tabs } from '../../toolkit/tabs/tabs';
import { Viewport } from '../../toolkit/viewport/viewport';
import { MenuHeader } from './menuHeader';

let screen: Viewport;
let tabs: Tabs;

beforeEach(async () => {
  await page.viewport(1280, 800);
  const ids = ['DESK', 'NOTICES'];
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: ids.map((WORKSPACE_ID) => ({ WORKSPACE_ID, WD_CHANNEL_ID: 'A' })),
  });
  // The titles contain tags on purpose. The last test expects them unchanged in the labels, so
  // they must be shown as text.
  tabs = new Tabs({
    headerCfg: { cls: 'hide-header' },
    items: ids.map((itemId) => ({ itemId, title: `<b>${itemId}</b>` })),
  });
  workspaceMetadata.setWorkspaceManager(tabs);
  // Empties the list in place, or the workspaces of the previous test would still be in it.
  VCDM.getVarnelDockItems().length = 0;
  for (const [varnelIndex, { itemId = '', title = '' }] of (tabs.items as Panel[]).entries()) {
    VCDM.addToVarnelDockModel({ varnelId: itemId, varnelLabel: title, varnelIndex });
  }
  // The header reads the title of the current workspace while it is constructed, so the metadata
  // must be complete by now.
  screen = new Viewport({
    items: [new MenuHeader(), { id: 'CONTENT_AREA', flex: 1, layout: 'fit', items: tabs }],
  });
});

afterEach(() => {
  screen.destroy();
  VCDM.emptyAppDock();
  // Restores the clock here, so that a test that fails after faking it doesn't affect the next
  // one.
  vi.useRealTimers();
});

const workspaces = () => document.getElementById('CONTENT_AREA');
/**
 * An empty list means that the layer is closed, even if the dock has widgets.
 */
const icons = () =>
  [...document.querySelectorAll('#DOCK_LAYER_MENU .vq-place-icon')].map(
    ({ ariaLabel }) => ariaLabel,
  );
const counter = () => document.querySelector('.closed-app-counter')?.textContent;

test('a closed widget shows for a moment where it has gone, without taking the focus', async () => {
  const bids = { id: 'BIDS', label: 'Bids' };
  VCDM.populateAppDockModel([{ id: 'ORDERS', label: 'Orders' }]);
  expect([counter(), icons()]).toEqual(['1', []]);
  document.getElementById('menu_layout_show_icon')?.focus();
  VCDM.addIconToAppDockModel(bids);
  expect([counter(), icons()]).toEqual(['2', ['Orders', 'Bids']]);
  expect(document.activeElement?.id).toBe('menu_layout_show_icon');
  expect(workspaces()?.classList).toContain('dockMENU_visible');
  await expect.element(page.getByText('Apps closed here')).toBeVisible();
  // Nobody touches the layer, so it closes by itself once its 1500 ms are over.
  await expect.poll(icons).toEqual([]);
  expect(workspaces()?.classList).not.toContain('dockMENU_visible');
  VCDM.removeIconFromAppDock('BIDS');
  expect(counter()).toBe('1');
});

test('the layer of closed widgets stays open for as long as the user wants', async () => {
  VCDM.populateAppDockModel([{ id: 'ORDERS', label: 'Orders' }]);
  const button = page.getByRole('button', { name: /Apps closed here/ });
  await userEvent.click(button);
  expect(document.activeElement?.ariaLabel).toBe('Orders');
  await userEvent.click(button);
  expect(icons()).toEqual([]);

  // The clock must be faked before the widget is added, because that starts the wait of the layer.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  VCDM.addIconToAppDockModel({ id: 'BIDS', label: 'Bids' });
  // The user clicks while the layer has opened by itself.
  await userEvent.dblClick(button);
  // The wait of 1500 ms would end within these 5000. The first click has made the layer stay, and
  // the second was ignored as part of a double click.
  vi.advanceTimersByTime(5000);
  expect(icons()).toEqual(['Orders', 'Bids']);
  await userEvent.keyboard('{Escape}');
  expect(icons()).toEqual([]);

  await userEvent.click(button);
  VCDM.removeIconFromAppDock('ORDERS');
  // The focused icon has gone, so the focus moves to the one that is left. Removing that one too
  // closes the layer and returns the focus to the button.
  expect(document.activeElement?.ariaLabel).toBe('Bids');
  VCDM.removeIconFromAppDock('BIDS');
  expect(document.activeElement).toBe(button.element());
  expect(workspaces()?.classList).not.toContain('dockMENU_visible');
});

test('the menu lists the workspaces, and a press opens one', async () => {
  const menuButton = page.getByRole('button', { name: 'Menu', exact: true });
  await userEvent.click(menuButton);
  const current = () => document.querySelector('.menulayoutwsicon_selected')?.ariaLabel;
  expect(current()).toBe('<b>DESK</b>');
  expect(document.activeElement?.ariaLabel).toBe('<b>DESK</b>');
  expect(workspaces()?.classList).toContain('wsconMENU_visible');
  await userEvent.click(page.getByRole('button', { name: '<b>NOTICES</b>' }));
  expect(tabs.getActiveTab()?.itemId).toBe('NOTICES');
  expect(document.querySelector('.menulayoutwsicon_holder')).toBeNull();
  expect(workspaces()?.classList).not.toContain('wsconMENU_visible');
  await userEvent.dblClick(menuButton);
  // The menu is made anew for each opening, so it now marks the workspace that was opened above.
  expect(current()).toBe('<b>NOTICES</b>');
});
