/*
 * Checks how the filter state of a list accepts, refuses, orders and restores column filters, and
 * how they are merged with numbered filter fields that a request already has. Most tests set
 * filters through the same call as the form and then look at the stored entries or at the FILTERn
 * fields made from them. Importing the state module also registers the filter classes by kind,
 * without which no value would be accepted.
 */
import { beforeEach, expect, it } from 'vitest';
import type { FormValue } from './filterObject';
import { ListFilters, searchTypesOf } from './filterState';
import { addFilters, addTextFilter, showFilters, takeFilters } from './requestFields';

let state: ListFilters;

/**
 * The input names are arbitrary, because the filters read the values by position.
 */
const valuesOf = (...values: unknown[]): FormValue[] =>
  values.map((value, index) => ({ name: `input${index}`, value }));

/**
 * Returns the fields of all filters, or false if the value is refused. It reads the shared state
 * at the time of the call, so it works on the instance of the current test.
 */
const set = (datatype: string, searchtype: string, column: string, ...values: unknown[]) =>
  state.getAjaxParams({ datatype, searchtype, column, formData: valuesOf(...values) });

beforeEach(() => {
  state = new ListFilters();
});

// Each row gives a data type, a search type, the typed values and the fields expected from them.
// Text is trimmed, the number 12.5 becomes a string, and a flag needs no value because its search
// type already says true or false.
it.each([
  ['string', 'contains', ['Pune '], { _CONSTRAINT: 'contains', _VALUE_TXT: 'Pune' }],
  ['numstr', 'strEquals', ['7'], { _CONSTRAINT: 'strEquals', _VALUE_TXT: '7' }],
  ['float', 'equals', [12.5], { _CONSTRAINT: '=', _VALUE_TXT: '12.5' }],
  ['amount', 'greater', ['500'], { _CONSTRAINT: '>', _VALUE_TXT: '500' }],
  ['int', 'lesser', ['-3'], { _CONSTRAINT: '<', _VALUE_TXT: '-3' }],
  ['rate', 'greater', ['.5'], { _CONSTRAINT: '>', _VALUE_TXT: '.5' }],
  ['boolcheck', 'bool_false', [], { _CONSTRAINT: 'strEquals', _VALUE_TXT: 'false' }],
  ['date', 'before', ['05/06/2026'], { _CONSTRAINT: 'lt', _VALUE_DATE: '05/06/2026' }],
  [
    'date',
    'between',
    ['05/06/2026', '06/06/2026'],
    { _CONSTRAINT: 'range', _VALUE_DATE: '05/06/2026', _VALUE_DATE2: '06/06/2026' },
  ],
  ['time', 'last-n-days', ['7'], { _CONSTRAINT: 'LAST_N_DAY', _VALUE_PERIOD: '7' }],
])('takes %s %s %s', (dataType, searchType, values, filter) => {
  set(dataType, searchType, 'C', ...values);
  expect(state.filtersAll).toEqual([{ C: expect.objectContaining({ _FIELD: 'C', ...filter }) }]);
});

// These fail for different reasons: a blank text, a search type that the kind does not know, a
// malformed number, a day that is not in the calendar, a missing second date, a fraction as
// period, and a data type without a filter class.
it.each([
  ['string', 'contains', [' ']],
  ['string', 'unknown', ['a']],
  ['float', 'equals', ['1-2']],
  ['float', 'equals', ['1.2.3']],
  ['boolcheck', 'contains', ['true']],
  ['date', 'on', ['31/02/2026']],
  ['date', 'contains', ['05/06/2026']],
  ['date', 'between', ['05/06/2026']],
  ['date', 'last-n-months', ['1.5']],
  ['picture', 'contains', ['a']],
])('refuses %s %s %s and keeps the filter before', (dataType, searchType, values) => {
  set('string', 'contains', 'C', 'old');
  expect(set(dataType, searchType, 'C', ...values)).toBe(false);
  // Validation comes before the old filter is removed, so a refusal must leave "old" in place as
  // the only filter.
  expect(state.mergeFilterParams()).toMatchObject({ FILTER1_VALUE_TXT: 'old', COLUMN_COUNT: 1 });
});

