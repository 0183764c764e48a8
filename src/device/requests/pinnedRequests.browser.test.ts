/*
 * Tests requests with a certificate check at three levels: the basic send function, the key
 * exchange and the object that imitates the web view's requests. A fake native class records what
 * would be sent and answers at once with whatever the shared reply holds, so each test sets the
 * reply before it sends. Settings are loaded from a prepared XML answer, since the expected
 * fingerprint comes from there.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { vq } from '#core/root';
import { container, type Hybrid, type PinnedRequest } from '../container/container';
import { configuration } from '../settings/configurationCheck';
import { loadDetailsFromXML } from '../settings/settings';
import { VarnelHybridAjaxRequest } from './ajaxRequest';
import { getHybridPublicKey, hybridSetKey } from './keyRequests';
import { type RequestOptions, sendSecureHttpRequest } from './pinnedRequests';

type Done = Parameters<InstanceType<Hybrid['PinnedHTTPS']>['request']>[1];

const sent: { fingerprints: string[]; request: PinnedRequest }[] = [];
let reply: Parameters<Done> = [];

class PinnedHTTPS {
  constructor(readonly fingerprints: string[]) {}
  request(request: PinnedRequest, done: Done) {
    // Copies the request, because the sender passes on the caller's own options object, which a
    // later send changes.
    sent.push({ fingerprints: this.fingerprints, request: { ...request } });
    done(...reply);
  }
}

/**
 * The settings hold this fingerprint as twenty upper-case pairs with spaces, and the native class
 * is expected to get it in lower case without them.
 */
const fingerprint = 'ab'.repeat(20);
const loadSettings = async (list: string) => {
  const body = `<a><certificate-fingerprint>${list}</certificate-fingerprint></a>`;
  await commands.answerRequests('/Hybrid.xml', { body });
  loadDetailsFromXML();
};
const [failure, success] = [vi.fn(), vi.fn()];

beforeEach(async () => {
  container.hybrid = { ...container.hybrid, PinnedHTTPS } as Hybrid;
  // Key requests take their host, port and base path from this address.
  localStorage.setItem('appUrl', 'https://h:8443/fulfilment/');
  await loadSettings('AB '.repeat(20));
});

afterEach(() => {
  sent.length = 0;
  vi.clearAllMocks();
  localStorage.clear();
  // One test installs its own metadata store, which must not reach the next test.
  delete vq.metadata;
});

const reqOptions: RequestOptions = { method: 'POST', host: 'h', port: 1, path: '/', body: '' };

// Only status 200 without an error counts as success, so the redirect with 302 ends in the failure
// callback with its whole answer.
test.each([
  [[undefined, { statusCode: 200, body: 'x' }], success],
  [[undefined, { statusCode: 302, body: 'x' }], failure],
  [['CONNECTION_NOT_SECURE', undefined], failure],
] as [Parameters<Done>, unknown][])('%j reaches one callback, on the scope', (given, called) => {
  reply = given;
  const scope = { reqOptions: { ...reqOptions } };
  sendSecureHttpRequest(scope, failure, success);
  // The callback gets the error text if there is one, otherwise the answer object.
  expect(called).toHaveBeenCalledExactlyOnceWith(given[0] ?? given[1]);
  expect(success.mock.calls.length + failure.mock.calls.length).toBe(1);
  // The callbacks are called with the scope as their "this", which the request object for the web
  // view depends on.
  expect([...success.mock.contexts, ...failure.mock.contexts]).toEqual([scope]);
  expect(sent).toEqual([
    { fingerprints: [fingerprint], request: { ...reqOptions, userAgent: navigator.userAgent } },
  ]);
});

// An empty fingerprint list must stop the request before the native class is even created, so
// nothing may be recorded as sent.
test('nothing is sent that no fingerprint protects', async () => {
  await loadSettings('');
  sendSecureHttpRequest({ reqOptions }, failure, success);
  expect(failure).toHaveBeenCalledExactlyOnceWith(expect.any(String));
  expect(sent).toEqual([]);
});

