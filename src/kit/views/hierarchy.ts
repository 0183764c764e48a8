import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { TemplatePlace } from './templateConfig';
import { templateSettings } from './templateConfig';

/** The server nests a record with those below it so. */
export interface HierarchyNode {
  id: string;
  /** Holds the values by column. */
  data: Record<string, unknown>;
  /** Is empty for a leaf. */
  children?: HierarchyNode[];
}

export const childrenOf = <Node extends HierarchyNode>({ children }: Node): Node[] =>
  (children as Node[] | undefined) || [];

/** Returns the columns that describe a node. */
export const visibleColumns = ({ FLD_COLUMN_LIST }: ViewMetadata): string[] =>
  (FLD_COLUMN_LIST || [])
    .filter(({ FLD_VISIBLE_IND }) => String(FLD_VISIBLE_IND).toUpperCase() === 'Y')
    .map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID);

/** Returns the column in which flat records name those above them. */
export const parentColumn = ({ FLD_COLUMN_LIST }: ViewMetadata): string | undefined =>
  (FLD_COLUMN_LIST || []).find(({ FLD_PARENT_COLUMN_ID }) => FLD_PARENT_COLUMN_ID)
    ?.FLD_PARENT_COLUMN_ID;

/** The nodes of trees and org charts are drawn by these. */
export interface NodeSettings {
  /** These columns describe a node, in this order. */
  columns: string[];
  /** Without a template a node of an org chart shows its columns. */
  nodeTemplate?: TemplatePlace;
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
  // Business code sets this member, under this spelling.
  initClosed: (md as { initCloaed?: boolean }).initCloaed === true,
});

/** Returns the first node that passes, each before those below it. */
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

/** A tree shows a node so, and business code gets it so. */
export interface TreeNode extends HierarchyNode {
  textData: string;
  /** Is the node's label. */
  text: string;
  /** Is the empty text for the root. Copies and JSON texts of the node leave it out, since it leads back. */
  parentNode: TreeNode | '';
  leaf?: boolean;
  expanded?: boolean;
  /** Counts the nodes above it. */
  getDepth: number;
  children?: TreeNode[];
}

/** Returns the values of a node that its tree shows. The server writes character references into them. */
export const labelOf = ({ data }: Pick<HierarchyNode, 'data'>, columns: string[]): string =>
  columns
    .map((column) => data[column])
    .filter((value) => !isEmpty(value))
    .map(htmlDecode)
    .join('_');

/** Gives the node, and all below it, what a tree needs. */
export function prepareTree(
  given: HierarchyNode,
  columns: string[],
  parentNode: TreeNode | '' = '',
): TreeNode {
  const node = given as TreeNode;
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
