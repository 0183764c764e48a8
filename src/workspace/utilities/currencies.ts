import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';

/** A value and its text. */
type Choice = [value: string, text: string];

/** Splits texts of the form "value,text". Without a text, the value is used for both. */
export const parseRawData = (entries: (string | null)[]): Choice[] =>
  entries
    .filter((entry) => entry !== null)
    .map((entry) => {
      const [value = '', text = value] = entry.split(',');
      return [value, text];
    });

/** The server also writes a missing currency as "null" or a blank. */
export function getPreferredCurrency(): string | null {
  const currency = preferences.getEquivalentCurrency() ?? '';
  return ['', ' ', 'null'].includes(currency) ? systemPreferences.getDefaultBankCCY() : currency;
}

export function getCCYSelectorData(): Choice[] {
  const currencies = preferences.getRatecardCurrencies();
  if (isEmpty(currencies)) return [];
  const preferred = `,${VRB.getFWBundleValue('Default_CC')}${getPreferredCurrency()}`;
  return parseRawData([preferred, ...currencies]);
}