it('numbers the filters in the order in which they were last set', () => {
  set('float', 'greater', 'AMOUNT', '1');
  set('string', 'contains', 'STATUS', 'open');
  // Setting AMOUNT again removes its first entry and appends the new one, so STATUS moves up to
  // number 1 and AMOUNT becomes number 2.
  expect(set('float', 'greater', 'AMOUNT', '2')).toEqual({
    FILTER1_FIELD: 'STATUS',
    FILTER1_CONSTRAINT: 'contains',
    FILTER1_VALUE_TXT: 'open',
    FILTER2_FIELD: 'AMOUNT',
    FILTER2_CONSTRAINT: '>',
    FILTER2_VALUE_TXT: '2',
    COLUMN_COUNT: 2,
    IS_FILTER_FORM: 'true',
  });
  state.removeFilterIfExists('STATUS');
  state.removeFilterIfExists('AMOUNT');
  // Without filters there is not even a COLUMN_COUNT of 0.
  expect(state.refreshFilters()).toEqual({});
});

it('restores what was saved with a view', () => {
  const saved = (
    FLD_COLUMN_ID: string,
    FLD_FILTER_TYPE: string,
    ...FLD_FILTER_VALUES: string[]
  ) => ({
    FLD_COLUMN_ID,
    FLD_FILTER_TYPE,
    FLD_FILTER_VALUES,
  });
  // The empty first value of PAID is skipped, so its two dates still fill both date fields. The
  // unknown constraint on NO gives no filter and takes no number, which is why SENT is number 4
  // and not 5.
  state.getFilters([
    saved('CITY', 'strEquals', 'Pune'),
    saved('DUE', 'range', '01/06/2026', '02/06/2026'),
    saved('PAID', 'range', '', '03/06/2026', '04/06/2026'),
    saved('NO', 'sounds like', 'N'),
    { FLD_COLUMN_ID: 'SENT', FLD_FILTER_TYPE: 'LAST_N_DAY', _VALUE_PERIOD: '5' },
  ]);
  expect(state.mergeFilterParams()).toMatchObject({
    FILTER1_VALUE_TXT: 'Pune',
    FILTER2_VALUE_TXT: '',
    FILTER2_VALUE_DATE: '01/06/2026',
    FILTER2_VALUE_DATE2: '02/06/2026',
    FILTER3_VALUE_DATE: '03/06/2026',
    FILTER3_VALUE_DATE2: '04/06/2026',
    FILTER4_FIELD: 'SENT',
    FILTER4_VALUE_PERIOD: '5',
    COLUMN_COUNT: 4,
  });
});

it('puts the filters of the user after those of business code', () => {
  set('string', 'contains', 'CITY', 'Pune');
  // There is no COLUMN_COUNT here, so the two existing filters can be found only by the numbers in
  // their field names. CITY may then occur twice, as numbers 1 and 3.
  const fields = { FILTER1_FIELD: 'CITY', FILTER2_FIELD: 'NO' };
  addFilters(fields, state);
  expect(fields).toMatchObject({ FILTER1_FIELD: 'CITY', FILTER2_FIELD: 'NO', COLUMN_COUNT: 3 });
  expect(fields).toHaveProperty('FILTER3_VALUE_TXT', 'Pune');
});

// The new filter goes after both the stated count and the highest number in use: a count of 1 with
// a field numbered 4 gives 5.
it.each([
  [{}, 1],
  [{ FILTER1_FIELD: 'BANK', FILTER2_FIELD: 'NO' }, 3],
  [{ COLUMN_COUNT: '2', FILTER1_FIELD: 'BANK' }, 3],
  [{ COLUMN_COUNT: 1, FILTER4_VALUE_TXT: 'HDFC' }, 5],
])('a text filter overwrites none of those in %j', (given, number) => {
  // The call writes into its argument, so a copy keeps the given fields intact for the comparison
  // below.
  const fields = { ...given };
  addTextFilter(fields, { column: 'CITY', type: 'string', text: 'Pu' });
  expect(fields).toEqual({
    ...given,
    [`FILTER${number}_FIELD`]: 'CITY',
    [`FILTER${number}_CONSTRAINT`]: 'contains',
    [`FILTER${number}_VALUE_TXT`]: 'Pu',
    [`FILTER${number}_TYPE`]: 'string',
    COLUMN_COUNT: number,
    IS_FILTER_FORM: 'true',
  });
});

