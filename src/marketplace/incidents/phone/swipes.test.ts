/*
 * Checks which incident or page a swipe leads to, and how long the mark of a requested page lasts.
 */
import { expect, it } from 'vitest';
import { ns } from '#core/values/namespace';
import { markSwipe, takeSwipe } from './swipeMarks';
import { swipeTarget } from './swipeTarget';

const records = ['4', '5', '6'].map((INCIDENT_ID) => ({ INCIDENT_ID }));

// The list is on page 2 with incidents 4 to 6. Going forward from 6 leaves it for page 3, while 3
// isn't in it, so a forward swipe takes the first record.
it.each([
  ['5', 1, { incident: records[2] }],
  ['5', -1, { incident: records[0] }],
  ['6', 1, { page: 3 }],
  ['4', -1, { page: 1 }],
  ['3', 1, { incident: records[0] }],
  ['7', -1, { incident: records[2] }],
  [undefined, -1, undefined],
] as const)('from %s a swipe by %i leads to %j', (incidentId, steps, expected) => {
  expect(swipeTarget({ records, incidentId, page: 2 }, steps)).toEqual(expected);
});

it('a swipe goes on where the list has numbers and the details a text', () => {
  const numbered = [4, 5, 6].map((id) => ({ INCIDENT_ID: id as never }));
  const target = swipeTarget({ records: numbered, incidentId: '5', page: 2 }, 1);
  expect(target).toEqual({ incident: numbered[2] });
});

it('a mark counts once, and only for the page that the swipe has asked for', () => {
  ns('vq.zav');
  markSwipe(3, false);
  expect([takeSwipe(3), takeSwipe(3)]).toEqual(['first', undefined]);
  markSwipe(2, true);
  expect(takeSwipe(2)).toBe('last');
  // Asking for page 1 already clears the mark for page 4, so the second call finds nothing.
  markSwipe(4, false);
  expect([takeSwipe(1), takeSwipe(4)]).toEqual([undefined, undefined]);
});
