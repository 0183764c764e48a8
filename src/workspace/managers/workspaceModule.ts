import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

interface Workspace {
  WORKSPACE_ID: string;
  SYSTEM_WORKSPACE_IND?: string;
}

/**
 * Returns the id of the module with a workspace's code. All workspaces that users have designed
 * share one module.
 */
export const workspaceModule = ({ WORKSPACE_ID, SYSTEM_WORKSPACE_IND }: Workspace): string =>
  `WSPACE_${SYSTEM_WORKSPACE_IND === 'Y' ? WORKSPACE_ID : 'CUSTOM'}`;

/** Business code has a say in how a widget starts, so widgets wait for it if it has not come. */
export function lacksBusinessCode(
  workspaceId = workspaceMetadata.getCurrentWorkspaceId(),
): boolean {
  const workspace = workspaceMetadata.getWorkSpaceById(workspaceId);
  return Boolean(workspace && WUXDOWNLOADMGR.awaited?.has(workspaceModule(workspace)));
}
