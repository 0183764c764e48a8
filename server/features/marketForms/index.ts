import { serverScript } from '../../builders/scripts';
import { container } from '../../builders/widgets';
import { simpleWorkspace } from '../../builders/workspaces';
import type { Feature } from '../../core/feature';
import { guaranteeFormWidget } from '../orderScreens/guaranteeForm';
import { wizardWidget } from '../profile/screens';
import texts from './texts.json';

const forms = container('MARKET_FORMS_APP', 'TAB', [wizardWidget, guaranteeFormWidget]);

const formsWorkspace = simpleWorkspace('MARKET_FORMS', [forms]);

/** Shows forms of the marketplace to users whose binding doesn't have its screens. */
export const marketForms: Feature = {
  workspaces: [formsWorkspace],
  widgets: ({ workspaces }) => (workspaces.includes(formsWorkspace.WORKSPACE_ID) ? [forms] : []),
  texts,
  modules: serverScript('marketForms', 'WSPACE_MARKET_FORMS_WS'),
};
