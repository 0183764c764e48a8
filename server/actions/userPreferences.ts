/*
 * Reads and changes the user's preferences, which requests name in the JSON text of `PREFERENCE`.
 * Changes go into the marketplace's `changedPreferences` and leave `settings` as they are.
 */
import type { Marketplace } from '../marketplace';
import { RequestFault } from '../orders';
import type { Fields } from '../request';
import { header } from './envelopes';

/** A list that the field `PREFERENCE` names in its JSON text. */
function listIn(preference = '', name: string): unknown[] {
  try {
    const list = JSON.parse(preference)[name];
    if (Array.isArray(list)) return list;
  } catch {}
  throw new RequestFault(`PREFERENCE does not name ${name}`);
}

export function userPreferences({ PREFERENCE }: Fields, marketplace: Marketplace) {
  const { settings, changedPreferences } = marketplace;
  // A later entry replaces an earlier one with the same key, so the changed preferences must stand
  // last to win over the settings.
  const values = new Map<unknown, unknown>([
    ['AMOUNT', settings.setAmountFormat],
    ['LANGUAGE', settings.setPrimaryLang],
    ['THEME', settings.setCurrentTheme],
    ['DATEFORMAT', settings.setDateFormat],
    ['FONTSIZE', settings.setFontSize],
    ['TIMEZONE', 'GMT+0530'],
    ['USER_ROLE', 'SELLER'],
    ['TIMEFORMAT', settings.setTimeFormat],
    ...changedPreferences,
  ]);
  const answer = listIn(PREFERENCE, 'PREFERENCE_TYPES').map((type) => [type, values.get(type)]);
  return { ...Object.fromEntries(answer), ...header };
}

export function changePreferences({ PREFERENCE }: Fields, { changedPreferences }: Marketplace) {
  const values = listIn(PREFERENCE, 'PREFERENCE_VALUES');
  // Types and values belong together by their index: the second type gets the second value. Both
  // lists are read before the first `set`, so a request that lacks one of them changes nothing.
  for (const [index, type] of listIn(PREFERENCE, 'PREFERENCE_TYPE').entries()) {
    changedPreferences.set(String(type), values[index]);
  }
  return {};
}
