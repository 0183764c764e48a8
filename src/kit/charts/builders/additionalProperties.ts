/*
 * Reads the extra rows of a chart's data for two purposes: rows with a position become reference
 * lines, or points on a gauge, and a JSON text in the rows gives properties to single values. Rows
 * may come as an array or as a keyed record, so both paths go through `listOf`.
 */
import { isEmpty, isObject } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import type { AdditionalProperties, ChartConfig, ChartData } from '../chartConfig';
import { categoryOf } from '../chartTypes';
import type { TrendLine, TrendLines } from '../dataSource';
import { parseEncoded } from '../parseEncoded';
import { type BaseData, getBaseData } from './baseData';

type Rows = BaseData['addlProperties'];

const listOf = (rows: Rows): AdditionalProperties[] => Object.values(rows);

/** Returns the reference lines of one view. Rows without a position only describe single values. */
export const trendLinesOf = (rows: Rows, viewId?: string): TrendLine[] =>
  listOf(rows).flatMap(({ CUSTOM_LABEL_POSITION: startvalue, ...row }) => {
    // The position 0 is a real one and passes, while an empty text does not.
    if (row.VIEW_ID !== viewId || isEmpty(startvalue)) return [];
    return {
      startvalue,
      color: `#${(row.COLOR_CODE ?? '').replace(/^#/, '')}`,
      valueOnRight: '1',
      tooltext: row.REFLINE_TEXT && htmlDecode(row.REFLINE_TEXT),
      displayvalue: row.REFLINE_VALUE && htmlDecode(row.REFLINE_VALUE),
    };
  });

export function generateTrendLine(config: ChartConfig, data: ChartData): TrendLines[] {
  const { addlProperties, viewMD, chartType } = getBaseData(config, data);
  // No rows at all give one empty record. Rows of which none qualifies give the two empty lists
  // below.
  if (listOf(addlProperties).length === 0) return [{}];
  const entries = trendLinesOf(addlProperties, viewMD.VIEW_ID);
  const isGauge = categoryOf(chartType) === 'GAUGES';
  return [isGauge ? { line: [], point: entries } : { line: entries, point: [] }];
}

/** Parses the rows' first JSON text once, and returns a function that gives a value's properties. */
export function propertiesByValue(rows: Rows): (value: unknown) => Record<string, unknown> {
  // The search ignores VIEW_ID, so a row of another view can supply the table. Later JSON texts
  // are not merged in.
  const text = listOf(rows).find(({ JSON_STRING }) => JSON_STRING)?.JSON_STRING;
  const table = text && parseEncoded(text);
  return (value) => {
    // A missing table or entry ends in an empty record, so callers can destructure the result
    // unchecked.
    const entry = isObject(table) && table[String(value)];
    return isObject(entry) ? entry : {};
  };
}

/**
 * Parses the text at each call, so `propertiesByValue` suits a run of values better.
 */
export const getValueSpecificProperties = (rows: Rows, value: unknown) =>
  propertiesByValue(rows)(value);
