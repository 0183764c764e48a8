import { inlineTemplate, widget } from '../../builders/widgets';
import { layout, workspace } from '../../builders/workspaces';
import { dashboardId } from './goTo';

const text = (key: string) => `{{getBundleValue "fulfilment" "${key}"}}`;

const link = (workspaceId: string, key: string) =>
  `<nav><a class="vq-card" href="#WORKSPACE_ID=${workspaceId}">${text(key)}</a></nav>`;

const toDashboard = link(dashboardId, 'LBL_BACK_TO_DASHBOARD');

const note = (id: string, markup: string) =>
  widget(id, 'TEMPLATE', {
    view: { VIEW_DISPLAY_NM: 'LBL_BACK_TO_DASHBOARD', TEMPLATE_CONFIG: inlineTemplate(markup) },
    base: { WIDGET_HEADER_IND: 'N' },
    records: [{ id }],
  });

/** Every workspace that hides the head starts with this widget or one like it. */
export const wayBack = note('WAY_BACK_APP', toDashboard);

export const wayBackTo = (id: string, workspaceId: string, key: string) =>
  note(id, link(workspaceId, key));

export const notAvailable = note(
  'NOT_AVAILABLE_APP',
  `<p class="vq-card">${text('LBL_NOT_AVAILABLE')}</p>${toDashboard}`,
);

/** Builds a workspace to which links lead, but whose screens the app lacks. */
export const standIn = (id: string) =>
  workspace(id, [layout(`${id}_LAYOUT`, [notAvailable], { LAYOUT_DISPLAY_NM: `LBL_${id}` })]);
