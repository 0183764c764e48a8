import { LOGGER } from '#core/log/logger';
import { VWMC, VWMH } from '#core/registries/menuHandlers';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { type AppRecord, appContainers } from '#metadata/holders/appContainers';
import type { MenuNode } from '#metadata/holders/menu';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { launchState } from '../layouts/launchState';
import { requestAllApps } from '../views/apps';

declare global {
  interface VqAppContainerUtil {
    appClickHandler?(app: AppRecord): void;
  }
}

/** Handlers get these members of their entry. */
export interface MenuConfiguration {
  wsId: string | null;
  productCode?: string;
  subProductCode?: string;
  functionCode?: string;
  containerId?: string;
}

export const configurationOf = (
  wsId: string | null,
  entry?: Partial<MenuNode>,
): MenuConfiguration => ({
  wsId,
  productCode: entry?.od_product_code,
  subProductCode: entry?.od_subprod_code,
  functionCode: entry?.od_function_code,
  containerId: entry?.container_id,
});

export function runMenuEntry(menuId: string): void {
  const entry = vq.lib.menudata[menuId];
  const configuration = configurationOf(workspaceMetadata.getCurrentWorkspaceId(), entry);
  runMenuHandler(menuId, configuration, entry?.app_shortcut_id);
}

/**
 * Runs the handler that a screen has registered for the entry. Without one, it launches the app of
 * the shortcut.
 */
export function runMenuHandler(
  menuId: string,
  configuration: MenuConfiguration,
  appId?: string,
): void {
  if (!isEmpty(VWMH.getHandler(menuId, VWMC.EVENT_CLICK))) {
    VWMH.executeHandler(menuId, VWMC.EVENT_CLICK, configuration);
  } else if (!isEmpty(appId)) launchApp(String(appId));
}

/**
 * Holds the apps that open when the list of all apps has arrived, each with the workspace in which the user wants it. A
 * second tap adds nothing.
 */
const awaited = new Map<string, string | null>();

/** The list is loaded from the server only once. */
function launchApp(appId: string): void {
  const known = appContainers.getAllAppsForMenu();
  if (!isEmpty(known)) {
    openApp(known, appId);
    return;
  }
  const isLoading = awaited.size > 0;
  awaited.set(appId, workspaceMetadata.getCurrentWorkspaceId());
  if (isLoading) return;
  const forget = () => awaited.clear();
  requestAllApps(
    (apps) => {
      const wanted = [...awaited];
      forget();
      appContainers.setAllAppsForMenu(apps);
      for (const [id, workspaceId] of wanted) {
        if (workspaceId === workspaceMetadata.getCurrentWorkspaceId()) openApp(apps, id);
      }
    },
    { refuse: forget, fail: forget },
  );
}

function openApp(apps: AppRecord[], appId: string): void {
  const app = apps.find(({ APP_ID }) => String(APP_ID) === appId);
  if (!app) LOGGER.error(`The menu leads to the app ${appId}, which is not in the list.`);
  // In some bindings, the object that holds the record launches the app.
  else launchState.appClickHandler?.call({ md: app }, app);
}
