import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';
import type { WidgetPanel } from '../../widgets/widget';

declare global {
  interface MultiViewModel {
    getDefaultView?(widgetId: string): string | undefined;
    getView?(viewId: string): { VIEW_MD?: ViewMetadata } | undefined;
  }
}

/** A row of a list or a node of a tree, as the menus use it. */
export interface MenuRecord {
  data?: unknown;
  /** Is the widget that shows the record. */
  widObj?: WidgetPanel;
  /** Has a member for each entry that this record allows. */
  MENUS_AVAILABLE?: object;
  /** Only the nodes of a tree know their element. */
  element?: HTMLElement;
}

export const defaultViewOf = (widget?: { itemId?: string }): string =>
  globalThis.QMM?.getDefaultView?.(widget?.itemId ?? '') ?? '';

export const viewOf = (viewId: string): ViewMetadata | undefined =>
  globalThis.QMM?.getView?.(viewId)?.VIEW_MD;

/** Returns what a view offers to do with its records. */
export const nodesOf = (viewId: string): RecordMenuNode[] =>
  globalThis.QMM?.getContextMenuList?.(viewId)?.[0]?.child_nodes || [];

/** Menus and icons count on their first entry. */
export function usableNodesOf(viewId: string): RecordMenuNode[] {
  const nodes = nodesOf(viewId);
  return nodes[0]?.menu_id ? nodes : [];
}
