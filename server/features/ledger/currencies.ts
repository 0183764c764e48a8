import { RequestFault } from '../../core/transport/requestFault';

/** The value of a rupee in each currency. In the sample it never changes. */
const rates: Record<string, number> = { INR: 1, USD: 0.012, EUR: 0.011 };

/** Both other currencies have cents, like the rupee. */
export const decimalPlaces = Object.fromEntries(Object.keys(rates).map((code) => [code, '2']));

/** Returns the function that converts rupees into the currency. */
export function converterTo(currency: string): (amount: number) => number {
  const rate = Object.hasOwn(rates, currency) ? rates[currency] : undefined;
  if (rate === undefined) throw new RequestFault(`There is no rate for "${currency}"`);
  return (amount) => Math.round(amount * rate * 100) / 100;
}
