import { withoutHeader } from '../../builders/screenTemplates';
import { inlineTemplate, widget } from '../../builders/widgets';
import { dashboardId } from './goTo';

/** Builds a link to another workspace, with the text of the key. */
export const wayBackTo = (id: string, workspaceId: string, key: string) =>
  widget(id, 'TEMPLATE', {
    ...withoutHeader,
    view: {
      VIEW_DISPLAY_NM: key,
      TEMPLATE_CONFIG: inlineTemplate(
        `<nav><a class="vq-card" href="#WORKSPACE_ID=${workspaceId}">{{getBundleValue "fulfilment" "${key}"}}</a></nav>`,
      ),
    },
    records: [{ id }],
  });

/** Every workspace without the app's head starts with this widget, or with another link. */
export const wayBack = wayBackTo('WAY_BACK_APP', dashboardId, 'LBL_BACK_TO_DASHBOARD');
