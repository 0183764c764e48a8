/*
 * Checks the tree's store without a grid or a server. Requests land in the shared list sent, and
 * answer completes the newest one by hand, so a test decides what happens while a load is pending.
 * Each test has to use up its requests, or the next one would find them in the list.
 */
import { expect, test, vi } from 'vitest';
import type { RequestOptions } from '../../toolkit/requests/request';
import type { LocalAnswer } from '../list/store/localAnswer';
import { TreeStore } from './treeStore';

/** The requests that wait for an answer, the newest last. */
const { sent } = vi.hoisted(() => ({ sent: [] as RequestOptions[] }));

// The mock is moved above the imports, so the list it fills has to come from vi.hoisted.
vi.mock('../../toolkit/requests/request', () => ({
  request: (options: RequestOptions) => sent.push(options),
}));

function answer(value: object): void {
  const responseText = JSON.stringify({ response: { value } });
  sent.pop()?.success?.({ status: 200, responseText }, {} as never);
}

const namesIn = (store: TreeStore) => store.rows.map(({ id }) => id).join(' ');

function open(): TreeStore {
  const store = new TreeStore();
  store.load();
  answer({ ALL_RECORDS: [{ id: 'A' }, { id: 'B' }] });
  return store;
}

/**
 * Returns the store's own state object, not a copy, so a test can still see what a later answer
 * changes in it.
 */
function toggle(store: TreeStore, id: string) {
  const row = store.getById(id);
  if (row) store.toggle(row);
  return row && store.stateOf(row);
}

test('a record without any below it turns out to be a leaf', () => {
  const store = open();
  const state = toggle(store, 'A');
  // The answer has no list at all, which BranchReader reads as zero records rather than as a
  // failure.
  answer({});
  expect([namesIn(store), state?.isLeaf]).toEqual(['A B', true]);
});

test('branches that open one right after the other all fill, and one closed meanwhile stays closed', () => {
  const store = open();
  // A sends its request, B waits in the queue, and A closes again before its answer arrives.
  for (const id of ['A', 'B', 'A']) toggle(store, id);
  // A1 is stored below A but stays hidden. Only now is the request for B sent.
  answer({ ALL_RECORDS: [{ id: 'A1' }] });
  answer({ ALL_RECORDS: [{ id: 'B1' }] });
  expect(namesIn(store)).toBe('A B B1');
  toggle(store, 'A');
  expect([namesIn(store), sent]).toEqual(['A A1 B B1', []]);
});

test('business code refuses a branch, or answers for it once', () => {
  const store = open();
  // The first load is refused without an answer, so the row closes again. The second gets its
  // record from the listener.
  const responses: LocalAnswer['response'][] = [
    undefined,
    { cancelLoad: true, value: { ALL_RECORDS: [{ NAME: 'Own' }] } },
  ];
  store.on('beforeload', (_store, _options, callback: (answer: LocalAnswer) => void) => {
    const response = responses.shift();
    if (response) callback({ response });
    return false;
  });
  expect(toggle(store, 'A')).toMatchObject({ isOpen: false });
  // Opens, closes and opens A: the own record makes three rows, then two, then three without
  // another load.
  for (const count of [3, 2, 3]) {
    expect(toggle(store, 'A')).toMatchObject({ isOpen: count === 3 });
    expect(store.rows).toHaveLength(count);
  }
  expect([responses, sent]).toEqual([[], []]);
});

test('records of business code stand at the top', () => {
  const store = open();
  store.loadData([{ id: 'X' }], true);
  expect(namesIn(store)).toBe('A B X');
  // X has no parent, so it is compared directly with A and B.
  store.sort('id', 'DESC');
  expect(namesIn(store)).toBe('X B A');
});
