import { datePreferences } from '#core/dates/datePreferences';
import { formatDate, readDate } from '#core/dates/dateText';
import { amountFormatter } from '#core/numbers/amountFormatter';
import { decimalsOf } from '#core/numbers/currencies';
import { bundleText } from '#core/texts/bundleText';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { preferences } from '#metadata/preferences/preferences';

/** Shows that there is no value, so that no cell looks forgotten. */
export const noValue = '--';

export const textOrNone = (value: unknown): string =>
  isEmpty(value) ? noValue : htmlDecode(value);

/** Without a currency, the amount has as many decimals as the default one. */
export function doAmountFormat(value: unknown, currency?: string): string {
  if (isEmpty(value)) return noValue;
  const plain = String(value).replaceAll(',', '');
  const amount = amountFormatter.getInstance().basicFormatter(plain, decimalsOf(currency));
  // A value that is not an amount is printed unchanged.
  if (!amount) return String(value);
  const isInBrackets = amount.startsWith('-') && !preferences.getNegativeSignInAmountColumn();
  return isInBrackets ? `(${amount.slice(1)})` : amount;
}

/** The server writes day, month and year, sometimes followed by a time, which does not change. */
export function doDateFormat(value: unknown): string {
  return textOrNone(value).replace(/\S+/, (day) => {
    const date = readDate(day, 'd/m/Y');
    return date ? formatDate(date, datePreferences.getDateFormat()) : day;
  });
}

export const doTranslatedValueFormat = (value: unknown, bundleKey?: string): string =>
  isEmpty(value) ? noValue : bundleText(bundleKey, `LBL_${value}`) || String(value);