it('takes over the filters that business code wants shown', () => {
  set('string', 'contains', 'CITY', 'Pune');
  const fields = {
    start: 0,
    COLUMN_COUNT: '2',
    IS_FILTER_FORM: 'true',
    FILTER1_FIELD: 'STATUS',
    FILTER1_LABEL: 'Open',
    FILTER2_FIELD: 'CITY',
    FILTER2_CONSTRAINT: 'dtEquals',
    FILTER2_VALUE_DATE: '05/06/2026',
  };
  // The filter fields move out of the request and into the state, while other fields such as start
  // stay. The user's own filter on CITY gives way to the one from the request.
  takeFilters(fields, state);
  expect(fields).toEqual({ start: 0 });
  expect(state.columnFilters()).toEqual([
    { _FIELD: 'STATUS', _badge_label: 'Open' },
    { _FIELD: 'CITY', _CONSTRAINT: 'dtEquals', _VALUE_DATE: '05/06/2026' },
  ]);
});

it("shows the filters of business code while it sends them, and then only the user's own", () => {
  const between = {
    COLUMN_COUNT: 2,
    FILTER1_FIELD: 'SIZE',
    FILTER1_CONSTRAINT: '>',
    FILTER2_FIELD: 'SIZE',
    FILTER2_CONSTRAINT: '<',
  };
  const returned = { COLUMN_COUNT: 1, FILTER1_FIELD: 'NO', FILTER1_CONSTRAINT: 'contains' };
  const shown = (fields: object) => {
    showFilters({ ...fields }, state);
    return state.columnFilters().map(({ _FIELD, _CONSTRAINT }) => _FIELD + _CONSTRAINT);
  };
  set('string', 'contains', 'CITY', 'Pune');
  // The second round shows that the filters of business code are replaced on each request and do
  // not pile up. Both filters on SIZE survive, as the limit of one for each column holds only for
  // the user's.
  for (const _ of ['first page', 'next page']) {
    expect(shown({ ...between, showFilterBadge: 'true' })).toEqual([
      'CITYcontains',
      'SIZE>',
      'SIZE<',
    ]);
  }
  // Only CITY counts as the user's own, although three filters are shown.
  expect(state.ownFilters()).toHaveLength(1);
  // With applyFilters, the filter on NO takes the place of those on SIZE and is still there after
  // the next request, which shows no badge.
  expect(shown({ ...returned, showFilterBadge: true, applyFilters: true })).toEqual([
    'CITYcontains',
    'NOcontains',
  ]);
  expect(shown({ showFilterBadge: false })).toEqual(['CITYcontains', 'NOcontains']);
});

it('offers search types and forms by the type of a column', () => {
  expect(searchTypesOf('string')).toEqual([]);
  expect(searchTypesOf('percentage').map(({ key }) => key)).toEqual([
    'equals',
    'lesser',
    'greater',
  ]);
  expect(searchTypesOf('boolcheck')[0]).toEqual({ key: 'bool_true', display_name: 'true' });
  // A list column has a kind but no form template, so the result is empty.
  expect(state.getTmplObject('list')).toBe('');
  // A rate is compared like any number, so the user must be able to enter one.
  expect(state.getTmplObject('rate')).toBe('listAmountForm.vqtpl');
  expect(state.getTmplObject('time')).toBe('listDateForm.vqtpl');
  // The prefix in date_on comes from the getTmplObject call for "time" just before, which set the
  // kind to date. Another order of these calls would change the input name.
  expect(state.getTemplateParams('on')).toEqual({
    on: 'true',
    inputName: 'date_on',
    calenderEnabled: 'true',
  });
});
