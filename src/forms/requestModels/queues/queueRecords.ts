import { bundleText } from '#core/texts/bundleText';
import { isArray, isFunction, isObject } from '#core/values/kinds';
import { decodeIfText } from '#core/values/texts';
import { statusLabel } from './statusLabels';

type Fields = Record<string, unknown>;

/**
 * Returns the first row of each list in a request's data. If the data cannot be read, there is
 * none.
 */
function firstRows(modelData: unknown): Fields[] {
  try {
    const values = Object.values(JSON.parse(String(modelData).replaceAll('&quot;', '"')));
    return values.map((rows) => isArray(rows) && rows[0]).filter(isObject);
  } catch {
    return [];
  }
}

function summaryOf({ MODEL_DATA, SUMMARY_COLUMNS }: Fields): Fields {
  const rows = firstRows(MODEL_DATA);
  const found = String(SUMMARY_COLUMNS ?? '')
    .split(',')
    .flatMap((name) =>
      rows.filter((row) => Object.hasOwn(row, name)).map((row) => [name, decodeIfText(row[name])]),
    );
  return Object.fromEntries(found);
}

/** Converts the names in a record's summary and its status code to the maps that its row needs. */
export function rewriteRecord(record: Fields): void {
  const status = String(record.STATUS);
  record.SUMMARY_COLUMNS = summaryOf(record);
  record.STATUS = { [status]: statusLabel(status) };
}

const modelNameColumn = 1;
const summaryColumn = 7;

interface RowConfig {
  record?: { VALUE?: unknown }[];
  /** On the touch screens, where one call draws all rows. */
  dataArray?: { record: Fields }[];
}

/**
 * Translates a row's model name and summary labels into the user's language. A list also raises
 * this event for a whole answer. It then passes the metadata instead of the function that draws the
 * row.
 */
export function translateRow(
  this: { WIDGET_BUNDLE_KEY?: string },
  config: RowConfig,
  drawRow?: unknown,
): unknown {
  const { record, dataArray = [] } = config;
  if (!record) return config;
  const textOf = (key: unknown) => bundleText(this.WIDGET_BUNDLE_KEY, String(key)) || key;
  const withLabels = (summary: unknown) =>
    isObject(summary)
      ? Object.fromEntries(Object.entries(summary).map(([key, value]) => [textOf(key), value]))
      : summary;
  const { [modelNameColumn]: name, [summaryColumn]: summary } = record;
  if (name) name.VALUE = textOf(name.VALUE);
  if (summary) summary.VALUE = withLabels(summary.VALUE);
  for (const row of dataArray) {
    row.record = { ...row.record, SUMMARY_COLUMNS: withLabels(row.record.SUMMARY_COLUMNS) };
  }
  return isFunction(drawRow) ? drawRow(record as never) : config;
}
