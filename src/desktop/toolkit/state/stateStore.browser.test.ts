/*
 * Checks the store against the browser's real session storage, including how it deals with
 * failures. Storage is cleared before and after each test, because the key lists are compared as a
 * whole.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { stateStore } from './stateStore';

// Tests of other files may have left entries.
beforeEach(() => sessionStorage.clear());

afterEach(() => {
  sessionStorage.clear();
  vi.restoreAllMocks();
});

test('entries are kept under their keys, beside those of other code', () => {
  sessionStorage.setItem('other', '1');
  const columns = { columns: [{ id: 'ORDER', width: 120 }] };
  stateStore.set('ORDERS_GV', columns);
  stateStore.set('OPEN_WIN', '');
  expect(sessionStorage.getItem('ys-ORDERS_GV')).toBe(JSON.stringify(columns));
  expect(stateStore.get('ORDERS_GV')).toEqual(columns);
  expect([stateStore.get('OPEN_WIN', 'none'), stateStore.get('BIDS', 'none')]).toEqual([
    '',
    'none',
  ]);
  // Sorted because the browser doesn't promise an order of storage keys. "other" lacks the prefix
  // and is left out.
  expect(stateStore.keys().sort()).toEqual(['OPEN_WIN', 'ORDERS_GV']);
  stateStore.clear('OPEN_WIN');
  expect(stateStore.keys()).toEqual(['ORDERS_GV']);
});

test('an entry that cannot be read, or that is too large, is logged and counts as absent', () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  sessionStorage.setItem('ys-BROKEN', '{');
  expect(stateStore.get('BROKEN', 'none')).toBe('none');
  stateStore.set('ORDERS_GV', 'old');
  // Exceeds the browser's quota, so writing throws. The store then removes the old entry too, and
  // a later read finds nothing instead of an outdated value.
  stateStore.set('ORDERS_GV', 'x'.repeat(6_000_000));
  expect(stateStore.get('ORDERS_GV')).toBeUndefined();
  expect(error).toHaveBeenCalledTimes(2);
});
