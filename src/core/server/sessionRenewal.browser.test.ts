/*
 * Sends requests through `ajax` in a real browser, answers them from a prepared list and checks
 * when a refusal leads to a renewal, a second sending, a message or the end page. `signOn` takes
 * the place of the app's renewal and changes `token`, which the mocked preferences read afresh at
 * each call. The former tokens in `sessionRenewal` pile up over the tests, but a request only
 * compares their number before and after.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { replace } from '#test/replace';
import { defaultSystemPreferences, defaultWorkspace } from '../needs';
import { vq } from '../root';
import { ajax, type RequestConfig } from './ajax';
import { page } from './page';
import { type Renewal, sendInSession, withPresentToken } from './sessionRenewal';

const refusal = { body: '{"Status":"Session invalid"}' };
const signOnPage = { body: '<html>Sign on</html>' };
const done = { body: '{"done":"yes"}' };

const success = vi.fn();
const complete = vi.fn();
/**
 * The real call would take the browser away from the running tests.
 */
const leave = vi.spyOn(page, 'replace').mockReturnValue();
const dialogs = () => [...document.querySelectorAll('dialog')].map((one) => one.textContent);

let token: string;
const signOn = vi.fn<() => Promise<Renewal>>();

beforeEach(() => {
  token = 'first-token';
  // The token changes before the promise resolves, so a request that goes out again already
  // carries the new one.
  signOn.mockImplementation(async () => {
    token = 'second-token';
    return 'renewed';
  });
  // The result 'otherUser' sets this flag, and while it is set, `askForSession` returns false
  // without calling `signOn`.
  replace(page, 'isTakenOver', false);
  replace(vq.env, 'renewSession', signOn);
  replace(vq, 'workspace', { metadata: { ...defaultWorkspace, getController: () => '/renewed' } });
  replace(vq, 'systempreferences', {
    ...defaultSystemPreferences,
    isHybrid: () => 'true',
    getCSRFUniqueId: () => token,
  });
});

afterEach(() => {
  vi.clearAllMocks();
  for (const dialog of document.querySelectorAll('dialog')) dialog.remove();
});

/** Returns the tokens of all requests so far. */
const tokens = async () =>
  (await commands.requestsSeen('/renewed')).map(({ body }) =>
    new URLSearchParams(body).get('_asywnmb'),
  );

async function send(...configs: RequestConfig[]): Promise<void> {
  for (const config of configs) ajax({ params: { a: '1' }, success, complete, ...config });
  // The count runs from the last clearing of the mock, so a second `send` in one test needs
  // `complete.mockClear()` first.
  await vi.waitFor(() => expect(complete).toHaveBeenCalledTimes(configs.length));
}

test('requests that are refused together share one renewal, and each goes out once more', async () => {
  await commands.answerRequests('/renewed', refusal, refusal, done);
  await send({}, { isChange: true });
  expect(signOn).toHaveBeenCalledOnce();
  expect(await tokens()).toEqual(['first-token', 'first-token', 'second-token', 'second-token']);
  expect(success.mock.calls).toEqual([[{ done: 'yes' }], [{ done: 'yes' }]]);
  // Only a whole field is replaced, name and value together, so `a=first-token` stays.
  expect(withPresentToken('/x?a=first-token&_asywnmb=first-token&b=1')).toBe(
    '/x?a=first-token&_asywnmb=second-token&b=1',
  );
});

test('a request that was on its way during the renewal needs no second one', async () => {
  await commands.answerRequests('/renewed', refusal, done);
  let answer = (_text: string) => {};
  // Each call puts its own `resolve` into `answer`, so 'done' has to wait until the second call
  // has been made.
  const asked = vi.fn(() => new Promise<string>((resolve) => (answer = resolve)));
  // This notes the number of renewals before `send` causes one. When the refusal arrives, the
  // number has grown by one, so `asked` runs again without another `signOn`.
  const late = sendInSession(asked, (text) => text === 'refused');
  await send({});
  answer('refused');
  await vi.waitFor(() => expect(asked).toHaveBeenCalledTimes(2));
  answer('done');
  expect(await late).toBe('done');
  expect(signOn).toHaveBeenCalledOnce();
});

interface Ending {
  config?: RequestConfig;
  renewal?: Renewal | Error;
  reply?: object;
  sent: number;
  given?: unknown;
  told?: string;
  leaves?: boolean;
}

// Without `renewal`, the sign-on succeeds. A request that is refused again is therefore sent
// twice, and the second refusal leaves the page instead of causing a third sending.
test.each<[string, Ending]>([
  ['the session has ended', { renewal: 'ended', sent: 1, leaves: true }],
  ['the renewal fails', { renewal: new Error('No answer'), sent: 1, leaves: true }],
  ['it is refused again', { sent: 2, leaves: true }],
  ['another user has signed on', { renewal: 'otherUser', sent: 1, told: 'Another user' }],
  [
    'a page has come in place of the answer to a change, which may have been booked',
    { config: { isChange: true }, reply: signOnPage, sent: 1, told: 'may have gone through' },
  ],
  [
    'it is about its own session',
    { config: { keepsToken: true }, sent: 1, given: { Status: 'Session invalid' } },
  ],
])("a refused request doesn't go out again if %s", async (_, ending) => {
  const { config = {}, renewal, reply = refusal, sent, given, told, leaves = false } = ending;
  // `askForSession` catches this error and goes on as if the result were 'ended'.
  if (renewal instanceof Error) signOn.mockRejectedValue(renewal);
  else if (renewal) signOn.mockResolvedValue(renewal);
  await commands.answerRequests('/renewed', reply);
  await send(config);
  expect(await tokens()).toHaveLength(sent);
  expect(success.mock.calls).toEqual(given ? [[given]] : []);
  expect(dialogs()).toEqual(told ? [expect.stringContaining(told)] : []);
  expect(leave).toHaveBeenCalledTimes(leaves ? 1 : 0);
});

test('a window of a former user asks for no other session, and closes once its user has read why', async () => {
  signOn.mockResolvedValue('otherUser');
  await commands.answerRequests('/renewed', refusal);
  await send({}, {});
  complete.mockClear();
  await send({});
  expect(signOn).toHaveBeenCalledOnce();
  // Three refusals have led to one message, and the page stays until its button is pressed.
  expect([dialogs().length, leave.mock.calls.length]).toEqual([1, 0]);
  document.querySelector<HTMLElement>('dialog button')?.click();
  expect(leave).toHaveBeenCalledExactlyOnceWith('index.html#SESSION_ENDED');
});
