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
