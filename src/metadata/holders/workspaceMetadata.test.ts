import { beforeEach, expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { preferences } from '../preferences/preferences';
import { workspaceMetadata } from './workspaceMetadata';
import type { WidgetEntry, WorkspaceDefinition } from './workspaces/definitions';

const workspace = (id: string, channels?: string, more: object = {}): WorkspaceDefinition => ({
  WORKSPACE_ID: id,
  WD_CHANNEL_ID: channels,
  SYSTEM_WORKSPACE_IND: 'Y',
  ...more,
});

const widgets = () => [
  { WIDGET_ID: 'LIST', WI_CHANNEL_ID: 'A', WGT_HEADER_IND: 'N', APPS_IN_A_ROW: '2' },
  { WIDGET_ID: 'CHART', WI_CHANNEL_ID: 'T', WIDGET_PXL_HT: '300', WGT_HEADER_IND: 'n' },
  { WIDGET_ID: 'MAP', WI_CHANNEL_ID: 'M,T', DEFAULT_WIDGET_IND: 'Y', APPS_IN_A_ROW: '' },
];

const sales = () =>
  workspace('SALES', 'M,T', {
    BUNDLE_KEY: 'shop',
    WORKSPACE_DISPLAY_NM: 'LBL_SALES',
    CHILD_LAYOUTS: [
      { LAYOUT_ID: 'DESK', LD_CHANNEL_ID: 'T', CONTEXT_APP_WIDGET: 'CONTEXT', CHILD_WIDGETS: '' },
      { LAYOUT_ID: 'ORDERS', LD_CHANNEL_ID: 'A', CHILD_WIDGETS: widgets() },
    ],
  });

const give = (...WORKSPACES: WorkspaceDefinition[]) =>
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES });

const ids = () => workspaceMetadata.getWorkspaces().map(({ WORKSPACE_ID }) => WORKSPACE_ID);

beforeEach(() => {
  workspaceMetadata.setDevice('M');
  workspaceMetadata.setWorkspaceManager(null);
  workspaceMetadata.setCurrentWorkspaceId('');
  workspaceMetadata.setCurrentLayoutObj(null);
  give(sales(), workspace('ADMIN', 'A'));
});

test('a device gets the workspaces of its channel', () => {
  const all = [
    workspace('EVERY', 'A'),
    workspace('BOTH', 'M,T'),
    workspace('LISTED_A', 'A,M'),
    workspace('BLANK', 'T, M'),
    workspace('NONE'),
  ];
  give(...all);
  expect(ids()).toEqual(['EVERY', 'BOTH', 'LISTED_A']);
  workspaceMetadata.setDevice(null);
  give(...all);
  expect(ids()).toEqual(['EVERY']);
  give();
  workspaceMetadata.setApplicationNodeStr(null);
  expect(ids()).toEqual(['EVERY']);
  expect(workspaceMetadata.getDeviceFilter('A', 'M')).toBe(false);
});

test('workspaces of the user come and go', () => {
  const tabs = [{ itemId: 'SALES' }, { itemId: 'MINE' }];
  workspaceMetadata.setWorkspaceManager({ items: tabs });
  workspaceMetadata.setWorkspace(workspace('MINE'));
  workspaceMetadata.setWorkspace(workspace('MINE', 'A', { SYSTEM_WORKSPACE_IND: 'N' }));
  expect(ids()).toEqual(['SALES', 'ADMIN', 'MINE']);
  expect(workspaceMetadata.getSystemWorkspaces()).toEqual(['SALES', 'ADMIN']);
  workspaceMetadata.deleteCustomWorkspaceById('MINE');
  workspaceMetadata.deleteCustomWorkspaceById('MINE');
  expect(ids()).toEqual(['SALES', 'ADMIN']);
  expect(tabs).toEqual([{ itemId: 'SALES' }]);
});

test('the built-in workspace opens by its id, and is in no list', () => {
  workspaceMetadata.setCurrentWorkspaceId('ADDITIONAL_REQUEST');
  expect(workspaceMetadata.getCurrentWorkspaceId()).toBe('ADDITIONAL_REQUEST');
  expect(workspaceMetadata.getCurrentWorkspaceLayout()).toBe('ADDITIONAL_DISPLAY');
  expect(workspaceMetadata.getUpdatedLayoutDef('ADDITIONAL_DISPLAY')).toBeDefined();
  expect(ids()).not.toContain('ADDITIONAL_REQUEST');
});

test('the workspace on screen is the one set, else the active tab, else the first', () => {
  const current = () => workspaceMetadata.getCurrentWorkspaceId();
  expect(current()).toBe('SALES');
  workspaceMetadata.setWorkspaceManager({});
  expect(current()).toBeNull();
  const tab = { itemId: 'ADMIN', title: 'LBL_ADMIN' };
  workspaceMetadata.setWorkspaceManager({ getActiveTab: () => tab });
  expect([current(), workspaceMetadata.getCurrentWorkspace()]).toEqual(['ADMIN', tab]);
  workspaceMetadata.setWorkspace(workspace('MINE', 'A', { SYSTEM_WORKSPACE_ID: 'SALES' }));
  workspaceMetadata.setCurrentWorkspaceId('MINE');
  expect(current()).toBe('SALES');
  expect(workspaceMetadata.getUpdatedWS()?.WORKSPACE_ID).toBe('MINE');
  workspaceMetadata.setCurrentWorkspaceId('UNKNOWN');
  expect(current()).toBeNull();
});

