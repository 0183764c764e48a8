import { ajax } from '#core/server/ajax';
import { tellLostAnswer } from '#core/server/lostAnswer';
import { outcomeOf } from '#core/server/outcome';
import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { isArray } from '#core/values/kinds';
import { type AppRecord, appContainers } from '#metadata/holders/appContainers';

/** These callbacks are for a binding that also tells the user of a failure. */
export interface OtherEnds {
  /** The server has refused. */
  refuse?(): void;
  /** There was no readable answer, or an error. The user knows of that already. */
  fail?(): void;
}

function request(
  action: string,
  use: (answer: object) => void,
  fail?: () => void,
  change?: RequestParams,
): void {
  let isAnswered = false;
  ajax({
    params: {
      INPUT_ACTION: action,
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_PRODUCT: 'VARNEL',
      INPUT_SUB_PRODUCT: 'VARNEL',
      PAGE_CODE_TYPE: 'ALL_APPS',
      PRODUCT_NAME: 'VARNEL',
      ...change,
    },
    isChange: change !== undefined,
    success: (answer) => {
      isAnswered = true;
      use(answer ?? {});
    },
    complete: () => {
      if (!isAnswered) fail?.();
    },
  });
}

/** Asks for all apps that the user may have. The server refuses when there are none. */
export function requestAllApps(
  use: (apps: AppRecord[]) => void,
  { refuse, fail }: OtherEnds = {},
): void {
  const take = ({ ALL_APPS }: { ALL_APPS?: AppRecord[] | 'APPS_NOT_AVAILABLE' }) => {
    if (isArray(ALL_APPS)) use(ALL_APPS);
    else refuse?.();
  };
  request('GET_APPS', take, fail);
}

interface ChangeAnswer {
  STATUS?: string;
  /** The single entry has all containers. */
  APP_CONTAINER_METADATA?: { ALL_APPS?: AppRecord[]; [widgetId: string]: unknown }[];
}

/** Changes the apps of a container. Nothing changes here unless the server has made the change. */
function change(
  action: string,
  fields: RequestParams,
  finish: () => void,
  { refuse, fail }: OtherEnds = {},
): void {
  const take = ({ STATUS, APP_CONTAINER_METADATA }: ChangeAnswer) => {
    const outcome = outcomeOf({ code: STATUS });
    if (outcome === 'unknown') {
      tellLostAnswer();
      fail?.();
    } else if (outcome === 'refused') refuse?.();
    else {
      const [containers] = APP_CONTAINER_METADATA ?? [];
      if (containers) appContainers.setAppMetaData(containers);
      finish();
    }
  };
  request(action, take, fail, { __LISTVIEW_REQUEST: 'Y', ...fields });
}

export function addFavourites(
  apps: AppRecord[],
  containerId: string,
  finish: () => void,
  others?: OtherEnds,
): void {
  for (const app of apps) {
    Object.assign(app, { APP_CONTAINER_ID: containerId, POSITION: '1', IS_FAV_APP: 'Y' });
  }
  change('ADD_APPS', { SELECTED_APPS: encode({ APP_LIST: apps }) }, finish, others);
}

export const removeFavourite = (
  appId: string,
  containerId: string,
  finish: () => void,
  others?: OtherEnds,
): void => change('DELETE_APP', { APP_ID: appId, APP_CONTAINER_ID: containerId }, finish, others);
