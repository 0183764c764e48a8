/*
 * Loads records through loadRecord from a fake server and the shared metadata cache, and tells by
 * the origin and the number of requests where each record came from. Both callbacks of a load end
 * in one promise, which holds either the origin and the value, or "failed" and what the failure
 * passed on. Each test starts with an active network, a server that returns the record, and an
 * emptied cache. A loaded record is stored only after a delay, so tests poll the cache before they
 * rely on it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { workspaceMetadata } from '../holders/workspaceMetadata';
import { deviceStore } from '../store/deviceStore';
import { metadataCache } from './metadataCache';
import { loadRecord, type RecordSource } from './recordLoader';

interface Widget {
  title: string;
}

const serverTime = '10/01/2026 09:00:00';
const answer = {
  HEADER_VALUE: { TXN_PROCESS_DATE_TIME: serverTime },
  response: { value: { title: 'A' } },
};

/**
 * With failureMessage false, an error in the answer is not shown to the user but passed to the
 * loader, so a failed load can return it.
 */
const source = (more?: Partial<RecordSource<Widget>>): RecordSource<Widget> => ({
  type: 'WIDGET',
  id: 'W9',
  request: { params: { WIDGET_ID: 'W9' }, failureMessage: false },
  take: ({ response }) => response?.value,
  errors: { read: 'Not read', store: 'Not stored' },
  ...more,
});

const load = (given = source()) =>
  new Promise<unknown[]>((resolve) =>
    loadRecord(
      given,
      (value, origin) => resolve([origin, value]),
      (failure) => resolve(['failed', failure]),
    ),
  );
const cached = (id = 'W9') =>
  new Promise((resolve) => metadataCache.getMetaData('WIDGET', id, resolve));
const requests = async () => (await commands.requestsSeen('/records')).length;

let network = 'ACTIVE';
const error = vi.spyOn(LOGGER, 'error').mockReturnValue();

beforeEach(async () => {
  // The state is read at each call, so a test goes offline just by assigning the variable.
  replace(vq.env, 'network', standIn({ getState: () => network }));
  workspaceMetadata.setControllerUrl('/records');
  await commands.answerRequests('/records', { body: JSON.stringify(answer) });
  await new Promise((resolve) => metadataCache.removeAll(resolve));
});
afterEach(() => {
  network = 'ACTIVE';
});

test('from the server, then from memory, and from the cache at the next start', async () => {
  const memory = new Map<string, Widget>();
  const [origin, widget] = await load(source({ memory }));
  expect([origin, widget]).toEqual(['server', { title: 'A' }]);
  // This change comes before the delayed write. The cache must still get "A", because the text is
  // created before the record is handed over, while memory holds this same changed object.
  (widget as Widget).title = 'Changed by a view';
  expect(await load(source({ memory }))).toEqual(['memory', widget]);
  await vi.waitFor(async () => expect(await cached()).toBe('{"title":"A"}'));
  const make = (record: unknown) => ({ title: `${(record as Widget).title}!` });
  // An empty memory stands for a new start, so the load goes on to the cache. There make turns the
  // stored "A" into "A!", and the count of requests stays at 1.
  expect(await load(source({ make, memory: new Map() }))).toEqual(['cache', { title: 'A!' }]);
  expect(await requests()).toBe(1);
  // The loader stores with the flag "N", so a single record leaves the sync time alone.
  expect(await new Promise((resolve) => deviceStore.getSyncTime(resolve))).toBe('');
});

test('two who want a record at once can share its load, and none waits for one that has ended', async () => {
  const refusal = JSON.stringify({ TRANSACTION_ERROR: 'Busy' });
  await commands.answerRequests('/records', { body: refusal });
  const given = source({ isShared: true });
  // The second load has the same type, id and parameters as the first, so it joins that one
  // instead of sending its own request.
  const results = await Promise.all([load(given), load(given)]);
  expect(results.map(([outcome]) => outcome)).toEqual(['failed', 'failed']);
  expect(await requests()).toBe(1);
  // The entry for a shared load is removed before its callers are told, so a third load sends a
  // second request. The count is read after that load, since array items are evaluated in order.
  expect([(await load(given))[0], await requests()]).toEqual(['failed', 2]);
});

