import type { Flag } from '#core/values/flags';
import { metadataCache } from '../cache/metadataCache';

declare global {
  interface VqMetadata {
    menu: typeof menu;
  }
}

export interface MenuNode {
  /** At the top level this is the id of the workspace. */
  item_id: string;
  child_nodes?: MenuNode[] | '';
  display_key_nm?: string;
  /** With "N", the entry can be clicked. */
  container_flag?: Flag;
  icon_ind?: Flag;
  label_ind?: Flag;
  /** The position of a top entry in the bar: "LEFT", "CENTER", or otherwise right. */
  block_position?: string;
  od_product_code?: string;
  od_subprod_code?: string;
  od_function_code?: string;
  container_id?: string;
  app_shortcut_id?: string;
  /** The workspace stores its own bundle here before it draws the menu. */
  bundle_key?: string;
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
