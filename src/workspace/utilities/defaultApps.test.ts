/*
 * Checks the search for a default app in a context menu, and the path from the current workspace
 * through its default widget to the evaluator that opens the app. Both have to cope with a gap at
 * any of the tested steps.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { getDefaultContextApp, loadDefaultApp } from './defaultApps';

afterEach(() => {
  vi.unstubAllGlobals();
});

test.each([
  [
    [
      {
        child_nodes: [
          { menu_id: 'A', default_menu: 'N' },
          { menu_id: 'B', default_menu: 'Y' },
        ],
      },
    ],
    'B',
  ],
  [[{ child_nodes: [{ menu_id: 'A' }] }], null],
  [[{ child_nodes: '' }], null],
  [[], null],
  [undefined, null],
])('the default context app of the menu %j is %o', (menu, app) => {
  // Without the global `QMM` there is no menu, so the answer is `null` whatever the row holds.
  expect(getDefaultContextApp('ORDERS')).toBeNull();
  vi.stubGlobal('QMM', { getContextMenuList: (id: string) => (id === 'ORDERS' ? menu : []) });
  expect(getDefaultContextApp('ORDERS')).toBe(app);
});

test('the default widget of the layout opens its default app', () => {
  const view = {};
  // It returns true only for the very object that the widget gives as its current view, so a
  // result of true also proves that this view was handed on.
  const doSelect = vi.fn((given) => given === view);
  // `getSelectedPanel` reads this variable anew at each call, so clearing it later simulates a
  // panel without an evaluator.
  let evaluator: object | undefined = { doSelect };
  const widget = {
    mvh: { getSelectedPanel: () => ({ renderer: { evaluator } }) },
    getCurrentViewObj: () => view,
  };
  const appMVRegistry = new AppMVRegistry();
  appMVRegistry.registerWidget('ORDERS', widget as object);
  const container = { appMVRegistry, defaultWidget: 'ORDERS' };

  expect(loadDefaultApp()).toBe(false);
  workspaceMetadata.setCurrentWorkspace({ getWidgetContainer: () => container });
  expect(loadDefaultApp()).toBe(true);
  evaluator = undefined;
  expect(loadDefaultApp()).toBe(false);
  container.defaultWidget = 'GONE';
  expect(loadDefaultApp()).toBe(false);
});
