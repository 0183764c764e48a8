/*
 * Loads pages into a store and checks which rows PageTicks still reports as ticked. Each load
 * reloads the store, answers with made-up records and then restores the ticks, in that order,
 * because restoring compares the new records with those ticked before. Some tests name a column of
 * ids and some do not, since records are matched differently in each case.
 */
import { expect, it, vi } from 'vitest';
import { answerNewest, listAnswer, openStore } from '#core/store/fixtures';
import type { StoreRecord } from '#core/store/storeRecord';
import { PageTicks } from './pageTicks';

vi.mock('#core/server/ajax', () => ({ ajax: vi.fn() }));

function open(hasIds: boolean) {
  const { store } = openStore({ accumulate: false });
  const ticks = new PageTicks(store);
  /** Shows a page of cities. They have ids only if the server names their column. */
  const load = (page: number, ...cities: string[]) => {
    store.reload();
    const records = cities.map((city) => ({ ID: city, CITY: 'Pune' }));
    const answer = listAnswer(records, 9);
    // Without a named column, records match by page, position and values, so the ID still tells A
    // from B.
    if (!hasIds) answer.response.value.ADDITIONAL_DATA = {};
    answerNewest(answer);
    ticks.restore(page);
    return cities.map((_, position) => ticks.has(page, position));
  };
  const idsOf = (records: StoreRecord[]) => records.map(({ ID }) => ID).sort();
  const ticked = () => {
    const ids = idsOf(store.getCheckedDataArray());
    // Business code reads both forms.
    expect(idsOf(store.getSelectedData())).toEqual(ids);
    return ids.join('');
  };
  return { store, ticks, load, ticked };
}

it.each([true, false])('a page shown again has its ticks, with ids: %s', (hasIds) => {
  const { ticks, load, ticked } = open(hasIds);
  load(1, 'A', 'B');
  ticks.set(1, 0, true);
  expect(load(2, 'C', 'D')).toEqual([false, false]);
  ticks.set(2, '0', true);
  expect(ticked()).toBe('AC');
  expect(load(1, 'A', 'B')).toEqual([true, false]);
  ticks.set(1, 0, false);
  expect(ticked()).toBe('C');
});

it('a record that has moved keeps its tick, and one that has gone is not sent', () => {
  const { ticks, load, ticked } = open(true);
  load(1, 'A', 'B');
  ticks.set(1, 0, true);
  ticks.set(1, 1, true);
  // B is found again at position 0 of page 2, while A, absent here, stays kept under page 1.
  expect(load(2, 'B', 'C')).toEqual([true, false]);
  expect(ticked()).toBe('AB');
  // A was ticked on the page now shown and is missing from it, so its tick goes; B stays under
  // page 2.
  expect(load(1, 'X', 'Y')).toEqual([false, false]);
  expect(ticked()).toBe('B');
});

it('without ids no other record inherits a tick', () => {
  const { ticks, load, ticked } = open(false);
  load(1, 'A', 'B');
  ticks.set(1, 0, true);
  expect(load(1, 'B', 'C')).toEqual([false, false]);
  expect(ticked()).toBe('');
});

it('another order or filter has no ticks', () => {
  const { store, ticks, load, ticked } = open(true);
  load(1, 'A', 'B');
  ticks.set(1, 0, true);
  // The start is left out when two requests are compared, but the sort is not.
  store.params.start = 2;
  expect(load(1, 'A')).toEqual([true]);
  store.params.sort = 'CITY';
  expect(load(1, 'A')).toEqual([false]);
  expect(ticked()).toBe('');
});
