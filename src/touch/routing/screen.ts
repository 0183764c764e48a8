import { elementWithId } from '#kit/document/markup/controls';

/** A launch may have left a workspace with only one of its layouts or widgets. */
export function isOnScreen(workspaceId?: string): boolean {
  const workspace = elementWithId(`${workspaceId}_WORKSPACE_CONTAINER`);
  const isShown = workspace && workspace.getClientRects().length > 0;
  return Boolean(isShown) && !workspace?.querySelector('.forceHide');
}
