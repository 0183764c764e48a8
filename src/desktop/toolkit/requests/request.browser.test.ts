/*
 * Sends requests to answers prepared through `commands` and checks what reaches the server, what
 * the callbacks get and in which order things happen. Listeners and callbacks write their names
 * into the shared `steps`, which is emptied before each test. A test sends a request, waits with
 * `ended` for the last callback and then compares the steps. Listeners that a test adds for itself
 * have to be taken off again, since `requests` is shared by the whole file.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { defaultSystemPreferences, defaultWorkspace } from '#core/needs';
import { vq } from '#core/root';
import { encryptionModuleFailed } from '#core/server/sendWhenSealable';
import { Component } from '../base/component';
import { isLoading, type PreparedOptions, request, requests } from './request';
import { hearAlone } from './requestFixture';

const steps: string[] = [];
const note = (name: string) => () => void steps.push(name);
const callbacks = {
  success: note('success'),
  failure: note('failure'),
  callback: note('callback'),
};

hearAlone();

// These are added once and before those of the tests, so a step is noted even if a later listener
// refuses the request.
beforeAll(() => {
  for (const event of ['beforerequest', 'requestcomplete', 'requestexception']) {
    requests.on(event, note(event));
  }
});

beforeEach(() => {
  // Empties the array in place, because `note` and `ended` hold on to this one.
  steps.length = 0;
  vq.workspace = { metadata: { ...defaultWorkspace, getController: () => '/controller' } };
  vq.systempreferences = defaultSystemPreferences;
});

afterEach(() => {
  vi.restoreAllMocks();
});

/**
 * Looks only at the last step. A second request in the same test therefore needs empty steps
 * first, or this would return at once because of the first one.
 */
const ended = () => vi.waitFor(() => expect(steps.at(-1)).toBe('callback'));

test('a request goes to the controller, with what listeners add, and gives its answer as text', async () => {
  await commands.answerRequests('/controller', { body: '{"total": 5}' });
  const scope = {};
  // A plain function, because an arrow function couldn't see the `this` that the request sets from
  // `scope`.
  const success = vi.fn(function (this: unknown) {
    expect(this).toBe(scope);
    steps.push('success');
  });
  const addToken = (_request: unknown, { params }: PreparedOptions) => {
    params.token = 'T1';
  };
  requests.on('beforerequest', addToken);
  const params = { a: 'x y', list: ['1', '2'] };
  const transaction = request({ ...callbacks, params, success, scope });
  expect(isLoading(transaction)).toBe(true);
  await ended();
  expect(isLoading(transaction)).toBe(false);
  expect(success).toHaveBeenCalledWith(
    { status: 200, responseText: '{"total": 5}' },
    expect.objectContaining({ url: '/controller', params: { ...params, token: 'T1' } }),
  );
  expect(steps).toEqual(['beforerequest', 'requestcomplete', 'success', 'callback']);

  // The same values as a text. The listener still finds an object in `params` to which it can add
  // the token.
  steps.length = 0;
  request({ ...callbacks, params: 'a=x%20y&list=1&list=2' });
  await ended();
  requests.off('beforerequest', addToken);
  // A list becomes one pair for each value, and a space becomes `%20`, whichever way the params
  // were given.
  const form = 'a=x%20y&list=1&list=2&token=T1';
  const seen = await commands.requestsSeen('/controller');
  expect(seen.map(({ body }) => body)).toEqual([form, form]);
  // The token must not end up in the object of the caller.
  expect(params).toEqual({ a: 'x y', list: ['1', '2'] });
});

test('files go as form data, together with what listeners add', async () => {
  await commands.answerRequests('/pictures', { body: '{}' });
  const addToken = (_request: unknown, { params }: PreparedOptions) => {
    // A name that occurs twice in the form data reaches the listeners as a list.
    expect(params.kind).toEqual(['a', 'b']);
    params.token = 'T1';
  };
  requests.on('beforerequest', addToken);
  const params = new FormData();
  for (const kind of ['a', 'b']) params.append('kind', kind);
  params.append('picture', new File(['pixels'], 'me.png', { type: 'image/png' }));
  request({ ...callbacks, url: '/pictures', params });
  await ended();
  requests.off('beforerequest', addToken);
  const [seen] = await commands.requestsSeen('/pictures');
  // Cuts the body at the boundaries between its parts, which contain "WebKit" in this browser, and
  // makes each run of white space one space. The empty piece before the first boundary is dropped
  // below.
  const parts = seen?.body
    .split(/--+WebKit\S+\s+/)
    .map((part) => part.replaceAll(/\s+/g, ' ').trim());
  expect(parts?.filter(Boolean)).toEqual([
    'Content-Disposition: form-data; name="kind" a',
    'Content-Disposition: form-data; name="kind" b',
    'Content-Disposition: form-data; name="picture"; filename="me.png" Content-Type: image/png pixels',
    'Content-Disposition: form-data; name="token" T1',
  ]);
});

