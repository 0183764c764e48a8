/*
 * Tests how the session modules work together in a real browser: user details and settings, stored
 * values, the ways to other pages, and the sign-off. The bare imports put `logoutUser` and the
 * partner functions on `vq.zav`, where the tests call them. Spies replace the three ways to open a
 * page (in place, in a tab, through the app's container), so an address is recorded and the test
 * page stays. Details and settings live in module-level objects that outlast a test, so the order
 * of the tests matters.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { commands } from 'vitest/browser';
import '#core/dialogs/dialog';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { page } from '#core/server/page';
import { container } from '#device/container/container';
import { zavUserDetails } from '#device/startUp/appDetails';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { getGlobal, removeGlobal, setGlobal } from './sessionValues';
import { getValueForKey } from './settings';
import { userDetails } from './userDetails';
import './logoutUser';
import './partnerPages';

const logError = vi.spyOn(LOGGER, 'error').mockReturnValue();
const openInApp = vi.fn();
const openTab = vi.spyOn(window, 'open').mockReturnValue(null);
const openHere = vi.spyOn(page, 'open').mockReturnValue();

// Some tests count the entries of a storage, so both have to start empty. The stubbed domain is
// what the relative address in the table below is completed with.
beforeEach(() => {
  sessionStorage.clear();
  localStorage.clear();
  container.openBrowser = openInApp;
  vi.stubGlobal('getDomainUrl', () => 'https://zav.test/fulfilment/');
});

// Clearing forgets the recorded calls but keeps the replaced behaviour, so the spies still open
// nothing. Unstubbing also brings back the session storage that one test takes away.
afterEach(() => {
  vi.clearAllMocks();
  vi.unstubAllGlobals();
  vq.systempreferences = undefined;
});

// Has to run before any other test calls `zavUserDetails`, since its first half expects the empty
// state.
it('answers before the server has told the user, and knows the user when it has', () => {
  expect([userDetails.getUserType(), userDetails.getGroupName()]).toEqual(['', '']);
  expect([userDetails.isSeller(), getValueForKey('IMSEPERATION')]).toEqual([false, '']);
  zavUserDetails({
    userDetails: {
      userType: 'SELLER',
      groupName: 'OFFICERS, ADMIN,HELPDESK ADMIN',
      lastLoginDate: '01/02/2026',
      companyAddress: [{ address: 'Rao &amp; Sons, Pune', pin: 411001 }],
    },
    globals: { IMSEPERATION: 'Y' },
  });
  expect([userDetails.isSeller(), userDetails.isAdmin()]).toEqual([true, false]);
  // The group names are split at commas and not trimmed. The list holds " ADMIN" with its space,
  // so "ADMIN" doesn't match, while "HELPDESK ADMIN" follows its comma directly and does.
  expect([userDetails.isInGroup('ADMIN'), userDetails.isInGroup('HELPDESK ADMIN', 'X')]).toEqual([
    false,
    true,
  ]);
  expect(userDetails.getLastLoginDate()).toBe('01/02/2026');
  expect(userDetails.getDetails('companyAddress')).toEqual([
    { address: 'Rao & Sons, Pune', pin: 411001 },
  ]);
  // "toString" is inherited by the settings object, and only its own members count as settings.
  expect(['IMSEPERATION', '', 'toString'].map(getValueForKey)).toEqual(['Y', '', '']);
});

it('keeps values for the session', () => {
  setGlobal('wfStage', 3);
  setGlobal('record', { a: [1] }, true);
  expect(sessionStorage.getItem('zav_wfStage')).toBe('3');
  expect([getGlobal('wfStage'), getGlobal('record')]).toEqual(['3', '{"a":[1]}']);
  expect(getGlobal('record', true)).toEqual({ a: [1] });
  // A missing entry gives null in both modes, because null is returned before anything is decoded.
  expect([getGlobal('none'), getGlobal('none', true)]).toEqual([null, null]);
  removeGlobal('record');
  expect(sessionStorage).toHaveLength(1);
  expect(logError).not.toHaveBeenCalled();

  // A lone brace is stored as it is but can't be decoded, so reading it as an object logs an error
  // and returns the raw text.
  setGlobal('text', '{');
  expect(getGlobal('text', true)).toBe('{');
  // The cast gets a number past the type check. The value isn't stored, and the second logged
  // message comes from here.
  setGlobal(5 as never, 'x');
  expect(logError.mock.calls).toEqual([
    ['Stored value is not an Object / unable to deserialize.'],
    ['Key Should be String but actual is number'],
  ]);
});

// The storage is looked up at each call, so the stub takes effect although the module has long
// been loaded.
it('keeps values in memory where there is no storage', () => {
  vi.stubGlobal('sessionStorage', undefined);
  const record = {};
  setGlobal('record', record, true);
  // Memory keeps the reference without encoding it, hence the very same object. A removed name
  // gives undefined here, where a storage gives null.
  expect(getGlobal('record', true)).toBe(record);
  removeGlobal('record');
  expect(getGlobal('record')).toBeUndefined();
});

const partner = 'https://partner.test/profile';

// The first column is a setting's key or an address. A key without a setting is itself taken as
// the address, so "NO_SETTING" is refused like the script address and the one without a protocol.
it.each([
  ['NT_EDIT_PROFILE', partner],
  ['https://bids.test/1', 'https://bids.test/1'],
  ['/fulfilment/fds?a=1', 'https://zav.test/fulfilment/fds?a=1'],
  ['NO_SETTING', undefined],
  ['javascript:hit()', undefined],
  ['//other.test', undefined],
])('"%s" leads to %s', (key, address) => {
  zavUserDetails({ globals: { NT_EDIT_PROFILE: partner } });
  const expected = address ? [address] : [];
  // Only the first argument of each call is the address, so any others are left out of the
  // comparison.
  const opened = (open: { mock: { calls: unknown[][] } }) => open.mock.calls.map(([one]) => one);

  // In place, in a tab, and not wanted: the third call must leave no trace in either spy.
  vq.zav.redirectToPartner(key);
  vq.zav.redirectToPartner(key, true, true);
  vq.zav.redirectToPartner(key, false);
  expect([opened(openHere), opened(openTab)]).toEqual([expected, expected]);

  // From here on the page counts as running in the app, where the container opens the address and
  // the count for opening in place stays as it was.
  vq.systempreferences = { isHybrid: () => 'true' } as unknown as typeof vq.systempreferences;
  vq.zav.redirectToPartner(key);
  expect(opened(openInApp)).toEqual(expected);
  expect(openHere).toHaveBeenCalledTimes(expected.length);
  // A refused address is logged once for each of the three wanted calls. The unwanted one returns
  // before it looks at the address.
  expect(logError).toHaveBeenCalledTimes(address ? 0 : 3);
  expect(localStorage).toHaveLength(0);
});

it('marks the session for the partner where the marketplace wants that', () => {
  zavUserDetails({ globals: { GLOBAL_INVALIDATE_SESSION: 'Y' } });
  vq.zav.redirectToPartner(partner);
  // A stored item can be read as a property of its storage.
  expect([sessionStorage, localStorage].map((one) => one.invalidateSession)).toEqual([
    'true',
    'true',
  ]);
});

it('leaves by a form only for an address that takes one', async () => {
  const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockReturnValue();
  vq.zav.redirectToHost('POST', 'javascript:hit()');
  vq.zav.redirectToHost('GET', `${partner}?a=1`);
  expect(openHere.mock.calls).toEqual([[`${partner}?a=1`]]);
  vq.zav.redirectToHost('POST', partner);
  // The module that sends the form is imported on demand, so the submit comes some time after the
  // call.
  await vi.waitFor(() => expect(submit).toHaveBeenCalled());
  // The contexts are the forms on which `submit` was called. A single entry shows that the script
  // address was never sent.
  expect(submit.mock.contexts).toMatchObject([{ method: 'post', action: partner }]);
});

it('ends the session at the server', async () => {
  await commands.answerRequests('/zav/LoginServlet', { body: '{"logout":"success"}' });
  workspaceMetadata.setContextRoot('/zav/');
  preferences.setloginServletPath('/LoginServlet');
  // The slashes of the root and the path must merge into one, or the request would miss the answer
  // prepared above.
  const answer = await new Promise((resolve) => vq.zav.logoutUser(resolve));
  expect(answer).toEqual({ logout: 'success' });
  const [request] = await commands.requestsSeen('/zav/LoginServlet');
  expect(request?.body).toContain('INVALIDATE_SESSION=Y');
});
