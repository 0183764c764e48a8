/*
 * Keeps the favourite apps of each user and answers the requests to list, add and remove them.
 * `favouritesOf` holds a map from container id to a set of app ids, filled at first from
 * `appsFor`. Changes are made in these sets, and the answer then lists all containers again in
 * their new state.
 */
import type { Action } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import { perUser } from '../../core/state';
import { listInField } from '../../core/transport/jsonField';
import { appsFor } from './appRecords';

/** The ids of the apps that the user has added to each container. */
const favouritesOf = perUser(
  (context) =>
    new Map(
      Object.entries(appsFor(context).containers).map(([id, { favourites }]) => [
        id,
        new Set(favourites),
      ]),
    ),
);

export const allApps: Action = (_, context) => ({ ALL_APPS: appsFor(context).apps });

/** The apps of all users come before the user's own ones. */
export function appContainers(context: Context) {
  const { apps, containers } = appsFor(context);
  // The result follows the order of the ids, not that of the records. An id without a record adds
  // nothing.
  const chosen = (ids: Iterable<string>, IS_FAV_APP: 'Y' | 'N') =>
    [...ids].flatMap((id) =>
      apps.filter(({ APP_ID }) => APP_ID === id).map((app) => ({ ...app, IS_FAV_APP })),
    );
  return Object.fromEntries(
    Object.entries(containers).map(([id, { usual }]) => [
      id,
      {
        BUNDLE_KEY: 'fulfilment',
        FAV_APPS_REQ_IND: 'Y',
        CHILD_APPS: [...chosen(usual, 'N'), ...chosen(favouritesOf(context).get(id) ?? [], 'Y')],
      },
    ]),
  );
}

const changed = (context: Context) => ({
  STATUS: 'SUCCESS',
  APP_CONTAINER_METADATA: [appContainers(context)],
});

const refused = { STATUS: 'ERROR' };

/** Every app names the container to which it is added. */
export const addApps: Action = (fields, context) => {
  const chosen = listInField<{ APP_ID: string; APP_CONTAINER_ID: string }>(
    fields,
    'SELECTED_APPS',
    'APP_LIST',
  );
  const favourites = favouritesOf(context);
  const known = appsFor(context).apps.map(({ APP_ID }) => APP_ID);
  // The whole list is checked before anything changes, so one unknown app or container refuses all
  // of it.
  const isPossible = chosen.every(
    (app) => favourites.has(app.APP_CONTAINER_ID) && known.includes(app.APP_ID),
  );
  if (!isPossible) return refused;
  for (const app of chosen) favourites.get(app.APP_CONTAINER_ID)?.add(app.APP_ID);
  return changed(context);
};

/**
 * `delete` gives false if the app wasn't a favourite, and an unknown container gives undefined, so
 * both are refused.
 */
export const deleteApp: Action = ({ APP_ID = '', APP_CONTAINER_ID = '' }, context) =>
  favouritesOf(context).get(APP_CONTAINER_ID)?.delete(APP_ID) ? changed(context) : refused;
