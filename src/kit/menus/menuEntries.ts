import { LOGGER } from '#core/log/logger';
import { VWMC, VWMH } from '#core/registries/menuHandlers';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { type AppRecord, appContainers } from '#metadata/holders/appContainers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { launchState } from '../layouts/launchState';
import { requestAllApps } from '../views/apps';

declare global {
  interface VqAppContainerUtil {
    appClickHandler?(app: AppRecord): void;
  }
}

/** Runs what a screen has registered for the entry, else launches the app that it is a shortcut for. */
export function runMenuEntry(menuId: string): void {
  const entry = vq.lib.menudata[menuId];
  const handler = VWMH.getHandler(menuId, VWMC.EVENT_CLICK);
  if (!isEmpty(handler)) {
    VWMH.executeHandler(menuId, VWMC.EVENT_CLICK, {
      wsId: workspaceMetadata.getCurrentWorkspaceId(),
      productCode: entry?.od_product_code,
      subProductCode: entry?.od_subprod_code,
      functionCode: entry?.od_function_code,
      containerId: entry?.container_id,
    });
  } else if (entry && !isEmpty(entry.app_shortcut_id)) launchApp(String(entry.app_shortcut_id));
}

function launchApp(appId: string): void {
  withApps((apps) => {
    const app = apps.find(({ APP_ID }) => APP_ID === appId);
    if (!app) LOGGER.error(`The menu leads to the app ${appId}, which is not in the list.`);
    else launchState.appClickHandler?.(app);
  });
}

/** The list comes from the server once. */
function withApps(use: (apps: AppRecord[]) => void): void {
  const known = appContainers.getAllAppsForMenu();
  if (!isEmpty(known)) {
    use(known);
    return;
  }
  requestAllApps((apps) => {
    appContainers.setAllAppsForMenu(apps);
    use(apps);
  });
}