// Goes through failures first and successes afterwards. "Twice" means that a failure reaches both
// the caller's callback and the shared configuration.
test('a key exchange goes through the certificate check, and its failures are told twice', async () => {
  const storeMetaData = vi.fn();
  vq.metadata = { getMetaData: vi.fn(), storeMetaData, removeValue() {}, removeAll() {} };

  reply = ['CONNECTION_FAILED'];
  getHybridPublicKey(failure, success);
  await vi.waitFor(() => expect(failure).toHaveBeenLastCalledWith('CONNECTION_FAILED'));
  expect(configuration).toMatchObject({
    keyExchangeValid: false,
    appValidationError: 'CONNECTION_FAILED',
  });
  reply = [undefined, { statusCode: 200, body: '<html>' }];
  getHybridPublicKey(failure, success);
  reply = [undefined, { statusCode: 500, body: '' }];
  hybridSetKey('a', 'b', failure, success);
  // One failure comes from the lost connection above and two from here: a page instead of JSON,
  // and status 500.
  await vi.waitFor(() => expect(failure).toHaveBeenCalledTimes(3));
  expect(failure).toHaveBeenLastCalledWith('The server answered with status 500');
  // A key that could not be parsed or fetched must not be stored.
  expect(storeMetaData).not.toHaveBeenCalled();

  reply = [undefined, { statusCode: 200, body: '{"n":"1"}' }];
  getHybridPublicKey(failure, success);
  await vi.waitFor(() => expect(success).toHaveBeenLastCalledWith('{"n":"1"}'));
  // The stored value is the answer's text as it came, not the parsed object.
  expect(storeMetaData.mock.lastCall?.[1]).toMatchObject({ value: '{"n":"1"}' });
  reply = [undefined, { statusCode: 200, body: '{"payload":"p+="}' }];
  hybridSetKey('k+=', 'c+=', failure, success);
  await vi.waitFor(() => expect(success).toHaveBeenLastCalledWith('p+='));
  expect(configuration.keyExchangeValid).toBe(true);
  // The path joins "/fulfilment/" and "hs", and the port 8443 comes from the stored address. In
  // the key, "+" becomes "%2B" and "=" becomes "%3D".
  expect(sent.at(-1)?.request).toMatchObject({
    method: 'POST',
    host: 'h',
    port: 8443,
    path: '/fulfilment/hs',
    headers: { 'Content-type': 'application/x-www-form-urlencoded' },
    body: 'key=k%2B%3D&encMsg=c+=',
  });
});

// Sends three times with one object: a refusal by the server, a lost connection and an address
// without a server.
test('code for the web view sends through the certificate check as well', () => {
  const request = new VarnelHybridAjaxRequest();
  request.onreadystatechange = vi.fn();
  request.open('PUT', 'https://other/a/b?c=d#e', true);
  request.setRequestHeader('X', '1');
  request.setRequestHeader('X', '2');
  reply = [undefined, { statusCode: 404, body: 'none' }];
  request.send('text');
  // The address names no port, so 443 follows from https, and the second value of the header has
  // replaced the first.
  expect(sent.at(-1)?.request).toMatchObject({
    method: 'PUT',
    host: 'other',
    port: 443,
    path: '/a/b?c=d',
    headers: { X: '2' },
    body: 'text',
  });
  expect(request).toMatchObject({
    readyState: 4,
    status: 404,
    response: 'none',
    responseText: 'none',
  });
  // The status and text of the earlier 404 must not survive into this result.
  reply = ['CONNECTION_FAILED'];
  request.send();
  expect([request.readyState, request.status, request.responseText]).toEqual([
    4,
    undefined,
    undefined,
  ]);
  request.open('GET', 'relative');
  request.send();
  // Every send notifies the caller, even the last one, which fails before anything reaches the
  // native class. Hence three notifications but only two recorded requests.
  expect(request.onreadystatechange).toHaveBeenCalledTimes(3);
  expect(sent).toHaveLength(2);
});
