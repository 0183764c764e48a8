/*
 * Sends requests through `ajax` in a browser and checks which callbacks run, what the user reads
 * and which page opens. A test first sets the answer for an address with
 * `commands.answerRequests`, then calls `ajax` and waits for `complete`, which runs after the
 * other callbacks. Answers marked as held wait for `releaseAnswers`, and `requestsSeen` shows what
 * has arrived. The mocks, the page state and the settings in `vq` are shared, so the hooks reset
 * them around each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { resetContent } from '../dialogs/resetContent';
import { LOGGER } from '../log/logger';
import { VQLOADMASKMANAGER } from '../masks/loadMaskManager';
import { defaultPreferences, defaultSystemPreferences, defaultWorkspace } from '../needs';
import { vq } from '../root';
import { VRB } from '../texts/resourceBundle';
import { ajax, type RequestConfig } from './ajax';
import { type FilterChain, Filters } from './filterChain';
import { openChanges } from './openChanges';
import { page } from './page';
import { openAfterSession } from './sessionEnd';

VRB.addBundle('framework', { SYSERROR: 'No answer' });

const success = vi.fn();
const failure = vi.fn();
const complete = vi.fn();
/**
 * Both ways to leave the page are mocked, so that a test can read the target while its own page
 * stays.
 */
const open = vi.spyOn(page, 'replace').mockReturnValue();
const reload = vi.spyOn(page, 'reload').mockReturnValue();

/**
 * Once `complete` has run, the outcome of the request is settled and can be checked at once. The
 * count covers the whole test, so a second request waits for 2.
 */
const ended = (times = 1) => vi.waitFor(() => expect(complete).toHaveBeenCalledTimes(times));
const dialogTexts = () =>
  [...document.querySelectorAll('dialog p')].map(({ textContent }) => textContent);

beforeEach(() => {
  page.isLoggedOut = false;
  vq.workspace = { metadata: { ...defaultWorkspace, getController: () => '/controller' } };
  vq.systempreferences = {
    ...defaultSystemPreferences,
    // This makes the end of a session lead to `index.html`. With the default preferences, a page
    // of the server opens instead.
    isHybrid: () => 'true',
    getCSRFUniqueId: () => 'T1',
  };
});

afterEach(() => {
  // If the time-out test fails half-way, its fake timers must not reach the next test.
  vi.useRealTimers();
  // This clears the recorded calls but keeps the mocked results, so `open` and `reload` still
  // don't leave the page.
  vi.clearAllMocks();
  for (const dialog of document.querySelectorAll('dialog')) dialog.remove();
  // A request that ends without removing its load mask fails here, whichever test has sent it.
  expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toEqual([]);
});

const data = { response: { value: { ALL_RECORDS: [] } } };
const refused = { TRANSACTION_ERROR: 'Refused' };
const signOnPage = '<HTML lang="en"><body>Sign on</body></HTML>';
const json = JSON.stringify;

/**
 * For `given` and `failed`, the presence of the key counts, not its value: `failed: ''` expects a
 * failure with an empty body, while a missing `failed` expects none.
 */
interface Outcome {
  given?: unknown;
  failed?: string;
  dialog?: string;
  opened?: string;
  reloads?: boolean;
}

