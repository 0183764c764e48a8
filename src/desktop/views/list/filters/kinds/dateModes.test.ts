/*
 * Checks how the values typed for a date mode are judged and stored. One table pairs the refusal
 * message with completeness, another sends values into a row and back, and the last test reads
 * rows in the older shapes.
 */
import { expect, test } from 'vitest';
import {
  type DateValues,
  dateModes,
  fieldValues,
  isComplete,
  refusalKey,
  rowValues,
} from './dateModes';

/**
 * Months count from 0, so 5 is June.
 */
const [first, second] = [new Date(2026, 5, 1), new Date(2026, 5, 30)];
const modeOf = (name: string) => dateModes.find(({ key }) => key === name) as (typeof dateModes)[0];

const range = (from: unknown, to: unknown) => ({
  'range-betweenfrom': from,
  'range-betweento': to,
});

// The two results are independent: '0' is filled but refused, while one date of two is incomplete
// without a message.
test.each<[string, DateValues, string | undefined, boolean]>([
  ['between', range(first, second), undefined, true],
  ['between', range(second, first), 'LBL_DATE_SELECT', true],
  ['between', range(first, first), 'LBL_DATE_SELECT', true],
  ['between', range('', ''), 'LBL_DATE_ENTERDATE', false],
  ['between', range(first, ''), undefined, false],
  ['last_n_days', { 'range-last_n_daysperiods': '' }, 'LBL_DATE_ENTER', false],
  ['last_n_days', { 'range-last_n_daysperiods': '0' }, 'LBL_DATE_ENTER_NEGATIVE', true],
  ['last_n_months', { 'range-last_n_monthsperiods': '3' }, undefined, true],
  ['range-lastmonth', {}, undefined, true],
])('the way "%s" with %j gives the message %s', (name, values, message, isWhole) => {
  expect([refusalKey(modeOf(name), values), isComplete(modeOf(name), values)]).toEqual([
    message,
    isWhole,
  ]);
});

test.each([
  ['between', range(first, second), ['', '01/06/2026', '30/06/2026']],
  ['before', { 'range-before': first }, ['', '01/06/2026', '']],
  ['last_n_days', { 'range-last_n_daysperiods': '7' }, ['7', '', '']],
])('the values of "%s" go into a row and back', (name, values, row) => {
  const mode = modeOf(name);
  expect(rowValues(mode, values)).toEqual(row);
  const given = { FLD_COLUMN_ID: 'DUE', FLD_FILTER_TYPE: mode.constraint };
  // Reading back needs the empty first slot, because three values make `fieldValues` skip one
  // before the dates.
  expect(fieldValues(mode, { ...given, FLD_FILTER_VALUES: row })).toEqual(values);
});

test('a stored row may have its dates alone, or the month before the day', () => {
  const given = { FLD_COLUMN_ID: 'DUE', FLD_FILTER_TYPE: 'range' };
  // With only two values nothing is skipped, and '06-01-2026' fails as d/m/Y, then reads as 1
  // June.
  const FLD_FILTER_VALUES = ['06-01-2026', '30/06/2026'];
  expect(fieldValues(modeOf('between'), { ...given, FLD_FILTER_VALUES })).toEqual(
    range(first, second),
  );
});
