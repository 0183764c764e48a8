/*
 * Draws the headers and footers of several layouts and checks them together with the tabs and the
 * dock model. Before each test two workspaces are entered both as tabs and as dock items under the
 * same ids, so that a dock can open a tab and mark the open one. Each test then calls draw with
 * the name of a layout. The logo test differs: it adds a logo element of its own and checks which
 * address would be opened.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VGH } from '#core/registries/globalHandlers';
import { vq } from '#core/root';
import { page as browserPage } from '#core/server/page';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { VCDM } from '#workspace/dock/dockModel';
import type { Component } from '../toolkit/base/component';
import { Container } from '../toolkit/base/container';
import { Tabs } from '../toolkit/tabs/tabs';
import '../toolkit/toolkit';
import './app/appHeads';
import './desktopLayouts';
import './header/logoHandler';
import './tab/tabHeads';
import './tabletop/tabletopHeads';

/**
 * The markup must appear as plain text, and the length tests that the header stays in one row.
 */
const user = '<i>Ravi</i> Subramanian Krishnamurthy Raghunathan';

let tabs: Tabs;
let screen: Container;

beforeEach(async () => {
  await page.viewport(1024, 700);
  systemPreferences.setFramework('ext');
  preferences.setLoggedInUserName(user);
  preferences.setLastLoginDateTime('27/12/2026 07:59:47');
  const items = ['Desk', '<i>Claims</i>'].map((title, index) => ({ itemId: `WS_${index}`, title }));
  tabs = new Tabs({ items, renderTo: document.body });
  workspaceMetadata.setWorkspaceManager(tabs);
  for (const [varnelIndex, { itemId, title }] of items.entries()) {
    VCDM.addToVarnelDockModel({ varnelId: itemId, varnelLabel: title, varnelIndex });
  }
});

afterEach(() => {
  screen.destroy();
  // The tabs are rendered straight into the body, not into the screen, so they need a destroy of
  // their own.
  tabs.destroy();
  VCDM.getVarnelDockItems().length = 0;
  VCDM.emptyAppDock();
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

/** Draws the header and the footer as the viewport does. */
function draw(layout: string): void {
  // The preference must be set before the metadata is initialised, as it decides which header and
  // footer are returned.
  preferences.setLayout(layout);
  applicationLayout.initializeApplicationLayoutMetadata();
  const items = [applicationLayout.getHeaderComponent(), applicationLayout.getFooterComponent()];
  screen = new Container({ items: items as Component[], renderTo: document.body });
}

const heights = () => screen.items.map((item) => item.getHeight());
const button = (name: string) => page.getByRole('button', { name, exact: true });
const marked = () => [...document.querySelectorAll('.activeWS')].map(({ id }) => id);

test('a header names the workspace and the user, in one row', async () => {
  draw('TAB');
  // The heights stand in drawing order, the header first and the footer second.
  expect(heights()).toEqual([66, 75]);
  const texts = ['#wstitle', '.cardusername', '.cardlastlogin'].map(
    (selector) => document.querySelector(selector)?.textContent,
  );
  expect(texts).toEqual([
    workspaceMetadata.getCurrentWorkspaceTitle(),
    user,
    'Last Logged In: 27/12/2026 07:59:47',
  ]);
  // Replacing the functions after drawing works because the buttons look them up when they are
  // pressed.
  vq.showPreferences = vi.fn();
  vq.logoutUser = vi.fn();
  await userEvent.click(button('Preferences'));
  await userEvent.click(button('Log out'));
  expect(vq.showPreferences).toHaveBeenCalledOnce();
  expect(vq.logoutUser).toHaveBeenCalledOnce();
});

test('a dock of workspaces opens them, and marks the one that is open', async () => {
  draw('APP');
  expect(heights()).toEqual([75, 80]);
  expect(marked()).toEqual(['WS_0']);
  await userEvent.click(button('<i>Claims</i>'));
  expect(tabs.getActiveTab()?.itemId).toBe('WS_1');
  // This change comes from the tabs and not from the dock, and the mark must follow it too.
  tabs.setActiveTab(0);
  expect(marked()).toEqual(['WS_0']);
});

test('a dock offers to change and remove a workspace only while that is one of the user', () => {
  // By their index, WS_0 becomes a workspace of the system and WS_1 one of the user.
  const workspaces = ['Y', 'N'].map((SYSTEM_WORKSPACE_IND, index) => ({
    ...{ WORKSPACE_ID: `WS_${index}`, WD_CHANNEL_ID: 'A', SYSTEM_WORKSPACE_IND },
  }));
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: workspaces } as never);
  VCDM.addToVarnelDockModel({ varnelId: 'addnewworkspace', varnelLabel: 'New workspace' });
  draw('APP');
  // The first two icons are the workspaces WS_0 and WS_1, so slice leaves the entries behind them.
  const shown = () => [...document.querySelectorAll('.item-show')].map(({ id }) => id).slice(2);
  expect(shown()).toEqual(['addnewworkspace']);
  tabs.setActiveTab(1);
  expect(shown()).toEqual(['addnewworkspace', 'update-workspace', 'delete-workspace']);
  tabs.setActiveTab(0);
  expect(shown()).toEqual(['addnewworkspace']);
});

test('the dock of the table-top layout has the closed widgets behind the workspaces', () => {
  draw('TABLETOP');
  const names = () =>
    [...document.querySelectorAll('.item-show')].map(({ ariaLabel }) => ariaLabel);
  VCDM.addIconToAppDockModel({ id: 'BIDS', label: 'Bids' });
  expect(names()).toEqual(['Desk', '<i>Claims</i>', 'Bids']);
  // Emptying the model of closed widgets removes Bids, but must leave the workspaces, which have a
  // model of their own.
  VCDM.populateAppDockModel([]);
  expect(names()).toEqual(['Desk', '<i>Claims</i>']);
});

// A missing entry, true and an empty object lead home. False, a function and an object with
// content don't, so a screen can take the logo over.
test.each([
  [undefined, true],
  [true, true],
  [{}, true],
  [false, false],
  [() => {}, false],
  [{ a: 1 }, false],
])('with the entry %o for the logo, it leads home: %o', (entry, leadsHome) => {
  // The mock keeps the browser from leaving the test page and records the address.
  const open = vi.spyOn(browserPage, 'open').mockReturnValue();
  vi.spyOn(VGH, 'getData').mockReturnValue(entry);
  // The context root ends in a slash, and the joined address must have just one there.
  workspaceMetadata.setContextRoot('/fulfilment/');
  systemPreferences.setHomePageURI('VQ_Home.jsp');
  draw('TAB');
  const logo = document.createElement('button');
  logo.id = 'hlogoclick';
  document.body.append(logo);
  // The handler looks for the element by its id when it is called, so the logo must already be in
  // the page.
  (vq as unknown as { headerlogo: { logoHandler(): void } }).headerlogo.logoHandler();
  logo.click();
  expect(open.mock.calls).toEqual(leadsHome ? [['/fulfilment/VQ_Home.jsp']] : []);
});
