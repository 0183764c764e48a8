import { serverScript } from '../../builders/scripts';
import { layout, workspace } from '../../builders/workspaces';
import type { Feature } from '../../core/feature';
import { templateRoutes, withFileAtDesk } from './deskTemplates';
import { claimsWorkspace, emptyWidget } from './layouts';
import { listExamples } from './lists';
import texts from './texts.json';
import { bidLists, stockLists, widgetExamples } from './widgets';

/** Shows each kind of layout, widget and list. Every binding draws these same records. */
export const gallery: Feature = {
  workspaces: [
    claimsWorkspace,
    workspace('WIDGETS_WS', [layout('WIDGETS', widgetExamples)]),
    workspace('LISTS_WS', [layout('LISTS', listExamples)]),
  ],
  widgets: (user) =>
    [emptyWidget, ...widgetExamples, ...listExamples, ...bidLists, ...stockLists].map((one) =>
      withFileAtDesk(one, user),
    ),
  modules: serverScript('gallery', 'WSPACE_WIDGETS_WS'),
  routes: templateRoutes,
  texts,
};
