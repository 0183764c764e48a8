import { viewOf, type Widget } from '../../builders/widgets';
import { inUserFormat } from '../../core/startUp/formats';
import type { Settings } from '../../core/startUp/preferences';

interface Column {
  FLD_COLUMN_ID: string;
  FLD_DATA_TYPE?: string;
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
