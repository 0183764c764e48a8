import type { ChartAttributes } from '../dataSource';
import type { DefinedPoint } from '../formatted/definition';
import type { SeriesData } from './seriesData';

export type SeriesShape = 'columns' | 'pie' | 'spline';

/** Stands before every number of a chart. */
export interface Unit {
  UNIT_SYMBOL?: string;
}

/** Names the slices that stand out, by label or by value. */
export interface Highlights {
  x: unknown[];
  y: unknown[];
}

/**
 * Returns the chart in which a view shows its series. All kinds of gauges look the same here, and
 * so do all columns.
 */
export function shapeOf(chartType = ''): SeriesShape {
  const type = chartType.toUpperCase();
  if (/PIE|DONUT|DOUGHNUT/.test(type)) return 'pie';
  return ['LINE', 'MSLINE'].includes(type) ? 'spline' : 'columns';
}

const sliceColours = [
  'F26D7D',
  '008ED6',
  'F6BD0F',
  '006600',
  'ABA000',
  '588526',
  '008ED6',
  '9D080D',
  'CC6600',
];

const faded = 30;

/** Returns the slices of the first series. Without highlights, all of them stand out. */
export function slicesOf({ xLabels, yData }: SeriesData, highlights?: Highlights): DefinedPoint[] {
  const { x = [], y = [] } = highlights ?? {};
  const highlightsAll = x.length + y.length === 0;
  return (xLabels[0] ?? []).map((label, index) => {
    const value = yData[0]?.[index];
    const standsOut = highlightsAll || x.includes(label) || y.includes(value);
    return {
      label: String(label ?? ''),
      value,
      color: sliceColours[index],
      alpha: standsOut ? 100 : faded,
    };
  });
}

const tipGround = '#CED8F6';
const prefixOf = (unit?: Unit) => ({ numberPrefix: unit?.UNIT_SYMBOL ?? '' });

/** Backgrounds, borders and text colours are those of the app. */
export const chartLooks = {
  columns: (xAxisName: string, unit?: Unit): ChartAttributes => ({
    ...prefixOf(unit),
    xAxisName,
    showLabels: '1',
    rotateLabels: '0',
    toolTipBgColor: tipGround,
    legendPosition: 'bottom',
  }),
  pie: (unit?: Unit): ChartAttributes => ({
    ...prefixOf(unit),
    showValues: '0',
    showLabels: '1',
    toolTipBgColor: tipGround,
    legendPosition: 'bottom',
  }),
  spline: (xAxisName: string, pYAxisName: string): ChartAttributes => ({
    xAxisName,
    pYAxisName,
    showLabels: '1',
    seriesNameInToolTip: '0',
    divLineIsDashed: '1',
    connectNullData: '1',
    legendPosition: 'bottom',
  }),
};
