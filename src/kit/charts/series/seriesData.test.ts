/*
 * Follows column metadata and records to what a chart draws: columnSeries sorts the columns by
 * axis, seriesData turns them and the records into parallel lists, and slicesOf makes slices of
 * such lists. Cases that depend on the user's formats set them on the shared vq object, and its
 * preferences are deleted after each test.
 */
import { afterEach, expect, it } from 'vitest';
import { defaultPreferences } from '#core/needs';
import { vq } from '#core/root';
import type { Column } from '#workspace/widgets/viewRecords';
import { columnSeries } from './columnSeries';
import { shapeOf, slicesOf } from './seriesCharts';
import { seriesData } from './seriesData';
import { shownValues } from './shownValue';

const column = (FLD_COLUMN_ID: string, more: Partial<Column>): Column => ({
  FLD_COLUMN_ID,
  FLD_COLUMN_DISPLAY_NAME_KEY: `${FLD_COLUMN_ID}_NM`,
  ...more,
});
const city = column('CITY', { FLD_X_SERIES_IND: 'Y' });
const amount = column('AMT', { FLD_Y_SERIES_IND: 'Y', FLD_DATA_TYPE: 'float' });
/**
 * Marked for both axes, so it must turn up among the Y columns alone.
 */
const count = column('QTY', { FLD_Y_SERIES_IND: 'Y', FLD_X_SERIES_IND: 'Y' });

const preferGroups = (groupSeparator: string, decimalSeparator: string) => {
  const format = { groupSeparator, decimalSeparator, groupSize: '3', leadingGroupSize: '3' };
  vq.preferences = { ...defaultPreferences, getAmountFormatJson: () => format };
};

afterEach(() => {
  delete vq.preferences;
});

it('pairs the columns of both axes, and names them by the bundle', () => {
  const columns = columnSeries([amount, column('NOTE', {}), city, count], { LBL_AMT_NM: 'Amount' });
  expect(columns).toMatchObject({
    X_COLUMN: ['CITY'],
    Y_COLUMN: ['AMT', 'QTY'],
    Y_COLUMN_LABEL: ['Amount', 'QTY_NM'],
  });
  // Two Y columns against one X column give two series. The second has no X column, so its numbers
  // are the positions 1 and 2 and its labels are undefined. In the first, 2024 is a number and
  // stays, while the text '2025' gives way to its position, 2.
  expect(seriesData(columns, [{ CITY: 2024, AMT: 5, QTY: 0 }, { CITY: '2025' }])).toEqual({
    xData: [
      [2024, 2],
      [1, 2],
    ],
    yData: [
      [5, null],
      [0, null],
    ],
    xLabels: [
      [2024, '2025'],
      [undefined, undefined],
    ],
    yLabels: ['Amount', 'QTY_NM'],
  });
  expect(seriesData(columnSeries([]), [{}])).toEqual({
    xData: [],
    yData: [],
    xLabels: [],
    yLabels: [],
  });
});

// Plain numbers in a text stay texts, even with spaces or an exponent; only those with the user's
// separators become numbers. A comma before a single digit, as in '1,2', is no valid group and
// gives null.
it.each([
  [',', '.', [5, '5', ' 1e3 ', '1,234', '-1,234.5'], [5, '5', ' 1e3 ', 1234, -1234.5]],
  ['.', ',', ['1.234,5', '0,5'], [1234.5, 0.5]],
  [',', '.', ['12 kg', '', undefined, '1,2', 'NaN'], [null, null, null, null, null]],
])('with the separators %s and %s it draws %j as %j', (group, point, given, expected) => {
  preferGroups(group, point);
  const records = given.map((AMT) => ({ AMT }));
  expect(seriesData(columnSeries([amount]), records).yData).toEqual([expected]);
});

it('formats labels by the type of their column', () => {
  const date = { datePositionOne: 'MM', datePositionTwo: 'dd', datePositionThree: 'yyyy' };
  const format = { ...date, dateSeparatorOne: '/', dateSeparatorTwo: '/' };
  vq.preferences = { ...defaultPreferences, getDateFormatJson: () => format };
  // The texts have the day first and the preferred format has the month first. February has no
  // 31st, so that text stays unchanged.
  const days = ['07/03/2024', new Date(2024, 2, 7), '31/02/2024', undefined];
  expect(shownValues(days, 'date')).toEqual(['03/07/2024', '03/07/2024', '31/02/2024', undefined]);
  const figures = [1234567.5, '1234567.5', '', 'Value'];
  expect(shownValues(figures, 'float')).toEqual(['12,34,567.50', '12,34,567.50', '', 'Value']);
  expect(shownValues('07/03/2024')).toBe('07/03/2024');
});

it('fades the slices that are not named, and leaves the tenth to the renderer', () => {
  const names = Array.from({ length: 10 }, (_, index) => `S${index}`);
  // Each value equals its index, so highlighting the value 3 picks S3.
  const data = { xData: [], yLabels: [], xLabels: [names], yData: [names.map((_, at) => at)] };
  const strengths = (x: unknown[], y: unknown[]) =>
    slicesOf(data, { x, y }).flatMap(({ label, alpha }) => (alpha === 100 ? label : []));
  expect(strengths([], [])).toHaveLength(10);
  expect(strengths(['S1'], [])).toEqual(['S1']);
  expect(strengths(['S1'], [3])).toEqual(['S1', 'S3']);
  expect(slicesOf(data).map(({ color }) => color)).toEqual([
    ...['F26D7D', '008ED6', 'F6BD0F', '006600', 'ABA000', '588526', '008ED6', '9D080D', 'CC6600'],
    undefined,
  ]);
});

// Pies are found by a part of the name, but splines only by the whole name, so SCROLLLINE2D falls
// back to columns.
it.each([
  ['DOUGHNUT2D', 'pie'],
  ['donut', 'pie'],
  ['MSLINE', 'spline'],
  ['SCROLLLINE2D', 'columns'],
  ['ANGULARGAUGE', 'columns'],
  [undefined, 'columns'],
])('shows a %s as %s', (type, shape) => expect(shapeOf(type)).toBe(shape));
