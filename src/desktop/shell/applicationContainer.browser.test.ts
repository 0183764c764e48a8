/*
 * Runs the container of the workspace tabs in a browser, with the list of workspaces, the module
 * loader and the content of a workspace replaced. `start` builds the tabs from a list of ids; a
 * test then switches tabs and looks at the elements with the class `open`, the title and the
 * current workspace. The loader calls back at once, unless a test has put the module's name into
 * `waiting` and so decides itself when late code arrives. `start` needs the `stage` and `title`
 * made before each test.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { CommManager } from '#core/bus/commManager';
import { Component } from '#core/components/component';
import { LOGGER } from '#core/log/logger';
import { untypedRegistry, VLCR } from '#core/registries/componentRegistry';
import { VGH } from '#core/registries/globalHandlers';
import { loadCleaner } from '#kit/document/markup/cleaner';
import { applicationLayout, type LayoutConfiguration } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { WSManager } from '#workspace/managers/workspaceManager';
import { Container } from '../toolkit/base/container';
import type { Tabs } from '../toolkit/tabs/tabs';
import './applicationContainer';
import { workspaceTitleId } from './workspaceTitle';

/**
 * The container under test moves the first item of a workspace into the tab. So this class adds
 * one marked element, whose id tells which workspace is open.
 */
class Workspace extends Component {
  declare WORKSPACE_ID: string;

  override initialize(): void {
    this.addItem(new Container({ cls: 'open', itemId: this.WORKSPACE_ID }) as never);
  }
}

beforeAll(() => untypedRegistry.registerCmp({ COMP_TYPE: 'WORKSPACE_CONTAINER' }, Workspace));

let stage: Container;
let title: Container;
let tabs: Tabs;
/** The modules that have been requested and not loaded yet. */
let waiting: Map<string, () => void>;

beforeEach(async () => {
  await loadCleaner();
  waiting = new Map();
  globalThis.WUXDOWNLOADMGR = {
    requestScripts(module, callback) {
      // Keeps just the latest callback of a held module. A second request replaces the first, so a
      // test must fetch a callback before it causes another.
      if (waiting.has(String(module))) waiting.set(String(module), () => callback?.());
      else callback?.();
    },
  };
  title = new Container({ id: workspaceTitleId, renderTo: document.body });
  stage = new Container({ layout: 'fit', height: 400, renderTo: document.body });
});

afterEach(() => {
  stage.destroy();
  title.destroy();
  systemPreferences.setDesignVarnelInd('false');
});

function start(workspaceIds: string[], handlers: Record<string, string> = {}): void {
  const WORKSPACES = workspaceIds.map((WORKSPACE_ID) => ({
    WORKSPACE_ID,
    WORKSPACE_DISPLAY_NM: `<i>${WORKSPACE_ID}</i>`,
    WORKSPACE_ACTIVATE_HANDLER: handlers[WORKSPACE_ID],
    SYSTEM_WORKSPACE_IND: 'Y',
    WD_CHANNEL_ID: 'A',
  }));
  vi.spyOn(workspaceMetadata, 'getWorkspaces').mockReturnValue(WORKSPACES as never);
  const manager = new WSManager({ elem: stage, config: applicationLayout });
  tabs = manager.getContainer()?.getItem?.(0) as unknown as Tabs;
  stage.add(tabs);
  stage.doLayout();
}

const openWorkspaces = () =>
  [...document.querySelectorAll<HTMLElement>('.open')].map(({ dataset }) => dataset.itemId);

// The first opening replaces no workspace and isn't told, so the three openings here give two
// events. The title also shows that markup in a name appears as text.
test('each switch is told once, and leaves nothing of the last workspace behind', () => {
  const told: unknown[] = [];
  const listener = {};
  CommManager.registerHandler('onWorkspaceSwitch', 'test', listener, (ids) => told.push(ids));
  start(['DESK', 'NEWS']);
  expect(title.element.textContent).toBe('<I>DESK</I>');
  tabs.setActiveTab('NEWS');
  expect(openWorkspaces()).toEqual(['NEWS']);
  tabs.setActiveTab('DESK');
  expect(openWorkspaces()).toEqual(['DESK']);
  expect(title.element.textContent).toBe('<I>DESK</I>');
  expect(told).toEqual([
    { PREV_WORKSPACE_ID: 'DESK', PREVIOUS_WORKSPACE_ID: 'DESK', CURRENT_WORKSPACE_ID: 'NEWS' },
    { PREV_WORKSPACE_ID: 'NEWS', PREVIOUS_WORKSPACE_ID: 'NEWS', CURRENT_WORKSPACE_ID: 'DESK' },
  ]);
});

