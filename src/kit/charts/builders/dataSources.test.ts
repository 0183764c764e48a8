/*
 * Checks how records become the labels, values, axes, reference lines and colours of a data
 * source. The tests call the builders directly with configs from the fixtures, so nothing is
 * drawn. Date labels depend on the user's format, so tests that convert a date call `preferDates`
 * first.
 */
import { expect, it } from 'vitest';
import { preferDates, useUsualFormats } from '#test/forms/userFormats';
import { chosenColumnOf } from '../chartColumns';
import type { ChartData } from '../chartConfig';
import { chartConfig, cities, xColumn, yColumn } from '../fixtures';
import { generateTrendLine } from './additionalProperties';
import { multiSeriesSource, singleSeriesSource } from './dataSources';
import { convertDateToPreferredFrmt } from './dateLabels';

useUsualFormats();

const amount = yColumn('AMT');

it('reads numbers and their texts, and leaves a gap for anything else', () => {
  // Spaces around a number and thousands separators are accepted. The empty text, null and true
  // must give null, where a plain `Number()` would make them 0, 0 and 1, and `12x` must not be cut
  // to 12.
  const ALL_RECORDS = [0, '7.5', ' -2 ', '1,234.50', '', null, '12x', true].map((AMT) => ({ AMT }));
  const { data } = singleSeriesSource(chartConfig(), { ALL_RECORDS }, amount);
  expect(data.map(({ value }) => value)).toEqual([0, 7.5, -2, 1234.5, null, null, null, null]);
});

// CITY is no Y column, so choosing it falls back to the first Y column, just as no choice does.
it.each([
  [undefined, 'AMT'],
  ['QTY', 'QTY'],
  ['CITY', 'AMT'],
])('draws, when %s is chosen, the column %s', (seriesToBeRendered, expected) => {
  const config = { ...chartConfig(), seriesSwitch: { seriesToBeRendered } };
  expect(chosenColumnOf(config)?.FLD_COLUMN_ID).toBe(expected);
});

// Both columns hold the same text, so the label tells which one was read: only DAY has the date
// type and is rewritten.
it('takes the labels from the column that the axis tab has made X, else from the first', () => {
  preferDates('MM-dd-yyyy');
  const config = chartConfig({
    columns: [xColumn('CITY'), xColumn('DAY', { FLD_DATA_TYPE: 'date' })],
  });
  const data = { ALL_RECORDS: [{ CITY: '2019-03-07', DAY: '2019-03-07' }] };
  const labelWith = (xColumnId?: string) =>
    singleSeriesSource({ ...config, xColumnId }, data).data[0]?.label;
  expect([labelWith(), labelWith('DAY')]).toEqual(['2019-03-07', '03-07-2019']);
});

// The time is cut off before the forms are tried. Slashed dates are read day first, so 07/03/2019
// is 7 March. 2019-02-30 has the right shape but is no real day, so it stays as it is.
it.each([
  ['2019-03-07 10:15:00', '03-07-2019'],
  ['07/03/2019 10:15:00', '03-07-2019'],
  ['7/3/2019', '03-07-2019'],
  ['2019-02-30', '2019-02-30'],
  ['March', 'March'],
  ['', ''],
])('writes the date %o as %o', (text, expected) => {
  preferDates('MM-dd-yyyy');
  expect(convertDateToPreferredFrmt(text)).toBe(expected);
});

// Without a pin the last Y column takes the second axis, which gives P, S. A pin on AMT replaces
// that default, so QTY moves to the first axis.
it.each([
  ['', 'PS'],
  ['Y', 'SP'],
] as const)('with the pin %o on the first column gives the axes %s', (FLD_SECONDARY_IND, axes) => {
  const columns = [xColumn('CITY'), yColumn('AMT', { FLD_SECONDARY_IND }), yColumn('QTY')];
  const { dataset = [] } = multiSeriesSource(chartConfig({ columns }), { ALL_RECORDS: cities });
  expect(dataset.map(({ parentYAxis }) => parentYAxis).join('')).toBe(axes);
  expect(dataset.map(({ seriesname }) => seriesname)).toEqual(['Name of AMT', 'Name of QTY']);
});

/**
 * Each row tests a different skip: the first has an empty position and an empty JSON text, the
 * second belongs to another view, the third has the position 0, and the last has a JSON text that
 * comes after a usable one.
 */
const withRows: ChartData = {
  ALL_RECORDS: cities,
  ADDITIONAL_DATA: {
    CHART_ADDITIONAL_PROPERTIES: [
      { VIEW_ID: 'VC1', CUSTOM_LABEL_POSITION: '', JSON_STRING: '' },
      { VIEW_ID: 'OTHER', CUSTOM_LABEL_POSITION: '1', JSON_STRING: '{"Agra":{"color":"f00"}}' },
      { VIEW_ID: 'VC1', CUSTOM_LABEL_POSITION: 0, COLOR_CODE: '00ff00', REFLINE_VALUE: 'Aim' },
      { JSON_STRING: '{"Pune":{"color":"00f"}}' },
    ],
  },
};

// Only the third row has both the right view and a position. It has no REFLINE_TEXT, so `tooltext`
// is undefined, which `toEqual` ignores.
it("makes reference lines of the view's rows, and reference points for a gauge", () => {
  const entries = [{ startvalue: 0, color: '#00ff00', valueOnRight: '1', displayvalue: 'Aim' }];
  const linesOf = (type: string, data: ChartData) => generateTrendLine(chartConfig({ type }), data);
  expect(linesOf('LINE', withRows)).toEqual([{ line: entries, point: [] }]);
  expect(linesOf('ANGULARGAUGE', withRows)).toEqual([{ line: [], point: entries }]);
  expect(linesOf('LINE', {})).toEqual([{}]);
});

// The colour f00 comes from the row of the other view, as this lookup does not compare VIEW_ID.
// Pune stays without a colour, since only the first JSON text is read.
it('colours points by their X value, from the first row that has properties', () => {
  const { data } = singleSeriesSource(chartConfig(), withRows, amount);
  expect(data.map(({ color }) => color)).toEqual([undefined, 'f00', undefined]);
});
