import { metadataCache } from '../cache/metadataCache';

declare global {
  interface VqMetadata {
    menu: typeof menu;
  }
}

export interface MenuNode {
  /** On the top level the id of the workspace. */
  item_id: string;
  child_nodes?: MenuNode[] | '';
  [field: string]: unknown;
}

/** Some bindings get the tree as JSON text. */
export type MenuTree = MenuNode[] | string;

let tree: MenuTree | null = null;

export const menu = {
  initalize({ MENU_METADTA }: { MENU_METADTA: MenuTree }): void {
    tree = MENU_METADTA;
  },
  getMenuMetaData: (): MenuTree | null => tree,
};

Object.assign(metadataCache, { menu });
