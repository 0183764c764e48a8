/*
 * Checks the row of workspace icons against real tabs: which icons it has, which one is marked,
 * and what the menu of designed workspaces offers. The draw function sets up the metadata, the
 * tabs and the row, and summary turns the row into a short text with the marked icon in brackets.
 * Workspaces are opened by icon, by menu and directly through the tabs, as the mark must follow
 * all three.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { Container } from '../../toolkit/base/container';
import { Tabs } from '../../toolkit/tabs/tabs';
import type { ExcardIcon } from './excardIcon';
import { MasterScreen } from './masterScreen';

let host: Container;

afterEach(() => {
  host.destroy();
  systemPreferences.setDesignVarnelInd('N');
});

VRB.addBundle(VRB.getFWBundleKey(), {
  LBL_ZUV: 'New workspace',
  LBL_CUSTOM_WORKSPACES: 'Own workspaces',
});

/**
 * Draws the row of icons above tabs of these workspaces. A lower-case letter is a workspace that a user has designed.
 */
function draw(names: string, isDesignOn = true, hasLandingPage = false): MasterScreen {
  systemPreferences.setDesignVarnelInd(isDesignOn ? 'Y' : 'N');
  // Capital letters sort before 'a', so 'AbC' gives the system workspaces A and C and the designed
  // workspace b.
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [...names].map((WORKSPACE_ID) => ({
      WORKSPACE_ID,
      SYSTEM_WORKSPACE_IND: WORKSPACE_ID < 'a' ? 'Y' : 'N',
      WD_CHANNEL_ID: 'A',
    })),
  });
  const tabs = new Tabs({ items: [...names].map((name) => ({ itemId: name, title: name })) });
  if (hasLandingPage) tabs.insert(0, { itemId: 'MASTER_PANEL' });
  // The row reads the tabs while it is constructed, so they must be registered first.
  workspaceMetadata.setWorkspaceManager(tabs);
  const screen = new MasterScreen();
  host = new Container({ renderTo: document.body, items: [screen, tabs] });
  return screen;
}

const summary = (screen: MasterScreen) =>
  (screen.items as ExcardIcon[])
    .map(({ itemId, isSelected }) => (isSelected ? `[${itemId}]` : itemId))
    .join(' ');
const press = (role: 'button' | 'menuitem', name: string) =>
  userEvent.click(page.getByRole(role, { name, exact: true }));

test('the mark follows the workspaces, however they are opened', async () => {
  const screen = draw('AbC');
  expect(summary(screen)).toBe('[A] C addnewworkspace');
  await press('button', 'C');
  expect(summary(screen)).toBe('A [C] addnewworkspace');
  expect(document.activeElement?.querySelector('.C-selectedMaster.active-ws')).not.toBeNull();

  await press('button', 'Own workspaces');
  const choices = [...document.querySelectorAll('[role=menuitem]')];
  expect(choices.map(({ textContent }) => textContent)).toEqual(['New workspace', 'b']);
  await press('menuitem', 'b');
  // The workspace b has no icon of its own, so the shared icon takes the mark.
  expect(summary(screen)).toBe('A C [addnewworkspace]');
  workspaceMetadata.getWorkspaceManager()?.activate?.('A');
  expect(summary(screen)).toBe('[A] C addnewworkspace');
});

test('the menu of designed workspaces opens once, and leads to the store', async () => {
  const initAppstore = vi.fn();
  vq.appstore = { Jsutil: { initAppstore } };
  globalThis.WUXDOWNLOADMGR = { requestScripts: (_modules, callback) => callback?.() };
  const screen = draw('');
  // Without workspaces there is nothing else to mark, so the shared icon starts out selected.
  expect(summary(screen)).toBe('[addnewworkspace]');
  await press('button', 'Own workspaces');
  await press('button', 'Own workspaces');
  expect(document.querySelectorAll('[role=menu]')).toHaveLength(0);
  // Both clicks of a double click must count as one press. Otherwise the second would hide the
  // menu again, and its entry could not be pressed.
  await userEvent.dblClick(page.getByRole('button', { name: 'Own workspaces' }));
  await press('menuitem', 'New workspace');
  expect(initAppstore).toHaveBeenCalledOnce();
});

test('the landing page is none of the workspaces', async () => {
  const screen = draw('Ab', true, true);
  // The landing page has index 0 here and A has index 1, so no icon starts out marked.
  expect(summary(screen)).toBe('A addnewworkspace');
  await press('button', 'Own workspaces');
  const choices = [...document.querySelectorAll('[role=menuitem]')];
  expect(choices.map(({ textContent }) => textContent)).toEqual(['New workspace', 'b']);
  await press('menuitem', 'b');
  expect(summary(screen)).toBe('A [addnewworkspace]');
  workspaceMetadata.getWorkspaceManager()?.activate?.('MASTER_PANEL');
  expect(summary(screen)).toBe('A addnewworkspace');
});

test('without design mode only the workspaces of the system stand there', () => {
  // The tab a has index 0 but gets no icon, and B has index 1, so B stands there unmarked.
  expect(summary(draw('aB', false))).toBe('B');
});