test.each([
  ['an error of the server', { status: 500, body: 'Down' }, undefined, 'Down'],
  ['a silent server', { status: 0, held: true }, 50, ''],
])(
  '%s fails, and the last callback runs even if one before it throws',
  async (_, reply, timeout, text) => {
    // The silent server holds its reply back, so the request ends by its timeout of 50, with
    // status 0 and no text.
    await commands.answerRequests('/orders', reply);
    // Keeps the expected error out of the output and counts it: what `failure` throws is logged
    // once and doesn't stop `callback`.
    const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
    const failure = vi.fn(() => {
      steps.push('failure');
      throw new Error('Logged');
    });
    request({ ...callbacks, url: '/orders', timeout, failure });
    await ended();
    const answer = { status: reply.status, responseText: text };
    expect(failure).toHaveBeenCalledWith(answer, expect.anything());
    expect(steps).toEqual(['beforerequest', 'requestexception', 'failure', 'callback']);
    expect(error).toHaveBeenCalledOnce();
  },
);

test('listeners can replace the callbacks, and refuse a request', async () => {
  await commands.answerRequests('/orders', { status: 403 });
  // The callbacks are read from these options only after the listeners have run, so removing
  // `failure` here silences it while `callback` still runs.
  const silence = (_request: unknown, _answer: unknown, options: PreparedOptions) => {
    options.failure = undefined;
  };
  requests.on('requestexception', silence);
  request({ ...callbacks, url: '/orders' });
  await ended();
  requests.off('requestexception', silence);
  expect(steps).toEqual(['beforerequest', 'requestexception', 'callback']);

  steps.length = 0;
  const refuse = () => false;
  requests.on('beforerequest', refuse);
  request({ ...callbacks, url: '/orders' });
  requests.off('beforerequest', refuse);
  // There is no wait here, because a refused request runs its callbacks before `request` returns.
  expect(steps).toEqual(['beforerequest', 'requestexception', 'failure', 'callback']);
  // The one request seen is the first; the refused one never reached the server.
  expect(await commands.requestsSeen('/orders')).toHaveLength(1);
});

test('after its component is destroyed no callback runs, but listeners hear of the end', async () => {
  await commands.answerRequests('/orders', { body: '{}', held: true });
  const aborted = vi.fn();
  // Hears only the first exception, which is that of the request under way when the component is
  // destroyed.
  requests.on('requestexception', aborted, undefined, { single: true });
  const component = new Component();
  const { signal } = component;
  request({ ...callbacks, url: '/orders', signal });
  component.destroy();
  // The signal has already been aborted, so this request adds no step at all, not even
  // `beforerequest`.
  request({ ...callbacks, url: '/orders', signal });
  await commands.releaseAnswers('/orders');
  // Shows that requests without the signal still work, and gives `ended` a last callback to wait
  // for.
  request({ ...callbacks, url: '/orders' });
  await ended();
  expect(steps).toEqual([
    'beforerequest',
    'requestexception',
    'beforerequest',
    'requestcomplete',
    'success',
    'callback',
  ]);
  expect(aborted.mock.calls[0]?.[1]).toEqual({ status: 0, responseText: '', isAborted: true });
});

test('with encryption on, nothing leaves before there is a key', async () => {
  await commands.answerRequests('/orders', { body: '{}' });
  vq.systempreferences = { ...defaultSystemPreferences, isNeedEncryption: () => true };
  request({ ...callbacks, url: '/orders' });
  // The request is still waiting for a key at this point. The failure of the module ends it as an
  // exception.
  encryptionModuleFailed(() => {});
  await ended();
  expect(steps).toEqual(['beforerequest', 'requestexception', 'failure', 'callback']);

  steps.length = 0;
  vq.encryptHandler = {
    isInitialized: () => true,
    encryptQueryString: (query: string) => `sealed ${query}`,
    decrypt: (text: string) => `opened ${text}`,
  } as unknown as typeof vq.encryptHandler;
  // The handler gets only `data` from this envelope, so "x" becomes "opened x", and the callback
  // sees that instead of the JSON.
  const envelope = JSON.stringify({ status: 'OK', data: 'x', statuscode: 200 });
  await commands.answerRequests('/orders', { body: envelope });
  const success = vi.fn();
  request({ ...callbacks, url: '/orders', params: { a: 1 }, success });
  await ended();
  expect(success.mock.calls[0]?.[0]).toEqual({ status: 200, responseText: 'opened x' });
  const seen = await commands.requestsSeen('/orders');
  // The query `a=1` becomes "sealed a=1", which is then encoded as the value of the single field
  // `data`.
  expect(seen.map(({ body }) => body)).toEqual(['data=sealed%20a%3D1']);
  // `beforeEach` doesn't reset the handler, so it would stay for later tests.
  vq.encryptHandler = undefined;
});
