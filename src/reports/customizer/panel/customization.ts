import type { RequestParams } from '#core/server/requestConfig';
import { xColumnOf } from '#kit/charts/chartColumns';
import type { ChartConfig, ChartData } from '#kit/charts/chartConfig';
import { actionFields } from '#kit/charts/chartRequest';
import { type ColumnSettings, sortAndFilterLists } from '#kit/charts/customizerState';
import { type AxisRow, mapAxes, seriesTypesOf } from '../axisTab/axisMapping';

export interface PivotFields {
  rows: string[];
  columns: string[];
  data: { field: string; aggr: string }[];
}

/** The state of the three tabs when the user applied them. */
export interface Customization {
  columns: ColumnSettings[];
  axes: AxisRow[];
  pivot: PivotFields;
}

/** Returns the fields that change a chart's data request as the user has chosen. */
export function customizeFields(chart: ChartConfig, chosen: Customization): RequestParams {
  const { columns, axes, pivot } = chosen;
  const hasPivot = Object.values(pivot).some((fields) => fields.length > 0);
  // The answer is drawn with the new axes, so the names of the groups have to be in the new X column.
  const { VIEW_MD, xColumnId } = mapAxes(chart, axes);
  const label = xColumnOf({ viewConf: { VIEW_MD }, xColumnId })?.FLD_COLUMN_ID;
  return actionFields('CUSTOMIZE', {
    ...sortAndFilterLists(columns),
    ...(hasPivot && { _pivot: { ...pivot, label } }),
  });
}

/** Changes the chart's axes, and returns the data to draw with their series types. */
export function writeBack(chart: ChartConfig, axes: AxisRow[], answer: ChartData): ChartData {
  const { VIEW_MD, xColumnId } = mapAxes(chart, axes);
  chart.viewConf.VIEW_MD = VIEW_MD;
  chart.xColumnId = xColumnId;
  const chartProperties = {
    // Business code adds colours and texts when the store loads, but this answer doesn't come from the store.
    ...chart.chartData?.additionalData?.chartProperties,
    ...answer.ADDITIONAL_DATA?.chartProperties,
    ...seriesTypesOf(chart, axes),
  };
  return { ...answer, ADDITIONAL_DATA: { ...answer.ADDITIONAL_DATA, chartProperties } };
}
