import { nameInBundle } from '#core/texts/nameInBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';

/** Returns the user's workspaces with the labels that landing pages and menus show. */
export function workspaceItems(): WorkspaceDefinition[] {
  const items = [...workspaceMetadata.getWorkspaces()];
  for (const item of items) {
    const { BUNDLE_KEY, WORKSPACE_DISPLAY_NM } = item;
    item.ITEM_LABEL = nameInBundle(BUNDLE_KEY, WORKSPACE_DISPLAY_NM);
  }
  return items;
}