test('titles come from the bundles', () => {
  VRB.addBundle('shop', { LBL_SALES: 'Sales', LBL_ADMIN: 'Administration' });
  expect(workspaceMetadata.getCurrentWorkspaceTitle()).toBe('Sales');
  const getActiveTab = () => ({ itemId: 'ADMIN', title: 'LBL_ADMIN' });
  workspaceMetadata.setWorkspaceManager({ getActiveTab });
  expect(workspaceMetadata.getCurrentWorkspaceTitle()).toBe('Administration');
  workspaceMetadata.setWorkspaceManager({ getActiveTab, items: [{ itemId: 'MASTER_PANEL' }] });
  expect(workspaceMetadata.getCurrentWorkspaceTitle()).toBe('');
  expect(JSON.parse(workspaceMetadata.getWorkspacesDetail())[0]).toEqual({
    WORKSPACE_ID: 'SALES',
    WORKSPACE_DISPLAY_NM: 'Sales',
    SYSTEM_WORKSPACE_IND: 'Y',
  });
});

test('the layout on screen is known only while its container is', () => {
  workspaceMetadata.setCurrentLayoutId('ORDERS');
  expect(workspaceMetadata.getCurrentLayoutId()).toBe('');
  workspaceMetadata.setCurrentLayoutObj({ itemId: 'DESK_LAYOUT_CONTAINER' });
  expect(workspaceMetadata.getCurrentLayoutId()).toBe('ORDERS');
  workspaceMetadata.setCurrentLayoutId('');
  expect(workspaceMetadata.getCurrentLayoutId()).toBe('DESK');
  workspaceMetadata.setCurrentLayoutObj({ itemId: 'DESK' });
  expect(workspaceMetadata.getCurrentLayoutId()).toBe('');
});

test('layouts and widgets are those of the device', () => {
  const widgetIds = (layout: string) =>
    workspaceMetadata.getAppsByLayoutId('SALES', layout).map(({ WIDGET_ID }) => WIDGET_ID);
  expect(workspaceMetadata.getLayoutsForWS().map(({ LAYOUT_ID }) => LAYOUT_ID)).toEqual(['ORDERS']);
  expect([widgetIds('ORDERS'), widgetIds('DESK'), widgetIds('NONE')]).toEqual([
    ['LIST', 'MAP'],
    [],
    [],
  ]);
  expect(workspaceMetadata.getAppByLayoutId('SALES', 'ORDERS', 'MAP')).toMatchObject(
    widgets()[2] ?? {},
  );
  expect(workspaceMetadata.getAppByLayoutId('SALES', 'ORDERS', 'CHART')).toBe('');
  expect(workspaceMetadata.getAppByLayoutId('NONE', 'ORDERS', 'CHART')).toBeUndefined();
  expect(workspaceMetadata.getWidgetsByWorkspaceId('SALES')).toHaveLength(3);
  expect(['ORDERS', 'DESK', 'NONE'].map((id) => workspaceMetadata.getDefaultApp(id))).toEqual([
    'MAP',
    'CONTEXT',
    false,
  ]);
});

test('a widget has its own settings in each layout', () => {
  const of = (widgetId: string) => [
    workspaceMetadata.getWidgetHeaderInd(widgetId, 'ORDERS'),
    workspaceMetadata.getNumberOfApps(widgetId, 'ORDERS'),
    workspaceMetadata.getDefaultWidgetInd(widgetId, 'ORDERS'),
    workspaceMetadata.getWidgetHtInPixels(widgetId),
  ];
  expect(['LIST', 'CHART', 'MAP', 'NONE'].map(of)).toEqual([
    [false, 2, false, undefined],
    [true, 3, false, '300'],
    [true, 3, true, undefined],
    [true, 3, false, undefined],
  ]);
});

test('changes of widgets are seen by all who hold the list', () => {
  const info = vi.spyOn(LOGGER, 'info').mockImplementation(() => {});
  const [list, chart] = workspaceMetadata.getWidgetsByWorkspaceId('SALES');
  const change: WidgetEntry = { WIDGET_ID: 'LIST', CLOSED_IND: 'Y', POSITION: '4' };
  workspaceMetadata.setUpdatedWS([{ Layout_ID: 'NONE', Widgets: [change] }]);
  expect(list).not.toHaveProperty('POSITION');
  workspaceMetadata.setUpdatedWS([{ Layout_ID: 'ORDERS', Widgets: [change] }]);
  workspaceMetadata.updateWidgetDef('ORDERS', 'CHART', { CLOSED_IND: 'Y' });
  workspaceMetadata.upgradeWidgetVersion('CHART', 7);
  expect(list).toMatchObject({ CLOSED_IND: 'N', POSITION: '4' });
  expect(chart).toMatchObject({ CLOSED_IND: 'Y', VER_NO: 7 });
  expect(info).toHaveBeenCalledExactlyOnceWith('Upgrading version of CHART to 7. ', chart);
});

test('the layout of the app tells of a landing page and a dock', () => {
  const answers = () => [
    ...['SALES', 'ADMIN', 'NONE'].map((id) => workspaceMetadata.getWorkspaceIndex(id)),
    workspaceMetadata.isWidgetCatalogRequired(),
  ];
  expect(answers()).toEqual([0, 1, 0, false]);
  class Configuration {
    landingPage = { enabled: true };
    appDockEnabled = true;
  }
  VLCR.registerCmp({ CONFIG: 'APPLICATION_LAYOUT', LAYOUT: 'CARD' }, Configuration);
  preferences.setApplicaionLayout('CARD');
  expect(answers()).toEqual([1, 2, 0, true]);
  expect(workspaceMetadata.getApplicationLayout()).toBe('CARD');
});

test('the holder has two names', () => {
  expect([vq.workspace?.metadata, vq.core.ws.metadata]).toEqual([
    workspaceMetadata,
    workspaceMetadata,
  ]);
});
