/*
 * Puts the device store through the same checks on an SQL database and on web storage, then tests
 * cases that concern one of them. Each test places a new DeviceStore in vq.persist, and
 * metadataCache and the helpers work through it. The helpers turn callbacks into promises, so a
 * callback that never comes leaves its promise pending. Simulated databases and the browser's
 * localStorage are shared by the tests, which is why they are emptied before use.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { container } from '#device/container/container';
import { SqlDatabases } from '#test/sqlDatabase';
import { metadataCache } from '../cache/metadataCache';
import { DeviceStore } from './deviceStore';
import { SqlBackend } from './sqlBackend';
import { WebBackend } from './webBackend';

const databases = new SqlDatabases();
container.sqlite = databases;

/**
 * The second time is later than the first whether the day or the month is written first.
 */
const first = '01/02/2026 10:00:00';
const second = '03/02/2026 09:00:00';

/**
 * The backends differ in one expected result: a later write without a flag moves the sync time in
 * the database, but not in web storage.
 */
const modes = [
  {
    kind: 'whatwg_db',
    timeAfterLaterWrite: second,
    open: () => SqlBackend.open(),
    refuseWrites() {
      // Only inserts are refused, so the test can still read what was stored before.
      databases.refuses = (statement) => statement.startsWith('INSERT');
    },
    deleteAll: () => databases.deleteAll(),
  },
  {
    kind: 'localstorage',
    timeAfterLaterWrite: first,
    open: () => WebBackend.open(),
    refuseWrites() {
      // The method is replaced on the prototype, because assigning to localStorage.setItem would
      // store an item of that name.
      vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
        throw new DOMException('Full', 'QuotaExceededError');
      });
    },
    deleteAll: () => localStorage.clear(),
  },
];

// Without this, a refusal set up by one test would also hit the next one.
afterEach(() => {
  vi.restoreAllMocks();
  databases.refuses = () => false;
});

/**
 * The value is an object made from the id, so 'F1' is stored as the text {"of":"F1"}. With the
 * flag 'N', a write leaves the sync time alone.
 */
const store = (type: string, id: string, time = first, flag?: string) =>
  new Promise<unknown[]>((resolve) => {
    const record = { id, value: { of: id }, serverdatetime: time };
    metadataCache.storeMetaData(type, record, (...report) => resolve(report), undefined, flag);
  });
const read = (type: string, id: string) =>
  new Promise((resolve) => metadataCache.getMetaData(type, id, resolve));
const remove = (type: string, id: string) =>
  new Promise((resolve) => metadataCache.removeValue(type, id, resolve));
const removeAll = () => new Promise((resolve) => metadataCache.removeAll(resolve));
const syncTime = () => new Promise((resolve) => vq.persist?.getSyncTime(resolve));
const syncList = () => new Promise((resolve) => vq.persist?.getSyncList(resolve));

