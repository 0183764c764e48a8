import { serverScript } from '../../builders/scripts';
import { child, container, type Widget } from '../../builders/widgets';
import { simpleWorkspace } from '../../builders/workspaces';
import type { Feature } from '../../core/feature';
import { guaranteeFormWidget } from '../orderScreens/guaranteeForm';
import { wizardWidget } from '../profile/screens';
import texts from './texts.json';

/** Builds the entry of a form in a tab, which shows a short title. */
function tab(widget: Widget, VIEW_DISPLAY_NM: string) {
  const { VIEWS_LIST, ...fields } = child(widget);
  return { ...fields, VIEWS_LIST: VIEWS_LIST.map((view) => ({ ...view, VIEW_DISPLAY_NM })) };
}

const forms = container('MARKET_FORMS_APP', 'TAB', [
  tab(wizardWidget, 'LBL_PROFILE_TAB'),
  tab(guaranteeFormWidget, 'LBL_GUARANTEE_TAB'),
]);

const formsWorkspace = simpleWorkspace('MARKET_FORMS', [forms]);

/** Shows forms of the marketplace to users whose binding lacks its screens. */
export const marketForms: Feature = {
  workspaces: [formsWorkspace],
  widgets: ({ workspaces }) => (workspaces.includes(formsWorkspace.WORKSPACE_ID) ? [forms] : []),
  texts,
  modules: serverScript('marketForms', 'WSPACE_MARKET_FORMS_WS'),
  // The marketplace's listeners load with the screens that usually open these forms.
  dependencies: {
    WSPACE_MARKET_FORMS_WS: ['WSPACE_UPDATE_USER_PROFILE_WS', 'WSPACE_ORDER_SUMMARY'],
  },
};
