import type { Widget } from '../../builders/widgets';
import { chosen, layout, workspace } from '../../builders/workspaces';
import type { User } from '../../core/sessions/user';
import { dashboardId } from './goTo';
import { planFor } from './plan';

/** Builds the dashboard of the user's role. It has tabs where its plan has several layouts. */
export function dashboardFor(user: User, widgets: Map<string, Widget>) {
  const layouts = Object.entries(planFor(user)).map(([id, widgetIds], index) =>
    layout(id, chosen(widgets, ...widgetIds), { POSITION: String(index + 1) }),
  );
  return workspace(dashboardId, layouts, {
    WORKSPACE_LAYOUT: layouts.length > 1 ? 'TAB' : 'STACK',
  });
}
