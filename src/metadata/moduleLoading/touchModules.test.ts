/*
 * Checks that the form keys of the touch table follow the user's writing direction at the time of
 * each lookup.
 */
import { expect, test, vi } from 'vitest';
import { preferences, systemPreferences } from '../preferences/preferences';
import { downloadProvider } from './downloadProvider';
import './touchModules';

test.each(['FORM_FRAMEWORK', 'FORM_VIEW', 'FORM_CONTAINER'])(
  'the forms of a user who writes from right to left need one more module by the key %s',
  (key) => {
    systemPreferences.setFramework('jqm');
    downloadProvider.reInitConstantobj();
    const plain = downloadProvider.getMergedArray([key]);
    vi.spyOn(preferences, 'isLangDirectionRTL').mockReturnValue('true' as never);
    // The table is not selected again in between, so the extra module shows that the list is
    // worked out at each lookup.
    const turned = downloadProvider.getMergedArray([key]);
    expect(turned.filter((module) => !plain.includes(module))).toEqual(['jqm_RTL_FORM']);
    vi.restoreAllMocks();
  },
);
