/*
 * Pins down which differences between initial and current form data isModelUpdated reports as a
 * change. The first table holds pairs that must count as equal, the second pairs that must count
 * as different.
 */
import { expect, it } from 'vitest';
import { isModelUpdated } from './changes';

it.each([
  ['the same values', { A: '1', R: [{ Q: '1' }] }, { A: '1', R: [{ Q: '1' }] }],
  ['the state', {}, { state: 'INIT' }],
  ['a field that has gone', { A: '1', B: '2' }, { A: '1' }],
  ['an empty list in a sub-form', { R: { Q: ['1'] } }, { R: { Q: ['1'], P: [] } }],
  [
    'what fields keep for themselves',
    { R: [{}] },
    { OLD_VALUE: 1, R: [{ selectionStartPosition: 2 }] },
  ],
])('%s is no change', (_, initial, current) => {
  expect(isModelUpdated(initial, current)).toBe(false);
});

// Comparison is strict, so '10' against 10 is a change. An added row counts even when it is empty,
// because the lengths of the lists differ.
it.each([
  ['a new field', {}, { A: '' }],
  ['a number for a text', { A: '10' }, { A: 10 }],
  ['a value in a list of records', { R: [{ Q: '1' }] }, { R: [{ Q: '2' }] }],
  ['a value in the list of a field', { R: { Q: ['1', '2'] } }, { R: { Q: ['1', '3'] } }],
  ['a new row', { R: [{ Q: '1' }] }, { R: [{ Q: '1' }, {}] }],
  ['the last row removed', { R: { Q: ['1'] } }, { R: { Q: [] } }],
  ['a new field of a row', { R: [{}] }, { R: [{ Q: '' }] }],
  ['a value deep inside', { R: [{ F: { A: [1] } }] }, { R: [{ F: { A: [2] } }] }],
])('%s is a change', (_, initial, current) => {
  expect(isModelUpdated(initial, current)).toBe(true);
});
