import { $ } from '#kit/document/jquery';
import { workspaceDisplayName } from '#kit/layouts/workspaceName';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

let placeId = '';

/** Writes the workspace's name into the header. On the landing page that is the name of the app. */
export function showPlaceName(workspaceId = placeId): void {
  placeId = workspaceId;
  const { WORKSPACE_DISPLAY_NM } = workspaceMetadata.getWorkSpaceById(workspaceId) ?? {};
  const title = $('#HEADER_DIV [data-item-id="vq-ws-title"]');
  title.text(workspaceDisplayName(workspaceId, WORKSPACE_DISPLAY_NM));
}
