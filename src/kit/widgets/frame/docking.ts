import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { DockItem } from '#metadata/holders/workspaces/running';

/** Returns whether the user has closed the widget in the current workspace. */
export const isDocked = (widgetId?: string): boolean => {
  const workspaceId = workspaceMetadata.getCurrentWorkspaceId();
  return workspaceMetadata
    .getCatalogCache()
    .some(({ WORKSPACE_ID, ITEM_ID }) => WORKSPACE_ID === workspaceId && ITEM_ID === widgetId);
};

/** Without a dock nobody could get the widget back. */
export function dockWidget(item: DockItem): void {
  if (!workspaceMetadata.isWidgetCatalogRequired()) return;
  workspaceMetadata.getAppDock()?.addAppItem?.([item]);
}

/** Keeps the widget closed until the user takes it out of the dock. */
export function rememberClosed(ITEM_ID: string): void {
  const WORKSPACE_ID = workspaceMetadata.getCurrentWorkspaceId() ?? '';
  workspaceMetadata.addToCatalogCache({ WORKSPACE_ID, ITEM_ID });
}
