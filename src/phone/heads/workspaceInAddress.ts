import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/**
 * Returns the id of the workspace that the address names, or of the first one if it names none. An old link may name
 * one that the user no longer has. Then the current one stays on the screen.
 */
export function workspaceInAddress(): string | null | undefined {
  const workspaceId = vq.HashManager?.getHashData().WORKSPACE_ID;
  if (!workspaceId) return workspaceMetadata.getWorkspaces()[0]?.WORKSPACE_ID;
  const isKnown = Boolean(workspaceMetadata.getWorkSpaceById(workspaceId));
  return isKnown ? workspaceId : workspaceMetadata.getCurrentWorkspaceId();
}
