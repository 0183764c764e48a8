import { needs } from '../needs';
import { defaultDecimals } from './grouping';

const listedDecimals = (currency: string) =>
  Number.parseInt(needs.currencies.getCurrDecimalPlaceList()[currency] ?? '', 10);

/** A bank without a currency may have the text "null" here. */
function defaultCurrency(): string {
  const ofBank = needs.systemPreferences.getDefaultBankCCY()?.trim();
  return (ofBank !== 'null' && ofBank) || needs.currencies.getDefaultCurrency() || '';
}

/** Returns the code only when the server has listed the decimals of that currency. */
export const knownCurrency = (currency?: string): string | undefined =>
  currency && listedDecimals(currency) >= 0 ? currency : undefined;

export const currencyOrDefault = (currency?: string): string =>
  knownCurrency(currency) ?? defaultCurrency();

/** Without a currency the default currency counts. One that is not listed has two decimals. */
export function decimalsOf(currency?: string): number {
  const decimals = listedDecimals(currency || defaultCurrency());
  return decimals >= 0 ? decimals : defaultDecimals;
}
