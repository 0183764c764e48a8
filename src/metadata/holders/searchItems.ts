import { decode } from '#core/values/encoding';
import { isString } from '#core/values/kinds';
import { metadataCache } from '../cache/metadataCache';
import { type MenuNode, menu } from './menu';

declare global {
  interface VqMetadata {
    tarvo: typeof searchItems;
  }
}

export interface SearchItem {
  /** A "FORM" is opened through the menu. */
  ITEM_TYPE: string;
  WS_MENU_ID?: string;
  [field: string]: unknown;
}

const entitledItems: SearchItem[] = [];

const leavesOf = (nodes: MenuNode['child_nodes']): MenuNode[] =>
  (nodes || []).flatMap((node) => (node.child_nodes?.length ? leavesOf(node.child_nodes) : node));

/** Returns the entries below the workspaces that open something. */
function menuLeaves(): Set<string | undefined> {
  const tree = menu.getMenuMetaData() || [];
  const workspaces: MenuNode[] | null = isString(tree) ? decode(tree) : tree;
  const leaves = (workspaces ?? []).flatMap(({ child_nodes }) => leavesOf(child_nodes));
  return new Set(leaves.map(({ item_id }) => item_id));
}

/** Holds what the user may find with the global search. */
export const searchItems = {
  setTarvoMetaData(items?: (SearchItem | null)[] | '' | null): void {
    const reachable = menuLeaves();
    for (const item of items || []) {
      if (item && (item.ITEM_TYPE !== 'FORM' || reachable.has(item.WS_MENU_ID))) {
        entitledItems.push(item);
      }
    }
  },
  getTarvoMetadata: (): SearchItem[] => entitledItems,
};

Object.assign(metadataCache, { tarvo: searchItems });
