/*
 * Checks the two settings holders through their getters and setters, and once through the object
 * that scripts see on vq. The holders are created when their module loads, and the tests share
 * them. The defaults therefore have to be checked first, before later tests change values such as
 * the hybrid flag.
 */
import { expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { preferences, systemPreferences } from './preferences';

test('usual values hold until the server has sent its own', () => {
  const user = {
    getAmountFormat: 'USA',
    getDateFormat: 'dd/MM/yyyy',
    getTimeFormat: 'h:i:s a',
    getMaximumFileSize: 10,
    getGridHeaderHeight: 22,
    getGridCellHeight: 21,
    getAverageFontWidth: 6.23,
    getLabelCharWidth: 6,
    getDefaultRecsPerPage: 10,
    getDefaultPagesPerPage: 5,
    getWorkspaceHeaderHeight: 60,
    getWorkspaceFooterHeight: 30,
    getNegativeSignInAmountColumn: true,
    isLangDirectionRTL: false,
    getunderConstructionPage: null,
  };
  const system = {
    getCSRFKeyName: '_asywnmb',
    isNeedEncryption: false,
    isHybrid: false,
    getDefaultPagesizeForMobile: 5,
    isNavigationEnabled: true,
    isBackwardCompatibilityEnabled: false,
    getInvalidateSessionOnBrowserClose: 'N',
    getMaxInactiveInterval: null,
  };
  // A getter that does not exist gives undefined here, which toEqual tells apart from an expected
  // null.
  const answersOf = (holder: object, names: object) => {
    const operations = holder as Record<string, () => unknown>;
    return Object.fromEntries(Object.keys(names).map((name) => [name, operations[name]?.()]));
  };
  expect(answersOf(preferences, user)).toEqual(user);
  expect(answersOf(systemPreferences, system)).toEqual(system);
});

test('setters are named after their getters', () => {
  preferences.setloginServletPath('LoginServlet');
  // This setter is an alias: it writes the value that getLayout reads.
  preferences.setApplicaionLayout('ZAV');
  // The hybrid flag is kept as text, so true comes back as 'true', while the encryption flag stays
  // a boolean.
  systemPreferences.setHybrid(true);
  systemPreferences.setNeedEncryption(true);
  expect([preferences.getloginServletPath(), preferences.getLayout()]).toEqual([
    'LoginServlet',
    'ZAV',
  ]);
  expect([systemPreferences.isHybrid(), systemPreferences.isNeedEncryption()]).toEqual([
    'true',
    true,
  ]);
});

test("a newer server's script gets past a setting that is unknown here, and the log names it", () => {
  // Scripts get a proxy around the same holder, so what they set shows in the imported object.
  const known = vq.preferences as unknown as Record<
    'setNextYear' | 'setFontSize',
    (value: unknown) => void
  >;
  const warn = vi.spyOn(LOGGER, 'warn').mockReturnValue();
  known.setNextYear(1);
  known.setFontSize('LARGE');
  expect(preferences.getFontSize()).toBe('LARGE');
  expect(warn.mock.calls).toEqual([[expect.stringContaining('vq.preferences has no setNextYear')]]);
  warn.mockRestore();
});

test('each workspace has its own menu height', () => {
  // A height of 0 must not pass for a missing one. The table has no prototype, so 'constructor'
  // finds no inherited member.
  preferences.setMenuPanelHeightByWorkspaceId('ORDERS_WS', 0);
  expect(preferences.getMenuPanelHeightByWorkspaceId('ORDERS_WS')).toBe(0);
  expect(preferences.getMenuPanelHeightByWorkspaceId('constructor')).toBeUndefined();
});
