import { datePreferences } from '#core/dates/datePreferences';
import { formatDate, readDate } from '#core/dates/dateText';
import { amountFormatter } from '#core/numbers/amountFormatter';
import { decimalsOf, knownCurrency } from '#core/numbers/currencies';
import { frameworkText } from '#core/texts/frameworkText';
import { isDate, isEmpty } from '#core/values/kinds';

export interface DisplayColumn {
  LINKED_SOURCE_CCY?: string;
  FLD_APPEND_CURRENCY_MODE?: string;
}

type Format = (value: unknown, column: DisplayColumn) => unknown;

const noValue = '--';

const orNoValue =
  (format: Format): Format =>
  (value, column) =>
    isEmpty(value) ? noValue : format(value, column);

const formats: Record<string, Format> = {
  DATE: showDate,
  AMOUNT: showAmount,
  FLOAT: showAmount,
  STRING: orNoValue((value) => value),
  PERCENTAGE: orNoValue((value) => `${value} %`),
  TRANSLATEDVALUE: orNoValue((value) => {
    const key = `LBL_${value}`;
    return frameworkText(key, `?${key}?`);
  }),
};

/**
 * Returns the text of a cell. It is not escaped, so the caller has to do that before writing it
 * into a page.
 */
export function formatData(dataType: string, value: unknown, column: DisplayColumn = {}): unknown {
  const format = formats[String(dataType ?? '').toUpperCase()];
  return format ? format(value, column) : value;
}

/** The server writes day, month and year, sometimes followed by the time, which is not shown. */
function showDate(value: unknown): unknown {
  if (isEmpty(value)) return '';
  const [text = ''] = String(value).trim().split(' ');
  const date = isDate(value) ? value : readDate(text, 'd/m/Y');
  return date ? formatDate(date, datePreferences.getDateFormat()) : value;
}

function showAmount(value: unknown, column: DisplayColumn): unknown {
  if (isEmpty(value)) return value;
  const { LINKED_SOURCE_CCY: linked, FLD_APPEND_CURRENCY_MODE: mode } = column;
  const amount = amountFormatter
    .getInstance()
    .basicFormatter(String(value).replaceAll(',', ''), decimalsOf(linked));
  // A value that is not an amount, such as "on request", is shown unchanged.
  if (!amount) return value;
  if (!knownCurrency(linked)) return amount;
  if (mode === 'PREFIX') return `${linked} ${amount}`;
  return mode === 'POSTFIX' ? `${amount} ${linked}` : amount;
}

Object.assign(globalThis, { formatData });
