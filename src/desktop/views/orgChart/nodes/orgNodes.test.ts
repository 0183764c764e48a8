/*
 * Checks how records become one flat list of nodes, and how adding, cutting off, moving and
 * deleting keep parents, levels, child counts and order right. Every test starts from the same
 * five nodes, loaded afresh, and most compare the whole list as short texts, so a change in the
 * wrong place shows up too.
 */
import { beforeEach, expect, test } from 'vitest';
import { type NodeRecord, valueIn } from './orgNode';
import { OrgNodes } from './orgNodes';

const record = (name: string, ...children: NodeRecord[]): NodeRecord => ({
  text: { NAME: name },
  children,
});

const records = () => [record('A', record('B'), record('C', record('D'))), record('E')];

let nodes: OrgNodes;
beforeEach(() => {
  nodes = new OrgNodes();
  // The first id and the formatter must be set before loading, since func writes ids and texts as
  // it reads the records.
  nodes.nid = 100;
  nodes.nodeTextFormatorHandler = (data) => valueIn(data, 'NAME');
  nodes.func(records());
});

/** Describes each node by its name, its parent, its level and the number of nodes below it. */
const shown = () =>
  nodes.model.map(({ text, pid, level, child }) => `${text} ${pid} ${level} ${child}`);

const [a, b, c, d, e] = [100, 101, 102, 103, 104];
const loaded = ['A 0 0 2', 'B 100 1 0', 'C 100 1 1', 'D 102 2 0', 'E 0 0 0'];

test('each node stands before those below it, and the records know their ids', () => {
  const given = records();
  // A second load appends and goes on counting: A to E get 105 to 109, and the first five nodes
  // stay as they were.
  nodes.func(given);
  expect(shown().slice(0, 5)).toEqual(loaded);
  expect(given.map(({ id }) => id)).toEqual([105, 109]);
});

test.each<[NodeRecord, object]>([
  [
    {},
    {
      ...{ node: '', visibility: 2, typeOfStr: 'EL', uniqueness: 'true', nodetype: '', dbid: -1 },
      ...{ suspended: '', instDetail: ' ', flow: 3 },
    },
  ],
  [
    { visibility: 'undefined', uniqueness: 'undefined' },
    { visibility: 2, uniqueness: 'true' },
  ],
  [
    { visibility: 0, uniqueness: '', toolTip: '' },
    { visibility: 0, uniqueness: 'true' },
  ],
  [
    { visibility: 1, dbid: 0, typeOfStr: '' },
    { visibility: 1, dbid: -1, typeOfStr: 'EL' },
  ],
  [
    { data: { NAME: 'F' }, suspended: true },
    { node: { NAME: 'F' }, suspended: 'true' },
  ],
])('the record %j is read as %j', (given, expected) => {
  // The record has no children, so its node is the last in the list.
  nodes.func([given]);
  expect(nodes.model.at(-1)).toMatchObject(expected);
  expect(nodes.model.at(-1)).not.toHaveProperty('toolTip');
});

test('a new node follows its last sibling, and one without values shows its id', () => {
  // F goes right after its sibling C and so before D, which is below C: siblings stay together,
  // but a structure need not.
  nodes.addNewNode(record('F'), a);
  nodes.addNewNode({}, 0);
  expect(shown()).toEqual([
    ...['A 0 0 3', 'B 100 1 0', 'C 100 1 1', 'F 100 1 0', 'D 102 2 0', 'E 0 0 0', '106 0 0 0'],
  ]);
});

test('a structure is cut off, put below another node, and deleted', () => {
  expect(nodes.detachNodes(c)).toBe(true);
  expect(shown()).toEqual(['A 0 0 1', 'B 100 1 0', 'E 0 0 0', 'C 0 0 1', 'D 102 1 0']);
  // No reason returned means that C was moved. Its level rises from 0 to 1, and that of D from 1
  // to 2.
  expect(nodes.selectTargetNode(c, e)).toBeUndefined();
  expect(shown()).toEqual(['A 0 0 1', 'B 100 1 0', 'E 0 0 1', 'C 104 1 1', 'D 102 2 0']);
  nodes.deleting(c);
  nodes.deleting(b);
  expect(shown()).toEqual(['A 0 0 0', 'E 0 0 0']);
});

test('what is not possible changes nothing', () => {
  expect(nodes.selectTargetNode(a, a)).toBe('recursive attaching not possible100 and 100');
  expect(nodes.selectTargetNode(a, d)).toBe('can not be attached to the same structure');
  // An unknown target gives undefined, just as success does, so only the comparison at the end
  // proves that nothing moved.
  expect(nodes.selectTargetNode(a, 999)).toBeUndefined();
  nodes.addNewNode(record('F'), 999);
  expect([nodes.detachNodes(a), nodes.detachNodes(999), nodes.deleting(999)]).toEqual([
    ...[false, false, false],
  ]);
  expect(shown()).toEqual(loaded);
});
