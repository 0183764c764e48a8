import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { columnsOf, secondaryColumnsOf, yColumnsOf } from '#kit/charts/chartColumns';
import type { ChartConfig } from '#kit/charts/chartConfig';
import { defaultsFor } from '#kit/charts/chartDefaults';
import { kindOf } from '#kit/charts/chartTypes';
import { seriesTypeOf } from '#kit/charts/options/seriesType';
import { chartSettings } from '#kit/charts/options/settings';
import type { Column } from '#workspace/widgets/viewRecords';

/** The user's settings for one column. */
export interface AxisRow {
  id: string;
  /** "X" or "Y". */
  axis?: string;
  /** "Py" for the first Y axis and "Sy" for the second. */
  pin?: string;
  seriesType?: string;
}

const typesWithSeriesChoice = [
  'MSCOMBI3D',
  'MSCOMBI2D',
  'MSCOMBIDY2D',
  'MSLINE',
  'MSAREA',
  'MSBAR2D',
  'MSBAR3D',
  'MSCOLUMN2D',
  'MSCOLUMN3D',
];

/** A chart has no type before its first answer. */
const typeOf = ({ chartType = '' }: Partial<ChartConfig>) => chartType.toUpperCase();

const hasTwoAxes = (chart: ChartConfig) => typeOf(chart).includes('DY');

export const offersSeriesTypes = (chart: ChartConfig): boolean =>
  typesWithSeriesChoice.includes(typeOf(chart));

export const offersPins = (chart: ChartConfig): boolean => typeOf(chart) === 'MSCOMBIDY2D';

function axisOf({ FLD_X_SERIES_IND, FLD_Y_SERIES_IND }: Partial<Column> = {}) {
  if (FLD_X_SERIES_IND === 'Y') return 'X';
  return FLD_Y_SERIES_IND === 'Y' ? 'Y' : undefined;
}

/** Returns a column's current settings in the chart. A column that the chart doesn't draw starts as a series. */
export function presentRow(chart: ChartConfig, id: string): AxisRow {
  const isIt = (column: Column) => column.FLD_COLUMN_ID === id;
  const secondIndex = secondaryColumnsOf(chart).findIndex(isIt);
  const pin = secondIndex < 0 ? 'Py' : 'Sy';
  const kind = kindOf(typeOf(chart));
  const settings = chartSettings({
    ...defaultsFor(typeOf(chart)),
    ...chart.drawnData?.ADDITIONAL_DATA?.chartProperties,
  });
  return {
    id,
    axis: axisOf(columnsOf(chart).find(isIt)) ?? 'Y',
    pin: yColumnsOf(chart).some(isIt) ? pin : undefined,
    seriesType: kind && seriesTypeOf(kind, settings, kind.hasSecondAxis ? secondIndex : -1),
  };
}

/** Returns the markup that lists the faults of the mapping, or an empty text. */
export function axisFaults(chart: ChartConfig, rows: AxisRow[]): string {
  const others = columnsOf(chart)
    .filter((column) => !rows.some(({ id }) => id === column.FLD_COLUMN_ID))
    .map((column) => ({
      axis: axisOf(column),
      pin: isEmpty(column.FLD_PRIMARY_IND) ? 'Sy' : 'Py',
    }));
  const used = new Set([...rows, ...others].flatMap(({ axis, pin }) => [axis, pin]));
  let faults = '';
  if (hasTwoAxes(chart) && !(used.has('Py') && used.has('Sy'))) {
    const fault =
      'Atleast one of the columns should be mapped to Secondary Y-axis<b>(Sy)</b>/ Primary Y-axis <b>(Py)</b>.';
    faults += `${VRB.getFWBundleValue('ERR_BOTH_Y_AXES') || fault}\n`;
  }
  if (!(used.has('X') && used.has('Y'))) {
    const fault = 'Atleast one of the columns must be mapped as X axis.';
    faults += `${VRB.getFWBundleValue('ERR_X_AXIS') || fault}\n`;
  }
  return faults;
}

const xRowOf = (rows: AxisRow[]) => rows.find(({ axis }) => axis === 'X');

/** Returns a changed copy of the view's metadata, since other widgets may hold the same record. */
export function mapAxes(chart: ChartConfig, rows: AxisRow[]) {
  const xRow = xRowOf(rows);
  const FLD_COLUMN_LIST = columnsOf(chart).map((column): Column => {
    const row = rows.find(({ id }) => id === column.FLD_COLUMN_ID);
    if (!row) return column;
    if (row === xRow) return { ...column, FLD_X_SERIES_IND: 'Y', FLD_Y_SERIES_IND: '' };
    return {
      ...column,
      FLD_X_SERIES_IND: '',
      FLD_Y_SERIES_IND: 'Y',
      FLD_PRIMARY_IND: row.pin === 'Py' ? 'Y' : '',
      FLD_SECONDARY_IND: row.pin === 'Py' ? '' : 'Y',
    };
  });
  return {
    VIEW_MD: { ...chart.viewConf.VIEW_MD, FLD_COLUMN_LIST },
    xColumnId: xRow?.id ?? chart.xColumnId,
  };
}

/** Returns the chart properties for the series rows. On each axis the last row decides. */
export function seriesTypesOf(chart: ChartConfig, rows: AxisRow[]): Record<string, string> {
  const xRow = xRowOf(rows);
  const propertyOf = ({ pin }: AxisRow) =>
    hasTwoAxes(chart) && pin !== 'Py' ? 'secondary1ChartType' : 'primaryChartType';
  return Object.fromEntries(
    rows.filter((row) => row !== xRow).map((row) => [propertyOf(row), row.seriesType ?? '']),
  );
}
