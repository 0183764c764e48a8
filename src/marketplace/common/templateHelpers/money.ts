import { needs } from '#core/needs';
import { amountFormatter } from '#core/numbers/amountFormatter';
import { getCharge } from '../orders/charge';

const formatter = amountFormatter.getInstance();

const signs = new Map([['INR', '₹']]);

/**
 * Returns an amount with the decimals of its currency. Only a currency that the marketplace knows
 * is named.
 */
function amount(value: unknown, currency?: string): string {
  const places = needs.currencies.getCurrDecimalPlaceList();
  const usualCurrency = () =>
    needs.systemPreferences.getDefaultBankCCY() || needs.currencies.getDefaultCurrency() || '';
  const plain = String(value).replaceAll(',', '').replace(/^\./, '0.');
  const text = formatter.basicFormatter(plain, places[currency || usualCurrency()]);
  if (!text) return '--';
  const isNamed = currency && String(places[currency] ?? '').trim();
  return isNamed ? `${signs.get(currency) ?? currency} ${text}` : text;
}

const chargeOf = (total: unknown) => getCharge(Number(total) || 0);

export const moneyValues = {
  amount,
  getChargeValue: (total: unknown) => chargeOf(total).value,
  getChargePercentage: (total: unknown) => chargeOf(total).percentage,
};
