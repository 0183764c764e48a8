/*
 * Checks how keys become module ids with the phone's table, which the import of phoneModules
 * registers. The later tests use the table that the first one selects, so their order matters.
 */
import { expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { systemPreferences } from '../preferences/preferences';
import { downloadProvider } from './downloadProvider';
import './phoneModules';

it('a need is a module id until the binding is known', () => {
  // The provider made its first choice before the phone's table was registered, so the key comes
  // back unchanged until reInitConstantobj runs again.
  expect(downloadProvider.getConstant('MAP_VIEW')).toBe('MAP_VIEW');
  systemPreferences.setFramework('jqtbs');
  downloadProvider.reInitConstantobj();
  expect(downloadProvider.getConstant('MAP_VIEW')).toBe('MV_jqtbs_MAP');
});

it('names the modules of several needs in one list', () => {
  expect(downloadProvider.getMergedArray(['FORM_CONTAINER', 'WSPACE_PREF_FORMS', ''])).toEqual([
    'FORM_FRAMEWORK',
    'jqtbs_FORM_COMPONENTS',
    'FORM_CONTAINER_FRAMEWORK',
    'jqtbs_FORM_CONTAINER_FRAMEWORK',
    'WSPACE_PREF_FORMS',
  ]);
  const log = vi.spyOn(LOGGER, 'log').mockImplementation(() => {});
  expect(downloadProvider.getMergedArray('FORM_CONTAINER' as never)).toEqual([]);
  expect(log).toHaveBeenCalledWith('Unexpected object here..Array expected');
});

it.each([
  ['FUSION_CHART_LIB', true],
  ['OWN_CHART_LIB', false],
  ['constructor', false],
])('%s is a need that the table knows: %s', (key, isKnown) => {
  // The lookup takes own keys only, or the inherited constructor would pass for an entry.
  expect(downloadProvider.isVarnelDefaultConstant(key)).toBe(isKnown);
});
