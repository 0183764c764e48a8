/*
 * Runs WSManager with the bare binding and checks what reaches the screen and which widgets stay
 * registered. The fake download manager records each requested module in held and answers at once,
 * unless areHeld tells it to wait. A test can so let modules arrive late or in another order.
 * Tests start with openPage and then switch through the manager or by raising the hashupdated
 * event.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { Flag } from '#core/values/flags';
import type { LandingPageName } from '#metadata/holders/applicationLayout';
import type { LaunchData } from '../contract/containers';
import type { HashManager } from '../contract/viewport';
import '#test/bareBinding/bareBinding';
import { CommManager } from '#core/bus/commManager';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { widgets } from '../widgets/widgets';
import { LayoutManager } from './layoutManager';
import type { WSManager } from './workspaceManager';

/**
 * All ids come from the name: HOME gives HOME_WS, HOME_LAYOUT and HOME_APP. With "N" as the
 * indicator, workspaceModule returns WSPACE_CUSTOM instead of an id of the workspace's own.
 */
const workspace = (name: string, SYSTEM_WORKSPACE_IND: Flag = 'Y') => ({
  WORKSPACE_ID: `${name}_WS`,
  SYSTEM_WORKSPACE_IND,
  WD_CHANNEL_ID: 'A',
  CHILD_LAYOUTS: [
    {
      LAYOUT_ID: `${name}_LAYOUT`,
      LD_CHANNEL_ID: 'A',
      CHILD_WIDGETS: [{ WIDGET_ID: `${name}_APP`, WI_CHANNEL_ID: 'A' }],
    },
  ],
});

/** The requested modules, with the callbacks that wait for them. */
let held: { module: unknown; arrive(): void }[];
let areHeld: boolean;

beforeEach(() => {
  vi.spyOn(LOGGER, 'info').mockReturnValue();
  held = [];
  areHeld = false;
  globalThis.WUXDOWNLOADMGR = {
    requestScripts(module, callback) {
      const arrive = () => callback?.();
      held.push({ module, arrive });
      if (!areHeld) arrive();
    },
  };
  const WORKSPACES = [workspace('HOME'), workspace('STOCK'), workspace('OWN', 'N')];
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES });
  // Vitest runs the returned function after each test. Without removing the handler, the manager
  // of a finished test would still react to the hash changes of the next one.
  return () => {
    const manager = workspaceMetadata.getWorkspaceManager();
    CommManager.removeHandler('hashupdated', 'vq.core', manager);
    vq.HashManager = undefined;
    vq.AppContainerUtil = undefined;
    vi.restoreAllMocks();
  };
});

function openPage({ landingPage = '', hash = {} } = {}): WSManager {
  vi.spyOn(applicationLayout, 'isLandingPageRequired').mockReturnValue(landingPage !== '');
  vi.spyOn(applicationLayout, 'getLandingPageComponentName').mockReturnValue(
    landingPage as LandingPageName,
  );
  // The hash and the landing page must be in place before the viewport is created, because the
  // constructor of WSManager calls handleWsLaunch, which reads them at once.
  vq.HashManager = { getHashData: () => hash } as HashManager;
  document.body.innerHTML = '<div id="CONTENT_DIV"></div>';
  VLCR.createInstance(
    { VIEW_TYPE: 'VIEWPORT' },
    { elem: document.querySelector('#CONTENT_DIV') as HTMLElement },
  );
  return workspaceMetadata.getWorkspaceManager() as WSManager;
}

const onScreen = () =>
  Array.from(document.querySelectorAll('.workspace, .landing-page'), ({ id }) => id);
/**
 * The data goes to handleWsLaunch in place of the current hash. An empty object names no
 * workspace, so the default is opened.
 */
const changeHash = (data: LaunchData) => CommManager.raiseEvent('hashupdated', data);

