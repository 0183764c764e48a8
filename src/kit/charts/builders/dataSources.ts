/*
 * Builds what a chart draws, in one of two shapes: a list of labelled points, or one list of
 * labels with a dataset for each Y column. `prepare` makes the parts that both share and returns
 * the functions that read a label and a point from a record. In the second shape labels and points
 * belong together by index, so both must be mapped from the same records in the same order.
 */
import type { Fields } from '#core/store/storeRecord';
import { isString } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import type { Column } from '#workspace/widgets/viewRecords';
import { generateAnnotation } from '../annotations/generateAnnotation';
import { secondaryColumnsOf, seriesNameOf, xColumnOf, yColumnsOf } from '../chartColumns';
import type { ChartConfig, ChartData } from '../chartConfig';
import { defaultsFor } from '../chartDefaults';
import type { DataPoint, DataSource } from '../dataSource';
import { readFigure } from '../series/shownValue';
import { generateTrendLine, propertiesByValue } from './additionalProperties';
import { getBaseData } from './baseData';
import { convertDateToPreferredFrmt } from './dateLabels';

/** Returns what the data sources of all categories share, and the functions that read a record. */
function prepare(config: ChartConfig, data: ChartData) {
  // `getBaseData` adds a missing ADDITIONAL_DATA and chartProperties to `data` itself, so the
  // caller's object may change here.
  const { viewRecords, chartProps, chartType, addlProperties } = getBaseData(config, data);
  const x = xColumnOf(config);
  // The server writes character references into texts, but not into the names of the properties.
  const xValueOf = (record: Fields) => htmlDecode(x && record[x.FLD_COLUMN_ID]);
  // Made once for each source, so the JSON text is not parsed again for each record.
  const propertiesOf = propertiesByValue(addlProperties);
  // The chart properties in the data are spread over the defaults of the type, so they win.
  return {
    records: viewRecords,
    common: {
      chart: { ...defaultsFor(chartType), ...chartProps },
      trendlines: generateTrendLine(config, data),
      annotations: generateAnnotation(config, data),
    },
    labelOf: (record: Fields) =>
      x?.FLD_DATA_TYPE === 'date' ? convertDateToPreferredFrmt(xValueOf(record)) : xValueOf(record),
    pointOf(record: Fields, column?: Column): DataPoint {
      const value = readFigure(column && record[column.FLD_COLUMN_ID]);
      // The key is the X text before any date formatting: a record of 2019-03-07 is looked up
      // under that text even when its label reads 03-07-2019.
      const { color } = propertiesOf(xValueOf(record));
      return isString(color) ? { value, color } : { value };
    },
  };
}

/**
 * `satisfies` keeps the narrower type, so callers see `data` as present and not as optional.
 */
export function singleSeriesSource(config: ChartConfig, data: ChartData, column?: Column) {
  const { records, common, labelOf, pointOf } = prepare(config, data);
  const points = records.map((record) => ({ label: labelOf(record), ...pointOf(record, column) }));
  return { ...common, data: points } satisfies DataSource;
}

export function multiSeriesSource(config: ChartConfig, data: ChartData): DataSource {
  const { records, common, labelOf, pointOf } = prepare(config, data);
  // These columns and the secondary ones are the same objects from the view's column list, which
  // `includes` needs, as it compares references.
  const columns = yColumnsOf(config);
  // Every type gets these marks, since the user may switch to one with a second axis.
  const secondary = secondaryColumnsOf(config);
  return {
    ...common,
    categories: [{ category: records.map((record) => ({ label: labelOf(record) })) }],
    dataset: columns.map((column) => ({
      seriesname: seriesNameOf(column),
      parentYAxis: secondary.includes(column) ? 'S' : 'P',
      data: records.map((record) => pointOf(record, column)),
    })),
  };
}
