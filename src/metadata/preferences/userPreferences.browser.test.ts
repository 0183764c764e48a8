/*
 * Runs the preference module in a browser against a simulated controller, with web storage as the
 * device's store. Each load goes through the record cache: online it sends a request and stores
 * the answer, offline it reads the stored one. A switch first loads the held preferences and then
 * sends them back with one value replaced. The tests steer this by the network state and the
 * controller's answer, and judge it by the handlers called, the requests seen and the dialogs
 * shown.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { holdTimers } from '#test/waiting';
import { metadataCache } from '../cache/metadataCache';
import { workspaceMetadata } from '../holders/workspaceMetadata';
import { DeviceStore } from '../store/deviceStore';
import { WebBackend } from '../store/webBackend';
import { systemPreferences } from './preferences';
import { userPrefLazyChangesListener, userPrefModule } from './userPreferences';

const answer = { THEME: 'fulfilment', USER_ROLE: 'SELLER', FONTSIZE: '', HEADER_VALUE: {} };

/**
 * The network object reads this variable at each call, so a test goes offline by assigning to it.
 */
let networkState: string;
const network = { getState: () => networkState };

beforeEach(async () => {
  localStorage.clear();
  const backend = WebBackend.open();
  if (backend) vq.persist = new DeviceStore(backend);
  networkState = 'ACTIVE';
  vq.env.network = network as typeof vq.env.network;
  workspaceMetadata.setControllerUrl('/controller');
  await commands.answerRequests('/controller', { body: JSON.stringify(answer) });
});
afterEach(() => {
  for (const dialog of document.querySelectorAll('dialog')) dialog.remove();
});

/**
 * The preference travels as JSON text inside a form field, so it is parsed a second time. A
 * request without the field gives null.
 */
const requests = async () =>
  (await commands.requestsSeen('/controller')).map(({ body }) => {
    const fields = Object.fromEntries(new URLSearchParams(body));
    return { ...fields, PREFERENCE: JSON.parse(fields.PREFERENCE ?? 'null') };
  });

/**
 * Resolves with the name of the handler that was called, followed by its arguments, so success and
 * failure can be compared in the same way.
 */
const fetchThemes = (showsErrors = false) =>
  new Promise<unknown[]>((resolve) => {
    const types = { PREFERENCE_TYPES: ['THEME'] };
    const [ok, failed] = ['ok', 'failed'].map(
      (way) =>
        (...given: unknown[]) =>
          resolve([way, ...given]),
    );
    userPrefModule.initPreferences(types, null, ok, failed, false, showsErrors);
  });

/**
 * Storing may end after the answer has been delivered. Until the record is there, the parsing or
 * the comparison fails, and waitFor tries again.
 */
const isStored = () =>
  vi.waitFor(async () => {
    const stored = await new Promise<string>((resolve) =>
      metadataCache.getMetaData('GET_USER_PREF', 'GET_USER_PREF', resolve),
    );
    expect(JSON.parse(stored)).toEqual(answer);
  });

test('without a network the last answer serves', async () => {
  expect(await fetchThemes()).toEqual(['ok', answer, { NetworkState: 'ACTIVE' }]);
  expect(await requests()).toMatchObject([
    {
      INPUT_ACTION: 'GET_USER_PREF',
      PAGE_CODE_TYPE: 'USER_PREF_CODE',
      PREFERENCE: { PREFERENCE_TYPES: ['THEME'] },
    },
  ]);
  // The record must be stored before the network goes, or the next load would have nothing to
  // read.
  await isStored();
  networkState = 'INACTIVE';
  expect(await fetchThemes()).toEqual(['ok', answer, { NetworkState: 'INACTIVE' }]);
  expect(await requests()).toHaveLength(1);
  localStorage.clear();
  // With neither network nor record the load fails. The state still says ACTIVE, because the
  // module passes that fixed state with each failure.
  expect(await fetchThemes()).toEqual(['failed', undefined, { NetworkState: 'ACTIVE' }]);
});

test("a server's error is a failure and is not kept", async () => {
  await fetchThemes();
  await isStored();
  await commands.answerRequests('/controller', { body: '{"TRANSACTION_ERROR": "Closed"}' });
  holdTimers();
  expect((await fetchThemes())[0]).toBe('failed');
  // Work that is still due gets its turn first, so a late write of the error would show in the
  // check below.
  await vi.runAllTimersAsync();
  await isStored();
});

test('a preference is switched for good or for the session', async () => {
  const succeed = vi.fn();
  expect(userPrefModule.switchPreference('THEME', '')).toBe(false);
  userPrefModule.switchPreference('USER_ROLE', 'BUYER', false, succeed);
  await vi.waitFor(() => expect(succeed).toHaveBeenCalledTimes(1));
  // SELLER is already the held role. A lasting switch to it would be turned down, but a temporary
  // one skips that comparison.
  userPrefModule.switchPreference('USER_ROLE', 'SELLER', true, succeed);
  await vi.waitFor(() => expect(succeed).toHaveBeenCalledTimes(2));
  // Each switch makes two requests, a load and then an update, so the updates are the second and
  // the fourth. The rejected call at the start made none.
  const [, lasting, , temporary] = await requests();
  const PREFERENCE_TYPE = ['THEME', 'USER_ROLE'];
  expect(lasting).toMatchObject({ INPUT_ACTION: 'UPDATE_USER_PREF' });
  // HEADER_VALUE is taken out before the update, and types without a value are left out of both
  // lists, which stay parallel.
  expect(lasting?.PREFERENCE).toEqual({
    PREFERENCE_TYPE,
    PREFERENCE_VALUES: ['fulfilment', 'BUYER'],
  });
  expect(temporary?.PREFERENCE).toEqual({
    PREFERENCE_TYPE,
    PREFERENCE_VALUES: ['fulfilment', 'SELLER'],
    temporaryInd: 'Y',
  });
});

test('a switch that changes nothing or cannot be made is explained', async () => {
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_PREF_UPD_ERR_MESS: 'Not switched' });
  const explained = (text: string) =>
    vi.waitFor(() => expect(document.body.textContent).toContain(text));
  userPrefModule.switchPreference('USER_ROLE', 'SELLER');
  await explained('User is currently logged in the same role.');
  await commands.answerRequests('/controller', { status: 500 });
  // The load of the held preferences already fails here, so no update follows.
  userPrefModule.switchPreference('USER_ROLE', 'BUYER');
  await explained('Not switched');
  expect(document.querySelectorAll('dialog')).toHaveLength(2);
});

test('the phone refreshes what it keeps, and only while it is online', async () => {
  // The first call does nothing because the app is not hybrid yet, the second because the network
  // is inactive. The third alone may send a request.
  userPrefLazyChangesListener();
  systemPreferences.setHybrid('true');
  networkState = 'INACTIVE';
  userPrefLazyChangesListener();
  networkState = 'ACTIVE';
  userPrefLazyChangesListener();
  await vi.waitFor(async () => expect(await requests()).not.toEqual([]));
  await isStored();
  const [request, ...others] = await requests();
  expect(request?.PREFERENCE.PREFERENCE_TYPES).toHaveLength(8);
  expect(others).toEqual([]);
});
