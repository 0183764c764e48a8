import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { workspaceDisplayName } from '#kit/layouts/workspaceName';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

let shownId = '';

/** Returns whether the workspace has a way back to the one before. Only the user's requests do. */
export const leadsBack = (workspaceId: string | null): boolean =>
  workspaceId === 'ADDITIONAL_REQUEST';

/** A strip in the header marks no workspace. */
function markInFooter(workspaceId: string): void {
  for (const entry of partWithId('FOOTER_DIV').find('.iconblock')) {
    if (entry.dataset.itemId !== workspaceId) entry.removeAttribute('aria-current');
    else {
      entry.setAttribute('aria-current', 'page');
      entry.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    }
  }
}

/**
 * Names the workspace in the page's title, or the app on the landing page. Where the menu's button leads back, it
 * looks like that.
 */
export function showWorkspaceName(workspaceId = shownId): void {
  shownId = workspaceId;
  const { WORKSPACE_DISPLAY_NM } = workspaceMetadata.getWorkSpaceById(workspaceId) ?? {};
  const title = $('[data-item-id="vq-ws-title"]');
  title.text(workspaceDisplayName(workspaceId, WORKSPACE_DISPLAY_NM));
  markInFooter(workspaceId);
  $('.default_navigation_button').toggleClass('default_back', leadsBack(workspaceId));
}