// The same body can end differently by configuration: a refusal shows a dialog, but with
// `failureMessage: false` it goes to `success`. An empty body passes the request itself to
// `success`, unless `mustHave` asks for more. Only `false` from `invokeFailure` suppresses the
// message; 0 does not.
test.each<[number, string, RequestConfig, Outcome]>([
  [200, json(data), {}, { given: data }],
  [200, json({ JSON_MAP: { response: { FATAL_ERROR: 'Down' } } }), {}, { dialog: 'Down' }],
  [200, json(refused), {}, { dialog: 'Refused' }],
  [200, json(refused), { failureMessage: false }, { given: refused }],
  [200, json({ Status: 'Session invalid' }), {}, { opened: 'index.html#SESSION_ENDED' }],
  [200, signOnPage, {}, { opened: 'index.html#SESSION_ENDED' }],
  [200, 'oops', {}, { dialog: 'No answer', failed: 'oops' }],
  [200, '{"logout":"success"}', { type: 'HTML' }, { given: '{"logout":"success"}' }],
  [200, '', {}, { given: expect.any(XMLHttpRequest) }],
  [200, '\r\n', {}, { given: expect.any(XMLHttpRequest) }],
  [200, '', { mustHave: 'content' }, { dialog: 'No answer', failed: '' }],
  [200, '[]', { mustHave: 'content' }, { dialog: 'No answer', failed: '[]' }],
  [200, '{"x":1}', { mustHave: 'content' }, { given: { x: 1 } }],
  [200, '{"x":1}', { mustHave: 'response' }, { dialog: 'No answer', failed: '{"x":1}' }],
  [200, '', { mustHave: 'response' }, { dialog: 'No answer', failed: '' }],
  [200, '{"response":null}', { mustHave: 'response' }, { given: { response: null } }],
  [200, '{"response":"<html> cut', {}, { dialog: 'No answer', failed: '{"response":"<html> cut' }],
  [205, '', { mustHave: 'content' }, { reloads: true }],
  [500, '{"x": 1}', {}, { dialog: 'No answer', failed: '{"x": 1}' }],
  [500, '{"x": 1}', { failureMessage: false }, { failed: '{"x": 1}' }],
  [500, '', { invokeFailure: () => false }, { failed: '' }],
  [500, '', { invokeFailure: () => 0 }, { dialog: 'No answer', failed: '' }],
  [205, '', {}, { reloads: true }],
])('status %i with %s, called with %j: %j', async (status, body, config, outcome) => {
  const setCounter = vi.spyOn(resetContent, 'setCounter').mockReturnValue();
  const afterSteps = vi.spyOn(Filters.get('ajax') as FilterChain, 'post');
  await commands.answerRequests('/controller', { status, body });
  ajax({ ...config, success, failure, complete });
  await ended();
  // An answer that ends in only a dialog or another page skips the steps after the request. The
  // row with "Down" thus expects 0 calls of `post`, while a 205, which reloads, expects 1.
  const isStopped = !('given' in outcome || 'failed' in outcome || outcome.reloads);
  expect(afterSteps).toHaveBeenCalledTimes(isStopped ? 0 : 1);
  expect(success.mock.calls).toEqual('given' in outcome ? [[outcome.given]] : []);
  expect(failure.mock.calls.map(([request]) => request.responseText)).toEqual(
    'failed' in outcome ? [outcome.failed] : [],
  );
  expect(dialogTexts()).toEqual(outcome.dialog ? [outcome.dialog] : []);
  expect(open.mock.calls).toEqual(outcome.opened ? [[outcome.opened]] : []);
  expect(reload).toHaveBeenCalledTimes(outcome.reloads ? 1 : 0);
  expect(setCounter).toHaveBeenCalledTimes(outcome.reloads ? 1 : 0);
});

test('the form holds the parameters and what the filters add, and the page hears of the traffic', async () => {
  const heard: string[] = [];
  for (const event of ['ajaxStart', 'ajaxComplete']) {
    document.addEventListener(event, () => heard.push(event), { once: true });
  }
  const info = vi.spyOn(LOGGER, 'info');
  vq.preferences = { ...defaultPreferences, getLoginMode: () => 'PWD' };
  await commands.answerRequests('/controller', { body: '{}' });
  ajax({ params: { a: '1', b: '', c: null, list: ['x', '&'] }, complete });
  // The start is announced within the call of `ajax` itself, before any answer can arrive.
  expect(heard).toEqual(['ajaxStart']);
  await ended();
  expect(heard).toEqual(['ajaxStart', 'ajaxComplete']);
  const [seen] = await commands.requestsSeen('/controller');
  expect(seen?.method).toBe('POST');
  expect(seen?.headers['content-type']).toContain('application/x-www-form-urlencoded');
  // The caller's fields come first and the added ones follow. `null` is sent as an empty string, a
  // list repeats its name, and "&" survives the encoding.
  expect([...new URLSearchParams(seen?.body)]).toEqual([
    ['a', '1'],
    ['b', ''],
    ['c', ''],
    ['list', 'x'],
    ['list', '&'],
    ['_asywnmb', 'T1'],
    ['GEO_LOCATION', '{"latitude":"","longitude":""}'],
    ['LOGINMODE', 'PWD'],
  ]);
  expect(info.mock.calls.map(([line]) => line)).toEqual([
    expect.stringMatching(/^Setting b to an empty string/),
    expect.stringMatching(/^Setting c to an empty string/),
  ]);
});

