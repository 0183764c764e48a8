/*
 * Checks where boxes and margins stand, which classes lines get and which nodes a search finds,
 * all without a drawing. Records go through a real OrgNodes, which numbers them from 1, each node
 * before those below it. The expected ids, such as the 2 in hori2, follow from that order.
 */
import { expect, test } from 'vitest';
import type { NodeRecord } from '../nodes/orgNode';
import { OrgNodes } from '../nodes/orgNodes';
import { defaultSettings } from './chartSettings';
import { findMatches } from './highlight';
import { lineClasses } from './lineClasses';
import { marginPlaces, placeNodes } from './placeNodes';

function load(...records: NodeRecord[]): OrgNodes {
  const nodes = new OrgNodes();
  nodes.func(records);
  return nodes;
}

const typed = (typeOfStr: string, ...children: NodeRecord[]) => ({ typeOfStr, children });

test('a node stands centred over those below it, and structures stand side by side', () => {
  const nodes = load({ children: [{}, { children: [{}, {}] }] }, {});
  // Leaves stand 180 apart: 21, 201, 381. Node 3 gets (201 + 381) / 2 = 291, the root (21 + 291) /
  // 2 = 156, and the second root 561 + 40 - 20 = 581.
  placeNodes(nodes, defaultSettings);
  expect(nodes.model.map(({ x, y }) => [x, y])).toEqual([
    ...[
      [156, 21],
      [21, 182],
      [291, 182],
    ],
    ...[
      [201, 343],
      [381, 343],
    ],
    [581, 21],
  ]);
});

test('the margins stand behind the last boxes', () => {
  const nodes = load({}, {});
  // The lowest box is not the furthest one, so each margin needs its own maximum: 300 + 40 = 340
  // and 500 + 100 + 10 + 10 = 620.
  Object.assign(nodes.model[0] as object, { x: 10, y: 300 });
  Object.assign(nodes.model[1] as object, { x: 500, y: 20 });
  const lengths = { nodeWidth: 100, nodeHeight: 40, chartTopMargin: 20, chartLeftMargin: 30 };
  const settings = { ...defaultSettings, ...lengths, nodeLeftMargin: 10, nodeRightMargin: 10 };
  expect(marginPlaces(nodes, settings)).toEqual({
    bottomMargin: { start: 1, top: 340, width: 10, height: 20 },
    rightMargin: { start: 620, top: 1, width: 30, height: 10 },
  });
});

test.each<[below: string[], across: string | undefined, down: string | undefined]>([
  [['EL', 'EL'], 'lineHori', 'line'],
  [['ABT', 'OTHER'], 'lineHoriAbt', 'lineAbt'],
  [['EL', 'ABT'], 'blackHoriLine', 'blackLine'],
  [['EL', 'INVEST'], 'blackHoriLine', 'blackLine'],
  [['OTHER'], undefined, undefined],
])('the lines over %j have the classes %s and %s', (types, across, down) => {
  // The empty record takes id 1, whose lines are skipped, so the types hang below node 2.
  const nodes = load({}, { children: types.map((type) => typed(type)) });
  const classes = lineClasses(nodes);
  expect([classes.get('hori2'), classes.get('fblock2')]).toEqual([across, down]);
});

test('a line into a suspended node is dotted, and the first node keeps plain lines below it', () => {
  const classes = lineClasses(load(typed('EL', { typeOfStr: 'ABT', suspended: true })));
  expect([...classes]).toEqual([['sblock2', 'dottedLineAbt']]);
});

test.each([
  ['o', [1, 2, 1]],
  ['^N', [1]],
  ['n', []],
  ['(', [2]],
])('a search for %s finds the nodes %j', (text, expected) => {
  // Case counts, so "n" misses "North". A lone bracket is no valid pattern and is searched as
  // plain text.
  const { model } = load({ text: { NAME: 'North', CITY: 'Goa' } }, { text: { NAME: 'South (1)' } });
  expect(findMatches(model, ['NAME', 'CITY'], text).map(({ id }) => id)).toEqual(expected);
});
