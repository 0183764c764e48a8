import { serverScript } from '../../builders/scripts';
import { child, container, type Widget } from '../../builders/widgets';
import { simpleWorkspace } from '../../builders/workspaces';
import type { Feature } from '../../core/feature';
import { guaranteeFormWidget } from '../orderScreens/guaranteeForm';
import { wizardWidget } from '../profile/screens';
import texts from './texts.json';

/** A tab has no room for the form's own title. */
function tab(widget: Widget, VIEW_DISPLAY_NM: string) {
  const { VIEWS_LIST, ...place } = child(widget);
  return { ...place, VIEWS_LIST: VIEWS_LIST.map((view) => ({ ...view, VIEW_DISPLAY_NM })) };
}

const forms = container('MARKET_FORMS_APP', 'TAB', [
  tab(wizardWidget, 'LBL_PROFILE_TAB'),
  tab(guaranteeFormWidget, 'LBL_GUARANTEE_TAB'),
]);

const formsWorkspace = simpleWorkspace('MARKET_FORMS', [forms]);

/** Shows forms of the marketplace to users whose binding doesn't have its screens. */
export const marketForms: Feature = {
  workspaces: [formsWorkspace],
  widgets: ({ workspaces }) => (workspaces.includes(formsWorkspace.WORKSPACE_ID) ? [forms] : []),
  texts,
  modules: serverScript('marketForms', 'WSPACE_MARKET_FORMS_WS'),
};
