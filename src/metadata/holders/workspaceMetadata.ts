import { vq } from '#core/root';
import { getDeviceFilter } from './workspaces/channels';
import * as current from './workspaces/current';
import * as layouts from './workspaces/layouts';
import { running } from './workspaces/running';
import * as widgets from './workspaces/widgets';
import * as workspaces from './workspaces/workspaceList';

export interface ClosedApp {
  WORKSPACE_ID: string;
  ITEM_ID: string;
}

declare global {
  interface VqCore {
    ws: { metadata: typeof workspaceMetadata };
  }
}

/** Callers remove an app when the user takes it out of the dock. */
const closedApps: ClosedApp[] = [];

/** Holds what the user may open, and what is on the screen. */
export const workspaceMetadata = {
  ...running,
  ...workspaces,
  ...current,
  ...layouts,
  ...widgets,
  getDeviceFilter,
  getController: running.getControllerUrl,
  getCurrentLayout: running.getCurrentLayoutObj,
  getCatalogCache: () => closedApps,
  addToCatalogCache(app: ClosedApp): void {
    closedApps.push(app);
  },
};

vq.workspace = Object.assign(vq.workspace ?? {}, { metadata: workspaceMetadata });
vq.core.ws = { metadata: workspaceMetadata };
