/*
 * Checks how waits are counted, labelled and ended, by registering a recording class for each of
 * the three sequences and reading what the manager constructs. The registration runs once, while
 * the record and the manager are renewed before each test. A test has to end all waits it begins,
 * because the shared check afterwards expects an empty queue.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { VLCR } from '../registries/componentRegistry';
import { vq } from '../root';
import { LoadMaskManager } from './loadMaskManager';

const built: [string, unknown][] = [];

for (const sequence of ['INIT', 'RELEASE', 'COMPLETE'] as const) {
  VLCR.registerCmp(
    { COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE: sequence },
    class {
      constructor(config: unknown) {
        built.push([sequence, config]);
      }
    },
  );
}

let manager: LoadMaskManager;

beforeEach(() => {
  built.length = 0;
  manager = new LoadMaskManager();
});

afterEach(() => {
  expect(manager.loadMaskRequestQueue).toEqual([]);
});

test('the mask is labelled for the newest request still open and goes with the last one', () => {
  const [first, second] = [{}, {}];
  manager.initiateLoadMask(first, 'A');
  manager.initiateLoadMask(second, 'B');
  // The second wait is now the newest, so the mask is drawn again with the text "B", although the
  // config is the request that has just ended.
  manager.hideLoadMask(first);
  manager.hideLoadMask(second);
  expect(built).toEqual([
    ['INIT', { config: first, text: 'A' }],
    ['INIT', { config: second, text: 'B' }],
    ['INIT', { config: first, text: 'B' }],
    ['COMPLETE', second],
  ]);
});

test('ending a request twice, or one that never began, ends no other', () => {
  const mask = { show: vi.fn(), hide: vi.fn() };
  vq.LoadMask = mask;
  onTestFinished(() => void delete vq.LoadMask);
  const [first, second] = [{}, {}];
  manager.initiateLoadMask(first, '');
  manager.initiateLoadMask(second, '');
  manager.hideLoadMask(first);
  // The list of ids for this object is already empty, so its own requestID is looked up, and the
  // queue no longer has it.
  manager.hideLoadMask(first);
  manager.hideLoadMask({});
  expect([mask.show, mask.hide].map(({ mock }) => mock.calls.length)).toEqual([2, 1]);
  // The mask's show returns undefined here, and toEqual ignores the undefined "shown" member.
  expect(manager.loadMaskRequestQueue).toEqual([
    {
      requestID: (second as { requestID?: number }).requestID,
      request: second,
      loadingText: '',
    },
  ]);
  manager.hideLoadMask(second);
});

test('a copy of the scope object ends the wait of the original', () => {
  const scope = {};
  manager.initiateLoadMask(scope, 'Loading');
  // The copy is a new key, but it carries the requestID that was written onto the original.
  manager.hideLoadMask({ ...scope });
});

test.each([
  ['one element', { 0: { id: 'list' }, length: 1 }],
  ['no element', { length: 0 }],
])('two waits on a set with %s end one by one, each under a new set', (_, elements) => {
  // Each call returns a new set around the same first element. Empty sets share one placeholder as
  // their owner.
  const set = () => ({ ...elements });
  manager.initiateLoadMask(set(), 'A', set());
  manager.initiateLoadMask(set(), 'B', set());
  expect(built[0]).toEqual([
    'INIT',
    { config: expect.anything(), text: 'A', elementConfig: set() },
  ]);
  built.length = 0;
  // The owner's latest id is taken first, so this ends "B" and leaves "A" open.
  manager.hideLoadMask(set(), set());
  expect(built.map(([sequence]) => sequence)).toEqual(['RELEASE', 'INIT']);
  manager.hideLoadMask(set(), set());
  expect(built.slice(2)).toEqual([
    ['RELEASE', { elementConfig: set() }],
    ['COMPLETE', set()],
  ]);
});
