import { publish } from '#core/registries/publish';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** Opens the tab of a workspace. One on show stays as it is, and an unknown one changes nothing. */
export function goToWorkspace(workspaceId: string): void {
  const tabs = workspaceMetadata.getWorkspaceManager();
  // A copy that the user has made of a workspace is known by the original's id, so only the tab tells.
  if (tabs?.getActiveTab?.()?.itemId !== workspaceId) tabs?.activate?.(workspaceId);
}

publish('vq.AppContainerUtil', { goToWorkspace });
