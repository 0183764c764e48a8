/*
 * Checks how chosen settings become request fields and how an answer is merged into the chart. The
 * settings pass through the real columnSettings and customizeFields, so the tables cover the way
 * from typed text to the JSON that is sent.
 */
import { expect, it } from 'vitest';
import { chartConfig } from '#kit/charts/fixtures';
import { columnSettings } from '../filterTab/filterSettings';
import { type Customization, customizeFields, writeBack } from './customization';

/**
 * With three empty lists customizeFields leaves _pivot out, which the exact comparison of the
 * other fields relies on.
 */
const noPivot = { rows: [], columns: [], data: [] };

function sent(chosen: Partial<Customization>) {
  const all = { columns: [], axes: [], pivot: noPivot, ...chosen };
  return JSON.parse(String(customizeFields(chartConfig(), all).ADDL_FILTERS));
}

// Typed text is trimmed, so a lone space counts as no value, while '0' is a value. Between with
// only '6' in the second box sends just '<6'.
it.each([
  ['-1', ['5'], []],
  ['=', [' '], []],
  ['=', ['0'], ['=0']],
  ['!=', ['Pune '], ['!=Pune']],
  ['BTW', ['4', '6'], ['>4', '<6']],
  ['BTW', ['', '6'], ['<6']],
  ['BTW', ['', ''], []],
])('the operator %s with %j sorts, and filters by %j', (operator, values, filters) => {
  const columns = [columnSettings({ id: 'AMT', operator, values, isAscending: false })];
  const { _colFilters, ...others } = sent({ columns });
  expect(others).toEqual({ _sortInfo: [{ field: 'AMT', direction: 'DESC', position: 1 }] });
  expect(
    _colFilters.map((one: Record<string, string>) => `${one._constraint}${one._value_txt}`),
  ).toEqual(filters);
});

// The comma goes only from numeric columns. A date that can't be read is sent as typed.
it.each([
  ['float', '1,234.5', '1234.5'],
  ['date', '01/02/2026', '01/02/2026'],
  ['date', 'soon', 'soon'],
  ['string', '1,234', '1,234'],
])('a %s that is typed as %s filters by %s', (dataType, typed, FV) => {
  const row = { id: 'C', operator: '=', values: [typed], isAscending: true, dataType };
  expect(columnSettings(row)).toMatchObject({ FV });
});

it('the label of a pivot is the column that will be X', () => {
  const pivot = { ...noPivot, columns: ['QTY'] };
  expect(sent({ pivot })._pivot).toEqual({ ...pivot, label: 'CITY' });
  expect(sent({ pivot, axes: [{ id: 'QTY', axis: 'X' }] })._pivot.label).toBe('QTY');
});

// The answer wins where both have a property: decimals becomes 0, and numberPrefix survives from
// the last load.
it('the answer keeps the look that business code gave the last load', () => {
  const additionalData = { chartProperties: { numberPrefix: '₹', decimals: 2 } };
  const answer = { ALL_RECORDS: [], ADDITIONAL_DATA: { chartProperties: { decimals: 0 } } };
  expect(writeBack(chartConfig({ additionalData }), [], answer)).toEqual({
    ALL_RECORDS: [],
    ADDITIONAL_DATA: { chartProperties: { numberPrefix: '₹', decimals: 0 } },
  });
});
