/*
 * Checks how one condition on one column becomes the fields of a request. `singleFilter` has three
 * outcomes, which the cases keep apart: a filter, an empty object if nothing was typed, and
 * undefined for a text that it cannot read. The last case numbers a filter in a request.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { defaultPreferences } from '#core/needs';
import { vq } from '#core/root';
import { addFilter } from './requestFields';
import { type FilteredType, singleFilter } from './singleFilter';

// Dates are typed with the month first here, so 06/05/2026 is the fifth of June, which the request
// carries as 05/06/2026.
beforeEach(() => {
  vq.preferences = {
    ...defaultPreferences,
    getDateFormatJson: () => ({
      datePositionOne: 'MM',
      dateSeparatorOne: '/',
      datePositionTwo: 'dd',
      dateSeparatorTwo: '/',
      datePositionThree: 'yyyy',
    }),
  };
});
afterEach(() => {
  delete vq.preferences;
});

const filterOn = (xType: FilteredType, searchType: string, ...values: string[]) =>
  singleFilter({ column: 'C', xType, searchType, values });

/** Returns the values of a date filter: both dates, the period and both times. */
const dates = (date: string, date2 = '', period = '') => ({
  _VALUE_TXT: '',
  _VALUE_DATE: date,
  _VALUE_DATE2: date2,
  _VALUE_PERIOD: period,
  _VALUE_TIME: date,
  _VALUE_TIME2: 'select',
});

// LAST_N_DAY sends its number as date, period and time alike. PREVIOUS_MONTH compares with
// nothing, so an empty text still gives a filter.
it.each<[FilteredType, string, string[], object]>([
  ['string', 'contains', [' Pune '], { _VALUE_TXT: 'Pune' }],
  ['float', '>', ['9000'], { _VALUE_TXT: '9000' }],
  ['date', 'dtEquals', ['06/05/2026'], dates('05/06/2026')],
  ['date', 'range', ['06/05/2026', '06/25/2026'], dates('05/06/2026', '25/06/2026')],
  ['date', 'LAST_N_DAY', ['7'], dates('7', '', '7')],
  ['date', 'PREVIOUS_MONTH', [''], dates('')],
])('a filter on a %s with %s sends what %j means', (xType, searchType, values, sent) => {
  const condition = { _FIELD: 'C', _CONSTRAINT: searchType };
  expect(filterOn(xType, searchType, ...values)).toEqual({ ...condition, ...sent });
});

it('without a value there is no filter', () => {
  expect(filterOn('date', 'lt', ' ')).toEqual({});
});

// One date is enough to count as typed, but a range needs both. A period takes digits only, which
// rules out 1.5.
it.each<[FilteredType, string, string[]]>([
  ['float', '=', ['many']],
  ['date', 'lt', ['abc']],
  ['date', 'range', ['06/05/2026', '']],
  ['date', 'LAST_N_MONTH', ['1.5']],
])('a filter on a %s with %s cannot read %j', (xType, searchType, values) => {
  expect(filterOn(xType, searchType, ...values)).toBeUndefined();
});

it('a filter comes after those of business code', () => {
  const fields = { FILTER1_FIELD: 'CITY', COLUMN_COUNT: 1 };
  addFilter(fields, { _FIELD: 'AMT' });
  expect(fields).toMatchObject({ FILTER1_FIELD: 'CITY', FILTER2_FIELD: 'AMT', COLUMN_COUNT: 2 });
});
