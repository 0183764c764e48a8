import { ownGlobal } from '#core/values/ownGlobal';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';
import type { WidgetPanel } from '../../widgets/widget';

declare global {
  interface MultiViewModel {
    getDefaultView?(widgetId: string): string | undefined;
    getView?(viewId: string): { VIEW_MD?: ViewMetadata } | undefined;
  }
}

/** A row of a list or a node of a tree, with the members that the menus use. */
export interface MenuRecord {
  data?: unknown;
  /** The widget that shows the record. */
  widObj?: WidgetPanel;
  /** Has a member for each entry that this record allows. */
  MENUS_AVAILABLE?: object;
  /** Only set for the nodes of a tree. */
  element?: HTMLElement;
}

export const defaultViewOf = (widget?: { itemId?: string }): string =>
  ownGlobal('QMM')?.getDefaultView?.(widget?.itemId ?? '') ?? '';

export const viewOf = (viewId: string): ViewMetadata | undefined =>
  ownGlobal('QMM')?.getView?.(viewId)?.VIEW_MD;

/** Returns the nodes of the actions for a view's records. */
export const nodesOf = (viewId: string): RecordMenuNode[] =>
  ownGlobal('QMM')?.getContextMenuList?.(viewId)?.[0]?.child_nodes || [];

/** Returns the nodes, or nothing if the first one can't be used, since menus and icons need it. */
export function usableNodesOf(viewId: string): RecordMenuNode[] {
  const nodes = nodesOf(viewId);
  return nodes[0]?.menu_id ? nodes : [];
}
