import { decode } from '#core/values/encoding';
import { isString } from '#core/values/kinds';
import { type MenuNode, menu } from '#metadata/holders/menu';

/** Returns the menus of the workspaces, each under its workspace's id. */
export function menuTrees(): MenuNode[] {
  const trees = menu.getMenuMetaData() || [];
  return isString(trees) ? decode(trees) : trees;
}

export const hasMenu = (workspaceId: string | null): boolean =>
  menuTrees().some(({ item_id }) => item_id === workspaceId);
