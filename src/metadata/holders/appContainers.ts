import { apply } from '#core/values/copy';
import type { Flag } from '#core/values/flags';
import { isEmpty } from '#core/values/kinds';
import { metadataCache } from '../cache/metadataCache';
import { settingHolder, unset } from '../preferences/settingHolder';

declare global {
  interface VqMetadata {
    appcontainer: typeof appContainers;
  }
}

export interface AppRecord {
  APP_ID: string;
  /** The name's key in the container's bundle, or the name itself. */
  APP_DISPLAY_NM_KEY?: string;
  APP_CSS_CLASS?: string;
  APP_TYPE?: 'MODELER' | 'WIDGET' | 'FORM' | 'LAYOUT' | 'WORKSPACE';
  /** Where a widget opens. */
  RENDERER_TYPE?: 'WINDOW' | 'INLINE' | '';
  /** An app of the type "FORM" has its form id here. */
  WIDGET_ID?: string;
  FORM_CONTAINER_ID?: string;
  WORKSPACE_ID?: string;
  LAYOUT_ID?: string;
  /** The desktop runs this service on the record that the app selects. */
  SERVICE_ID?: string;
  IS_FAV_APP?: Flag;
  /** The desktop stores here whether the app opens with its layout. */
  APP_DEFAULT_SELECT?: boolean;
  /** The app's name in the user's language is stored here before the app is drawn. */
  widgetTitle?: string;
}

export interface AppContainer {
  BUNDLE_KEY?: string;
  CHILD_APPS?: AppRecord[];
  /** "Y" lets the user add apps. */
  FAV_APPS_REQ_IND?: Flag;
}

/** The containers by widget id, and also all apps that the user may add. */
type AppContainers = { ALL_APPS?: AppRecord[] } & Record<string, unknown>;

let containers: AppContainers | null = null;

/** Holds the panels with the user's favourite apps. */
export const appContainers = {
  ...settingHolder({ getAllAppsForMenu: unset<AppRecord[]>() }),

  setAppContainerMetadta(given: AppContainers | null): void {
    containers = given && apply(Object.create(null), given);
  },

  getAppContainerMetadata: (widgetId?: string): unknown =>
    isEmpty(widgetId) ? containers : containers?.[widgetId],

  /** After a change by the user, the server sends the containers without the other apps. */
  setAppMetaData(given: AppContainers): void {
    const allApps = containers?.ALL_APPS;
    appContainers.setAppContainerMetadta(given);
    if (!isEmpty(allApps)) appContainers.setAllApps(allApps);
  },

  getAllApps: (): AppRecord[] | undefined => containers?.ALL_APPS,

  setAllApps(apps: AppRecord[]): void {
    if (containers) containers.ALL_APPS = apps;
  },
};

Object.assign(metadataCache, { appcontainer: appContainers });
