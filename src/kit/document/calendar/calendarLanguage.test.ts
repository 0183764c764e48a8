/*
 * Checks calendar names in three languages; the positions read also show that weeks start with
 * Sunday and months with January.
 */
import { expect, it } from 'vitest';
import { preferences } from '#metadata/preferences/preferences';
import { calendarLanguage } from './calendarLanguage';

it.each([
  ['en_US', 'Su', 'Sunday', 'March'],
  ['de_DE', 'So', 'Sonntag', 'März'],
  ['hi_IN', 'रवि', 'रविवार', 'मार्च'],
])('in %s, a calendar begins with %s and names its days and months', (language, ...names) => {
  preferences.setPrimaryLang(language);
  const { daysMin, days, months } = calendarLanguage();
  expect([daysMin[0], days[0], months[2]]).toEqual(names);
});
