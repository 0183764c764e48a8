import type { Action } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import { perUser } from '../../core/state';
import { listInField } from '../../core/transport/jsonField';

/** This widget shows the user's apps. */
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
  // The field `WIDGET_ID` names the form of one app and the request model of the other.
  {
    APP_ID: 'A4',
    APP_TYPE: 'FORM',
    APP_DISPLAY_NM_KEY: 'LBL_PICKUP_FORM',
    WIDGET_ID: 'PICKUP_FORM',
    FORM_CONTAINER_ID: 'PICKUP_CONT',
    RENDERER_TYPE: 'WINDOW',
  },
  {
    APP_ID: 'A5',
    APP_TYPE: 'MODELER',
    APP_DISPLAY_NM_KEY: 'LBL_NEW_PRICE_REQUEST',
    WIDGET_ID: 'PRICE_CHANGE',
    RENDERER_TYPE: 'WINDOW',
  },
];

/** Holds the ids of the apps that the user has added. */
const favouritesOf = perUser(() => new Set(['A2', 'A4', 'A5']));

export const allApps: Action = () => ({ ALL_APPS: apps });

/** Everybody has the first app; the others are the user's own choice. */
export const appContainers = (context: Context) => ({
  [containerId]: {
    BUNDLE_KEY: 'fulfilment',
    FAV_APPS_REQ_IND: 'Y',
    CHILD_APPS: apps
      .filter(({ APP_ID }, index) => index === 0 || favouritesOf(context).has(APP_ID))
      .map((app, index) => ({ ...app, IS_FAV_APP: index === 0 ? 'N' : 'Y' })),
  },
});

const changed = (context: Context) => ({
  STATUS: 'SUCCESS',
  APP_CONTAINER_METADATA: [appContainers(context)],
});

export const addApps: Action = (fields, context) => {
  const chosen = listInField<{ APP_ID: string }>(fields, 'SELECTED_APPS', 'APP_LIST');
  for (const { APP_ID } of chosen) favouritesOf(context).add(APP_ID);
  return changed(context);
};

export const deleteApp: Action = ({ APP_ID = '' }, context) =>
  favouritesOf(context).delete(APP_ID) ? changed(context) : { STATUS: 'ERROR' };
