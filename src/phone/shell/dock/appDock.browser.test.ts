/*
 * Works the dock for closed widgets by tap, key and late template, and reads the badge, the titles
 * and the visibility from the page. A widget that is given back shows up as a call of addApps,
 * which the current workspace's container provides. The list of closed widgets in
 * workspaceMetadata is shared with the dock. Templates arrive at once unless a test sets held,
 * which keeps them until the test lets them in.
 */
import 'templates:jqtbs_UITEMPLATES';
import { beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import '#kit/templateHelpers/helpers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import '#workspace/templates/templateManager';
import { AppDock } from './appDock';

/**
 * The title contains markup, so the expected titles also show that it is displayed as plain text.
 */
const filter = { ITEM_ID: 'FILTER_APP', ITEM_TITLE: 'Filter <b>', LAYOUT_ID: 'ORD_MAIN' };
const addApps = vi.fn();

/** Templates that are asked for before the module has loaded. */
let held: (() => void)[] | undefined;

const find = (selector: string) => document.querySelector<HTMLElement>(selector);
const badge = () => find('.vq-app-dock__notification')?.textContent;
const titles = () =>
  [...document.querySelectorAll('.vq-app-dock__app-name')].map(({ textContent }) => textContent);
/**
 * Gives undefined for a missing element, so an expected false means that it exists but is hidden.
 */
const isShown = (selector: string) => find(selector)?.checkVisibility();
const tap = (selector: string) => userEvent.click(find(selector) as HTMLElement);
const marks = () => document.querySelectorAll('[class*="dock-open"], [class*="-open"]').length;

beforeEach(() => {
  held = undefined;
  addApps.mockClear();
  // Replacing the content of the body leaves its own classes in place, so they are reset
  // separately.
  document.body.className = '';
  document.body.innerHTML =
    '<div id="HEADER_DIV"></div><div id="CONTENT_DIV"></div><div id="FOOTER_DIV"></div>';
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_MASTER_LABEL: 'Home', LBL_EMPTYDOCK: 'Empty' });
  preferences.setLoadCompiledTemplate(true);
  vq.templateManager.reInitIsJsFile();
  globalThis.WUXDOWNLOADMGR = {
    requestScripts: (_, callback) => {
      if (held) held.push(() => callback?.());
      else callback?.();
    },
  };
  workspaceMetadata.setCurrentWorkspace({ getWidgetContainer: () => ({ addApps }) } as object);
  vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId').mockReturnValue('ORDERS_WS');
});

it('keeps a closed widget once and gives it back to its layout', async () => {
  const dock = new AppDock({ parent: '#FOOTER_DIV' });
  expect([badge(), isShown('#vq-dock'), find('.notify')?.textContent?.trim()]).toEqual([
    '0',
    true,
    'Empty',
  ]);
  expect(isShown('.vq-app-dock__notification')).toBe(false);
  // The same widget comes twice in one call and once more in the next, and still counts as 1.
  dock.addAppItem([filter, filter]);
  dock.addAppItem([filter]);
  expect([badge(), titles()]).toEqual(['1', ['Filter <b>']]);
  expect(isShown('.vq-app-dock__notification')).toBe(true);
  // This is the list itself and not a copy: the dock sees the records pushed here, and splice(0)
  // below reads what is left and empties it for the next test.
  const closed = workspaceMetadata.getCatalogCache();
  closed.push(
    { WORKSPACE_ID: 'ORDERS_WS', ITEM_ID: 'FILTER_APP' },
    { WORKSPACE_ID: 'CLAIMS_WS', ITEM_ID: 'FILTER_APP' },
  );

  await tap('.vq-app-dock__handle');
  expect(find('.vq-app-dock__open')).not.toBeNull();
  await tap('[data-item-id="FILTER_APP"]');
  expect([badge(), titles(), marks()]).toEqual(['0', [], 0]);
  expect(addApps.mock.calls).toEqual([['FILTER_APP', 'ORD_MAIN']]);
  // Only the record of the current workspace, ORDERS_WS, is gone; the same widget closed in
  // CLAIMS_WS keeps its own.
  expect(closed.splice(0)).toEqual([{ WORKSPACE_ID: 'CLAIMS_WS', ITEM_ID: 'FILTER_APP' }]);

  dock.addAppItem([filter]);
  expect(badge()).toBe('1');
});

