/*
 * Checks that changing single records of an open list leads to the same shown list and the same
 * notifications with a data controller as without one. Each test opens a view through openList,
 * whose fake server has already answered, calls one of the store's change methods and then
 * compares the ids on the screen. The parametrised tests run over both routes; those after them
 * use the controller alone and vary the unique column or look at the local records.
 */
import { describe, expect, test, vi } from 'vitest';
import { VWEH } from '../registries/widgetEventHandlers';
import { VWEC } from '../registries/widgetEvents';
import { answerNewest, idsOf, listAnswer, openStore, recordsOf } from './fixtures';
import type { StoreRecord } from './storeRecord';

// Vitest lifts this call above the imports, so the store already gets the fake. It sends nothing,
// but it records the requests that answerNewest later answers.
vi.mock('../server/ajax', () => ({ ajax: vi.fn() }));

/**
 * Extra fields are spread last, so a case can replace the loose check of REC_CURR with an exact
 * number.
 */
const marked = (ID: unknown, more?: object) => ({
  ID,
  REC_CURR: expect.any(Number),
  REC_ID: expect.any(String),
  ...more,
});

/** Opens a view with the records 30, 10 and 20, and two without a value. */
function openList(withController: boolean, uniqueColumn = 'ID', answerColumn = 'ID') {
  // Both the local and the remote answer pass through here, so they name the same unique column.
  const answerOf = (...given: Parameters<typeof listAnswer>) => {
    const answer = listAnswer(...given);
    answer.response.value.ADDITIONAL_DATA.UNIQUE_COLUMN = answerColumn;
    return answer;
  };
  // The handler has to be registered before the store opens, because autoLoad starts the load at
  // once. It answers locally with record 99 through the callback in its fourth argument.
  VWEH.registerHandler('W', VWEC.BEFORE_DATA_LOAD, (...given) =>
    given[3](answerOf(recordsOf(99), 1, { uniqueColumn })),
  );
  const view = openStore({ containerId: 'W', dataController: withController, autoLoad: true });
  answerNewest(answerOf(recordsOf(30, 10, '', 20, undefined), 5));
  // This is a function because a change replaces the store's list with a new array; an array kept
  // from before would be out of date.
  const shown = () => (withController ? view.store.consolidatedRecords : view.store.records);
  return { ...view, shown };
}

