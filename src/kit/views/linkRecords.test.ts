import { afterEach, expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { childrenOf, type HierarchyNode } from './hierarchy';
import { linkRecords } from './linkRecords';

afterEach(() => void vi.restoreAllMocks());

const record = (id: string, UP?: unknown, children?: HierarchyNode[]) => ({
  id,
  data: { UP },
  children,
});

const write = (node: HierarchyNode): string =>
  node.id + (childrenOf(node).length > 0 ? `(${childrenOf(node).map(write).join('')})` : '');

it.each([
  ['a child before its parent', [record('b', 'a'), record('a'), record('c', 'a')], 'a(bc)', 0],
  ['nested records', [record('a', '', [record('b', '', [record('c')])])], 'a(b(c))', 0],
  [
    'values that name no parent',
    ['', 0, -1, null, false].map((up, id) => record(`${id}`, up)),
    '01234',
    0,
  ],
  ['an unknown parent', [record('a'), record('b', 'x')], 'ab', 1],
  [
    'a ring beside a root',
    [record('a'), record('b', 'd'), record('c', 'b'), record('d', 'c')],
    'ab(c(d))',
    1,
  ],
  [
    'a node without values',
    [{ ...record('a', '', [record('b')]), data: null as never }],
    'a(b)',
    0,
  ],
  ['a record below a ring', [record('a', 'b'), record('b', 'c'), record('c', 'b')], 'b(ac)', 1],
  ['a record that is its own parent', [record('a', 'a')], 'a', 1],
])('%s', (_, records, expected, complaints) => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  const { roots, nodes } = linkRecords(records, 'UP');
  expect(roots.map(write).join('')).toBe(expected);
  expect(nodes.size).toBe(new Set(expected.replace(/\W/g, '')).size);
  expect(error).toHaveBeenCalledTimes(complaints);
});
