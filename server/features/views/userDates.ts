import { viewOf, type Widget } from '../../builders/widgets';
import type { Context } from '../../core/marketplace';
import { fromUserFormat, inUserFormat } from '../../core/startUp/formats';
import type { Settings } from '../../core/startUp/preferences';
import type { Fields } from '../../core/transport/request';

interface Column {
  FLD_COLUMN_ID: string;
  FLD_DATA_TYPE?: string;
}

/** A desktop sends the days of the date filter in the user's format, and other bindings as `10/03/2026`. */
export function withPlainDays(fields: Fields, { user }: Pick<Context, 'user'>): Fields {
  if (user.binding !== 'desktop') return fields;
  const plain = (name: string) => fromUserFormat(fields[name] ?? '');
  return {
    ...fields,
    FILTER_DATE_VALUE_DATE: plain('FILTER_DATE_VALUE_DATE'),
    FILTER_DATE_VALUE_DATE2: plain('FILTER_DATE_VALUE_DATE2'),
  };
}

/** The app formats the values of date columns. It shows texts as they come, so their dates are in the user's format. */
export function withUserDates(records: object[], widget: Widget, settings: Settings): object[] {
  const columns = (viewOf(widget)?.FLD_COLUMN_LIST ?? []) as Column[];
  const texts = new Set(
    columns.filter((one) => one.FLD_DATA_TYPE === 'string').map((one) => one.FLD_COLUMN_ID),
  );
  const shown = ([id, value]: [string, unknown]) =>
    texts.has(id) && typeof value === 'string' ? [id, inUserFormat(value, settings)] : [id, value];
  return records.map((record) => Object.fromEntries(Object.entries(record).map(shown)));
}
