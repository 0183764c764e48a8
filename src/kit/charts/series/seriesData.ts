import type { Fields } from '#core/store/storeRecord';
import { isNumber } from '#core/values/kinds';
import { decodeIfText } from '#core/values/texts';
import { readNumber } from '../readNumber';
import type { ColumnSeries } from './columnSeries';
import { readFigure, shownValue } from './shownValue';

/** Each list has one entry for each series. */
export interface SeriesData {
  /**
   * The numbers of a series. A record without a number has its position instead, which begins at 1.
   */
  xData: number[][];
  /** Null stands for a value that is no number. */
  yData: (number | string | null)[][];
  xLabels: unknown[][];
  /** The names of the series. */
  yLabels: unknown[];
}

/** The text of a plain number stays a text. */
const plotted = (given: unknown) =>
  readNumber(given) === null ? readFigure(given) : (given as number | string);

/** Pairs the columns of both axes. The longer list of columns says how many series there are. */
export function seriesData(columns: ColumnSeries, records: Fields[]): SeriesData {
  const count = Math.max(columns.X_COLUMN.length, columns.Y_COLUMN.length);
  const indexes = Array.from({ length: count }, (_, index) => index);
  const valuesOf = (column?: string) =>
    records.map((record) => (column === undefined ? undefined : decodeIfText(record[column])));
  const xValues = indexes.map((index) => valuesOf(columns.X_COLUMN[index]));
  return {
    xData: xValues.map((values) =>
      values.map((value, position) => (isNumber(value) ? value : position + 1)),
    ),
    yData: indexes.map((index) => valuesOf(columns.Y_COLUMN[index]).map(plotted)),
    xLabels: xValues.map((values, index) =>
      values.map((value) => shownValue(value, columns.X_COLUMN_DATA_TYPE[index])),
    ),
    yLabels: indexes.map((index) =>
      shownValue(columns.Y_COLUMN_LABEL[index], columns.Y_COLUMN_DATA_TYPE[index]),
    ),
  };
}
