import { registerModuleTable } from './downloadProvider';

registerModuleTable('EXT', {
  CHART_VIEW: ['MV_CHART', 'MV_ext_CHART'],
  CUSTOMIZER_SRC: 'CUSTOMIZER',
  EMPTY_VIEW: 'MV_ext_EMPTY',
  EXT_UITEMPLATES: 'ext_UITEMPLATES',
  FORM_VIEW: ['FORM_FRAMEWORK', 'ext_FORM_COMPONENTS', 'MV_ext_FORM'],
  FUSION_CHART_LIB: 'MV_FUSION_CHART',
});
