/*
 * Checks how a store without a controller keeps selected rows and check marks. Each test starts
 * with a fresh store whose rows 0 to 3 hold the IDs 'A', 10, 9 and an empty one, and addresses the
 * records by row index.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { answerNewest, idsOf, listAnswer, openStore, recordsOf } from './fixtures';
import type { Store } from './store';

vi.mock('../server/ajax', () => ({ ajax: vi.fn() }));

let store: Store;

beforeEach(() => {
  ({ store } = openStore({ autoLoad: true }));
  answerNewest(listAnswer(recordsOf('A', 10, 9, ''), 4));
});

test('selections come in key order: whole numbers first', () => {
  for (const row of ['0', 1, 2]) store.addSelectedData(row);
  // The map's keys are record ids, and JavaScript lists whole-number keys in rising order before
  // others, whatever the order of selection.
  expect(idsOf(store.getSelections())).toEqual([9, 10, 'A']);
  store.removeEntireSelectedData();
  expect(store.getSelections()).toEqual([]);
});

test('a remembered deselection lasts while rows are drawn, until the user selects again', () => {
  store.addSelectedData(0);
  store.removeSelectedData(0, true);
  // The record has moved to the map of remembered deselections, which getSelections includes. Its
  // CHECKED is now false, so the exact selections leave it out.
  expect(idsOf(store.getSelections())).toEqual(['A']);
  expect(store.getExactSelections()).toEqual([]);
  expect(store.addSelectedDataOnFly('0')).toBe(false);
  expect(store.addSelectedDataOnFly('1')).toBe(true);

  store.addSelectedData(0);
  expect(store.removeUpdatedData).toEqual([]);
  expect(idsOf(store.getExactSelections())).toEqual([10, 'A']);
});

test('a record without a unique value is selected by its number', () => {
  store.addSelectedData(3);
  store.removeSelectedDataUniqueExists(3);
  // The fourth record has the number 3, which serves as its id. The call above skips it for lack
  // of a unique value.
  expect(Object.keys(store.selectedDataMap)).toEqual(['3']);
  store.removeSelectedData(3);
  expect(store.getSelectedData()).toEqual([]);
});

test('a row that the store does not hold changes nothing', () => {
  // The first two don't parse as numbers, and 4 is one past the last row.
  for (const row of ['', 'x', 4]) {
    store.addSelectedData(row);
    store.removeSelectedData(row, true);
    store.addCheckedData(1, row);
    expect(store.addSelectedDataOnFly(row)).toBe(false);
  }
  expect([...store.getSelections(), ...store.getCheckedDataArray()]).toEqual([]);
});

test('check marks belong to a page and a row', () => {
  store.addCheckedData(21, 1);
  store.addCheckedData(2, 2);
  for (const row of [3, 2, 1, 0]) store.addCheckedData(1, row);
  expect([1, 2, 21].map((page) => store.getCheckedDataCount(page))).toEqual([true, false, false]);
  // Pages come in the order 1, 2, 21, and the rows within each by index, although they were
  // checked in another order.
  expect(idsOf(store.getCheckedDataArray())).toEqual(['A', 10, 9, '', 9, 10]);
  store.removeCheckedData(1, 3);
  expect(store.getCheckedDataCount(1)).toBe(false);
  // A store without records counts as fully checked, because no row fails the test.
  expect(openStore().store.getCheckedDataCount(1)).toBe(true);
});
