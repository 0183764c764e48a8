/*
 * Checks how rows of keys and dates are built and sorted, with texts and Date objects mixed.
 */
import { expect, test } from 'vitest';
import { preferDates, useUsualFormats } from '#test/forms/userFormats';
import { dateRows, newestFirst } from './dateRows';

useUsualFormats();

test('each key stays with its date, the newest of which comes first', () => {
  // The preference changes how days are shown, not how texts are read: "4/3/2024" is 4 March,
  // hence "03/04/2024". The impossible "31/2/2024" counts as 0 and sorts last.
  preferDates('MM/dd/yyyy');
  const day = new Date(2024, 2, 6, 15);
  expect(
    newestFirst(
      ['1/1/2024', '02/01/2024', 'OPEN', 'X'],
      ['4/3/2024', '05/03/2024', day, '31/2/2024'],
    ),
  ).toEqual([
    { key: 'OPEN', value: '03/06/2024' },
    { key: '02/01/2024', value: '03/05/2024' },
    { key: '01/01/2024', value: '03/04/2024' },
    { key: 'X', value: 'NaD' },
  ]);
});

test('the first list keeps its order, and has dates alone', () => {
  expect(dateRows(['A', 'B'], [new Date(2024, 0, 1), '02/01/2024'])).toEqual([
    { key: 'A', value: '01/01/2024' },
    { key: 'B', value: 'NaD' },
  ]);
});
