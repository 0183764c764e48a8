/*
 * Checks the division of the grid into cells, the names of workspaces and the search for a layout.
 * The last two read shared metadata and text bundles, which are filled again before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { percentageToCell } from './gridCells';
import { getLayoutIndex } from './layoutIndex';
import { workspaceDisplayName } from './workspaceName';

beforeEach(() => {
  const layouts = ['MAIN', 'MORE'].map((LAYOUT_ID) => ({ LAYOUT_ID, LD_CHANNEL_ID: 'A' }));
  const workspace = { WD_CHANNEL_ID: 'A', BUNDLE_KEY: 'fulfilment' };
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [
      { ...workspace, WORKSPACE_ID: 'ORDERS_WS', CHILD_LAYOUTS: layouts },
      { ...workspace, WORKSPACE_ID: 'CLAIMS_WS' },
    ],
  });
  VRB.addBundle('fulfilment', { LBL_ORDERS: 'My orders' });
  VRB.addBundle(VRB.getFWBundleKey(), { VARNEL_TECHNOLOGY: 'Zav' });
});

// Each column takes its part of the cells still left, rounded up. Five shares of 20 give 12 * 20 /
// 100 = 2.4, so 3, then 9 * 20 / 80 = 2.25, so 3, and then exactly 2 each.
it.each([
  [
    [50, 50],
    [6, 6],
  ],
  [
    [33, 33, 34],
    [4, 4, 4],
  ],
  [
    ['30', '70'],
    [4, 8],
  ],
  [
    [70, 30],
    [9, 3],
  ],
  [
    [20, 20, 20, 20, 20],
    [3, 3, 2, 2, 2],
  ],
  [
    [41.8, 58.2],
    [6, 6],
  ],
  [
    [0, 100],
    [1, 11],
  ],
  [
    [100, 0],
    [12, 1],
  ],
])('shares of %j take %j cells', (percentages, cells) => {
  expect(percentageToCell(percentages)).toEqual(cells);
});

it('refuses proportions that are no list', () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  expect(percentageToCell('30,70' as never)).toBeUndefined();
  // The first argument is the message text, which is skipped here.
  expect(error.mock.calls[0]?.slice(1)).toEqual(['string', '30,70']);
});

// A bundle key gives its text, other names stay as they are, and a missing name gives way to the
// id.
it.each([
  ['ORDERS_WS', 'LBL_ORDERS', 'My orders'],
  ['ORDERS_WS', '<i>R</i>', '<i>R</i>'],
  ['ORDERS_WS', undefined, 'ORDERS_WS'],
  ['', '', 'Zav'],
])('names the workspace "%s" with the display name %s', (id, displayName, name) => {
  expect(workspaceDisplayName(id, displayName)).toBe(name);
});

it('finds a layout in the current workspace only', () => {
  workspaceMetadata.setCurrentWorkspaceId('ORDERS_WS');
  expect(['MAIN', 'MORE', 'OTHER'].map(getLayoutIndex)).toEqual([0, 1, -1]);
  // This workspace has no layouts, so even a known id is not found.
  workspaceMetadata.setCurrentWorkspaceId('CLAIMS_WS');
  expect(getLayoutIndex('MAIN')).toBe(-1);
});
