import type { Widget } from '../../builders/widgets';
import { chosen, layout, workspace } from '../../builders/workspaces';
import type { User } from '../../core/sessions/user';
import { dashboardId } from './goTo';
import { planFor } from './plan';

/** Builds the dashboard for the user's role. It has a tab for each layout of its plan, if there are several. */
export function dashboardFor(user: User, widgets: Map<string, Widget>) {
  const layouts = Object.entries(planFor(user)).map(([id, widgetIds], index) =>
    layout(id, chosen(widgets, ...widgetIds), { POSITION: String(index + 1) }),
  );
  return workspace(dashboardId, layouts, {
    WORKSPACE_LAYOUT: layouts.length > 1 ? 'TAB' : 'STACK',
  });
}
