/*
 * Registers the modules that each key stands for under the jqtbs binding. The provider looks
 * tables up by the framework's name in upper case, and only when reInitConstantobj runs, so the
 * table has no effect until a call after this registration.
 */
import { registerModuleTable } from './downloadProvider';

/**
 * Keys that share a list share one array, so a change to it would reach them all. FORM_FRAMEWORK
 * is both a key and a module id here. That causes no loop, because the provider looks a key up
 * once and doesn't look up the results.
 */
const formModules = ['FORM_FRAMEWORK', 'jqtbs_FORM_COMPONENTS'];
const containerModules = ['FORM_CONTAINER_FRAMEWORK', 'jqtbs_FORM_CONTAINER_FRAMEWORK'];
const listModules = ['MV_JQTBS_GRID', 'MV_JQTBS_LIST_CONTEXT', 'MV_LIST_TMPT_VIEW', 'jqtbs'];
const pagingList = [...listModules, 'MV_JQTBS_PAGING_LIST'];
const classicList = [...listModules, 'MV_JQTBS_CLASSIC_LIST'];
const columnLayouts = ['VQ_MULTIAPP', 'VQ_MULTIAPP_MULTICOL'];
const tabLayouts = ['VQ_MULTIAPP', 'VQ_MULTIAPP_TAB'];

registerModuleTable('JQTBS', {
  FORM_FRAMEWORK: formModules,
  FORM_VIEW: formModules,
  FORM_CONTAINER_FRAMEWORK: containerModules,
  FORM_CONTAINER: [...formModules, ...containerModules],

  PAGING_VIEW: pagingList,
  LIST_VIEW: pagingList,
  ADVGROUP_VIEW: pagingList,
  CLASSIC_GRID_VIEW: classicList,
  GROUP_VIEW: classicList,
  PROPERTY_VIEW: classicList,
  TREE_VIEW: ['MV_JQTBS_LIST_CONTEXT', 'MV_jqtbs_TREE'],
  ORG_VIEW: ['MV_JQTBS_LIST_CONTEXT', 'MV_jqtbs_ORG'],

  EMPTY_VIEW: 'MV_jqtbs_EMPTY',
  CALENDAR_VIEW: 'MV_jqtbs_CALENDAR',
  TEMPLATE_VIEW: 'MV_jqtbs_TEMPLATE',
  MAP_VIEW: 'MV_jqtbs_MAP',
  IFRAME_VIEW: 'MV_jqtbs_IFRAME_ADS',
  ADS_VIEW: 'MV_jqtbs_IFRAME_ADS',
  CHART_VIEW: 'MV_CHART',
  FUSION_CHART_LIB: 'MV_FUSION_CHART',

  MULTIAPP_STACK_VIEW: columnLayouts,
  'MULTIAPP_TWO-COLUMN_VIEW': columnLayouts,
  'MULTIAPP_THREE-COL_VIEW': columnLayouts,
  MULTIAPP_TAB_VIEW: tabLayouts,
  MULTIAPP_CARD_VIEW: tabLayouts,
  MULTIAPP_INDEXED_VIEW: tabLayouts,
  MULTIAPP_SWITCH_VIEW: tabLayouts,
  MULTIAPP_EXPLORER_VIEW: ['VQ_MULTIAPP', 'MULTIAPP_jqtbs_EXPLORER_VIEW'],

  saveView: 'MV_jqtbs_SaveView',
  CUSTOMIZER_SRC: 'CUSTOMIZER',
  JQTBS_UITEMPLATES: 'jqtbs_UITEMPLATES',
});
