import { isEmpty } from '#core/values/kinds';
import type { ViewMetadata } from '#workspace/widgets/widgetMetadata';

/** A record with others below it, as the server nests them. */
export interface HierarchyNode {
  id: string;
  /** The values by column. */
  data: Record<string, unknown>;
  /** Empty for a leaf. */
  children?: HierarchyNode[];
}

export const childrenOf = <Node extends HierarchyNode>({ children }: Node): Node[] =>
  (children as Node[] | undefined) ?? [];

/** The columns that tell of a node, in their order. */
export const visibleColumns = ({ FLD_COLUMN_LIST }: ViewMetadata): string[] =>
  (FLD_COLUMN_LIST || [])
    .filter(({ FLD_VISIBLE_IND }) => String(FLD_VISIBLE_IND).toUpperCase() === 'Y')
    .map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID);

/** The first node that passes, each before those below it. */
export function findNode<Node extends HierarchyNode>(
  node: Node,
  test: (node: Node) => boolean,
): Node | undefined {
  if (test(node)) return node;
  for (const child of childrenOf(node)) {
    const found = findNode(child, test);
    if (found) return found;
  }
  return undefined;
}

/** A node as a tree shows it and as business code gets it. */
export interface TreeNode extends HierarchyNode {
  textData: string;
  /** The label. */
  text: string;
  /** The empty text for the root. */
  parentNode: TreeNode | '';
  leaf?: boolean;
  expanded?: boolean;
  /** How many nodes stand above it. */
  getDepth: number;
  children?: TreeNode[];
}

/** Gives the node, and all below it, what a tree needs. */
export function prepareTree(
  given: HierarchyNode,
  columns: string[],
  parentNode: TreeNode | '' = '',
): TreeNode {
  const node = given as TreeNode;
  node.text = columns
    .map((column) => node.data[column])
    .filter((value) => !isEmpty(value))
    .join('_');
  node.textData = node.text;
  node.parentNode = parentNode;
  node.getDepth = parentNode ? parentNode.getDepth + 1 : 0;
  const children = childrenOf(node);
  if (children.length > 0) node.expanded = true;
  else node.leaf = true;
  for (const child of children) prepareTree(child, columns, node);
  return node;
}
