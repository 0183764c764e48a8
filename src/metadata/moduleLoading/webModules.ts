import { registerModuleTable } from './downloadProvider';

const formModules = ['FORM_FRAMEWORK', 'jqui_FORM_COMPONENTS'];
const containerModules = [...formModules, 'FORM_CONTAINER_FRAMEWORK'];

/** The page itself contains all views, so this table lists only what they load later. */
registerModuleTable('JQUI', {
  FORM_FRAMEWORK: formModules,
  FORM_VIEW: formModules,
  FORM_CONTAINER_FRAMEWORK: containerModules,
  // The marketplace's scripts ask for the phone's module by name.
  jqtbs_FORM_CONTAINER_FRAMEWORK: containerModules,
  FORM_CONTAINER: containerModules,
  FUSION_CHART_LIB: 'MV_FUSION_CHART',
  JQUI_UITEMPLATES: 'jqui_UITEMPLATES',
});
