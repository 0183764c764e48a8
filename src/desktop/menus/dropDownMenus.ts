import { isEmpty } from '#core/values/kinds';
import type { MenuNode } from '#metadata/holders/menu';
import { byId } from '../toolkit/base/componentTable';
import { Menu } from '../toolkit/menu/menu';
import { menuclickHandler } from './menuClicks';
import { entryOf, nameOf } from './menuEntry';

export const hasEntries = ({ child_nodes }: MenuNode): boolean => !isEmpty(child_nodes);

/** Fills a menu with the nodes below another one. Nodes that can be neither opened nor clicked are left out. */
export function generateMenu(
  node: MenuNode,
  workspaceId: string,
  menu = new Menu({ id: node.item_id }),
): Menu {
  for (const child of node.child_nodes || []) {
    const text = nameOf(child, workspaceId);
    if (hasEntries(child)) menu.add({ text, menu: generateMenu(child, workspaceId) });
    else if (child.container_flag === 'N') {
      menu.add({ text, ...entryOf(child, workspaceId), handler: menuclickHandler });
    }
  }
  return menu;
}

/** Makes the menu of a top entry. It is used once. */
export function initiateMenuGeneration(
  trees: MenuNode[],
  workspaceId: string,
  itemId: string,
): Menu | undefined {
  const earlier = byId(itemId);
  if (earlier instanceof Menu) earlier.destroy();
  const nodes = trees.find(({ item_id }) => item_id === workspaceId)?.child_nodes || [];
  const node = nodes.find(({ item_id }) => item_id === itemId);
  return node && generateMenu(node, workspaceId, new Menu({ id: itemId, once: true }));
}
