/*
 * Runs the metadata sync in a browser against a test database and scripted server answers. A test
 * triggers a sync, waits until its completion is reported, and then looks at the stored menu, the
 * sync time or the requests that the server saw. The modules load once, so the tests share the
 * store, the clock offset and the network state; the hooks empty the store before each test and
 * reset the network and the database's refusals after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { MessageBus } from '#core/bus/messageBus';
import { globalEvents } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { defaultWorkspace } from '#core/needs';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { page } from '#core/server/page';
import { metaDataSyncReady } from '#core/startup/ready';
import { container } from '#device/container/container';
import type { Reply } from '#test/routes';
import { SqlDatabases } from '#test/sqlDatabase';
import { holdTimers, untilRequested } from '#test/waiting';
import { metadataCache } from '../cache/metadataCache';
import { systemPreferences } from '../preferences/preferences';

const databases = new SqlDatabases();
// Static imports run before this assignment. If `deviceStore` were imported that way here, it
// would choose its backend without this database.
container.sqlite = databases;
// The store selects its backend when it loads.
await import('./metadataSync');
const { deviceStore } = await import('../store/deviceStore');

const controller = '/sync';
const firstTime = '10/01/2026 09:00:00';
const secondTime = '11/01/2026 09:00:00';

vq.workspace = { metadata: { ...defaultWorkspace, getController: () => controller } };
systemPreferences.setHybrid('true');

const open = vi.spyOn(page, 'replace').mockReturnValue();
const completed = vi.fn();
metaDataSyncReady(completed);

const progress = { showProgressBar: vi.fn(), hideProgressBar: vi.fn() };
VLCR.registerCmp(
  { COMP_TYPE: 'METADATA_DIALOG' },
  class {
    showProgressBar = progress.showProgressBar;
    hideProgressBar = progress.hideProgressBar;
  },
);

/**
 * Bound before the spy replaces the method, since the mock would otherwise call itself. Raising
 * `passed` moves the app's clock without waiting, while `now` still tells the real time.
 */
const now = performance.now.bind(performance);
let passed = 0;
vi.spyOn(performance, 'now').mockImplementation(() => now() + passed);

let network = 'ACTIVE';
vq.env.network = { getState: () => network } as typeof vq.env.network;
const changeNetwork = () => MessageBus.publish('vq.env.network.stateChanged');

const record = (type: string, value: unknown) => ({ type, data: [{ id: type, value }] });
const answer = (METADATA: object[], SYNC_TIME = secondTime): Reply => ({
  body: JSON.stringify({ response: { value: { METADATA, SYNC_TIME } } }),
});

/** Starts a sync three seconds after the last one. */
async function sync(trigger = changeNetwork) {
  passed += 3000;
  // Must come before the trigger, or the wait below would be satisfied by the completion of an
  // earlier sync.
  completed.mockClear();
  trigger();
  await vi.waitFor(() => expect(completed).toHaveBeenCalled());
}

const menu = () => new Promise((resolve) => metadataCache.getMetaData('MENU', 'MENU', resolve));
const requests = async () =>
  (await commands.requestsSeen(controller)).map(({ body }) => new URLSearchParams(body));

beforeEach(async () => {
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  await new Promise((resolve) => metadataCache.removeAll(resolve));
});

afterEach(() => {
  expect(completed).toHaveBeenCalledTimes(1);
  expect(document.querySelector('dialog')).toBeNull();
  // The user waits only during the first sync.
  expect(progress.showProgressBar).toHaveBeenCalledTimes(1);
  expect(progress.hideProgressBar).toHaveBeenCalledTimes(1);
  databases.refuses = () => false;
  network = 'ACTIVE';
});

const M2 = record('MENU', 'M2');

