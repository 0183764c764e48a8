/*
 * Puts a small table of workspaces behind `vq.workspace` and asks `isValidLayout` about it with a
 * different current workspace each time.
 */
import { afterEach, expect, test } from 'vitest';
import { defaultWorkspace } from '../needs';
import { vq } from '../root';
import { isValidLayout } from './validLayout';

afterEach(() => {
  delete vq.workspace;
});

test('only a layout of the current workspace is valid', () => {
  // EMPTY has a string where the others have a list, and UNKNOWN isn't in the table at all, so its
  // lookup gives undefined. Neither may throw.
  const workspaces: Record<string, object> = {
    SALES: { CHILD_LAYOUTS: [{ LAYOUT_ID: 'ORDERS' }] },
    ADMIN: { CHILD_LAYOUTS: [{ LAYOUT_ID: 'USERS' }] },
    EMPTY: { CHILD_LAYOUTS: '' },
  };
  const isValidIn = (current: string, layout: string) => {
    const getWorkSpaceById = (id: string | null) => workspaces[id ?? ''];
    const getCurrentWorkspaceId = () => current;
    vq.workspace = { metadata: { ...defaultWorkspace, getWorkSpaceById, getCurrentWorkspaceId } };
    return isValidLayout(layout);
  };
  expect(isValidIn('SALES', 'ORDERS')).toBe(true);
  // USERS exists, but only in ADMIN, so a search through all workspaces would fail here.
  expect(isValidIn('SALES', 'USERS')).toBe(false);
  expect(isValidIn('EMPTY', 'USERS')).toBe(false);
  expect(isValidIn('UNKNOWN', 'USERS')).toBe(false);
});
