import type { Feature } from '../../core/feature';
import { goToTile } from './goTo';
import texts from './texts.json';
import { notAvailable, wayBack } from './wayBack';
import { dashboardFor } from './workspace';

/** Serves the workspace that "Dashboard" in the head's menu opens, and the ways to and from it. */
export const dashboard: Feature = {
  workspaces: (user, widgets) => [dashboardFor(user, widgets)],
  widgets: [goToTile, wayBack, notAvailable],
  texts,
};
