/*
 * Checks what surrounds a request, both of the toolkit and of the core: callbacks, error messages,
 * the loading mask, the idle time, and the data added for our own server. The callbacks write
 * their names into the shared list steps, whose last entry tells that a request is over. Prepared
 * answers can be held back, so that a test sees the page while it waits. The teardown closes the
 * windows and expects that no mask is left.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import { VRB } from '#core/texts/resourceBundle';
import { sessionManager } from '#kit/session/sessionTimer';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { setLogoutPiggybackFlag } from '#workspace/utilities/session';
import { type PreparedOptions, request, requests } from '../toolkit/requests/request';
import { pageWindows } from '../toolkit/windows/windowGroup';
import '../windows/dialog';
import './session';

const steps: string[] = [];
const note = (name: string) => () => void steps.push(name);
const callbacks = {
  success: note('success'),
  failure: note('failure'),
  callback: note('callback'),
};
/**
 * The entry 'callback' comes last, after success or failure. A second wait in the same test needs
 * an emptied list, or the old entry would satisfy it.
 */
const ended = () => vi.waitFor(() => expect(steps.at(-1)).toBe('callback'));
const titles = () =>
  pageWindows.windows.map(
    (window) => window.element.querySelector('p,div.vq-window-text')?.textContent,
  );
const isCovered = () => document.querySelector('.vq-mask') !== null;

beforeEach(() => {
  steps.length = 0;
  VRB.addBundle(VRB.getFWBundleKey(), { REQUEST_EXCEPTION_MESSAGE: 'Not sent' });
  workspaceMetadata.setControllerUrl('/controller');
  systemPreferences.setCSRFUniqueId('T1');
});

afterEach(() => {
  for (const window of pageWindows.windows) window.close();
  setLogoutPiggybackFlag(true);
  expect(isCovered()).toBe(false);
});

const html = '<!DOCTYPE html><HTML>\n<body>Down</body></HTML>';

// An error runs callback alone and opens a message, while forceCallbacks adds failure. An answer
// without an error status still counts as failed if it carries TRANSACTION_ERROR. An error that
// brings a whole HTML page opens none of these windows.
test.each([
  ['a good answer', {}, { body: '{"total":1}' }, ['success', 'callback'], []],
  ['a refusal', {}, { status: 403 }, ['callback'], ['Not sent']],
  ['an error', {}, { status: 500 }, ['callback'], ['Not sent']],
  ['an error page', {}, { status: 500, body: html }, ['callback'], []],
  [
    'an error that the caller handles, too',
    { forceCallbacks: true },
    { status: 500 },
    ['failure', 'callback'],
    ['Not sent'],
  ],
  [
    'a failed operation',
    {},
    { body: '{"TRANSACTION_ERROR":"Too late"}' },
    ['callback'],
    ['Too late'],
  ],
])(
  'after %s callbacks and message are right, and no mask stays',
  async (_, params, reply, expected, messages) => {
    // Held, or the mask might be gone again before the check.
    await commands.answerRequests('/controller', { ...reply, held: true });
    request({ ...callbacks, params });
    expect(isCovered()).toBe(true);
    await commands.releaseAnswers('/controller');
    await ended();
    expect([steps, titles()]).toEqual([expected, messages]);
  },
);

test.each([
  ['errors', { status: 500 }, 'Not sent'],
  ['refused operations', { body: '{"TRANSACTION_ERROR":"Too late"}' }, 'Too late'],
])('the same %s of several requests open one message', async (_, reply, message) => {
  await commands.answerRequests('/controller', reply);
  // Three requests fail with the same text, for which a single window may open.
  await Promise.all([1, 2, 3].map(() => new Promise((callback) => request({ callback }))));
  expect(titles()).toEqual([message]);
});

test('a failure is left to a caller that tells the user by itself', async () => {
  await commands.answerRequests('/controller', { status: 500 });
  request({ ...callbacks, failureMessage: false });
  await ended();
  expect([steps, titles()]).toEqual([['failure', 'callback'], []]);
});

// After a change the user must know whether it took effect. A 502, an empty object and JSON cut
// short leave that open, so the message says that it may have gone through, while 413 is a plain
// refusal. None of them runs success, not even the empty object without an error status.
test.each([
  [{ status: 502, body: html }, expect.stringContaining('may have gone through')],
  [{ body: '{}' }, expect.stringContaining('may have gone through')],
  [{ body: '{"SUBMIT_SUCC' }, expect.stringContaining('may have gone through')],
  [{ status: 413 }, 'Not sent'],
])('after a form the answer %j tells %s', async (reply, message) => {
  await commands.answerRequests('/controller', reply);
  request({ ...callbacks, isChange: true });
  await ended();
  expect([steps, titles()]).toEqual([['callback'], [message]]);
});

test('during a logout a refused request ends without a word', async () => {
  await commands.answerRequests('/controller', { status: 403 });
  setLogoutPiggybackFlag(false);
  request(callbacks);
  await ended();
  expect([steps, titles()]).toEqual([['callback'], []]);
});

