import { nameInBundle } from '#core/texts/nameInBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';

/** Returns the user's workspaces, each with the text that a landing page or a menu shows for it. */
export function workspaceItems(): WorkspaceDefinition[] {
  const items = [...workspaceMetadata.getWorkspaces()];
  for (const item of items) {
    const { BUNDLE_KEY, WORKSPACE_DISPLAY_NM } = item;
    item.ITEM_LABEL = nameInBundle(BUNDLE_KEY, WORKSPACE_DISPLAY_NM);
  }
  return items;
}
