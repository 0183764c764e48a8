/*
 * Draws the whole desktop screen in a page of 1200 by 800 pixels and checks what a layout gives
 * the user: heights, the tab that opens, the dock, the store button and the footer. Each test
 * passes its settings to `start`, which registers them as a layout class, initializes the metadata
 * and only then builds the viewport. A test's own header or footer has to be registered before
 * `start`, because the screen is drawn there.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { untypedRegistry, VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { applicationLayout, type LayoutConfiguration } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { VCDM } from '#workspace/dock/dockModel';
import { getContainerResizeHeight } from '#workspace/utilities/screenSizes';
import { Component } from '../toolkit/base/component';
import type { Tabs } from '../toolkit/tabs/tabs';
import { DesktopViewport } from './viewport';
import './applicationContainer';

/**
 * The second name has tags and an entity, to show that a tab displays the tags as text but decodes
 * the entity.
 */
const workspaces = ['Orders', '<i>Claims</i> &amp; more', 'Reports'].map((name, index) => ({
  WORKSPACE_ID: `WS_${index}`,
  WORKSPACE_DISPLAY_NM: name,
  WD_CHANNEL_ID: 'A',
}));

let viewport: DesktopViewport;

beforeEach(async () => {
  await page.viewport(1200, 800);
  systemPreferences.setFramework('ext');
  preferences.setLayout('MENU');
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: workspaces });
});

afterEach(() => {
  viewport.destroy();
  vi.restoreAllMocks();
  systemPreferences.setDesignVarnelInd('false');
  // Checked after each test, since a viewport left in the page would be found by the queries of
  // the next one.
  expect(document.querySelector('.vq-viewport')).toBeNull();
});

/** Draws the screen for an application layout, and waits for its tabs. */
async function start(layout: LayoutConfiguration = {}): Promise<void> {
  const Layout = class {
    constructor() {
      Object.assign(this, layout);
    }
  };
  VLCR.registerCmp({ CONFIG: 'APPLICATION_LAYOUT', LAYOUT: 'MENU' }, Layout);
  applicationLayout.initializeApplicationLayoutMetadata();
  viewport = new DesktopViewport({ elem: null });
  await expect.element(page.getByRole('tablist')).toBeVisible();
}

const heightOf = (id: string) => document.getElementById(id)?.offsetHeight;
const openTab = () => document.querySelector('[role=tab][aria-selected=true]')?.textContent;

// The app remembers parts of an earlier layout, so other tests would get the ones from here.

test('the workspaces fill what the header leaves, and the layout names the first one', async () => {
  let heightAtOpening: number | undefined;
  const Header = class extends Component {
    constructor() {
      super({ height: 60 });
      // The tabs exist now, but none of them is open.
      const [, second] = (workspaceMetadata.getWorkspaceManager() as Tabs).items;
      // The header is built after the tabs are made and before one opens, so a listener added here
      // hears the first opening. It measures at that moment, when the height must already be
      // final.
      second?.on('activate', () => {
        heightAtOpening = getContainerResizeHeight();
      });
    }
  };
  untypedRegistry.registerCmp({ COMPONENT: 'ownheader', APPLICATION_FW: 'EXT' }, Header);
  await start({
    headerConfig: { enabled: true, component: 'ownheader' },
    varnelDockEnabled: true,
    workSpaceLayout: { config: { activeTab: 1 } },
  });
  // The page is 800 pixels high, so a header of 60 leaves 740. Fewer than 40 of these may go to
  // anything else, as the workspace must be higher than 700.
  expect([heightOf('APPLICATION_HEADER_AREA'), heightOf('CONTENT_AREA')]).toEqual([60, 740]);
  const tabs = workspaceMetadata.getWorkspaceManager();
  const workspace = document.querySelector<HTMLElement>('[data-item-id=WS_1]');
  expect(workspace?.offsetHeight).toBeGreaterThan(700);
  expect(getContainerResizeHeight()).toBe(workspace?.offsetHeight);
  expect(heightAtOpening).toBe(workspace?.offsetHeight);
  expect(openTab()).toBe('<i>Claims</i> & more');
  expect(tabs?.getActiveTab?.()?.itemId).toBe('WS_1');
  const docked = VCDM.getVarnelDockItems().map(({ varnelId }) => varnelId);
  expect(docked).toEqual(['WS_0', 'WS_1', 'WS_2']);
});

test('only with design mode on, users add workspaces from the app store', async () => {
  const button = () => page.getByRole('button', { name: 'New workspace' });
  await start();
  expect(button().query()).toBeNull();
  // The next `start` overwrites `viewport`, and `afterEach` destroys just the one held there, so
  // the first has to go here.
  viewport.destroy();

  const asked = vi.fn();
  const initAppstore = vi.fn();
  vq.appstore = { Jsutil: { initAppstore } };
  globalThis.WUXDOWNLOADMGR = {
    requestScripts(modules, callback) {
      asked(modules);
      callback?.();
    },
  };
  systemPreferences.setDesignVarnelInd('true');
  await start();
  await userEvent.click(button());
  expect(asked).toHaveBeenCalledWith(['APPSTORE']);
  expect(initAppstore).toHaveBeenCalledOnce();
});

test('the footer stands below each workspace, and not below the landing page', async () => {
  const Footer = class extends Component {
    constructor() {
      super({ height: 40 });
    }
  };
  untypedRegistry.registerCmp({ COMPONENT: 'ownfooter', APPLICATION_FW: 'EXT' }, Footer);
  await start({
    footerConfig: { enabled: true, component: 'ownfooter' },
    landingPage: { enabled: true },
  });
  const tabs = workspaceMetadata.getWorkspaceManager() as Tabs;
  // The positions 0, 1 and 2 select the tabs 0, 1 and 0: the landing page, the first workspace and
  // the landing page again. The last step shows that leaving a workspace hides the footer.
  for (const [position, height] of [0, 40, 0].entries()) {
    tabs.setActiveTab(position % 2);
    expect(heightOf('APPLICATION_FOOTER_AREA')).toBe(height);
  }
});