it('a double tap opens the drawer, and one on an entry gives one widget back', async () => {
  const dock = new AppDock({ parent: '#FOOTER_DIV' });
  dock.addAppItem([filter, { ...filter, ITEM_ID: 'CHART_APP' }]);
  await userEvent.dblClick(find('.vq-app-dock__handle') as HTMLElement);
  expect(find('.vq-app-dock__open')).not.toBeNull();
  // The first tap takes the entry out of the list. The second must not give CHART_APP back as
  // well, so the badge stays at 1.
  await userEvent.dblClick(find('[data-item-id="FILTER_APP"]') as HTMLElement);
  expect(addApps.mock.calls).toEqual([['FILTER_APP', 'ORD_MAIN']]);
  expect([badge(), marks()]).toEqual(['1', 0]);
});

it('a widget that was closed in two layouts leaves no record of either', () => {
  const dock = new AppDock({ parent: '#FOOTER_DIV' });
  // One widget in two layouts makes two entries. If removeApp left a record of either, adding both
  // again would give less than 2.
  const both = [filter, { ...filter, LAYOUT_ID: 'ORD_MORE' }];
  dock.addAppItem(both);
  dock.removeApp('FILTER_APP');
  dock.addAppItem(both);
  expect(badge()).toBe('2');
});

it('with a landing page it holds the way home, which never counts', async () => {
  const switchWorkspace = vi.fn();
  const getContainer = () => ({ switchWorkspace });
  workspaceMetadata.setWorkspaceManager({ getContainer });
  const dock = new AppDock({ parent: '#FOOTER_DIV', homeButton: true });
  // With a home button the dock stays hidden until showAppDock is called.
  expect(isShown('#vq-dock')).toBe(false);
  dock.showAppDock();
  dock.addAppItem([filter]);
  expect([badge(), titles()]).toEqual(['1', ['Home', 'Filter <b>']]);
  dock.cleanDock();
  expect([badge(), titles()]).toEqual(['0', ['Home']]);
  await tap('.vq-app-dock__handle');
  await tap('[data-item-id="MasterLayout"]');
  // One call without arguments, so neither an id nor launch data is passed on.
  await expect.poll(() => switchWorkspace.mock.calls).toEqual([[]]);
  expect([isShown('#vq-dock'), marks()]).toEqual([false, 0]);
});

it('by keyboard it takes the focus each time, and the escape key returns it', async () => {
  new AppDock({ parent: '#FOOTER_DIV' });
  const handle = find('.vq-app-dock__handle') as HTMLElement;
  // The second round shows that the focus moves at each opening, not just the first.
  for (const _ of ['first', 'again']) {
    handle.focus();
    await userEvent.keyboard('{Enter}{Tab}');
    expect(document.activeElement).toBe(find('.vq-app-dock__cancel'));
    await userEvent.keyboard('{Escape}');
    expect([marks(), document.activeElement]).toEqual([0, handle]);
  }
});

it('late templates change nothing that has happened since', () => {
  // Set before the dock is created, so that its requests for templates are held back.
  held = [];
  const dock = new AppDock({ parent: '#FOOTER_DIV', homeButton: true });
  dock.showAppDock();
  dock.addAppItem([filter]);
  dock.cleanDock();
  const arrivals = held;
  // From here on, a request made while the held ones arrive is answered at once.
  held = undefined;
  // The last request is answered first. Even so the final state must hold: the dock is shown, and
  // the widget that was added and cleared doesn't come back.
  for (const arrive of arrivals.reverse()) arrive();
  expect([isShown('#vq-dock'), badge(), titles()]).toEqual([true, '0', ['Home']]);
});
