import { nameInBundle } from '#core/texts/nameInBundle';
import { configurationOf, type MenuConfiguration } from '#kit/menus/menuEntries';
import type { MenuNode } from '#metadata/holders/menu';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** The tools of a menu bar carry these members, and so do the entries of their menus. */
export interface MenuEntry extends MenuConfiguration {
  itemId: string;
  app_shortcut_id?: string;
}

export const entryOf = (node: MenuNode, workspaceId: string): MenuEntry => ({
  ...configurationOf(workspaceId, node),
  itemId: node.item_id,
  app_shortcut_id: node.app_shortcut_id,
});

/** Returns what the handlers of an entry get. */
export function handlerConfigurationOf(entry: MenuEntry): MenuConfiguration {
  const { wsId, productCode, subProductCode, functionCode, containerId } = entry;
  return { wsId, productCode, subProductCode, functionCode, containerId };
}

/** Returns the name of an entry in the user's language. */
export function nameOf({ display_key_nm }: MenuNode, workspaceId: string): string {
  const bundleKey = workspaceMetadata.getWorkSpaceById(workspaceId)?.BUNDLE_KEY;
  return nameInBundle(bundleKey, display_key_nm);
}
