import { isEmpty } from '#core/values/kinds';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';

/** Returns the leaves below a container. Any other node is a leaf itself. */
export const leavesOf = (node: RecordMenuNode): RecordMenuNode[] =>
  node.container_flag === 'Y' && !isEmpty(node.child_nodes)
    ? node.child_nodes.flatMap(leavesOf)
    : [node];

/** Bindings differ when the condition of a view names no entry: that allows either all or none. */
export const isAllowed = (menuId: string, named: unknown[], noneMeansAll: boolean): boolean =>
  isEmpty(named) ? noneMeansAll : named.includes(menuId);
