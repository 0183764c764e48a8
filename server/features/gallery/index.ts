import { serverScript } from '../../builders/scripts';
import { layout, slot, workspace } from '../../builders/workspaces';
import type { Feature } from '../../core/feature';
import type { User } from '../../core/sessions/user';
import { claimLists, claimsWorkspace } from './claims';
import { templateRoutes, withFileAtDesk } from './deskTemplates';
import { listExamples } from './lists';
import texts from './texts.json';
import { bidLists, stockLists, widgetExamples } from './widgets';

/**
 * The touch screens have no calendar. On the desktop the lowest of the stock lists gets a quarter of this height,
 * which is enough for its text.
 */
function placedExamples({ binding }: User) {
  if (binding === 'touch') return widgetExamples.filter(({ id }) => id !== 'CALENDAR_EXAMPLE_APP');
  if (binding !== 'desktop') return widgetExamples;
  return widgetExamples.map((one) =>
    one.id === 'EXPLORER_EXAMPLE_APP' ? slot(one, { WIDGET_PXL_HT: '400' }) : one,
  );
}

/** Shows each kind of layout, widget and list. Every binding draws the same records. */
export const gallery: Feature = {
  workspaces: (user) => [
    claimsWorkspace,
    workspace('WIDGETS_WS', [layout('WIDGETS', placedExamples(user))]),
    workspace('LISTS_WS', [layout('LISTS', listExamples)]),
  ],
  widgets: (user) =>
    [...claimLists, ...widgetExamples, ...listExamples, ...bidLists, ...stockLists].map((one) =>
      withFileAtDesk(one, user),
    ),
  modules: serverScript('gallery', 'WSPACE_WIDGETS_WS'),
  dependencies: { WSPACE_WIDGETS_WS: ['DESK_APPS', 'MESSAGES'] },
  routes: templateRoutes,
  texts,
};
