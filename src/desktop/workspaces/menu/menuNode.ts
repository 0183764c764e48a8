import { TreeNode } from '../../toolkit/tree/treeNode';

/** The node of one layout in the menu of a workspace. */
export class MenuNode extends TreeNode {
  declare nodeType: string;
  /** True if the layout has widgets, so that a click can open it. */
  declare opensLayout: boolean;
  /** True if the name is too long for the menu. */
  contentHidden?: boolean;
  isHighlighted?: boolean;
}

/** Returns the kind of a node, which depends on whether it has a parent and children. */
export function nodeTypeOf(hasParent: boolean, isParent: boolean): string {
  if (hasParent) return isParent ? 'SUBPARENT' : 'CHILD';
  return isParent ? 'PARENT' : 'ORPHAN';
}

const icons = new Map([
  ['ORPHAN', 'x-orphan-icon'],
  ['SUBPARENT', 'x-subparent-icon'],
  ['CHILD', 'x-child-icon'],
]);

const highlights = new Map([
  ['PARENT', 'wux-menu-tree-parent-selected'],
  ['SUBPARENT', 'wux-menu-tree-subparent-selected'],
  ['CHILD', 'wux-menu-tree-leaf-selected'],
]);

/** Returns the class by which themes know a kind of node. */
export function getNodeCls(nodeType: string, kind: string): string | undefined {
  if (kind === 'ICON') return icons.get(nodeType) ?? 'x-parent-icon';
  if (kind === 'HIGHLIGHT') return highlights.get(nodeType) ?? 'wux-menu-tree-orphan-selected';
  return undefined;
}
