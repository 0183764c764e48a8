import { datePreferences } from '#core/dates/datePreferences';
import { formatDate, readDate } from '#core/dates/dateText';
import { isDate } from '#core/values/kinds';
import type { Content } from '../../toolkit/base/setContent';
import type { ColumnSettings } from '../../toolkit/grid/column';
import { fitCell } from './fitCell';
import { chosenSide, enterColumn, TypedColumn } from './typedColumn';

/** The formats in which the server writes dates. */
const patterns = ['d/m/Y', 'd/m/Y H:i:s', 'd/m/Y H:i:s A', 'd/m/Y h:i:s A'];

function readValue(value: unknown): Date | undefined {
  if (isDate(value)) return value;
  for (const pattern of patterns) {
    const date = readDate(String(value), pattern);
    if (date) return date;
  }
  return undefined;
}

/** Returns a date in the given format. One that can't be read is returned unchanged. */
function showDate(value: unknown, format: string): string {
  const date = readValue(value);
  return date ? formatDate(date, format) : String(value);
}

/** Shows dates with the time of day. */
class DateTimeColumn extends TypedColumn {
  alignment?: string;
  /** The format, in single-letter codes. */
  format?: string;

  override construct(settings?: ColumnSettings): void {
    super.construct(settings);
    this.align = chosenSide(this.alignment);
    this.resizable = true;
  }

  protected override showValue(value: unknown): Content {
    const { format = `${datePreferences.getDateFormat()} H:i:s` } = this;
    return fitCell(showDate(value, format), this);
  }
}

/** Shows dates in the user's own format. */
class DateColumn extends DateTimeColumn {
  override construct(settings?: ColumnSettings): void {
    super.construct(settings);
    this.format = datePreferences.getDateFormat();
  }
}

enterColumn('varneldate', 'dateColumn', DateColumn);
enterColumn('varneldatetime', 'dateTimeColumn', DateTimeColumn);
