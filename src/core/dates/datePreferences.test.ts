/*
 * Checks how the pieces of a date preference, three positions with two separators between them,
 * become one pattern in single-letter codes and another in library tokens. Tests put their
 * preference into the shared `vq.preferences` before they ask for a pattern, and the cleanup
 * deletes it so that none leaks into the next test.
 */
import { afterEach, expect, test } from 'vitest';
import { defaultPreferences } from '../needs';
import { vq } from '../root';
import { datePreferences } from './datePreferences';

const format = (one: string, first: string, two: string, second: string, three: string) => ({
  datePositionOne: one,
  dateSeparatorOne: first,
  datePositionTwo: two,
  dateSeparatorTwo: second,
  datePositionThree: three,
});

const prefer = (json: object) => {
  vq.preferences = { ...defaultPreferences, getDateFormatJson: () => json };
};

afterEach(() => {
  delete vq.preferences;
});

// With 'QQ', an unknown position adds nothing while both separators stay, hence 'd//y'. 'YYY'
// counts as a two-digit year, and an empty object gives the initial format.
test.each([
  [format('dd', '/', 'MM', '/', 'yyyy'), 'd/m/Y', 'DD/MM/YYYY'],
  [format('dd', 'S', 'MMM', 'S', 'yyyy'), 'd M Y', 'DD MMM YYYY'],
  [format('yyyy', 'N', 'MM', 'N', 'dd'), 'Ymd', 'YYYYMMDD'],
  [format('M', '-', 'D', '-', 'yy'), 'n-j-y', 'M-D-YY'],
  [format('dd', '/', 'MMMM', 'N', ''), 'd/F', 'DD/MMMM'],
  [format('dd', '/', 'QQ', '/', 'YYY'), 'd//y', 'DD//YY'],
  [{}, 'd/m/Y', 'DD/MM/YYYY'],
])('the preference %j', (json, codes, tokens) => {
  prefer(json);
  expect(datePreferences.getDateFormat()).toBe(codes);
  expect(datePreferences.getParsedDateFormat()).toBe(tokens);
});

test('a format given by the caller goes before the preference', () => {
  prefer(format('dd', '/', 'MM', '/', 'yyyy'));
  expect(datePreferences.getParsedDateFormat(format('MM', '-', 'dd', '-', 'yy'))).toBe('MM-DD-YY');
});
