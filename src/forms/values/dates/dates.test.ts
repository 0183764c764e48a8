/*
 * Follows a date from the keys a user types to the stored DD/MM/YYYY text, and then to the
 * calendar that judges it. The reading and typing functions ask for the user's pattern on each
 * call, so the tests set it with `preferDates` first. The marks and the verdicts share one
 * calendar for April 2021, built anew for each row.
 */
import { expect, test, vi } from 'vitest';
import { preferences } from '#metadata/preferences/preferences';
import { preferDates, useUsualFormats } from '#test/forms/userFormats';
import { calendarOf, judgeDate } from './calendar';
import { allowsDateTyping, readTypedDate } from './typedDate';

useUsualFormats();

// Day and month may drop a leading zero where separators divide the parts. Without separators they
// can't, so "2021111" names no day.
test.each([
  ['dd-MM-yyyy', '05-03-2021', '05/03/2021'],
  ['dd-MM-yyyy', '5-3-2021', '05/03/2021'],
  ['dd-MM-yyyy', ' 05-3-2021 ', '05/03/2021'],
  ['dd-MM-yyyy', '31-02-2021', undefined],
  ['dd-MM-yyyy', '5-3-21', undefined],
  ['dd-MM-yyyy', '05/03/2021', undefined],
  ['dd-MM-yyyy', ' ', ''],
  ['MM-dd-yyyy', '3-05-2026', '05/03/2026'],
  ['d/M/yyyy', '05/03/2021', '05/03/2021'],
  ['dd MMM yyyy', '5 MAR 2021', '05/03/2021'],
  ['yyyyNMMNdd', '20210111', '11/01/2021'],
  ['yyyyNMMNdd', '2021111', undefined],
])('in the pattern %s the text %j reads as %j', (pattern, typed, stored) => {
  preferDates(pattern);
  expect(readTypedDate(typed)).toBe(stored);
});

test('leaving an unchanged date with a short year keeps its century', () => {
  preferDates('dd-MM-yy');
  // This text equals the stored date as shown, so the stored text returns before any century is
  // worked out. On the next line the text differs and is read afresh.
  expect(readTypedDate('05-03-50', '05/03/1950')).toBe('05/03/1950');
  expect(readTypedDate('05-03-21', '05/03/1950')).toBe('05/03/2021');
});

// A letter is judged only by whether the pattern names the month, so "d" fails before the
// separators are compared.
test.each([
  ['dd-MM-yyyy', '5-', true],
  ['dd-MM-yyyy', '/', false],
  ['dd-MM-yyyy', 'd', false],
  ['dd MMM yyyy', '5 Mar', true],
])('in the pattern %s the keys %j pass: %s', (pattern, typed, passes) => {
  preferDates(pattern);
  expect(allowsDateTyping(typed)).toBe(passes);
});

function april() {
  preferDates('MM-dd-yyyy');
  vi.spyOn(preferences, 'getWeekEndList').mockReturnValueOnce('0,6');
  // The disabled date and the holidays follow the user's month-first pattern, while `minValue` is
  // day-first: 1 April, not 4 January. "soon" names no day and must do no harm.
  const dates = [{ date: '04-14-2021', text: 'New year' }, { date: 'soon' }];
  return calendarOf({
    minValue: '01/04/2021',
    maxValue: new Date(2021, 3, 30, 9),
    disabledDates: ['04-07-2021'],
    disabledDatesText: 'Stocktaking',
    daysOfWeekDisabled: ['0'],
    addData: [{ categories: [{ cssClass: 'festival', dates }] }],
  });
}

// Days 0 and 31 roll over to 31 March and 1 May, just outside the bounds. 4 April 2021 is a
// Sunday, hence both marks.
test.each([
  [0, { isDisabled: true }],
  [1, {}],
  [3, { isWeekend: true }],
  [4, { isWeekend: true, isDisabled: true }],
  [7, { isDisabled: true, tooltip: 'Stocktaking' }],
  [14, { classes: ['festival'], tooltip: 'New year' }],
  [30, {}],
  [31, { isDisabled: true, isWeekend: true }],
])('day %i of April is marked %j', (day, marks) => {
  const plain = { isDisabled: false, isWeekend: false, classes: [] };
  // At 18:00 day 30 is past the 9:00 of `maxValue` and still allowed, since bounds count whole
  // days.
  expect(april().marksOf(new Date(2021, 3, day, 18))).toEqual({ ...plain, ...marks });
});

test.each([
  ['14/04/2021', ''],
  ['31/03/2021', 'ERR_INVALID_DATE'],
  ['07/04/2021', 'ERR_INVALID_DATE'],
  ['31/04/2021', 'ERR_INVALID_DATE'],
  ['', 'Day is required'],
])('the stored date %j is judged %j', (stored, message) => {
  const verdict = judgeDate(stored, april(), { elemLabel: 'Day', allowBlank: false });
  expect(verdict).toEqual({ isValid: message === '', message });
});
