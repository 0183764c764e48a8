import { bundleText } from '#core/texts/bundleText';
import type { StoreAnswer } from '#kit/designer/appStore';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/**
 * After saving, the page shows the workspace's new name, and the list of workspaces has the
 * server's record.
 */
export function takeSavedWorkspace(
  name: string,
  bundleKey: string | undefined,
  { WORKSPACE }: StoreAnswer,
): void {
  const text = bundleText(bundleKey, name) || name;
  $('[data-item-id="vq-ws-title"]').text(text);
  if (WORKSPACE) workspaceMetadata.setWorkspace(WORKSPACE);
}
