import { isEmpty } from '#core/values/kinds';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';

/** A container gives way to what it holds. */
export const leavesOf = (node: RecordMenuNode): RecordMenuNode[] =>
  node.container_flag === 'Y' && !isEmpty(node.child_nodes)
    ? node.child_nodes.flatMap(leavesOf)
    : [node];

/** Bindings differ in what it means that the condition of a view names no entry. */
export const isAllowed = (menuId: string, named: unknown[], noneMeansAll: boolean): boolean =>
  isEmpty(named) ? noneMeansAll : named.includes(menuId);
