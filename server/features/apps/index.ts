import type { Feature } from '../../core/feature';
import { addApps, allApps, appContainers, deleteApp } from './favourites';

/** Serves the apps of the gallery's app view, among which users choose their favourites. */
export const apps: Feature = {
  holders: (context) => ({ APP_: appContainers(context) }),
  actions: {
    'GET_APPS / ALL_APPS': allApps,
    'ADD_APPS / ALL_APPS': addApps,
    'DELETE_APP / ALL_APPS': deleteApp,
  },
};
