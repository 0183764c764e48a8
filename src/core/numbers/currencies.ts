import { needs } from '../needs';
import { defaultDecimals } from './grouping';

const listedDecimals = (currency: string) =>
  Number.parseInt(needs.currencies.getCurrDecimalPlaceList()[currency] ?? '', 10);

const defaultCurrency = () =>
  needs.systemPreferences.getDefaultBankCCY()?.trim() ||
  needs.currencies.getDefaultCurrency() ||
  '';

/** Returns the code only when the server has listed the decimals of that currency. */
export const knownCurrency = (currency?: string): string | undefined =>
  currency && listedDecimals(currency) >= 0 ? currency : undefined;

/** Without a currency the default currency counts. One that is not listed has two decimals. */
export function decimalsOf(currency?: string): number {
  const decimals = listedDecimals(currency || defaultCurrency());
  return decimals >= 0 ? decimals : defaultDecimals;
}