test('a workspace whose code comes late opens only if the user still waits for it, and once', () => {
  start(['DESK', 'NEWS']);
  waiting.set('WSPACE_NEWS', () => {});
  tabs.setActiveTab('NEWS');
  const first = waiting.get('WSPACE_NEWS');
  tabs.setActiveTab('DESK');
  first?.();
  expect(openWorkspaces()).toEqual(['DESK']);
  expect(workspaceMetadata.getCurrentWorkspace()?.itemId).toBe('DESK');

  tabs.setActiveTab('NEWS');
  const second = waiting.get('WSPACE_NEWS');
  // From here on, the module counts as loaded, and a new request is answered at once. Both
  // callbacks then run, but NEWS must be built just once.
  waiting.clear();
  first?.();
  second?.();
  expect(openWorkspaces()).toEqual(['NEWS']);
});

test('a workspace whose code could not be had is not built once the user has moved on', () => {
  start(['DESK', 'NEWS']);
  waiting.set('WSPACE_NEWS', () => {});
  tabs.setActiveTab('NEWS');
  // The code is still missing, so another request for it would wait again.
  waiting.get('WSPACE_NEWS')?.();
  // Read again, in case the call has left a new callback. It runs when DESK is back on show, and
  // must change neither the open workspace nor the current one.
  const next = waiting.get('WSPACE_NEWS');
  tabs.setActiveTab('DESK');
  next?.();
  expect(openWorkspaces()).toEqual(['DESK']);
  expect(workspaceMetadata.getCurrentWorkspace()?.itemId).toBe('DESK');
});

// A workspace opens if the answer is a truthy string, number or boolean. So 'yes' opens it, 0
// doesn't, and neither does an object, though that is truthy. The `undefined` row means that there
// is no handler, not that one returns nothing.
test.each([
  [undefined, true],
  [true, true],
  ['yes', true],
  [false, false],
  [0, false],
  [{ opens: true }, false],
  [null, false],
])('a handler that answers %j decides whether its workspace opens', (answer, opens) => {
  const handler = vi.fn(() => answer);
  // Without a handler of that name, the workspace opens as usual.
  if (answer !== undefined) VGH.registerHandler('decide', handler);
  else VGH.registerHandler('decide', undefined);
  start(['DESK'], { DESK: 'decide' });
  expect(openWorkspaces()).toEqual(opens ? ['DESK'] : []);
  expect(title.element.textContent).toBe(opens ? '<I>DESK</I>' : '');
  if (answer !== undefined) expect(handler).toHaveBeenCalledWith(tabs.items[0], true);
});

test('a workspace whose handler fails opens', () => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  VGH.registerHandler('decide', () => {
    throw new Error('The script has a mistake.');
  });
  start(['DESK'], { DESK: 'decide' });
  expect(openWorkspaces()).toEqual(['DESK']);
  expect(error).toHaveBeenCalledOnce();
});

// No handler is called `/empty.html`, so the text is taken as the address of a page. Leaving the
// tab removes its whole content, and the frame with it.
test('a page may replace a workspace, until the user leaves it', async () => {
  start(['HELP', 'DESK'], { HELP: '/empty.html' });
  const frame = () => document.querySelector('iframe');
  await expect.poll(() => frame()?.getAttribute('src')).toBe('/empty.html');
  tabs.setActiveTab('DESK');
  expect(frame()).toBeNull();
});

// A landing page that the layout wants is left out for a single workspace while design mode is
// off. Without a workspace, it shows even if the layout doesn't want it.
test.each([
  // The columns: whether the layout wants a landing page, whether the design mode is on, and the number of
  // workspaces.
  [true, false, 1, false],
  [true, false, 2, true],
  [true, true, 1, true],
  [false, true, 3, false],
  [false, false, 0, true],
])(
  'landing page %s, design %s, workspaces %i: the landing page shows %s',
  (wanted, isDesignOn, count, shows) => {
    const layout: LayoutConfiguration = { landingPage: { enabled: wanted } };
    const Layout = class {
      constructor() {
        Object.assign(this, layout);
      }
    };
    preferences.setLayout('CARD');
    VLCR.registerCmp({ CONFIG: 'APPLICATION_LAYOUT', LAYOUT: 'CARD' }, Layout);
    applicationLayout.initializeApplicationLayoutMetadata();
    systemPreferences.setDesignVarnelInd(String(isDesignOn));
    start(['A', 'B', 'C'].slice(0, count));
    // The landing page comes first and adds one tab: the row with true, false and 2 gives three
    // tabs, with `MASTER_PANEL` active.
    expect(tabs.getActiveTab()?.itemId).toBe(shows ? 'MASTER_PANEL' : 'A');
    expect(tabs.items).toHaveLength(count + Number(shows));
  },
);