describe.each(modes)('$kind', ({ kind, timeAfterLaterWrite, open, refuseWrites, deleteAll }) => {
  // A new store over the same storage has nothing in memory, so what it returns must have been
  // written to the device.
  const restart = () => {
    const backend = open();
    if (backend) vq.persist = new DeviceStore(backend);
    expect(vq.persist?.getStorageKind()).toBe(kind);
  };

  beforeEach(() => {
    // Emptied before the backend opens, so that it does not start from what an earlier test left
    // behind.
    deleteAll();
    restart();
  });

  test('records outlive a restart, and the device knows what it holds', async () => {
    expect([await syncList(), await syncTime()]).toEqual([[], '']);
    expect(await store('FORM', 'F1')).toEqual([true, '{"of":"F1"}']);
    // This write and the next two carry the later time and the flag 'N', so the sync time must
    // stay at the first.
    await store('FORM', 'F2', second, 'N');
    await store('MENU', 'MENU', second, 'N');
    await store('FORM', 'F1', second, 'N');
    restart();
    expect(await syncTime()).toBe(first);
    // The list gives the sync time of the device, not the time of the records: MENU was stored
    // with the second time but shows the first. The order of the keys is left open.
    expect(await syncList()).toEqual([
      { type: 'FORM', keys: expect.arrayContaining(['F1', 'F2']), synctime: first },
      { type: 'MENU', keys: ['MENU'], synctime: first },
    ]);
    expect(await read('FORM', 'F1')).toBe('{"of":"F1"}');
    // The id MENU exists, but under another type, so nothing is found.
    expect(await read('FORM', 'MENU')).toBe('');
    await store('FORM', 'F1', second);
    expect(await syncTime()).toBe(timeAfterLaterWrite);
    deleteAll();
    restart();
    expect([await syncList(), await syncTime()]).toEqual([[], '']);
  });

  test('the sync time goes with the last record, other data of the app stays', async () => {
    // This entry does not belong to the store and has to survive removeAll.
    localStorage.setItem('appUrl', 'here');
    await store('FORM', 'F1');
    await store('FORM', 'F2');
    expect(await remove('FORM', 'F1')).toBe(true);
    expect(await syncList()).toEqual([{ type: 'FORM', keys: ['F2'], synctime: first }]);
    await remove('FORM', 'F2');
    expect([await syncList(), await syncTime()]).toEqual([[], '']);
    await store('MENU', 'MENU');
    expect(await removeAll()).toBe(true);
    expect([await syncList(), await syncTime()]).toEqual([[], '']);
    expect(await read('MENU', 'MENU')).toBe('');
    expect(localStorage.getItem('appUrl')).toBe('here');
  });

  test('a record that could not be written is not listed', async () => {
    await store('FORM', 'F1');
    const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
    refuseWrites();
    const report = vi.fn();
    // Not awaited, because web storage throws instead of reporting, and the promise would never
    // settle. The logged error shows that the attempt is over.
    store('FORM', 'F3', second).then(report);
    await vi.waitFor(() => expect(error).toHaveBeenCalled());
    // The inner list holds the arguments of the store's callback, which the helper resolves as one
    // array.
    expect(report.mock.calls).toEqual(kind === 'whatwg_db' ? [[[false, '']]] : []);
    expect(await syncList()).toEqual([{ type: 'FORM', keys: ['F1'], synctime: first }]);
    // A refused insert does not make the database count as full, whereas a refused write does so
    // for web storage.
    expect(vq.persist?.hasRoom()).toBe(kind === 'whatwg_db');
    // The log may name the failure but must not contain the stored value, which would show by its
    // key "of".
    expect(error.mock.calls.flat().join()).not.toContain('"of"');
    // The new sync time cannot be written either, so the old one remains.
    vq.persist?.updateSyncTime(second);
    expect(await syncTime()).toBe(first);
  });
});

test('a database that never answers counts as failed, and brings nothing back later', async () => {
  databases.deleteAll();
  // The working function is taken before open is replaced, so that the held calls can still run
  // later.
  const { transaction } = databases.open({ name: 'vq.metadata', location: 1 });
  const silenced: (() => void)[] = [];
  const open = vi.spyOn(databases, 'open').mockReturnValue({
    transaction: (...given) => void silenced.push(() => transaction(...given)),
    close() {},
  });
  vi.useFakeTimers();
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  // The backend has to be created while open is replaced, since this is when it gets the silent
  // database.
  vq.persist = new DeviceStore(SqlBackend.open() as SqlBackend);
  open.mockRestore();
  const answers: unknown[] = [];
  vq.persist.getValue('FORM', 'F1', (value) => answers.push(value));
  vq.persist.removeAll((isDone) => answers.push(isDone));
  await vi.advanceTimersByTimeAsync(10_000);
  expect(answers).toEqual([null, false]);
  // The database wakes up, but may have lost the removal.
  const sent = silenced.length;
  // The held transactions now run for real, but their late results must not add a second answer to
  // calls that have already failed.
  for (const run of silenced) run();
  vq.persist.getValue('FORM', 'F1', (value) => answers.push(value));
  await vi.advanceTimersByTimeAsync(0);
  vi.useRealTimers();
  expect(answers).toEqual([null, false, null]);
  // The last read was answered with null without a new transaction, so the backend no longer uses
  // this database.
  expect(silenced).toHaveLength(sent);
});