// A change counts as done only if the answer says so. After an empty, cut or missing answer or a
// 504, neither `success` nor `failure` runs, because the server may have booked the change. A 403
// is a plain failure.
test.each([
  [{ body: '{"status":"done"}' }, ['success', 'complete'], []],
  [{ body: '{}' }, ['complete'], ['may have gone through']],
  [{ body: '' }, ['complete'], ['may have gone through']],
  [{ body: '{"status":"do' }, ['complete'], ['may have gone through']],
  [{ drop: true }, ['complete'], ['may have gone through']],
  [{ status: 504 }, ['complete'], ['may have gone through']],
  [{ status: 403 }, ['error', 'failure', 'complete'], ['No answer']],
])('after the answer %j to a change, %j run, and the user reads %j', async (reply, told, texts) => {
  await commands.answerRequests('/controller', reply);
  const heard: string[] = [];
  const callbacks = ['success', 'error', 'failure', 'complete'].map((name) => [
    name,
    () => heard.push(name),
  ]);
  ajax({ ...Object.fromEntries(callbacks), isChange: true });
  // The wait is for `complete` alone. As it comes last, the list then also shows that no other
  // callback has run.
  await vi.waitFor(() => expect(heard).toContain('complete'));
  expect(heard).toEqual(told);
  expect(dialogTexts()).toEqual(texts.map((text) => expect.stringContaining(text)));
});

test('the landing page hears of a change without a result, and after a logout of nothing', async () => {
  await commands.answerRequests('/controller', { body: signOnPage });
  ajax({ complete, isChange: true });
  await ended();
  ajax({ complete });
  await ended(2);
  // From here on the same sign-on page is expected after a logout, so the landing page opens
  // without a message.
  page.isLoggedOut = true;
  ajax({ complete });
  await ended(3);
  expect(open.mock.calls.flat()).toEqual([
    'index.html#RESULT_UNKNOWN',
    'index.html#SESSION_ENDED',
    'index.html',
  ]);
});

test('whoever goes back after the end of a session sees nothing of its user', () => {
  // `persisted` marks a page that the browser keeps in memory and may show again without loading
  // it.
  const raise = (event: string) =>
    window.dispatchEvent(new PageTransitionEvent(event, { persisted: true }));
  openAfterSession('index.html');
  raise('pagehide');
  // The page is hidden as it goes into that memory, so its old content can't appear before the
  // reload.
  expect(document.documentElement.hidden).toBe(true);
  raise('pageshow');
  expect(reload).toHaveBeenCalled();
});

test('an expired session outside the app opens the page of the server', async () => {
  // This replaces the preferences from `beforeEach`, whose `isHybrid` would lead to `index.html`.
  vq.systempreferences = defaultSystemPreferences;
  vq.workspace = {
    metadata: {
      ...defaultWorkspace,
      getController: () => '/controller',
      getContextRoot: () => '/app/',
    },
  };
  await commands.answerRequests('/controller', { body: signOnPage });
  ajax({ complete });
  await ended();
  expect(open.mock.calls).toEqual([['/app/SESSION_EXPIRE.jsp']]);
  // That page doesn't know of a change without a result.
  for (const isChange of [true, false]) {
    // The change comes first and opens a dialog instead of the page. The plain request then meets
    // the same expired session while that dialog is open, and must neither open the page nor add a
    // second dialog.
    ajax({ complete, isChange });
    await ended(isChange ? 2 : 3);
  }
  expect(dialogTexts()).toEqual([expect.stringContaining('your last step may have gone through')]);
  // This one call dates from the request before the loop. The next follows only when the user
  // closes the dialog.
  expect(open).toHaveBeenCalledOnce();
  document.querySelector<HTMLElement>('dialog button')?.click();
  expect(open.mock.calls[1]).toEqual(['/app/SESSION_EXPIRE.jsp']);
  // `beforeEach` doesn't reset these two, so the test does it, or they would carry over to the
  // next one.
  page.isGoingOn = false;
  openChanges.clear();
});