// The cases show the precedence: a workspace in the hash wins over the landing page, and the
// landing page wins over the first workspace.
it.each([
  [{}, 'HOME_WS'],
  [{ landingPage: 'cards' }, 'cards'],
  [{ landingPage: 'cards', hash: { WORKSPACE_ID: 'STOCK_WS' } }, 'STOCK_WS'],
])('chooses what to show first: %o', (page, expected) => {
  openPage(page);
  expect(onScreen()).toEqual([expected]);
});

it('holds the widgets of the open workspace only, whoever switches', () => {
  const manager = openPage();
  const registered = () => widgets.listWidgets().flatMap(Object.keys);
  expect(registered()).toEqual(['HOME_APP']);
  manager.switchWorkspace('STOCK_WS');
  expect(registered()).toEqual(['STOCK_APP']);
  changeHash({ WORKSPACE_ID: 'OWN_WS' });
  expect(registered()).toEqual(['OWN_APP']);
  expect(held.map(({ module }) => module)).toEqual([
    'WSPACE_HOME_WS',
    'WSPACE_STOCK_WS',
    'WSPACE_CUSTOM',
  ]);

  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  // A container without switchWorkspace makes the manager take its other branch: leaveWorkspace
  // empties the widget registry, and one error is logged.
  manager.ApplicationContainer = {};
  manager.switchWorkspace('HOME_WS');
  expect(error).toHaveBeenCalledOnce();
  expect(registered()).toEqual([]);
});

it('leaves the screen alone when the module of a workspace comes too late', () => {
  areHeld = true;
  openPage({ landingPage: 'cards' });
  changeHash({ WORKSPACE_ID: 'STOCK_WS' });
  // Going back to the landing page requests no module, so held keeps its single entry. The switch
  // number has moved on by the time the module of STOCK_WS arrives, and its callback returns
  // without opening anything.
  changeHash({});
  for (const { arrive } of held) arrive();
  expect(held).toHaveLength(1);
  expect(onScreen()).toEqual(['cards']);
});

it('fills every tab of a panel, in whatever order the modules come', () => {
  const manager = openPage();
  areHeld = true;
  // The module of HOME_WS was requested and delivered during openPage. Its entry is dropped so
  // that only the two requests below are replayed.
  held = [];
  const panel = { add: vi.fn(), doLayout: vi.fn() };
  const callback = vi.fn();
  for (const WORKSPACE_ID of ['HOME_WS', 'STOCK_WS']) {
    manager.wsSelectionHandler({ WORKSPACE_ID, SYSTEM_WORKSPACE_IND: 'Y' }, panel, callback);
  }
  // STOCK_WS arrives first here. With a panel, the check for the latest switch is skipped, so the
  // older request for HOME_WS still adds its tab.
  for (const { arrive } of held.reverse()) arrive();
  expect(panel.add.mock.calls.map(([{ id }]) => id)).toEqual(['STOCK_WS', 'HOME_WS']);
  expect(callback).toHaveBeenCalledTimes(2);
});

it('lets a launch suppress one change of the hash', () => {
  openPage();
  // The first change of the hash resets this flag to false and leaves the screen and the widgets
  // as they are. The second, identical change then opens STOCK_WS.
  vq.AppContainerUtil = { disableWSLaunch: true };
  changeHash({ WORKSPACE_ID: 'STOCK_WS' });
  expect(onScreen()).toEqual(['HOME_WS']);
  expect(widgets.hasWidgetObject('HOME_APP')).toBe(true);
  changeHash({ WORKSPACE_ID: 'STOCK_WS' });
  expect(onScreen()).toEqual(['STOCK_WS']);
});

it('gives the layout on screen, its widgets and its context app', () => {
  openPage();
  const manager = workspaceMetadata.getLayoutManager() as LayoutManager;
  expect(manager).toBeInstanceOf(LayoutManager);
  expect(manager.getWidgetContainerComponent()).toBe(manager.widgetContainer);
  const elem = document.querySelector('#HOME_LAYOUT');
  // The element comes from getContextApp of the layout container, which is asked once the panel
  // has been created.
  expect(manager.getContextAppPanel({ elem: elem as HTMLElement })).toBe(
    elem?.querySelector('#contextApp'),
  );
});
