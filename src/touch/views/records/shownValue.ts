/*
 * Turns the raw value of a record into what a list shows, chosen by the column's type: amounts,
 * dates, and everything else through formatCell. A date that can't be formatted falls back to the
 * given value.
 */
import { datePreferences } from '#core/dates/datePreferences';
import { requestFormat } from '#core/dates/typedDates';
import { amountFormatter } from '#core/numbers/amountFormatter';
import type { StoreRecord } from '#core/store/storeRecord';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { formatCell } from '#kit/lists/cells';
import type { ColumnRecord } from '#kit/lists/columnRecords';
import { utility } from '../../page/utility';
import '../../utilities/dates';

const decimals = 2;

/** A value that is no amount, such as "on request", stays as it is. */
export const shownAmount = (value: unknown): unknown =>
  isEmpty(value)
    ? value
    : amountFormatter.getInstance().basicFormatter(String(value).replaceAll(',', ''), decimals) ||
      htmlDecode(value);

/**
 * The default of the target format is asked for anew at each call, not once when the module loads.
 */
export const formattedDate = (
  value: unknown,
  from = requestFormat,
  to = datePreferences.getDateFormat(),
): unknown => utility.formatDate(value, from, to) || value;

/** Returns a record's value, formatted by its type, without any markup. */
export function shownValue(column: ColumnRecord, record: StoreRecord): unknown {
  const value = record[column.COL_ID];
  if (isEmpty(value)) return '';
  // Commas are removed before formatting: '1,000.5' is read as 1000.5 and shown as '1,000.50'.
  if (column.DATA_TYPE === 'float') return shownAmount(value);
  if (column.DATA_TYPE === 'date') return formattedDate(value);
  return formatCell(column.DATA_TYPE ?? '', value, column, record);
}
