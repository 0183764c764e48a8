import { $ } from '#kit/document/jquery';
import { workspaceDisplayName } from '#kit/layouts/workspaceName';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

let shownId = '';

/** Returns whether the workspace has a way back to the one before. Only the user's requests do. */
export const leadsBack = (workspaceId: string | null): boolean =>
  workspaceId === 'ADDITIONAL_REQUEST';

/**
 * Writes the workspace's name into the header, or the app's name on the landing page. Where the menu's
 * button leads back, it looks like that.
 */
export function showWorkspaceName(workspaceId = shownId): void {
  shownId = workspaceId;
  const { WORKSPACE_DISPLAY_NM } = workspaceMetadata.getWorkSpaceById(workspaceId) ?? {};
  const title = $('#HEADER_DIV [data-item-id="vq-ws-title"]');
  title.text(workspaceDisplayName(workspaceId, WORKSPACE_DISPLAY_NM));
  $('.default_navigation_button').toggleClass('default_back', leadsBack(workspaceId));
}
