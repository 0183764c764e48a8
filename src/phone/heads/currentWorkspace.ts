import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import {
  isWorkspaceTitled,
  type WorkspaceList,
  workspaceListInUse,
} from '#kit/layouts/workspaceLists';
import { workspaceDisplayName } from '#kit/layouts/workspaceName';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { showMenuToggler } from './menu/workspaceMenuToggler';

/** Writes the title into the header, as text and never as markup. */
export const writeTitle = (title: string): void => {
  partWithId('HEADER_DIV').find('[data-item-id="vq-ws-title"]').text(title);
};

export const writeWorkspaceTitle = (workspaceId: string): void =>
  writeTitle(
    workspaceDisplayName(
      workspaceId,
      workspaceMetadata.getWorkSpaceById(workspaceId)?.WORKSPACE_DISPLAY_NM,
    ),
  );

/** Marks the workspace's entry in a list. Without a workspace no entry is marked. */
export function markWorkspace({ itemId, mark }: WorkspaceList, workspaceId?: string | null): void {
  for (const entry of $(`[data-item-id="${itemId}"] [data-selection-id]`)) {
    entry.classList.toggle(mark, entry.dataset.selectionId === workspaceId);
  }
}

/** Shows the workspace's name, its mark and the toggler of its menu, where the application layout has them. */
export function showCurrentWorkspace(
  workspaceId = workspaceMetadata.getCurrentWorkspaceId(),
): void {
  if (workspaceId && isWorkspaceTitled()) writeWorkspaceTitle(workspaceId);
  const list = workspaceListInUse();
  if (list) markWorkspace(list, workspaceId);
  // The entry may lie beyond the edge of a long strip.
  const [entry] = $(`.vq-strip > .${list?.mark}`);
  entry?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  showMenuToggler(workspaceId);
}
