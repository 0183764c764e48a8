import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import { workspaceDisplayName } from './workspaceName';

/** The workspaces under the names that users read. The list keeps these for all who read it later. */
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
