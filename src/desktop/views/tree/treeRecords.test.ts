/*
 * Checks how records get their labels and node settings, without a browser or a loader. Both
 * functions change the records in place and go down through the children.
 */
import { expect, it } from 'vitest';
import { labelRecord, prepareRecord, type TreeRecord } from './treeRecords';

/**
 * The label has to come first, because prepareRecord copies textData into text.
 */
const prepare = (record: TreeRecord, columns = ['A', 'B'], defaults?: object) =>
  prepareRecord(labelRecord(record, columns), defaults);

it.each([
  [{ A: 'North', B: '' }, 'North'],
  [{ B: 'East', A: 'North', C: 'x' }, 'North_East'],
  [{ A: 0, B: null }, '0'],
])('the label of %j is %j', (data, text) => {
  expect(prepare({ data })).toMatchObject({ text, textData: text });
});

// Only a missing list or the text "null" makes a leaf. An empty list still counts as a branch, so
// it is expanded and has no leaf setting.
it.each([
  [undefined, true],
  [null, true],
  ['null' as const, true],
  [[], undefined],
  [[{ data: {} }], undefined],
])('a record with the children %j is a leaf: %j', (children, leaf) => {
  const record = prepare({ data: {}, children });
  expect([record.leaf, record.expanded]).toEqual([leaf, leaf ? undefined : true]);
});

it('records above others get the defaults, on all levels', () => {
  const leaf: TreeRecord = { data: { A: 'Store' } };
  const branch: TreeRecord = { data: { A: 'Deliveries' }, children: [leaf] };
  const root = prepare({ data: { A: 'Owner' }, children: [branch] }, ['A'], { expanded: false });
  // The default false replaces the true that a branch gets first. The leaf takes no defaults, so
  // its expanded stays undefined.
  expect([root, branch, leaf].map(({ text, expanded }) => [text, expanded])).toEqual([
    ['Owner', false],
    ['Deliveries', false],
    ['Store', undefined],
  ]);
});
