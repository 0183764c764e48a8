import { registerModuleTable } from './downloadProvider';

registerModuleTable('EXT', {
  EXT_UITEMPLATES: 'ext_UITEMPLATES',
});
