import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { dockController } from '#workspace/dock/dockController';
import { getLayoutId, type LayoutPanel } from './layouts';

/** Puts the closed widgets of a layout into the dock. A stack shows all its layouts at once. */
export function fillDock(panel: LayoutPanel): void {
  const { owner } = panel;
  const isStacked = owner && 'wsLayout' in owner && owner.wsLayout === 'STACK';
  const layoutIds = (isStacked ? owner.items : [panel]).map(({ itemId }) => getLayoutId(itemId));
  // A workspace that the user made from another one has closed widgets of its own.
  const workspaceId =
    workspaceMetadata.getCurrentWorkspace()?.itemId ?? workspaceMetadata.getCurrentWorkspaceId();
  if (workspaceId) dockController.initializeAppDock(workspaceId, ...layoutIds);
}
