import { needs } from '../needs';
import { defaultDecimals } from './grouping';

const listedDecimals = (currency: string) =>
  Number.parseInt(needs.currencies.getCurrDecimalPlaceList()[currency] ?? '', 10);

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
