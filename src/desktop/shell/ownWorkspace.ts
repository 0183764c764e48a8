import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';

/**
 * Returns the workspace on show, if the user has made it. Only the tab can tell, since a copy of another workspace
 * has the original's id elsewhere.
 */
export function ownWorkspace(): WorkspaceDefinition | undefined {
  const workspaceId = workspaceMetadata.getWorkspaceManager()?.getActiveTab?.()?.itemId;
  const workspace = workspaceMetadata.getWorkSpaceById(workspaceId ?? null);
  return workspace?.SYSTEM_WORKSPACE_IND === 'Y' ? undefined : (workspace ?? undefined);
}

/** Says whether a workspace has one layout. Of several, the store would only save the first. */
export const hasOneLayout = ({ CHILD_LAYOUTS = [] }: WorkspaceDefinition): boolean =>
  CHILD_LAYOUTS.length <= 1;
