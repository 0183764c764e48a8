import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { TemplateAddress } from './templateConfig';
import { templateSettings } from './templateConfig';

/** A record with its children, as the server nests them. */
export interface HierarchyNode {
  id: string;
  /** Holds the values by column. */
  data: Record<string, unknown>;
  /** Empty for a leaf. */
  children?: HierarchyNode[];
}

export const childrenOf = <Node extends HierarchyNode>({ children }: Node): Node[] =>
  (children as Node[] | undefined) || [];

/** Returns the columns that describe a node. */
export const visibleColumns = ({ FLD_COLUMN_LIST }: ViewMetadata): string[] =>
  (FLD_COLUMN_LIST || [])
    .filter(({ FLD_VISIBLE_IND }) => String(FLD_VISIBLE_IND).toUpperCase() === 'Y')
    .map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID);

/** Returns the column in which flat records name their parent. */
export const parentColumn = ({ FLD_COLUMN_LIST }: ViewMetadata): string | undefined =>
  (FLD_COLUMN_LIST || []).find(({ FLD_PARENT_COLUMN_ID }) => FLD_PARENT_COLUMN_ID)
    ?.FLD_PARENT_COLUMN_ID;

/** Settings for the nodes of trees and org charts. */
export interface NodeSettings {
  /** The columns that describe a node, in this order. */
  columns: string[];
  /** Without a template a node of an org chart shows its columns. */
  nodeTemplate?: TemplateAddress;
}

export function nodeSettings(view: ViewMetadata, framework: string): NodeSettings {
  const hasTemplate = view.TEMPLATE_ID !== 'NONE' && !isEmpty(view.TEMPLATE_CONFIG);
  return {
    columns: visibleColumns(view),
    nodeTemplate: hasTemplate ? templateSettings(view, framework) : undefined,
  };
}

export interface HierarchySettings extends NodeSettings {
  initClosed: boolean;
}

export const hierarchySettings = (md: WidgetMetadata, framework: string): HierarchySettings => ({
  ...nodeSettings(md.getViewMD() ?? {}, framework),
  // Business code sets this member, with this spelling.
  initClosed: (md as { initCloaed?: boolean }).initCloaed === true,
});

/** Returns the first node that passes the test. A node comes before its children. */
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

/** A node as a tree shows it, and as business code gets it. */
export interface TreeNode extends HierarchyNode {
  textData: string;
  /** The node's label. */
  text: string;
  /**
   * The empty text for the root. Copies and JSON texts of the node leave this out, since it would
   * lead back to the node.
   */
  parentNode: TreeNode | '';
  leaf?: boolean;
  expanded?: boolean;
  /** The number of nodes above it. */
  getDepth: number;
  children?: TreeNode[];
}

/**
 * Returns the text of a node in its tree. The server writes character references into the values.
 */
export const labelOf = ({ data }: Pick<HierarchyNode, 'data'>, columns: string[]): string =>
  columns
    .map((column) => data[column])
    .filter((value) => !isEmpty(value))
    .map(htmlDecode)
    .join('_');

/** Adds what a tree needs to a node and to everything below it. */
export function prepareTree(
  given: HierarchyNode,
  columns: string[],
  parentNode: TreeNode | '' = '',
): TreeNode {
  const node = given as TreeNode;
  // A node that only groups others may come without values.
  node.data ??= {};
  node.text = labelOf(node, columns);
  node.textData = node.text;
  Object.defineProperty(node, 'parentNode', {
    value: parentNode,
    configurable: true,
    writable: true,
  });
  node.getDepth = parentNode ? parentNode.getDepth + 1 : 0;
  const children = childrenOf(node);
  if (children.length > 0) node.expanded = true;
  else node.leaf = true;
  for (const child of children) prepareTree(child, columns, node);
  return node;
}

/** Returns the number of nodes above this one, added to a number. */
export const depthOf = ({ parentNode }: Pick<TreeNode, 'parentNode'>, depth = 0): number =>
  parentNode ? depthOf(parentNode, depth + 1) : depth;
