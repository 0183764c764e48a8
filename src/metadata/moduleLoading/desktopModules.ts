import { registerModuleTable } from './downloadProvider';

registerModuleTable('EXT', {
  EMPTY_VIEW: 'MV_ext_EMPTY',
  EXT_UITEMPLATES: 'ext_UITEMPLATES',
});
