import { needs } from '../needs';
import { decode } from '../values/encoding';
import { isString } from '../values/kinds';
import { defaultDecimals } from './grouping';

/** The last text stays decoded, since every amount on the screen asks for its currency. */
let decoded = { text: '', list: {} as Record<string, string> };

/** Some servers send the list as JSON text. */
function decimalsList(): Record<string, string> {
  const given = needs.currencies.getCurrDecimalPlaceList();
  if (!isString(given)) return given;
  if (given !== decoded.text) decoded = { text: given, list: given ? decode(given) : {} };
  return decoded.list;
}

const listedDecimals = (currency: string) => Number.parseInt(decimalsList()[currency] ?? '', 10);

/** If a bank has no currency, this may be the text "null". */
function defaultCurrency(): string {
  const ofBank = needs.systemPreferences.getDefaultBankCCY()?.trim();
  return (ofBank !== 'null' && ofBank) || needs.currencies.getDefaultCurrency() || '';
}

/** Returns the code only if the server has listed the decimals of that currency. */
export const knownCurrency = (currency?: string): string | undefined =>
  currency && listedDecimals(currency) >= 0 ? currency : undefined;

export const currencyOrDefault = (currency?: string): string =>
  knownCurrency(currency) ?? defaultCurrency();

/** Without a currency, the default one counts. An unlisted currency has two decimals. */
export function decimalsOf(currency?: string): number {
  const decimals = listedDecimals(currency || defaultCurrency());
  return decimals >= 0 ? decimals : defaultDecimals;
}
