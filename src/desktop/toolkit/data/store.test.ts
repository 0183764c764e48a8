/*
 * Checks the store, its rows and the entry sources built on them, with no page or server involved.
 * Tests change a small store through its public methods, then compare the names on show, in order,
 * and the events told. Sorting, filtering and searching work on the same three cities, so ties and
 * hidden rows can be worked out by hand. Stores with an id share one registry, so the test that
 * registers one also destroys it.
 */
import { expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { Emitter } from '../base/emitter';
import { openEntries } from './entries';
import type { Row } from './row';
import { findStore, Store } from './store';

const cities = [
  ['AG', 'Agra', 9],
  ['PN', 'Pune', 10],
  ['KO', 'Kochi', 9],
];

const openCities = () => new Store({ fields: ['key', 'name', 'orders'], data: cities });

const namesIn = ({ rows }: { rows: Row[] }) => rows.map((row) => row.get('name')).join(' ');

/** Collects the events with their arguments. */
function hear(store: Store) {
  const heard: unknown[] = [];
  for (const event of ['add', 'remove', 'update', 'clear', 'load', 'datachanged']) {
    store.on(event, (_store, ...told) => heard.push([event, ...told]));
  }
  // Hands out the events heard so far and empties the list, so each call gives only what came
  // since the one before.
  return () => heard.splice(0);
}

test('rows are added, changed and removed, and the store tells of each step', () => {
  const store = openCities();
  const heard = hear(store);
  const [agra, pune] = store.rows as [Row, Row];
  store.remove(agra);
  // The second removal finds no such row and stays silent. Position 1 then belongs to Kochi, so
  // Agra goes in before it.
  store.remove(agra);
  store.insert(1, agra);
  expect(heard()).toEqual([
    ['remove', agra, 0],
    ['add', [agra], 1],
  ]);
  expect(namesIn(store)).toBe('Pune Agra Kochi');

  pune.set('name', 'Poona');
  pune.set('name', 'Poona');
  pune.set('name', 'Puné');
  expect(heard()).toEqual([
    ['update', pune],
    ['update', pune],
  ]);
  // `modified` keeps the value from before the first change, Pune and not Poona, until `commit`
  // drops it.
  expect([pune.dirty, pune.modified]).toEqual([true, { name: 'Pune' }]);
  pune.commit();
  expect(pune.dirty).toBe(false);

  // The copy has its own data and id but no store, so changing it touches neither the original nor
  // the listeners.
  const twin = pune.copy();
  twin.set('name', 'Twin');
  expect([twin.id === pune.id, pune.get('name')]).toEqual([false, 'Puné']);
  store.removeAll();
  expect([store.getCount(), heard().at(-1)]).toEqual([0, ['clear']]);
});

test.each([
  ['name', 'DESC', 'Pune Kochi Agra'],
  // Equal rows keep their order, in both directions.
  ['orders', 'ASC', 'Agra Kochi Pune'],
  ['orders', 'DESC', 'Pune Agra Kochi'],
] as const)('rows sorted by %s %s, also those that come later', (field, direction, expected) => {
  const store = openCities();
  store.sort(field, direction);
  expect(namesIn(store)).toBe(expected);
  // `sortInfo` outlives the call to `sort`, so new rows are sorted too. Agra and Kochi tie at 9,
  // which compares as 0 whatever the sign, and the stable sort keeps Agra ahead.
  store.loadData(cities);
  expect(namesIn(store)).toBe(expected);
});

test('empty values come first, and dates go by their time', () => {
  // `Date` counts months from 0, so `Late` is December 2025, before May 2026.
  const store = new Store({
    data: [
      { name: 'May', day: new Date(2026, 4) },
      { name: 'None' },
      { name: 'Late', day: new Date(2025, 11) },
    ],
    sortInfo: { field: 'day', direction: 'ASC' },
  });
  expect(namesIn(store)).toBe('None Late May');
});

test('a filter hides rows, which keep their positions and can still be found', () => {
  const store = openCities();
  store.filterBy((row) => row.get('orders') === 9);
  expect(namesIn(store)).toBe('Agra Kochi');
  expect(store.find('key', 'PN')?.get('name')).toBe('Pune');
  const heard = hear(store);
  const [, kochi] = store.rows as [Row, Row];
  const [delhi, surat] = new Store({
    data: [
      { name: 'Delhi', orders: 1 },
      { name: 'Surat', orders: 9 },
    ],
  }).rows as [Row, Row];
  // Position 1 counts shown rows, so it means Kochi, at index 2 of all. Delhi goes in as well, but
  // its 1 fails the filter, so the event names Surat alone.
  store.insert(1, [delhi, surat]);
  expect([namesIn(store), heard()]).toEqual(['Agra Surat Kochi', [['add', [surat], 1]]]);
  store.remove(kochi);
  store.clearFilter();
  expect(namesIn(store)).toBe('Agra Pune Delhi Surat');
});

test('a list offers texts, rows or a store by its id, and ends only what it has made', () => {
  const owner = new Emitter();
  const texts = openEntries(owner, ['Agra']);
  // A store made here names two values per row, so the 1 is dropped, and `valueField` stays `key`
  // whatever the caller asks for.
  const rows = openEntries(owner, [['AG', 'Agra', 1]], { valueField: 'other' });
  expect([texts, rows].map(({ store }) => store.rows[0]?.data)).toEqual([
    { key: 'Agra', value: 'Agra' },
    { key: 'AG', value: 'Agra' },
  ]);
  expect(rows.valueField).toBe('key');

  const shared = new Store({ id: 'cities', data: cities });
  const fields = { valueField: 'code', displayField: 'name' };
  expect(openEntries(owner, 'cities', fields)).toEqual({ store: shared, ...fields });
  owner.destroy();
  expect([texts.store.hasEnded, shared.hasEnded]).toEqual([true, false]);
  shared.destroy();
  expect(findStore('cities')).toBeUndefined();
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  // The id went with its store, so this logs an error and gives an empty store instead of
  // throwing.
  expect(openEntries(new Emitter(), 'cities').store.getCount()).toBe(0);
  expect(error).toHaveBeenCalledOnce();
});

test.each([
  ['p', 0, 'Pune'],
  ['k', 1, 'Kochi'],
  ['A', 1, 'Agra'],
  ['a', 10, 'Agra'],
  ['.', 0, undefined],
  ['', 0, undefined],
  [/chi$/, 0, 'Kochi'],
])('a search for %s from index %i finds %s', (sought, start, name) => {
  // From index 1, the search passes Pune and Kochi, then starts again at Agra. From index 10,
  // nothing comes before that second round. A dot is plain text, as only a `RegExp` counts as a
  // pattern.
  const found = openCities().searchByString('name', sought, start);
  expect(found ? found.get('name') : undefined).toBe(name);
});