// The columns are the second answer, the menu stored after it, the time that the third request
// sends, and the number of warnings. The time moves on only if everything storable was stored: the
// broken entry lets M2 in but keeps the first time, so the next sync asks from there again.
test.each<[string, Reply, string, string, number?]>([
  ['an unknown type', answer([M2, record('NEW_KIND', 'x')]), 'M2', secondTime, 1],
  ['nothing new', answer([]), 'M1', secondTime],
  ['a broken entry', answer([record('FORM', '{broken'), M2]), 'M2', firstTime],
  ['a write that the device refuses', answer([record('MENU', 'no')]), 'M1', firstTime],
  ['no sync time', answer([M2], ''), 'M1', firstTime, 1],
  ['a refusal', { body: '{"TRANSACTION_ERROR": "Busy"}' }, 'M1', firstTime, 1],
  ['status 500', { status: 500 }, 'M1', firstTime],
  ['an expired session', { body: '<html><b id="x">Sign on</b></html>' }, 'M1', firstTime],
])('%s', async (_, second, expectedMenu, expectedTime, warnings = 0) => {
  const warn = vi.spyOn(LOGGER, 'warn').mockClear().mockReturnValue();
  databases.refuses = (_statement, values) => values.includes('no');
  await commands.answerRequests(controller, answer([record('MENU', 'M1')], firstTime), second);
  await sync(() => globalEvents.raiseEvent('metadatasync'));
  await sync();
  expect(completed).toHaveBeenCalledTimes(1);
  expect(await menu()).toBe(expectedMenu);
  expect(warn).toHaveBeenCalledTimes(warnings);
  // Serves only to produce a third request, which shows what the store holds after the second
  // answer.
  await sync();
  const [first, , third] = await requests();
  expect(Object.fromEntries(first ?? [])).toMatchObject({
    INPUT_LANGUAGE_ID: 'en_US',
    INPUT_ACTION: 'SYNC_METADATA',
    SYNC_TIME: '',
    SYNC_LIST: '[]',
  });
  expect(third?.get('SYNC_TIME')).toBe(expectedTime);
  expect(JSON.parse(third?.get('SYNC_LIST') ?? '')).toEqual([
    { keys: ['MENU'], type: 'MENU', synctime: expectedTime },
  ]);
  expect(document.getElementById('x')).toBeNull();
  const landingPage = second.body?.includes('<html>') ? ['index.html#SESSION_ENDED'] : undefined;
  expect(open.mock.calls[0]).toEqual(landingPage);
});

test('one request at a time, and none soon after a good sync or without a network', async () => {
  await commands.answerRequests(controller, { ...answer([M2]), held: true });
  const synced = sync(() => {
    changeNetwork();
    changeNetwork();
  });
  await untilRequested(controller);
  await commands.releaseAnswers(controller);
  await synced;
  expect(completed).toHaveBeenCalledTimes(1);
  // The clock has not moved since the good sync, so this trigger comes too soon. The next one
  // comes three seconds later, when only the inactive network holds the request back; completion
  // is reported all the same.
  changeNetwork();
  network = 'INACTIVE';
  await sync();
  expect(await requests()).toHaveLength(1);
});

test('a silent server does not keep the screens waiting for good', async () => {
  await commands.answerRequests(controller, { ...answer([M2]), held: true });
  holdTimers();
  const synced = sync();
  // The request must be under way before the clock jumps, so that the time passes while it is
  // unanswered.
  await untilRequested(controller);
  vi.advanceTimersByTime(60_000);
  await synced;
  await commands.releaseAnswers(controller);
});

test('the screens do not wait for records that a full storage has refused', async () => {
  vq.metaDataLoadCallBackTimer = 3000;
  await commands.answerRequests(controller, answer([M2]));
  // This record never reports back. Waiting for it would take the full 3000 ms, which the missing
  // room must cut short. The unshifted `now` measures this, so the three seconds that `sync` adds
  // do not count.
  vi.spyOn(metadataCache, 'storeMetaData').mockReturnValueOnce();
  vi.spyOn(deviceStore, 'hasRoom').mockReturnValueOnce(false);
  const start = now();
  await sync();
  expect(now() - start).toBeLessThan(vq.metaDataLoadCallBackTimer);
});

test('a write that does not report in time ends the sync, once', async () => {
  vq.metaDataLoadCallBackTimer = 50;
  await commands.answerRequests(controller, answer([M2]));
  const store = vi.spyOn(metadataCache, 'storeMetaData').mockReturnValueOnce();
  await sync();
  const [, , reportLate, pass] = store.mock.lastCall ?? [];
  holdTimers();
  // The report arrives after the sync has ended. Running the timers lets any work it puts off
  // happen before the check: the sync time must stay empty, and the hook above still expects a
  // single completion.
  reportLate?.call(pass, true);
  vi.runAllTimers();
  expect(await new Promise((resolve) => vq.persist?.getSyncTime(resolve))).toBe('');
});
