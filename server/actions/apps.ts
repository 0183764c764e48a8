/*
 * Tells which apps the user has and changes that choice. The marketplace's set `favouriteApps`
 * holds only ids, and `appContainers` derives the container from it for each answer. Successful
 * changes therefore return the container as it is after the change.
 */
import type { Marketplace } from '../marketplace';
import { RequestFault } from '../orders';
import type { Fields } from '../request';

/** The widget that shows the user's apps. */
const containerId = 'APP_EXAMPLE_APP';

const workspaceApp = (APP_ID: string, workspace: string) => ({
  APP_ID,
  APP_TYPE: 'WORKSPACE',
  APP_DISPLAY_NM_KEY: `LBL_${workspace}`,
  WORKSPACE_ID: workspace,
  RENDERER_TYPE: 'INLINE',
});

const apps = [
  workspaceApp('A1', 'ORDERS_WS'),
  workspaceApp('A2', 'CLAIMS_WS'),
  workspaceApp('A3', 'REPORTS_WS'),
];

export const allApps = () => ({ ALL_APPS: apps });

/** Everybody has the first app; the others are the user's own choice. */
export const appContainers = ({ favouriteApps }: Pick<Marketplace, 'favouriteApps'>) => ({
  [containerId]: {
    BUNDLE_KEY: 'fulfilment',
    FAV_APPS_REQ_IND: 'Y',
    CHILD_APPS: apps
      .filter(({ APP_ID }, place) => place === 0 || favouriteApps.has(APP_ID))
      .map((app, place) => ({ ...app, IS_FAV_APP: place === 0 ? 'N' : 'Y' })),
  },
});

const changed = (marketplace: Marketplace) => ({
  STATUS: 'SUCCESS',
  APP_CONTAINER_METADATA: [appContainers(marketplace)],
});

/**
 * Unreadable text and an `APP_LIST` that is no array share one fault: the empty `catch` falls
 * through to the `throw` below.
 */
function chosenApps(text = ''): { APP_ID: string }[] {
  try {
    const { APP_LIST } = JSON.parse(text);
    if (Array.isArray(APP_LIST)) return APP_LIST;
  } catch {}
  throw new RequestFault('SELECTED_APPS does not name APP_LIST');
}

export function addApps({ SELECTED_APPS }: Fields, marketplace: Marketplace) {
  // The choice is a set, so adding an app twice has no further effect.
  for (const { APP_ID } of chosenApps(SELECTED_APPS)) marketplace.favouriteApps.add(APP_ID);
  return changed(marketplace);
}

export function deleteApp({ APP_ID = '' }: Fields, marketplace: Marketplace) {
  // `delete` returns false for an app that was not chosen, which gives the error.
  return marketplace.favouriteApps.delete(APP_ID) ? changed(marketplace) : { STATUS: 'ERROR' };
}
