import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import { workspaceDisplayName } from './workspaceName';

/**
 * Returns the workspaces with the names that users read. The names are stored in the list itself.
 */
export function namedWorkspaces(): WorkspaceDefinition[] {
  const workspaces = workspaceMetadata.getWorkspaces();
  for (const workspace of workspaces) {
    workspace.WORKSPACE_DISPLAY_NM = workspaceDisplayName(
      workspace.WORKSPACE_ID,
      workspace.WORKSPACE_DISPLAY_NM,
    );
  }
  return workspaces;
}
