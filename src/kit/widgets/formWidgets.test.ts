/*
 * Checks how form dates are read in the user's pattern and written in the server's. The pattern is
 * shared state, so it is set anew before each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { preferences } from '#metadata/preferences/preferences';
import { formUtil } from './formWidgets';

const write = (one: string, two: string, three: string, separator: string) =>
  preferences.setDateFormatJson({
    datePositionOne: one,
    dateSeparatorOne: separator,
    datePositionTwo: two,
    dateSeparatorTwo: separator,
    datePositionThree: three,
  });

beforeEach(() => {
  // The 31st is a hard case: setting only the month to November would roll over into December.
  // Year, month and day must therefore be set in one call. The time, 12:30, must survive in each
  // result.
  vi.useFakeTimers({ now: new Date(2021, 0, 31, 12, 30) });
  write('dd', 'MM', 'yyyy', '/');
});
afterEach(() => vi.useRealTimers());

// "5/3/2021" matches only on the second try, with the pattern without leading zeros.
it.each([
  ['05/11/2020', new Date(2020, 10, 5, 12, 30)],
  ['5/3/2021', new Date(2021, 2, 5, 12, 30)],
  ['28/02/2021', new Date(2021, 1, 28, 12, 30)],
  ['31/02/2021', 'Invalid Date'],
  ['00/01/2021', 'Invalid Date'],
  ['soon', 'Invalid Date'],
  ['', ''],
  [undefined, undefined],
  [7, 7],
])('reads %s', (value, expected) => {
  expect(formUtil.convertStringToDateObject(value)).toEqual(expected);
});

it('writes for the server whatever the pattern of the user', () => {
  write('MM', 'dd', 'yyyy', '-');
  expect(formUtil.convertDateValueToUserPreferedFmt('11-05-2020')).toBe('05/11/2020');
  // 13 is no month in this pattern, and the error text is passed on unformatted.
  expect(formUtil.convertDateValueToUserPreferedFmt('13-05-2020')).toBe('Invalid Date');
});

it('counts from 0', () => {
  expect([formUtil.id(), formUtil.id(), formUtil.id()]).toEqual([0, 1, 2]);
});