test.each([true, false])(
  'whoever waits for a record also hears of an error that the user has been told (shared: %s)',
  async (isShared) => {
    const refusal = JSON.stringify({ TRANSACTION_ERROR: 'Busy' });
    await commands.answerRequests('/records', { body: refusal });
    const request = { params: { WIDGET_ID: 'W9' } };
    // Here the user is told of the error, so only the request's complete step runs. It calls the
    // failure without an answer, hence undefined.
    expect(await load(source({ isShared, request }))).toEqual(['failed', undefined]);
  },
);

test('a cached record that cannot be read is asked for again', async () => {
  const record = { id: 'W9', value: '{broken', serverdatetime: serverTime };
  metadataCache.storeMetaData('WIDGET', record);
  // Decoding the broken text throws. The loader logs that and goes on as if nothing were cached.
  expect(await load()).toEqual(['server', { title: 'A' }]);
  expect(error.mock.calls).toEqual([['Not read', expect.any(SyntaxError)]]);
});

test('a record for offline use comes from the server while there is a network', async () => {
  const given = source({ isCacheForOffline: true });
  expect((await load(given))[0]).toBe('server');
  await vi.waitFor(async () => expect(await cached()).not.toBe(''));
  // The record is cached by now, but with an active network the server is still asked, which makes
  // the second request.
  expect((await load(given))[0]).toBe('server');
  network = 'INACTIVE';
  expect(await load(given)).toEqual(['cache', { title: 'A' }]);
  // W8 was never cached, and offline the server is not asked, so the failure gets no answer.
  expect(await load(source({ ...given, id: 'W8' }))).toEqual(['failed', undefined]);
  expect(await requests()).toBe(2);
});

test("the server's refusal is no record", async () => {
  const refusal = { TRANSACTION_ERROR: 'Busy' };
  await commands.answerRequests('/records', { body: JSON.stringify(refusal) });
  // Without take the whole answer would be the record, so the check for an error has to come
  // first.
  expect(await load(source({ id: 'W7', take: undefined }))).toEqual(['failed', refusal]);
  // Records are stored in the order in which they were loaded.
  await commands.answerRequests('/records', { body: JSON.stringify(answer) });
  await load(source({ id: 'W6' }));
  await vi.waitFor(async () => expect(await cached('W6')).not.toBe(''));
  // Had W7 been written, it would be here before W6. Without the wait for W6, this could pass just
  // because writes are delayed.
  expect(await cached('W7')).toBe('');
});

test('what the server writes as null is missing in a record, from the server and from the cache', async () => {
  const value = { title: 'A', size: null, columns: [{ id: 'NO', width: null }, null] };
  await commands.answerRequests('/records', { body: JSON.stringify({ response: { value } }) });
  // Null properties are dropped at every depth, but a null item stays in its array, so the other
  // items keep their positions.
  const columns = [{ id: 'NO' }, null];
  expect(await load()).toEqual(['server', { title: 'A', columns }]);
  // Stored directly, because the loader would have removed the nulls before writing. This way the
  // read from the cache has to remove them.
  metadataCache.storeMetaData('WIDGET', {
    id: 'W5',
    value: JSON.stringify(value),
    serverdatetime: serverTime,
  });
  await vi.waitFor(async () => expect(await cached('W5')).not.toBe(''));
  const [origin, record] = await load(source({ id: 'W5' }));
  // The keys are compared because toEqual would treat a size of undefined like a missing one.
  expect([origin, Object.keys(record as object)]).toEqual(['cache', ['title', 'columns']]);
});
