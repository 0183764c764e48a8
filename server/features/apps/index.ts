/*
 * Joins the screens, scripts and actions of the shortcuts into one feature. The data at the start
 * and the answers to later changes both come from `appContainers`, so the app gets the same
 * structure each time.
 */
import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';
import { html, page } from '../../core/transport/page';
import { addApps, allApps, appContainers, deleteApp } from './favourites';
import { shortcutWidgets, shortcutWorkspace } from './screens';
import texts from './texts.json';

/** Serves shortcuts to frequent tasks. Users can add favourites of their own. */
export const apps: Feature = {
  workspaces: [shortcutWorkspace],
  // The widgets only go to users who have the workspace in which they stand.
  widgets: ({ workspaces }) =>
    workspaces.includes(shortcutWorkspace.WORKSPACE_ID) ? shortcutWidgets : [],
  // This has to be a function, because the favourites differ from user to user.
  holders: (context) => ({ APP_: appContainers(context) }),
  texts,
  modules: {
    ...serverScript('apps', 'DESK_APPS'),
    ...serverScript('apps', 'WSPACE_APPS_WS'),
  },
  dependencies: { WSPACE_APPS_WS: ['DESK_APPS', 'DESK_SCREENS'] },
  actions: {
    'GET_APPS / ALL_APPS': allApps,
    'ADD_APPS / ALL_APPS': addApps,
    'DELETE_APP / ALL_APPS': deleteApp,
  },
  routes: {
    '/fulfilment/help_files/en_US/appmaster_help.htm': () =>
      page(
        'Favourite apps',
        html`<p>The window has every app that you don't have yet. Check those that you want, and save.</p>
<p>To remove an app, point at it and press the cross. It stays in this window, so you can always take
it back.</p>`,
      ),
  },
};
