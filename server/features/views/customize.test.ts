/*
 * Checks how a chart's records are filtered, pivoted and sorted, mostly on four small records with
 * mixed kinds of values. Expected results are mostly given as indexes into these records, so both
 * the selection and the order count.
 */
import { describe, expect, test } from 'vitest';
import { type Customization, customize, readCustomization } from './customize';

/**
 * AMT mixes texts, numbers and a blank, and the last DAY is blank too, so that the comparisons
 * meet each of these.
 */
const records = [
  { CITY: 'Pune', KIND: 'Tea', AMT: '100', QTY: 0.1, DAY: '02/01/2026' },
  { CITY: 'Agra', KIND: 'Tea', AMT: 9, QTY: 1, DAY: '01/02/2026' },
  { CITY: 'Pune', KIND: 'Rice', AMT: 20, QTY: 0.2, DAY: '31/12/2025' },
  { CITY: 'Goa', KIND: 'Rice', AMT: '', QTY: 4, DAY: '' },
];
const columns = [
  { FLD_COLUMN_ID: 'CITY' },
  { FLD_COLUMN_ID: 'AMT', FLD_Y_SERIES_IND: 'Y' },
  { FLD_COLUMN_ID: 'QTY', FLD_Y_SERIES_IND: 'Y' },
];
const run = (settings: Customization) => customize(records, columns, settings);
const filter = (_field: string, _constraint: string, _value_txt: string) => ({
  _field,
  _constraint,
  _value_txt,
});
const picked = (...indexes: number[]) => indexes.map((index) => records[index]);

describe('a customized chart', () => {
  // A blank or a word compared with a number gives NaN. Only "!=" accepts that, so record 3
  // appears for it and for no other AMT filter, and "much" matches nothing.
  test.each([
    ['AMT', '<', '20', [1]],
    ['AMT', '<=', '20', [1, 2]],
    ['AMT', '>', '20', [0]],
    ['AMT', '>=', '20.0', [0, 2]],
    ['AMT', '!=', '20', [0, 1, 3]],
    ['QTY', '<', 'much', []],
    ['CITY', '=', 'pune', [0, 2]],
    ['CITY', '<', 'H', [1, 3]],
    ['DAY', '>', '01/01/2026', [0, 1]],
  ])('filters by %s %s %s', (field, operator, value, indexes) => {
    expect(run({ _colFilters: [filter(field, operator, value)] })).toEqual(picked(...indexes));
  });

  test('sorts by the first position, and within it by the next', () => {
    const _sortInfo = [
      { field: 'AMT', direction: 'ASC', position: 2 },
      { field: 'CITY', direction: 'DESC', position: 1 },
    ];
    // CITY descending puts Pune first, then Goa and Agra. Within Pune, AMT ascending puts 20
    // before "100", which also shows that the text is compared as a number.
    expect(run({ _sortInfo })).toEqual(picked(2, 0, 3, 1));
  });

  test('sorts months by time', () => {
    const months = ['Dec 2025', 'Aug 2025', 'Jan 2026'].map((MONTH) => ({ MONTH }));
    const _sortInfo = [{ field: 'MONTH', direction: 'ASC', position: 1 }];
    const sorted = customize(months, [], { _sortInfo });
    expect(sorted).toEqual([months[1], months[0], months[2]]);
  });

  test('filters before the pivot, and sorts after it', () => {
    const shown = run({
      _colFilters: [filter('QTY', '<', '2')],
      _pivot: { rows: ['CITY'], data: [{ field: 'AMT', aggr: 'min' }], label: 'CITY' },
      _sortInfo: [{ field: 'QTY', direction: 'DESC', position: 1 }],
    });
    // Goa's 4 fails the filter. Pune's AMT is the smaller of "100" and 20, while QTY, which the
    // pivot doesn't mention, is summed as a series: 0.1 + 0.2 must come out as 0.3, without the
    // floating-point remainder.
    expect(shown).toEqual([
      { CITY: 'Agra', AMT: 9, QTY: 1 },
      { CITY: 'Pune', AMT: 20, QTY: 0.3 },
    ]);
  });

  test('names a group by its row and column values, and leaves a gap without numbers', () => {
    // The label names the field that receives the group's name, here DAY. Rice in Goa has only a
    // blank AMT, so its maximum stays blank instead of becoming 0.
    const data = [{ field: 'AMT', aggr: 'max' }];
    expect(
      run({ _pivot: { rows: ['KIND'], columns: ['CITY'], data, label: 'DAY' } }),
    ).toMatchObject([
      { DAY: 'Tea / Pune', AMT: 100 },
      { DAY: 'Tea / Agra', AMT: 9 },
      { DAY: 'Rice / Pune', AMT: 20 },
      { DAY: 'Rice / Goa', AMT: '' },
    ]);
  });

  test('refuses what it cannot read', () => {
    // The number 1 is valid JSON but can't be spread into a list, and that error has to surface as
    // a fault that names the request field.
    expect(() => readCustomization('{"_sortInfo":1}')).toThrow('ADDL_FILTERS');
    expect(() => run({ _colFilters: [filter('AMT', 'like', '1')] })).toThrow('"like"');
    expect(() => run({ _pivot: { data: [{ field: 'AMT', aggr: 'avg' }] } })).toThrow('"avg"');
  });
});
