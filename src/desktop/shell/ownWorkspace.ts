import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';

/**
 * Returns the workspace on show, if the user has made it. Only its tab tells: elsewhere a copy of another
 * workspace is known by the original's id.
 */
export function ownWorkspace(): WorkspaceDefinition | undefined {
  const workspaceId = workspaceMetadata.getWorkspaceManager()?.getActiveTab?.()?.itemId;
  const workspace = workspaceMetadata.getWorkSpaceById(workspaceId ?? null);
  return workspace?.SYSTEM_WORKSPACE_IND === 'Y' ? undefined : (workspace ?? undefined);
}

/** The store would save only the first of several layouts. */
export const hasOneLayout = ({ CHILD_LAYOUTS = [] }: WorkspaceDefinition): boolean =>
  CHILD_LAYOUTS.length <= 1;
