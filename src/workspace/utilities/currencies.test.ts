/*
 * Checks how currency texts become choices, which currency counts as the preferred one, and how
 * both combine in the selector's list. The tests share the global preferences, so values set in
 * one are still there in the next.
 */
import { expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { getCCYSelectorData, getPreferredCurrency, parseRawData } from './currencies';

test('a choice without a text stands for itself', () => {
  // `null` is dropped, but "," splits into two empty strings. The text is then present though
  // empty, so the value does not replace it.
  expect(parseRawData(['INR', null, 'EUR,Euro,€', ','])).toEqual([
    ['INR', 'INR'],
    ['EUR', 'Euro'],
    ['', ''],
  ]);
});

test.each([
  ['EUR', 'EUR'],
  ['null', 'INR'],
  [' ', 'INR'],
  ['', 'INR'],
  [null, 'INR'],
])('with the equivalent currency %o the user prefers %s', (equivalent, preferred) => {
  systemPreferences.setDefaultBankCCY('INR');
  preferences.setEquivalentCurrency(equivalent);
  expect(getPreferredCurrency()).toBe(preferred);
});

test('the selector begins with the preferred currency and leaves the preference as it is', () => {
  // This has to come before the ratecard currencies are set, since the list is empty only without
  // them.
  expect(getCCYSelectorData()).toEqual([]);
  VRB.addBundle(VRB.getFWBundleKey(), { Default_CC: 'Default ' });
  preferences.setEquivalentCurrency('EUR');
  const currencies = ['USD,Dollar'];
  preferences.setRatecardCurrencies(currencies);
  expect(getCCYSelectorData()).toEqual([
    ['', 'Default EUR'],
    ['USD', 'Dollar'],
  ]);
  // The preferred entry goes into a new array, so the array held by the preferences must not grow.
  expect(currencies).toEqual(['USD,Dollar']);
});