test('a slow database keeps all that the first start stores at once', async () => {
  databases.deleteAll();
  const { transaction, close } = databases.open({ name: 'vq.metadata', location: 1 });
  let last = Promise.resolve();
  const open = vi.spyOn(databases, 'open').mockReturnValue({
    transaction(...given) {
      // Each transaction waits four seconds after the one before. If four are queued at once, the
      // third starts after 12 seconds, later than the ten at which the silent database above has
      // failed. Waiting in the queue must not count as silence.
      last = last.then(() => new Promise((resolve) => setTimeout(resolve, 4000)));
      last.then(() => transaction(...given));
    },
    close,
  });
  vi.useFakeTimers();
  vq.persist = new DeviceStore(SqlBackend.open() as SqlBackend);
  open.mockRestore();
  const reports = Promise.all(['F1', 'F2', 'F3', 'F4'].map((id) => store('FORM', id)));
  await vi.advanceTimersByTimeAsync(60_000);
  vi.useRealTimers();
  expect((await reports).map(([isDone]) => isDone)).toEqual([true, true, true, true]);
});

test('in a full browser, an outdated record goes if the new one has no room', async () => {
  localStorage.clear();
  vq.persist = new DeviceStore(WebBackend.open() as WebBackend);
  for (const id of ['F1', 'F2', 'F3']) await store('FORM', id);
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  // Kept from before the replacement, which needs it for the writes that it lets through.
  const { setItem } = Storage.prototype;
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    // A shorter value always has room.
    if (value.length > (this.getItem(key)?.length ?? 0)) {
      throw new DOMException('Full', 'QuotaExceededError');
    }
    setItem.call(this, key, value);
  });
  // The longer titles do not fit in place of the short values. F1 and F2 must then read as missing
  // rather than return their outdated text, and F3 is untouched.
  for (const id of ['F1', 'F2']) {
    const value = { title: 'The new title of the list' };
    metadataCache.storeMetaData('FORM', { id, value, serverdatetime: second });
  }
  expect(await Promise.all(['F1', 'F2', 'F3'].map((id) => read('FORM', id)))).toEqual([
    '',
    '',
    '{"of":"F3"}',
  ]);
  expect(await syncList()).toEqual([{ type: 'FORM', keys: ['F3'], synctime: first }]);
});

test('a window of a former user changes nothing in what the present one has stored', async () => {
  localStorage.clear();
  const open = () => new WebBackend(localStorage);
  // Each backend plays one browser window on the same localStorage. All three open before anything
  // is stored, and formerAtRest writes nothing until its late attempt.
  const [former, formerAtRest, present] = [open(), open(), open()];
  const record = (value: string) => ({
    key: 'FORM|F1',
    type: 'FORM',
    id: 'F1',
    value,
    serverdatetime: first,
  });
  const done = (run: (report: (isDone: boolean) => void) => void) => new Promise<boolean>(run);
  await done((report) => former.set(record('of the former'), true, report));
  // This removal separates the users: windows opened earlier, other than the one that removes,
  // lose their right to write.
  await done((report) => present.removeAll(report));
  await done((report) => present.set(record('of the present'), true, report));
  // A copy of the entries, against which the late calls are compared.
  const stored = { ...localStorage };

  // The window at rest is refused as well, so it does not matter whether a former window had
  // written before.
  for (const one of [former, formerAtRest])
    expect(await done((report) => one.set(record('late'), true, report))).toBe(false);
  await done((report) => former.remove(record(''), report));
  await done((report) => former.removeAll(report));
  former.updateSyncTime(second);
  expect({ ...localStorage }).toEqual(stored);

  // A window that the present user opens later shares the records.
  const next = open();
  expect(await done((report) => next.set(record('changed'), true, report))).toBe(true);
  // The present window can still write, so opening another one after the removal does not shut it
  // out.
  expect(await done((report) => present.set(record('again'), true, report))).toBe(true);
});
