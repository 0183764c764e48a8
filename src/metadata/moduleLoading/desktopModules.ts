/*
 * Registers, under "EXT", the table that turns the module names callers ask for into one or
 * several names of modules to load.
 */
import { registerModuleTable } from './downloadProvider';

/**
 * Shared by several entries, so a module added here reaches the form framework, the form view and
 * the form container alike.
 */
const formModules = ['FORM_FRAMEWORK', 'ext_FORM_COMPONENTS'];
const containerModules = ['FORM_CONTAINER_FRAMEWORK', 'ext_FORM_CONTAINER_FRAMEWORK'];

// FORM_CONTAINER, for example, stands for four modules: the two form modules, then the two
// container modules. FORM_VIEW adds its own view after the two form modules.
registerModuleTable('EXT', {
  FORM_FRAMEWORK: formModules,
  FORM_VIEW: [...formModules, 'MV_ext_FORM'],
  FORM_CONTAINER_FRAMEWORK: containerModules,
  // The marketplace's scripts ask for the phone's module by name.
  jqtbs_FORM_CONTAINER_FRAMEWORK: containerModules,
  FORM_CONTAINER: [...formModules, ...containerModules],

  ADS_VIEW: 'MV_ext_ADS',
  ADVGROUP_VIEW: 'MV_ext_ADVGROUP',
  APP_VIEW: 'MV_ext_APP',
  CALENDAR_VIEW: 'MV_ext_CALENDAR',
  CHART_VIEW: 'MV_ext_CHART',
  CLASSIC_GRID_VIEW: 'MV_ext_CLASSIC_GRID',
  CUSTOMIZER_SRC: 'CUSTOMIZER',
  EMPTY_VIEW: 'MV_ext_EMPTY',
  EXT_UITEMPLATES: 'ext_UITEMPLATES',
  FUSION_CHART_LIB: 'MV_FUSION_CHART',
  GROUP_VIEW: 'MV_ext_GROUP',
  IFRAME_VIEW: 'MV_ext_IFRAME',
  LIST_VIEW: 'MV_ext_LIST',
  MAP_VIEW: 'MV_ext_MAP',
  ORG_VIEW: 'MV_ext_ORG',
  PAGING_VIEW: 'MV_ext_PAGING',
  PROPERTY_VIEW: 'MV_ext_PROPERTY',
  TEMPLATE_VIEW: 'MV_ext_TEMPLATE',
  TREEGRID_VIEW: 'MV_ext_TREEGRID',
  TREE_VIEW: 'MV_ext_TREE',
  saveView: 'MV_ext_SaveView',
});
