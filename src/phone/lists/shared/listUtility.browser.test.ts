/*
 * A slashed text is read day first, a Date needs no parsing, and an empty value comes back
 * unchanged.
 */
import { expect, it } from 'vitest';
import { ListUtility } from './listUtility';

it.each([
  ['06/05/2026', '2026-05-06'],
  [new Date(2026, 4, 6), '2026-05-06'],
  ['', ''],
])('formats %s, whether it is a text or a date', (value, formatted) => {
  const utility = new ListUtility({} as never);
  expect(utility.formatDate(value, undefined, 'YYYY-MM-DD')).toBe(formatted);
});
