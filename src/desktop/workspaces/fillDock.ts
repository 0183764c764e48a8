import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { dockController } from '#workspace/dock/dockController';
import { getLayoutId, isStacked, type LayoutPanel } from './layouts';

/** Puts the closed widgets of a layout into the dock. A stack shows all its layouts at once. */
export function fillDock(panel: LayoutPanel): void {
  const panels = (isStacked(panel) && panel.owner?.items) || [panel];
  const layoutIds = panels.map(({ itemId }) => getLayoutId(itemId));
  // A workspace that the user made from another one has closed widgets of its own.
  const workspaceId =
    workspaceMetadata.getCurrentWorkspace()?.itemId ?? workspaceMetadata.getCurrentWorkspaceId();
  if (workspaceId) dockController.initializeAppDock(workspaceId, ...layoutIds);
}