test('the mask stays until the last request is over, and quiet requests show none', async () => {
  for (const path of ['/one', '/two', '/three']) {
    await commands.answerRequests(path, { body: '{}', held: true });
  }
  // The list view's mark makes this request quiet. It stays unanswered until the end, to show that
  // it doesn't hold the mask.
  request({ url: '/one', params: { __LISTVIEW_REQUEST: 'Y' } });
  expect(isCovered()).toBe(false);
  request({ ...callbacks, url: '/two' });
  request({ ...callbacks, url: '/three' });
  await commands.releaseAnswers('/two');
  await ended();
  expect(isCovered()).toBe(true);
  // A wait without params or data, so it doesn't count as a request. Its end must not uncover the
  // page while /three is unanswered.
  const loadedModule = {};
  VQLOADMASKMANAGER.initiateLoadMask(loadedModule);
  VQLOADMASKMANAGER.hideLoadMask(loadedModule);
  expect(isCovered()).toBe(true);
  steps.length = 0;
  await commands.releaseAnswers('/three');
  await ended();
  await commands.releaseAnswers('/one');
});

test('only our own server gets the token and the position of the user', async () => {
  const sent: unknown[] = [];
  const keep = (_: unknown, { method, params }: PreparedOptions) => {
    sent.push([method, Object.keys(params)]);
    return false;
  };
  requests.on('beforerequest', keep);
  request({ method: 'GET' });
  request({ url: 'https://example.org/rates', params: { a: 1 } });
  requests.off('beforerequest', keep);
  expect(sent).toEqual([
    ['POST', ['_asywnmb', 'GEO_LOCATION']],
    ['POST', ['a']],
  ]);
  // Names under .invalid never resolve, so the request fails. The spread copies only the top
  // level, so ajax gets this very params object, which must hold neither token nor position
  // afterwards.
  const config = { url: 'https://example.invalid/rates', params: { a: 1 }, failureMessage: false };
  await new Promise<void>((resolve) => ajax({ ...config, failure: () => resolve() }));
  expect(config.params).toEqual({ a: 1 });
});

test('requests of both kinds put off the warning, and stop its minute', async () => {
  await commands.answerRequests('/controller', { body: '{}' });
  const goOn = vi.fn();
  const { warningHandler, timeoutHandler } = sessionManager;
  const isRunning = () => [warningHandler.isRunning, timeoutHandler.isRunning];
  // Requests of the toolkit and of the core both have to stop the warning and start the idle time
  // again. The question is asked twice, yet a single dialog is there at the end, since a request
  // doesn't close it.
  for (const send of [() => request(callbacks), () => ajax({ complete: callbacks.callback })]) {
    steps.length = 0;
    vq.showTimeoutWarningMessage?.(goOn);
    expect(isRunning()).toEqual([true, false]);
    send();
    expect(isRunning()).toEqual([false, true]);
    await ended();
  }
  expect(document.querySelectorAll('#TIMEOUT_DIALOG_ID')).toHaveLength(1);
  await userEvent.click(page.getByRole('button', { name: 'Yes' }));
  expect([goOn.mock.calls.length, pageWindows.windows]).toEqual([1, []]);
});

test('the window in front is covered in place of the page', () => {
  vq.jsutil.showLoadingMsgOnBody();
  const dialog = new vq.Dialog({ dialogType: 'MESSAGE', title: 'Orders', message: 'Saved' });
  dialog.show();
  // The page is covered already, so this has to move the mask: one mask in all, with the window as
  // its parent.
  vq.jsutil.showLoadingMsgOnBody();
  const masks = [...document.querySelectorAll('.vq-mask')];
  expect(masks.map((mask) => mask.parentElement?.classList.contains('x-window'))).toEqual([true]);
  vq.jsutil.hideLoadingMsgOnBody();
});

test('after the end of one of several waits, the page is covered only for those that are left', () => {
  const first = { params: { __LISTVIEW_REQUEST: 'Y' } };
  // The copy shares its params with first but is an object of its own, and waits are told apart by
  // identity. The loud one keeps the page covered through the first two ends. The empty objects
  // never began a wait, so their end changes nothing.
  const [second, loud] = [{ ...first }, { params: {} }];
  for (const wait of [first, second, loud]) VQLOADMASKMANAGER.initiateLoadMask(wait);
  const covered = [first, {}, loud, {}, second].map((ended) => {
    VQLOADMASKMANAGER.hideLoadMask(ended);
    return isCovered();
  });
  expect(covered).toEqual([true, true, false, false, false]);
});

test('a script covers the page and uncovers it, and what the core waits for is covered once', () => {
  vq.LoadMask?.show();
  expect(isCovered()).toBe(true);
  vq.LoadMask?.hide();
  expect(isCovered()).toBe(false);
  const quiet = { params: { __LISTVIEW_REQUEST: 'Y' } };
  VQLOADMASKMANAGER.initiateLoadMask(quiet);
  expect(isCovered()).toBe(false);
  VQLOADMASKMANAGER.hideLoadMask(quiet);
  // Nothing marks this object as quiet, so it covers the page though it has no params, and with
  // one mask only.
  VQLOADMASKMANAGER.initiateLoadMask(callbacks);
  expect(document.querySelectorAll('.vq-mask')).toHaveLength(1);
  VQLOADMASKMANAGER.hideLoadMask(callbacks);
});
