import { layout, workspace } from '../../builders/workspaces';
import type { Feature } from '../../core/feature';
import { dashboardId, goToTile } from './goTo';
import texts from './texts.json';

/** Serves the workspace that "Dashboard" in the head's menu opens. */
export const dashboard: Feature = {
  workspaces: [workspace(dashboardId, [layout('DASHBOARD_HOME', [goToTile])])],
  widgets: [goToTile],
  texts,
};
