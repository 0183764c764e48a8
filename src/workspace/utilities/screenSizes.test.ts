/*
 * Checks the computed sizes against stubbed window and screen measures, once for each way of
 * measuring and once for each layout. Header and footer together take 90 pixels throughout.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import * as sizes from './screenSizes';

beforeAll(() => {
  // The fractions show that results are rounded down: 800.5 - 90 gives 710.
  vi.stubGlobal('innerHeight', 800.5);
  vi.stubGlobal('innerWidth', 1200.5);
  vi.stubGlobal('document', { documentElement: { clientHeight: 700 } });
  vi.stubGlobal('screen', { height: 1000, availHeight: 960, availWidth: 1300 });
  preferences.setWorkspaceHeaderHeight('60');
  preferences.setWorkspaceFooterHeight('30');
});
afterAll(() => {
  vi.unstubAllGlobals();
});

// "MSIE 10.0" counts as a current browser, because the pattern wants a single digit from 6 to 8
// before the dot. For version 8, the widget height is (700 - 190) / 2 - 2 = 253, and the grid
// height is 1000 - 25 - 25 - 18 = 932.
test.each([
  ['Chrome/120.0', { widget: 305, height: 710, width: 1200, cascade: 750, grid: 935, wider: 950 }],
  ['MSIE 10.0', { widget: 305, height: 710, width: 1200, cascade: 750, grid: 935, wider: 950 }],
  ['MSIE 6.0', { widget: 253, height: 610, width: 1295, cascade: 750, grid: 965, wider: 965 }],
  ['MSIE 8.0', { widget: 253, height: 610, width: 1295, cascade: 725, grid: 932, wider: 947 }],
])('sizes in %s', (userAgent, expected) => {
  vi.stubGlobal('navigator', { userAgent });
  expect({
    widget: sizes.getWidgetResizeHeight(),
    height: sizes.getContainerResizeHeight(),
    width: sizes.getContainerResizeWidth(),
    cascade: sizes.getCaschConResizeHeight(),
    grid: sizes.getGridResizeHeight(25, 0),
    wider: sizes.getGridResizeHeight(25, 10),
  }).toEqual(expected);
});

test('menus, tabs and docks take height from the workspace', () => {
  vi.stubGlobal('navigator', { userAgent: 'Chrome/120.0' });
  const heights = ['TAB', 'CARD', 'MENU', 'ZAV'].map((layout) => {
    preferences.setLayout(layout);
    return sizes.getContainerResizeHeight();
  });
  // From 710.5, the tabs take 29, the cards 50 and the menu 35. A layout that is not in the map,
  // such as `ZAV`, takes nothing.
  expect(heights).toEqual([681, 660, 675, 710]);
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [{ WORKSPACE_ID: 'HOME_WS', WD_CHANNEL_ID: 'A' }],
  });
  preferences.setMenuPanelHeightByWorkspaceId('HOME_WS', 20);
  // `ZAV` is still the layout here, so only the menu panel's 20 pixels are added to the frame.
  expect(sizes.getContainerResizeHeight()).toBe(690);
});
