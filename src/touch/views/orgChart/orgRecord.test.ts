/*
 * Checks that a record takes its parent's id from the named column, and -1 for 0, an empty text or
 * no column.
 */
import { expect, test } from 'vitest';
import { OrgRecord } from './orgRecord';

test.each([
  ['BOSS', '1', '1'],
  ['BOSS', 0, -1],
  ['BOSS', '', -1],
  [undefined, '1', -1],
])('in the column %s the parent %j has the id %j', (parentColumn, BOSS, parentID) => {
  const node = { id: '2', data: { BOSS } };
  const entry = { ...node, children: [] };
  expect(new OrgRecord(node, { parentColumn })).toEqual({ ...entry, parentID, dsObj: entry });
});
