import { LOGGER } from '#core/log/logger';
import { childrenOf, type HierarchyNode } from './hierarchy';

export interface LinkedRecords {
  roots: HierarchyNode[];
  /** Holds every node by its id, in the order of the records. */
  nodes: Map<string, HierarchyNode>;
}

/** Returns the id that a value of the parent column names, or the empty text for a record at the top. */
const parentIdIn = (value: unknown): string => (!value || value === -1 ? '' : String(value));

/**
 * Makes a hierarchy of records that hold those below them, or that name their parent in a column. The
 * server may send them in any order. A record whose parent is missing, or is below the record itself,
 * stands at the top.
 */
export function linkRecords(records: HierarchyNode[], parentColumn = ''): LinkedRecords {
  const nodes = new Map<string, HierarchyNode>();
  const parentIds = new Map<HierarchyNode, string>();
  const register = (list: HierarchyNode[], holderId?: string): void => {
    for (const record of list) {
      const node = { ...record, children: [] };
      nodes.set(String(record.id), node);
      parentIds.set(node, holderId ?? parentIdIn(record.data[parentColumn]));
      register(childrenOf(record), String(record.id));
    }
  };
  register(records);

  const roots: HierarchyNode[] = [];
  for (const node of nodes.values()) {
    const parentId = parentIds.get(node) ?? '';
    const parent = nodes.get(parentId);
    if (parent) parent.children?.push(node);
    else {
      if (parentId) LOGGER.error(`No record ${parentId} above ${node.id}`);
      roots.push(node);
    }
  }
  breakRings(nodes, parentIds, roots);
  return { roots, nodes };
}

/** Nodes that are above each other hang from no root. One of them becomes one. */
function breakRings(
  nodes: Map<string, HierarchyNode>,
  parentIds: Map<HierarchyNode, string>,
  roots: HierarchyNode[],
): void {
  const reached = new Set<HierarchyNode>();
  const reach = (node: HierarchyNode): void => {
    reached.add(node);
    for (const child of childrenOf(node)) reach(child);
  };
  const parentOf = (node: HierarchyNode) => nodes.get(parentIds.get(node) ?? '');
  /** A node may only hang from a ring, and keeps its place then. */
  const ringAbove = (node: HierarchyNode): HierarchyNode => {
    const passed = new Set<HierarchyNode>();
    let one = node;
    while (!passed.has(one)) {
      passed.add(one);
      one = parentOf(one) ?? one;
    }
    return one;
  };
  for (const root of roots) reach(root);
  for (const first of nodes.values()) {
    if (reached.has(first)) continue;
    const node = ringAbove(first);
    LOGGER.error(`Record ${node.id} stands below itself`);
    const parent = parentOf(node);
    if (parent) parent.children = childrenOf(parent).filter((child) => child !== node);
    roots.push(node);
    reach(node);
  }
}
