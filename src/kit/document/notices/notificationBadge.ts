/*
 * Puts a badge on a menu entry after checking that the workspace is the current one and that the
 * menu bar has the entry. If either check fails, it logs the reason, changes nothing and returns
 * false.
 */
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { $ } from '../jquery';

declare global {
  interface VqRoot {
    displayNotificationBadge: typeof displayNotificationBadge;
  }
}

/**
 * Escaping lets ids with dots, quotes or other special characters work in a selector.
 */
const withItemId = (itemId: string) => `[data-item-id="${CSS.escape(itemId)}"]`;

/** Shows a value, such as the number of new orders, on an entry of the current workspace's menu. */
export function displayNotificationBadge(
  workspaceId: string,
  menuId: string,
  value: string | number,
): boolean {
  if (workspaceId !== workspaceMetadata.getCurrentWorkspaceId()) {
    LOGGER.info('Invalid WorkspaceId');
    return false;
  }
  if ($(withItemId('vq-menuBar')).find(withItemId(menuId)).length === 0) {
    LOGGER.info('Invalid MenuId');
    return false;
  }
  const entry = $(`.${CSS.escape(workspaceId)}`).find(withItemId(menuId));
  // Removing the old badge first means that repeated calls replace the value.
  entry.children('.badge').remove();
  entry.append($('<span class="badge">').text(value));
  return true;
}

vq.displayNotificationBadge = displayNotificationBadge;
