import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceContainer } from './workspaceContainer';

/** Returns the registry in which the widgets on the screen find one another. */
export function widgetDirectory(): AppMVRegistry {
  const workspace = workspaceMetadata.getCurrentWorkspace() as WorkspaceContainer | undefined;
  return workspace?.appMVRegistry ?? new AppMVRegistry();
}