describe.each([
  { route: 'with a controller', withController: true },
  { route: 'without one', withController: false },
])('$route', ({ withController }) => {
  // Keys are compared as text, so '10' finds the record 10. A record whose ID is empty or absent
  // matches nothing: adding one appends it after the keyed records, while updating or removing it
  // reports no change. Replacing skips the keys, so 7 and 5 keep the given order and are numbered
  // 0 and 1. An empty replacement still notifies once, with no changes.
  test.each<{
    operation: 'addData' | 'updateData' | 'removeData' | 'replaceData';
    given: StoreRecord[];
    ids: unknown[];
    changes: object[];
  }>([
    {
      operation: 'addData',
      given: [{ ID: 10, A: 1 }, { ID: 15 }, { ID: '' }],
      ids: [10, 15, 20, 30, '', undefined, ''],
      changes: [
        { operation: 'ADD', oldRecord: {}, newRecord: marked(15) },
        { operation: 'ADD', oldRecord: {}, newRecord: marked('') },
      ],
    },
    {
      operation: 'updateData',
      given: [{ ID: 5 }, { ID: '10', A: 1 }, { ID: '' }],
      ids: ['10', 20, 30, '', undefined],
      changes: [
        {
          operation: 'UPDATE',
          oldRecord: marked(10),
          newRecord: marked('10', { A: 1 }),
          updatedRecord: { ID: '10', A: 1 },
        },
      ],
    },
    {
      operation: 'removeData',
      given: [{ ID: 5 }, { ID: 10 }, {}],
      ids: [20, 30, '', undefined],
      changes: [{ operation: 'DELETE', oldRecord: marked(10), newRecord: {} }],
    },
    {
      operation: 'replaceData',
      given: [{ ID: 7 }, { ID: 5 }],
      ids: [7, 5],
      changes: [
        { operation: 'REPLACE', oldRecord: {}, newRecord: marked(7, { REC_CURR: 0 }) },
        { operation: 'REPLACE', oldRecord: {}, newRecord: marked(5, { REC_CURR: 1 }) },
      ],
    },
    { operation: 'replaceData', given: [], ids: [], changes: [] },
  ])('$operation tells what it did to $given', ({ operation, given, ids, changes }) => {
    const { store, postupdate, renderer, shown } = openList(withController);
    const options = {};
    store[operation](given, options);
    expect(idsOf(shown())).toEqual(ids);
    expect(postupdate).toHaveBeenCalledExactlyOnceWith(changes, store.additionalData, options);
    // The check above compares by content only; this one requires the very object of the caller.
    expect(postupdate.mock.calls[0]?.[2]).toBe(options);
    expect(renderer.records).toBe(shown());
    expect(renderer.eventHandler.updateData).toHaveBeenCalledExactlyOnceWith(shown());
  });

  test('mergeData updates records and adds new ones', () => {
    const { store, postupdate, shown } = openList(withController);
    // The list is still in the order of the answer here, so index 1 holds record 10. After the
    // merge, the list is sorted and the same record is at index 0.
    const held = shown()[1];
    const given = [{ ID: 10, A: 1 }, { ID: 15 }];
    store.mergeData(given);
    expect(idsOf(shown())).toEqual([10, 15, 20, 30, '', undefined]);
    expect(postupdate.mock.calls[0]?.[0]).toMatchObject([
      { operation: 'UPDATE', newRecord: { ID: 10, A: 1 } },
      { operation: 'ADD', oldRecord: {}, newRecord: marked(15) },
    ]);
    // Only the controller keeps the original record, which other lists share.
    expect(shown()[0]).toBe(withController ? held : given[0]);
  });

  test('a record that is removed is no longer selected', () => {
    const { store } = openList(withController);
    for (const row of [0, 1]) {
      store.addSelectedData(row);
      store.addCheckedData(1, row);
    }
    // Selections come in key order, so the removed record is 10 from row 1, and the other one is
    // 30 from row 0.
    const [removed, other] = store.getSelectedData() as [StoreRecord, StoreRecord];
    store.removeData([{ ID: removed.ID }]);
    expect([store.getSelectedData(), store.getCheckedDataArray()]).toEqual([[other], [other]]);
  });

  test('each row keeps its own marks when business code hands in those of another one', () => {
    const { store, shown } = openList(withController);
    const [first, second] = shown();
    const marks = { REC_CURR: first?.REC_CURR, REC_ID: first?.REC_ID };
    // The second record is updated with the marks of the first, which must not overwrite its own.
    store.updateData([{ ...marks, ID: second?.ID }]);
    // Record 15 needs new marks despite those it brings. The first record is already in the list,
    // so adding it again must not renumber it.
    store.addData([{ ...marks, ID: 15 }, first as StoreRecord]);
    expect(first).toMatchObject(marks);
    // Five loaded records and the added 15 make six; a shared mark would make the set smaller.
    expect(new Set(shown().map(({ REC_CURR }) => REC_CURR)).size).toBe(6);
    expect(new Set(shown().map(({ REC_ID }) => REC_ID)).size).toBe(6);
  });
});

test('without a unique column from the widget, changes find records by that of the answer', () => {
  const { store, shown } = openList(true, '');
  store.updateData([{ ID: 10, A: 1 }]);
  store.removeData(recordsOf(30));
  expect(shown().find(({ ID }) => ID === 10)).toMatchObject({ A: 1 });
  expect(idsOf(shown())).not.toContain(30);
});

// Without a column name no record has a key, so the second 10 is appended, and the update and the
// removal find nothing. The list also stays unsorted.
test('without any unique column, no two records are the same', () => {
  const { store, shown } = openList(true, '', '');
  store.addData(recordsOf(10));
  store.updateData([{ ID: 10, A: 1 }]);
  store.removeData(recordsOf(30));
  expect(idsOf(shown())).toEqual([30, 10, '', 20, undefined, 10]);
  expect(shown().some((record) => 'A' in record)).toBe(false);
});

test('an added record also joins the local ones', () => {
  const { store } = openList(true);
  // Record 30 is already shown, so it is only updated. Just 15 is new and joins the local 99.
  store.mergeData(recordsOf(30, 15));
  store.addData(recordsOf(16));
  expect(idsOf(store.localDataRecords ?? [])).toEqual([15, 16, 99]);
});
