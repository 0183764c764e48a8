/*
 * Checks the pure functions behind the axis tab: the faults of a mapping, the metadata and chart
 * properties written back from the rows, and the row that a column starts with. The helpers x and
 * y build rows as the tab would read them, and the chart fixtures supply the configuration, so no
 * document is needed.
 */
import { describe, expect, it } from 'vitest';
import { chartConfig, xColumn, yColumn } from '#kit/charts/fixtures';
import { type AxisRow, axisFaults, mapAxes, presentRow, seriesTypesOf } from './axisMapping';

const x = (id: string): AxisRow => ({ id, axis: 'X', seriesType: 'area' });
const y = (id: string, pin?: string, seriesType?: string) => ({ id, axis: 'Y', pin, seriesType });

const pinFault =
  'Atleast one of the columns should be mapped to Secondary Y-axis<b>(Sy)</b>/ Primary Y-axis <b>(Py)</b>.\n';
const axisFault = 'Atleast one of the columns must be mapped as X axis.\n';

describe('the axis check', () => {
  const columns = [xColumn('CITY'), yColumn('AMT', { FLD_PRIMARY_IND: 'Y' })];

  // Columns without a row count with their metadata. With y('CITY') alone, AMT is still Y, so no X
  // is left and the axis fault appears. With no rows on two axes, CITY counts as Sy and AMT as Py,
  // so nothing is missing.
  it.each([
    ['COLUMN2D', [], ''],
    ['COLUMN2D', [y('CITY')], axisFault],
    ['COLUMN2D', [x('AMT')], axisFault],
    ['COLUMN2D', [x('AMT'), y('CITY')], ''],
    ['MSCOLUMN2D', [x('CITY'), y('AMT', 'Py')], ''],
    ['MSCOMBIDY2D', [], ''],
    ['MSCOMBIDY2D', [x('CITY'), y('AMT', 'Py')], pinFault],
    ['MSCOMBIDY2D', [y('AMT')], pinFault],
    ['MSCOMBIDY2D', [y('CITY', 'Sy')], axisFault],
    ['SCROLLCOMBIDY2D', [y('CITY', 'Py')], pinFault + axisFault],
  ])('of a %s with the rows %j', (type, rows, faults) => {
    expect(axisFaults(chartConfig({ type, columns }), rows)).toBe(faults);
  });
});

describe('the write-back', () => {
  it('makes the first X row X and all others series, in a copy of the metadata', () => {
    const columns = [xColumn('CITY'), yColumn('AMT'), yColumn('QTY'), yColumn('TAX')];
    const before = structuredClone(columns);
    // QTY is the first X row and wins. AMT becomes a series, and since it has no "Py" pin, it goes
    // to the secondary axis. CITY has no row and stays unchanged.
    const rows = [y('TAX', 'Py'), x('QTY'), x('AMT')];
    const { VIEW_MD, xColumnId } = mapAxes(chartConfig({ columns }), rows);
    const series = { FLD_X_SERIES_IND: '', FLD_Y_SERIES_IND: 'Y' };
    expect(xColumnId).toBe('QTY');
    expect(VIEW_MD.FLD_COLUMN_LIST).toMatchObject([
      xColumn('CITY'),
      { ...series, FLD_PRIMARY_IND: '', FLD_SECONDARY_IND: 'Y' },
      { FLD_X_SERIES_IND: 'Y', FLD_Y_SERIES_IND: '' },
      { ...series, FLD_PRIMARY_IND: 'Y', FLD_SECONDARY_IND: '' },
    ]);
    expect(columns).toEqual(before);
  });

  it.each([
    ['MSCOMBI2D', { primaryChartType: 'column' }],
    ['MSCOMBIDY2D', { primaryChartType: 'line', secondary1ChartType: 'column' }],
  ])('sets the series types of a %s', (type, properties) => {
    // With one Y axis, both series rows write primaryChartType, and the later "column" replaces
    // "line". With two axes, each pin has its own property. The X row adds none.
    const rows = [y('AMT', 'Py', 'line'), y('QTY', 'Sy', 'column'), x('CITY')];
    expect(seriesTypesOf(chartConfig({ type }), rows)).toEqual(properties);
  });
});

// The property names appear in lower and in mixed case, and both must take effect. NOTE stands for
// a column that the chart doesn't draw: it starts as Y without a pin.
it.each([
  ['MSCOMBIDY2D', {}, { id: 'CITY', axis: 'X', pin: undefined }],
  ['MSCOMBIDY2D', {}, y('AMT', 'Py', 'column')],
  ['MSCOMBIDY2D', {}, y('QTY', 'Sy', 'line')],
  ['MSCOMBIDY2D', { secondary1charttype: 'area' }, y('QTY', 'Sy', 'area')],
  ['MSAREA', {}, y('QTY', 'Sy', 'area')],
  ['MSAREA', { primaryChartType: 'line' }, y('AMT', 'Py', 'line')],
  ['MSAREA', {}, y('NOTE', undefined, 'area')],
])('a new row of a %s with %j starts as %j', (type, chartProperties, row) => {
  const chart = { ...chartConfig({ type }), drawnData: { ADDITIONAL_DATA: { chartProperties } } };
  expect(presentRow(chart, row.id)).toMatchObject(row);
});
