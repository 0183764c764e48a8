import type { Marketplace } from '../marketplace';
import { RequestFault } from '../orders';
import type { Fields } from '../request';
import { header } from './envelopes';

function requestedTypes(preference = ''): string[] {
  try {
    const { PREFERENCE_TYPES } = JSON.parse(preference);
    if (Array.isArray(PREFERENCE_TYPES)) return PREFERENCE_TYPES;
  } catch {}
  throw new RequestFault('PREFERENCE does not name PREFERENCE_TYPES');
}

export function userPreferences({ PREFERENCE }: Fields, { settings }: Marketplace) {
  const values = new Map<string, unknown>([
    ['AMOUNT', settings.setAmountFormat],
    ['LANGUAGE', settings.setPrimaryLang],
    ['THEME', settings.setCurrentTheme],
    ['DATEFORMAT', settings.setDateFormat],
    ['FONTSIZE', settings.setFontSize],
    ['TIMEZONE', 'GMT+0530'],
    ['USER_ROLE', 'SELLER'],
    ['TIMEFORMAT', settings.setTimeFormat],
  ]);
  const answer = requestedTypes(PREFERENCE).map((type) => [type, values.get(type)]);
  return { ...Object.fromEntries(answer), ...header };
}
