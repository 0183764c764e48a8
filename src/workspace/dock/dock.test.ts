/*
 * Checks the dock model together with the controller that fills it. Both work on the one shared
 * VCDM, whose events are collected in an array. The app dock and that array are emptied before
 * each test, while the list of workspaces, the metadata and the preferences carry over from one
 * test to the next.
 */
import { beforeEach, expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { dockController } from './dockController';
import { VCDM } from './dockModel';

const raised: unknown[][] = [];

// The model also raises appclosed when a single icon is added. It is not recorded here, so that
// call leaves just appdocked in the expected list.
for (const event of ['appdocked', 'appundocked', 'removeall']) {
  VCDM.getInstance().on(event, (...values) => raised.push([event, ...values]));
}

// Emptying the dock raises removeall itself, so the array has to be cleared after it.
beforeEach(() => {
  VCDM.emptyAppDock();
  raised.length = 0;
});

const orders = { id: 'ORDERS', label: 'Orders' };
const bids = { id: 'BIDS', label: 'Bids' };

test('listeners follow the closed apps', () => {
  VCDM.addIconToAppDockModel(orders);
  VCDM.populateAppDockModel([{ isHomeIcon: 'Y' }, bids, orders]);
  // The second removal finds no such id and raises nothing, which is why appundocked is expected
  // once.
  VCDM.removeIconFromAppDock('BIDS');
  VCDM.removeIconFromAppDock('BIDS');
  expect(VCDM.getAppDockItems()).toEqual([{ isHomeIcon: 'Y' }, orders]);
  expect(raised).toEqual([
    ['appdocked', orders],
    ['removeall'],
    ['appdocked', { isHomeIcon: 'Y' }],
    ['appdocked', bids],
    ['appdocked', orders],
    ['appundocked', 'BIDS'],
  ]);
});

test('a layout docks its closed apps, each under its own text', () => {
  const app = (id: string, title: string, closed: Flag = 'Y', bundle = 'dock') => ({
    WIDGET_ID: id,
    WGT_TITLE: title,
    CLOSED_IND: closed,
    WIDGET_BUNDLE_KEY: bundle,
    WI_CHANNEL_ID: 'A',
  });
  // One app for each way to a label: ORDERS has a text under its id, which wins over the one under
  // its title. BIDS has one only under its title, and STOCK and NEWS keep the title as it stands.
  // OPEN is not closed, so it gets no icon.
  const apps = [
    app('ORDERS', 'LBL_ORDERS'),
    app('BIDS', 'LBL_BIDS'),
    app('OPEN', 'Open', 'N'),
    app('STOCK', 'Stock'),
    app('NEWS', 'News', 'Y', 'none'),
  ];
  VRB.addBundle('dock', { ORDERS: 'Orders', LBL_ORDERS: 'Other', LBL_BIDS: 'Bids' });
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [
      {
        WORKSPACE_ID: 'HOME_WS',
        WD_CHANNEL_ID: 'A',
        CHILD_LAYOUTS: [{ LAYOUT_ID: 'HOME', CHILD_WIDGETS: apps }, { LAYOUT_ID: 'EMPTY' }],
      },
    ],
  });
  const labels = { ORDERS: 'Orders', BIDS: 'Bids', STOCK: 'Stock', NEWS: 'News' };
  const closedApps = Object.entries(labels).map(([id, label]) => ({
    id,
    label,
    LAYOUT_ID: 'HOME',
  }));
  dockController.initializeAppDock('HOME_WS', 'HOME');
  expect(VCDM.getAppDockItems()).toEqual(closedApps);
  dockController.initializeAppDock('HOME_WS', 'EMPTY');
  expect(VCDM.getAppDockItems()).toEqual([]);

  // A first tab with this id counts as a landing page, so the home icon appears even for a layout
  // without apps.
  workspaceMetadata.setWorkspaceManager({ items: [{ itemId: 'MASTER_PANEL' }] });
  dockController.initializeAppDock('HOME_WS', 'EMPTY');
  expect(VCDM.getAppDockItems()).toEqual([{ isHomeIcon: 'Y' }]);
});

test('workspaces stand in their dock, and the designer behind them', () => {
  dockController.initializeVarnelDock();
  expect(VCDM.getVarnelDockItems()).toEqual([]);
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_ZUV: 'New workspace' });
  systemPreferences.setDesignVarnelInd('Y');
  workspaceMetadata.setWorkspaceManager({
    items: [
      { itemId: 'HOME_WS', title: 'Home' },
      { itemId: 'STOCK_WS', title: 'Stock' },
    ],
  });
  dockController.initializeVarnelDock();
  expect(VCDM.getVarnelDockItems()).toEqual([
    { varnelId: 'HOME_WS', varnelLabel: 'Home', varnelIndex: 0 },
    { varnelId: 'STOCK_WS', varnelLabel: 'Stock', varnelIndex: 1 },
    { varnelId: 'addnewworkspace', varnelLabel: 'New workspace' },
  ]);
});
