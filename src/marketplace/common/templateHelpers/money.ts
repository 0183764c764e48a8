import { amountFormatter } from '#core/numbers/amountFormatter';
import { decimalsOf, knownCurrency } from '#core/numbers/currencies';
import { getCharge } from '../orders/charge';
import { amtFormatter } from './formatAmount';

const formatter = amountFormatter.getInstance();

const signs = new Map([['INR', '₹']]);

/** The server may write a total with commas. */
const withoutCommas = (value: unknown): string => String(value).replaceAll(',', '');

/** Returns an amount with the decimals of its currency. It shows the currency only if the marketplace knows it. */
function amount(value: unknown, currency?: string): string {
  const text = formatter.basicFormatter(withoutCommas(value), decimalsOf(currency));
  if (!text) return '--';
  const code = knownCurrency(currency);
  return code ? `${signs.get(code) ?? code} ${text}` : text;
}

const chargeOf = (total: unknown) => getCharge(Number(withoutCommas(total)) || 0);

export const moneyValues = {
  amount,
  formatAmount: amtFormatter,
  getChargeValue: (total: unknown) => chargeOf(total).value,
  getChargePercentage: (total: unknown) => chargeOf(total).percentage,
};
