/*
 * Fills the page's title with a given element or with the display name of a workspace, and also
 * offers the function on `vq`.
 */
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { workspaceDisplayName } from '../../layouts/workspaceName';
import { $ } from '../jquery';

declare global {
  interface VqRoot {
    updateWorkspaceTitle: typeof updateWorkspaceTitle;
  }
}

/**
 * Writes the element, or the workspace's name, into the page's title. Without an id, the first
 * workspace counts.
 */
export function updateWorkspaceTitle(
  workspaceId?: string | null,
  element?: Element | JQuery | null,
): void {
  const title = $('[data-item-id="vq-ws-title"]');
  // An element wins over the id, which is then not looked up.
  if (element) {
    title.empty().append(element as JQuery);
    return;
  }
  // Null and an empty string count as no id. An unknown id does not fall back to the first
  // workspace: the title stays as it was.
  const workspace = workspaceId
    ? workspaceMetadata.getWorkSpaceById(workspaceId)
    : workspaceMetadata.getWorkspaces()[0];
  if (workspace) {
    title.text(workspaceDisplayName(workspace.WORKSPACE_ID, workspace.WORKSPACE_DISPLAY_NM));
  } else LOGGER.info('No workspace configured.');
}

vq.updateWorkspaceTitle = updateWorkspaceTitle;
