import { $ } from '#kit/document/jquery';
import { workspaceDisplayName } from '#kit/layouts/workspaceName';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

let placeId = '';

/** From the requests of a user the way leads back to the workspace before. */
export const leadsBack = (workspaceId: string | null): boolean =>
  workspaceId === 'ADDITIONAL_REQUEST';

/**
 * Writes the workspace's name into the header. On the landing page that is the name of the app. The
 * menu's button looks like a way back only where it is one.
 */
export function showPlaceName(workspaceId = placeId): void {
  placeId = workspaceId;
  const { WORKSPACE_DISPLAY_NM } = workspaceMetadata.getWorkSpaceById(workspaceId) ?? {};
  const title = $('#HEADER_DIV [data-item-id="vq-ws-title"]');
  title.text(workspaceDisplayName(workspaceId, WORKSPACE_DISPLAY_NM));
  $('.default_navigation_button').toggleClass('default_back', leadsBack(workspaceId));
}
