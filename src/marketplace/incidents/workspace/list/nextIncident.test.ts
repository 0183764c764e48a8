/*
 * Checks which record's details nextIncident picks once a page has loaded: by choice or action in
 * a wide window, by swipe on a phone. Cases compare ids, and the last test compares the record
 * itself.
 */
import { expect, it } from 'vitest';
import { type LoadedPage, nextIncident } from './nextIncident';

/**
 * Makes one record per character, so '123' gives the ids '1', '2' and '3'.
 */
const page = (ids: string): LoadedPage['records'] =>
  ids.split('').map((INCIDENT_ID) => ({ INCIDENT_ID }));

it.each<[string, LoadedPage, string | undefined]>([
  ['a wide window shows the first', { records: page('123'), isPhone: false }, '1'],
  ['the one acted on', { records: page('123'), isPhone: false, actedOnId: '2' }, '2'],
  [
    'the one chosen since',
    { records: page('123'), isPhone: false, chosenId: '3', actedOnId: '2' },
    '3',
  ],
  ['the first when that has gone', { records: page('123'), isPhone: false, actedOnId: '9' }, '1'],
  ['a phone shows the list', { records: page('123'), isPhone: true, actedOnId: '2' }, undefined],
  ['a swipe goes on', { records: page('123'), isPhone: true, swipedTo: 'first' }, '1'],
  ['a swipe goes back', { records: page('123'), isPhone: true, swipedTo: 'last' }, '3'],
  [
    'a number in the list, a text in the details',
    { records: [1, 2].map((id) => ({ INCIDENT_ID: id as never })), isPhone: false, actedOnId: '2' },
    '2',
  ],
])('%s', (_, loaded, expected) => {
  // A numeric id 2 becomes '2' here, while no record stays undefined.
  expect(nextIncident(loaded)?.INCIDENT_ID?.toString()).toBe(expected);
});

// The placeholder record is returned before isPhone is looked at.
it('an empty list says so in the details, on every device', () => {
  const records = [{ noData: true }];
  for (const isPhone of [true, false]) expect(nextIncident({ records, isPhone })).toBe(records[0]);
});
