import type { Feature } from '../../core/feature';
import { forSignedOn } from '../../core/sessions/signedOn';
import { redirect } from '../../core/transport/answer';
import { signOnFirst } from '../../core/transport/page';
import { dashboardId, goToTile } from './goTo';
import texts from './texts.json';
import { wayBack } from './wayBack';
import { dashboardFor } from './workspace';

/** Serves the workspace that "Dashboard" in the head's menu opens, and the links to it and back. */
export const dashboard: Feature = {
  workspaces: (user, widgets) => [dashboardFor(user, widgets)],
  widgets: [goToTile, wayBack],
  texts,
  routes: {
    '/fulfilment/home': forSignedOn(
      () => redirect(`/VQHome.html#WORKSPACE_ID=${dashboardId}`),
      signOnFirst,
    ),
  },
};
