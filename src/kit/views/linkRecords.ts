import { LOGGER } from '#core/log/logger';
import { childrenOf, type HierarchyNode } from './hierarchy';

export interface LinkedRecords {
  roots: HierarchyNode[];
  /** Holds every node by its id, in the order of the records. */
  nodes: Map<string, HierarchyNode>;
}

/**
 * Returns the parent's id from a value of the parent column, or the empty text for a record at the
 * top.
 */
const parentIdIn = (value: unknown): string => (!value || value === -1 ? '' : String(value));

/**
 * Makes a hierarchy of records that contain their children, or name their parent in a column. The
 * server may send them in any order. A record is at the top if its parent is missing or is one of
 * its own descendants.
 */
export function linkRecords(records: HierarchyNode[], parentColumn = ''): LinkedRecords {
  const nodes = new Map<string, HierarchyNode>();
  const parentIds = new Map<HierarchyNode, string>();
  const register = (list: HierarchyNode[], holderId?: string): void => {
    for (const record of list) {
      const node = { ...record, data: record.data ?? {}, children: [] };
      nodes.set(String(record.id), node);
      parentIds.set(node, holderId ?? parentIdIn(node.data[parentColumn]));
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

/**
 * Nodes in a ring are descendants of each other, so no root leads to them. One node of each ring
 * becomes a root.
 */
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
  /**
   * Returns a node of the ring above this node. The node itself may be outside the ring, and then
   * keeps its parent.
   */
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
