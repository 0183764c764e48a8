import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { dockController } from '#workspace/dock/dockController';
import { getLayoutId, isStacked, type LayoutPanel } from './layouts';

/** Adds the closed widgets of a layout to the dock. In a stack, these are the widgets of all layouts. */
export function fillDock(panel: LayoutPanel): void {
  const panels = (isStacked(panel) && panel.owner?.items) || [panel];
  const layoutIds = panels.map(({ itemId }) => getLayoutId(itemId));
  // The user's copy of a workspace has its own closed widgets.
  const workspaceId =
    workspaceMetadata.getCurrentWorkspace()?.itemId ?? workspaceMetadata.getCurrentWorkspaceId();
  if (workspaceId) dockController.initializeAppDock(workspaceId, ...layoutIds);
}