test('a failed request tells its caller last, in order, with the configuration as receiver', async () => {
  const told: string[] = [];
  // An arrow function would not see the receiver, hence `function`. The number of dialogs shows
  // whether the message was already open when the callback ran.
  const tell = (name: string) =>
    function (this: unknown) {
      told.push(`${name} ${this === config} ${dialogTexts().length}`);
    };
  const config: RequestConfig = {
    failure: tell('failure'),
    error: tell('error'),
    complete: tell('complete'),
    // It returns nothing, which is not `false`, so the message still appears. `given` is the
    // caller's own object, because `ajax` fills that in rather than a copy.
    invokeFailure(given, params, status, readyState) {
      told.push(`invokeFailure ${given === config} ${params.a} ${status} ${readyState}`);
    },
    params: { a: 1 },
  };
  await commands.answerRequests('/controller', { drop: true });
  ajax(config);
  await vi.waitFor(() => expect(told).toHaveLength(4));
  // A dropped connection has status 0 and ready state 4. `invokeFailure` runs before the message,
  // and the other three find one dialog open.
  expect(told).toEqual([
    'invokeFailure true 1 0 4',
    'error true 1',
    'failure true 1',
    'complete true 1',
  ]);
});

test('overlapping requests keep their answers, callbacks and masks apart', async () => {
  await commands.answerRequests('/slow', { body: '"slow"', held: true });
  await commands.answerRequests('/quick', { body: '"quick"' });
  const answers: string[] = [];
  const ask = (url: string) =>
    ajax({ url, complete, success: (answer) => answers.push(`${url} ${answer}`) });
  ask('/slow');
  ask('/quick');
  expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toHaveLength(2);
  await ended();
  // The quick answer removes just its own mask, although its request went out second.
  expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toHaveLength(1);
  await commands.releaseAnswers('/slow');
  await ended(2);
  expect(answers).toEqual(['/quick quick', '/slow slow']);
});

test("a request fails at its own time-out, else at the installation's, and with 0 never", async () => {
  vq.systempreferences = {
    ...defaultSystemPreferences,
    getAjaxRequestTimeOutPeriod: () => '60000',
  };
  await commands.answerRequests('/controller', { body: '{}', held: true });
  // The fake clock must be in place before the requests go out, so that their time-outs run on it.
  vi.useFakeTimers();
  for (const timeout of [5000, undefined, 0]) ajax({ timeout, success, failure, complete });
  const failuresAfter = (time: number) => {
    vi.advanceTimersByTime(time);
    return failure.mock.calls.length;
  };
  // The times add up: nothing at 4999 ms, the first failure at 5000, still one at 59,999, and the
  // second at 60,000, the installation's limit. Another hour brings no third, because 0 switches
  // the limit off.
  expect([4999, 1, 54_999, 1, 3_600_000].map(failuresAfter)).toEqual([0, 1, 1, 2, 2]);
  // The first message is still open.
  expect(dialogTexts()).toEqual(['No answer']);
  vi.useRealTimers();
  await commands.releaseAnswers('/controller');
  // Two of these calls come from the time-outs and the third from the released answer.
  await ended(3);
  expect(success).toHaveBeenCalledOnce();
});

test('a configuration can be sent again, also while its first request is out', async () => {
  await commands.answerRequests('/controller', { body: '1' }, { body: '2' }, { body: '3' });
  // `ajax` moves `success` to `postSuccess` in this very object. A later call finds no `success`,
  // but must still run the moved callback.
  const config = { success, complete };
  ajax(config);
  ajax(config);
  await ended(2);
  ajax(config);
  await ended(3);
  // The first two requests overlap and may be answered in either order, so the answers are sorted.
  expect(success.mock.calls.flat().sort()).toEqual([1, 2, 3]);
});

test('while the page is about to reload, requests add nothing and fail in silence', async () => {
  // A counter of 1 stands for a page that is about to reload.
  vi.spyOn(resetContent, 'getCounter').mockReturnValue(1);
  await commands.answerRequests('/controller', { status: 500 });
  ajax({ params: { a: 1 }, failure, complete });
  await ended();
  // The token is still sent, but not the location that the filters otherwise add.
  expect((await commands.requestsSeen('/controller'))[0]?.body).toBe('a=1&_asywnmb=T1');
  expect(failure).not.toHaveBeenCalled();
  expect(dialogTexts()).toEqual([]);
  // `clearAllMocks` would keep the mocked 1, and later tests would run as if a reload were due.
  vi.mocked(resetContent.getCounter).mockRestore();
});
