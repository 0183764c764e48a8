import { nameInBundle } from '#core/texts/nameInBundle';
import { configurationOf, type MenuConfiguration } from '#kit/menus/menuEntries';
import type { MenuNode } from '#metadata/holders/menu';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** The members of the tools in a menu bar, and of the entries in their menus. */
export interface MenuEntry extends MenuConfiguration {
  itemId: string;
  app_shortcut_id?: string;
}

export const entryOf = (node: MenuNode, workspaceId: string): MenuEntry => ({
  ...configurationOf(workspaceId, node),
  itemId: node.item_id,
  app_shortcut_id: node.app_shortcut_id,
});

/** Returns the data for the handlers of an entry. */
export function handlerConfigurationOf(entry: MenuEntry): MenuConfiguration {
  const { wsId, productCode, subProductCode, functionCode, containerId } = entry;
  return { wsId, productCode, subProductCode, functionCode, containerId };
}

/** Returns the name of an entry in the user's language. */
export function nameOf({ display_key_nm }: MenuNode, workspaceId: string): string {
  const bundleKey = workspaceMetadata.getWorkSpaceById(workspaceId)?.BUNDLE_KEY;
  return nameInBundle(bundleKey, display_key_nm);
}
