/*
 * Checks how a list store numbers its rows and when it remembers or forgets a changed one. Both
 * tests start from two records, which get the numbers 0 and 1, and edit copies of rows as a list
 * would.
 */
import { expect, it } from 'vitest';
import type { RowCopy } from '../selection';
import { ListDataStore } from './listDataStore';
import { listPage } from './listModel';

function openStore() {
  const store = new ListDataStore({ updateSelectedCount: () => {} }, listPage([]));
  const records = ['1', '2'].map((CITY) => ({ CITY, STATE: 'open' }));
  store.initializeData({ records, additionalData: {}, total: 2 });
  return store;
}

it('a row counts as changed until all its columns are as they came', () => {
  const store = openStore();
  const change = (columnId: string, value: string) => {
    // The copy starts from the stored record, so the second call brings the old CITY '2'. The '9'
    // survives because the store takes over only the named column.
    const row = { ...store.getRow(1), [columnId]: value } as RowCopy;
    return store.updateModifiedData(row, columnId);
  };
  expect([change('CITY', '9'), change('STATE', 'paid')]).toEqual([true, true]);
  expect(store.modifiedData).toMatchObject([{ CITY: '9', STATE: 'paid', rowIndex: 1 }]);
  expect(change('CITY', '2')).toBe(false);
  expect(store.modifiedData).toMatchObject([{ CITY: '2', STATE: 'paid' }]);
  expect(change('STATE', 'open')).toBe(false);
  expect(store.modifiedData).toEqual([]);
});

it('changed rows stay while more come, and go with their rows', () => {
  const store = openStore();
  const row = { ...store.getRow(0), CITY: '9' } as RowCopy;
  store.updateModifiedData(row, 'CITY');
  // Keeping 2 rows makes this an addition, numbered 2. Without that argument everything is
  // cleared, as below.
  store.initializeData({ records: [{ CITY: '3' }], additionalData: {}, total: 3 }, 2);
  expect(store.getRow(2)).toMatchObject({ CITY: '3', rowIndex: 2 });
  expect(store.modifiedData).toEqual([row]);
  store.initializeData({ records: [], additionalData: {}, total: 0 });
  expect(store.modifiedData).toEqual([]);
});
