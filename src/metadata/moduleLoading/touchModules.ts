/*
 * Registers the modules that each key stands for under the jqm binding. Most entries are fixed,
 * but the form entries are getters, because their list depends on the writing direction in the
 * user's preferences. The provider keeps this very object and reads an entry at each lookup, so a
 * changed preference counts from the next lookup on.
 */
import { stringToBoolean } from '#core/values/flags';
import { preferences } from '../preferences/preferences';
import { registerModuleTable } from './downloadProvider';

/** The user's preferences are loaded after this table, so the modules are a function of them. */
const formModules = (...others: string[]): string[] => [
  'FORM_FRAMEWORK',
  'jqm_FORM_COMPONENTS',
  ...(stringToBoolean(preferences.isLangDirectionRTL()) ? ['jqm_RTL_FORM'] : []),
  ...others,
];
const containerModules = ['FORM_CONTAINER_FRAMEWORK', 'jqm_FORM_CONTAINER_FRAMEWORK'];

// Copying this table with a spread would run the getters once and fix their lists.
registerModuleTable('JQM', {
  get FORM_FRAMEWORK() {
    return formModules();
  },
  get FORM_VIEW() {
    return formModules('MV_jqm_FORM');
  },
  FORM_CONTAINER_FRAMEWORK: containerModules,
  // The marketplace's scripts ask for the phone's module by name.
  jqtbs_FORM_CONTAINER_FRAMEWORK: containerModules,
  // For a user who writes from right to left this gives five modules, with jqm_RTL_FORM after the
  // two form modules and before the two container modules.
  get FORM_CONTAINER() {
    return formModules(...containerModules);
  },

  ADVGROUP_VIEW: 'MV_jqm_ADVGROUP',
  APP_VIEW: 'MV_jqm_APP',
  CHART_VIEW: 'MV_jqm_CHART',
  CLASSIC_GRID_VIEW: 'MV_jqm_CLASSIC_GRID',
  EMPTY_VIEW: 'MV_jqm_EMPTY',
  FUSION_CHART_LIB: 'MV_FUSION_CHART',
  GROUP_VIEW: 'MV_jqm_GROUP',
  IFRAME_VIEW: 'MV_jqm_IFRAME',
  LIST_VIEW: 'MV_jqm_LIST',
  MAP_VIEW: 'MV_jqm_MAP',
  ORG_VIEW: 'MV_jqm_ORG',
  PAGING_VIEW: 'MV_jqm_PAGING',
  PROPERTY_VIEW: 'MV_jqm_PROPERTY',
  TEMPLATE_VIEW: 'MV_jqm_TEMPLATE',
  TREE_VIEW: 'MV_jqm_TREE',

  MULTIAPP_CARD_VIEW: 'MULTIAPP_jqm_CARD_VIEW',
  MULTIAPP_EXPLORER_VIEW: 'MULTIAPP_jqm_EXPLORER_VIEW',
  MULTIAPP_INDEXED_VIEW: 'MULTIAPP_jqm_INDEXED_VIEW',
  MULTIAPP_STACK_VIEW: 'MULTIAPP_jqm_STACK_VIEW',
  MULTIAPP_SWITCH_VIEW: 'MULTIAPP_jqm_SWITCH_VIEW',
  MULTIAPP_TAB_VIEW: 'MULTIAPP_jqm_TAB_VIEW',
  'MULTIAPP_TWO-COLUMN_VIEW': 'MULTIAPP_jqm_TWO-COLUMN_VIEW',

  JQM_UITEMPLATES: 'jqm_UITEMPLATES',
});
