import { plainText } from '#core/dialogs/plainText';
import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { VRB } from '#core/texts/resourceBundle';
import { encode } from '#core/values/encoding';
import { isArray } from '#core/values/kinds';
import { type AppRecord, appContainers } from '#metadata/holders/appContainers';

function request(action: string, use: (answer: object) => void, more?: RequestParams): void {
  ajax({
    params: {
      INPUT_ACTION: action,
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_PRODUCT: 'VARNEL',
      INPUT_SUB_PRODUCT: 'VARNEL',
      PAGE_CODE_TYPE: 'ALL_APPS',
      PRODUCT_NAME: 'VARNEL',
      ...more,
    },
    success: (answer) => use(answer ?? {}),
  });
}

/** Asks for all apps that the user may have. When there are none, nothing happens. */
export function requestAllApps(use: (apps: AppRecord[]) => void): void {
  request('GET_APPS', ({ ALL_APPS }: { ALL_APPS?: AppRecord[] | 'APPS_NOT_AVAILABLE' }) => {
    if (isArray(ALL_APPS)) use(ALL_APPS);
  });
}

interface ChangeAnswer {
  STATUS?: string;
  /** Its one entry has all containers. */
  APP_CONTAINER_METADATA?: { ALL_APPS?: AppRecord[]; [widgetId: string]: unknown }[];
}

/** Changes the apps of a container. Only a change that the server has made counts. */
function change(action: string, fields: RequestParams, finish: () => void): void {
  const take = ({ STATUS, APP_CONTAINER_METADATA }: ChangeAnswer) => {
    if (STATUS !== 'SUCCESS') return;
    const [containers] = APP_CONTAINER_METADATA ?? [];
    if (containers) appContainers.setAppMetaData(containers);
    finish();
  };
  request(action, take, { __LISTVIEW_REQUEST: 'Y', ...fields });
}

export function addFavourites(apps: AppRecord[], containerId: string, finish: () => void): void {
  for (const app of apps) {
    Object.assign(app, { APP_CONTAINER_ID: containerId, POSITION: '1', IS_FAV_APP: 'Y' });
  }
  change('ADD_APPS', { SELECTED_APPS: encode({ APP_LIST: apps }) }, finish);
}

export const removeFavourite = (appId: string, containerId: string, finish: () => void): void =>
  change('DELETE_APP', { APP_ID: appId, APP_CONTAINER_ID: containerId }, finish);

/** Names the apps by the bundle of their container. */
export function nameApps(apps: AppRecord[], bundleKey?: string): void {
  for (const app of apps) {
    const key = app.APP_DISPLAY_NM_KEY ?? '';
    app.widgetTitle = plainText(VRB.getBundleValue(bundleKey, key)) || key;
  }
}
