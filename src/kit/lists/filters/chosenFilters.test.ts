/*
 * Checks the filters chosen for a list's columns, from the user's input to the parameters for the
 * server, the tags on the screen and the form in which they are saved. Dates run through most of
 * it in two formats: the user's has the month first here, the server's the day. What was typed is
 * kept beside the filter's state, so the tests change either one and compare what the tags and
 * fields then show.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { defaultPreferences } from '#core/needs';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { ChosenFilters } from './chosenFilters';
import { filterRefusal } from './filterRefusal';
import { savedForm } from './savedFilters';

const columns = [
  { COL_ID: 'DUE', HEADER_VAL: 'Due', DATA_TYPE: 'date' },
  { COL_ID: 'CITY', LIST_DATA: 'City', DATA_TYPE: 'string' },
];

/**
 * Saved dates are in the server's format, so this is 5 June, which the user sees as 06/05/2026.
 */
const saved = {
  FLD_COLUMN_ID: 'DUE',
  FLD_FILTER_TYPE: 'dtEquals',
  FLD_FILTER_VALUES: ['05/06/2026'],
};

const on = (column: string, searchType: string, xType = 'date') => ({ column, searchType, xType });
const typed = (...values: string[]) => values.map((value) => ({ name: '', value }));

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
  // The tags take their words for a comparison from these texts.
  VRB.addBundle('framework', {
    LBL_DT_EQUALS: 'is',
    LBL_CONTAINS: 'has',
    LBL_PREVIOUS_MONTH: 'last',
  });
});

afterEach(() => {
  vi.useRealTimers();
  vq.preferences = undefined;
});

it("sends dates as the server reads them and shows them in the user's format", () => {
  const filters = new ChosenFilters({}, [saved]);
  expect(filters.tags(columns)).toEqual([
    { label: 'Due', value: 'is 06/05/2026', ID: 'DUE', cfg: on('DUE', 'on') },
  ]);
  expect(filters.set(on('DUE', 'between'), typed('6/7/2026', '12/31/2026'))).toBe(true);
  expect(filters.state.mergeFilterParams()).toMatchObject({
    FILTER1_VALUE_DATE: '07/06/2026',
    FILTER1_VALUE_DATE2: '31/12/2026',
  });
  expect(filters.tags(columns)[0]?.value).toBe('6/7/2026 - 12/31/2026');
  expect(filters.valuesFor('DUE')).toEqual(typed('6/7/2026', '12/31/2026'));
});

it('refuses a date of another format', () => {
  const filters = new ChosenFilters({}, [saved]);
  // With the month first, the first value is valid and the second would need a month 31, so the
  // refusal points to the field with index 1.
  const values = typed('06/05/2026', '31/12/2026');
  expect(filters.set(on('DUE', 'between'), values)).toBe(false);
  expect(filterRefusal(on('DUE', 'between'), values).fieldIndex).toBe(1);
  expect(filterRefusal(on('DUE', 'between'), typed('', '')).fieldIndex).toBe(0);
  // A refused choice leaves the filter that was there before in force.
  expect(filters.tags(columns)[0]?.value).toBe('is 06/05/2026');
});

it('forgets what was typed once the column has another filter', () => {
  const filters = new ChosenFilters({}, []);
  // The tag shows this label in place of the typed code "PNQ".
  const choice = { ...on('CITY', 'contains', 'string'), display_badge_label: 'Pune, the city' };
  filters.set(choice, typed('PNQ'));
  expect(filters.tags(columns)[0]).toMatchObject({ label: 'City', value: 'has Pune, the city' });
  // This changes the state without going through set, so the label and the typed value no longer
  // belong to the column's filter and must not show up again.
  filters.state.doParams({ _FIELD: 'CITY', _CONSTRAINT: 'contains', _VALUE_TXT: 'Agra' });
  expect(filters.tags(columns)[0]?.value).toBe('has Agra');
  expect(filters.valuesFor('CITY')).toEqual([]);
});

it('counts the previous month from today', () => {
  // Months count from 0, so today is 5 June 2026. The filter holds that day itself, not one in
  // May.
  vi.useFakeTimers({ now: new Date(2026, 5, 5) });
  const filters = new ChosenFilters({}, []);
  filters.set(on('DUE', 'previous-month'), []);
  expect(filters.state.columnFilters()[0]?._VALUE_DATE).toBe('05/06/2026');
  expect(filters.tags(columns)[0]?.value).toBe('last');
});

it('saves filters under small names, dates without their times', () => {
  // The same time is dropped from a date's range but kept for a text comparison, so the constraint
  // decides.
  const times = { _VALUE_TIME: '10:00' };
  expect(savedForm({ _FIELD: 'DUE', _CONSTRAINT: 'range', ...times })).toEqual({
    _field: 'DUE',
    _constraint: 'range',
  });
  expect(savedForm({ _FIELD: 'CITY', _CONSTRAINT: 'contains', ...times })).toHaveProperty(
    '_value_time',
    '10:00',
  );
});
