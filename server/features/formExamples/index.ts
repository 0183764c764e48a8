import { serverScript } from '../../builders/scripts';
import { formWidget } from '../../builders/widgets';
import { layout, workspace } from '../../builders/workspaces';
import type { Feature } from '../../core/feature';
import { adapterForm } from './adapterForm';
import texts from './texts.json';

const adapter = formWidget('ADAPTER_FORM_APP', adapterForm);

/** Shows each kind of field and form in the workspace "Forms". */
export const formExamples: Feature = {
  workspaces: [
    workspace('FORMS_WS', [layout('FORMS_PHONE', [adapter])], { WORKSPACE_LAYOUT: 'TAB' }),
  ],
  widgets: [adapter],
  forms: [adapterForm],
  texts,
  modules: serverScript('formExamples', 'WSPACE_FORMS_WS'),
};
