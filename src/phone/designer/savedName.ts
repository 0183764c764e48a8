import { bundleText } from '#core/texts/bundleText';
import type { StoreAnswer } from '#kit/designer/appStore';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/**
 * After saving, the page shows the workspace's new name, and the list of workspaces has the
 * server's record. Without a name, the user has gone on to another screen, whose title stays.
 */
export function takeSavedWorkspace(
  name: string,
  bundleKey: string | undefined,
  { WORKSPACE }: StoreAnswer,
): void {
  if (name) $('[data-item-id="vq-ws-title"]').text(bundleText(bundleKey, name) || name);
  if (WORKSPACE) workspaceMetadata.setWorkspace(WORKSPACE);
}
