import { nameInBundle } from '#core/texts/nameInBundle';
import type { LayoutDefinition } from '#metadata/holders/workspaces/definitions';

/** A layout in a menu, with its children. */
export interface LayoutNode {
  ID: string;
  NAME: string;
  text: string;
  /** The index in the workspace's list. */
  INDEX: number;
  detail: string;
  CHILDREN: LayoutNode[];
  PARENT_ID: string;
}

/**
 * Returns the layouts below a parent, nested as deep as the menu can show. One whose parent is
 * missing is left out.
 */
export function layoutTree(
  layouts: LayoutDefinition[],
  levels: number,
  parentId = '',
): LayoutNode[] {
  if (levels === 0) return [];
  return layouts.flatMap((layout, INDEX) => {
    const { LAYOUT_ID, LAYOUT_DISPLAY_NM, LD_BUNDLE_KEY, PARENT_LAYOUT } = layout;
    if ((PARENT_LAYOUT || '') !== parentId) return [];
    const name = nameInBundle(LD_BUNDLE_KEY, LAYOUT_DISPLAY_NM);
    return {
      ID: LAYOUT_ID,
      NAME: name,
      text: name,
      INDEX,
      detail: '',
      CHILDREN: layoutTree(layouts, levels - 1, LAYOUT_ID),
      PARENT_ID: parentId,
    };
  });
}
