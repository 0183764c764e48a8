/*
 * Each case calls chooseRow on the same three rows twice, first for a plain launch and then for a
 * service, and compares the ids found.
 */
import { expect, it } from 'vitest';
import { Row } from '../toolkit/data/row';
import { chooseRow } from './chooseRow';

const rows = ['7', '8', '9'].map((NO) => new Row({ NO }, undefined, NO));
const is = (wanted: string) => (row: Row) => row.get('NO') === wanted;
/**
 * With the number 8, the row '8' is still found, since both sides are compared as strings.
 */
const at = (COLUMN_VALUE: unknown) => ({ COLUMN_ID: 'NO', COLUMN_VALUE });

it.each([
  ['a test', is('8'), at('9'), '8', '8'],
  ['a test that no row passes', is('1'), at('9'), '7', undefined],
  ['an index', 2, at('8'), '9', '9'],
  ['an index beyond the rows', 3, at('8'), undefined, undefined],
  ['a registered value', undefined, at(8), '8', '8'],
  ['a registered value that no row has', null, at('1'), '7', undefined],
  // Some widgets have another handler under their id.
  ['nothing', undefined, () => {}, '7', '7'],
  ['nothing', undefined, {}, '7', '7'],
])('%s chooses a row, and a service gets no other one', (_, wanted, entry, alone, served) => {
  expect(chooseRow(rows, wanted, entry, false)?.id).toBe(alone);
  expect(chooseRow(rows, wanted, entry, true)?.id).toBe(served);
});
