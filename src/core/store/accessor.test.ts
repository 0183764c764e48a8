/*
 * Checks how paths, plain names and functions find values, and how a grid's merge set is kept
 * apart from other readers.
 */
import { expect, test } from 'vitest';
import { vq } from '../root';
import { createAccessor } from './accessor';
import { StoreReader } from './storeReader';

/**
 * The name with a dot can only be reached in quotes, because an unquoted dot separates names.
 */
const answer = { a: { b: [{ 'c.d': 1 }] }, plain: 2, nothing: null };

test.each([
  ['plain', 2],
  ['a.b[0]["c.d"]', 1],
  ["['a'].b[0]['c.d']", 1],
  ['a.x.y[3].z', undefined],
  ['nothing.at.all', undefined],
  ['', undefined],
  [(given: unknown) => given === answer, true],
])('%s finds %s', (expression, value) => {
  expect(createAccessor(expression)(answer)).toBe(value);
  // A missing object must give undefined instead of an error, whatever the path.
  if (typeof expression === 'string') expect(createAccessor(expression)(undefined)).toBe(undefined);
});

test('a grid leaves its merge set with the reader, and other readers keep apart from it', () => {
  const mergeSet = { records: [], uniqueColumn: 'ID' };
  expect(vq.core.storeReader(mergeSet)).toBe(undefined);
  const reader = new StoreReader({ root: 'plain' }, {});
  expect(vq.core.reader).toBe(mergeSet);
  expect(vq.core.getRoot?.(answer)).toBe(undefined);
  expect(reader.getRoot(answer)).toBe(2);
});
