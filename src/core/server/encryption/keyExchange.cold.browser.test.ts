/*
 * Plays whole key exchanges in a browser, with the server's replies set per path before each test.
 * Random bytes are fixed, so the session key is known in advance and the tests can seal answers
 * just as the server would. Some tests go through ajax and watch requests wait for the key; others
 * call setup on a handler whose code is already loaded and read the outcome straight away. The
 * first test has to stay first, because it depends on a module that hasn't been imported yet.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { holdTimers, watchRequests } from '#test/waiting';
import { defaultSystemPreferences, defaultWorkspace, type MetadataCache } from '../../needs';
import { vq } from '../../root';
import { ajax } from '../ajax';
import { page } from '../page';
import { decryptResponseText } from '../sealing';
import { encryptionModuleFailed } from '../sendWhenSealable';
import { encryptToHex, parseKey } from './cipher';
import { EncryptionHandler, EncryptionHandlerPropt } from './encryptionHandler';

/**
 * Matches the fixed random bytes: 16 bytes of 7 give 32 digits. The check value is made the same
 * way, so it is the same text.
 */
const keyText = '07'.repeat(16);
/**
 * 256 hexadecimal digits make a modulus of 1024 bits. No private key is needed, since the replies
 * are prepared and nothing here unwraps a key.
 */
const publicKey = JSON.stringify({ n: 'f'.repeat(256), e: '10001' });

const sealedHex = (text: string) => encryptToHex(text, parseKey(keyText));
/**
 * Requests carry hexadecimal text but answers carry base64, so each pair of digits is turned into
 * one byte first.
 */
const sealed = (text: string) =>
  btoa(sealedHex(text).replace(/../g, (pair) => String.fromCharCode(Number.parseInt(pair, 16))));
/**
 * The status code inside the envelope is separate from the HTTP status, so a test can vary it
 * alone.
 */
const envelope = (text: string, statuscode = 200) =>
  JSON.stringify({ status: 'OK', data: sealed(text), statuscode });
/**
 * The payload is the check value sealed with the session key, which is what validateKey accepts.
 */
const goodHandshake = { body: JSON.stringify({ payload: sealed(keyText) }) };

// Keeps the real page.replace from running, which would take the browser away from the test page.
vi.spyOn(page, 'replace').mockReturnValue();
const success = vi.fn();
const failure = vi.fn();

async function serverAgrees() {
  await commands.answerRequests('/gpk', { body: publicKey });
  await commands.answerRequests('/hs', goodHandshake);
}

beforeEach(async () => {
  // Filling with 7 makes each generated key equal to keyText. Without this, the prepared handshake
  // would fit no exchange.
  vi.spyOn(crypto, 'getRandomValues').mockImplementation((bytes) => {
    return (bytes as unknown as Uint8Array).fill(7) as unknown as typeof bytes;
  });
  vq.workspace = { metadata: { ...defaultWorkspace, getController: () => '/controller' } };
  vq.systempreferences = { ...defaultSystemPreferences, isNeedEncryption: () => true };
  vq.encryptHandler = undefined;
  // Sets good replies first; a test that needs a bad one replaces it for its path.
  await serverAgrees();
});

afterEach(() => {
  // Forgets the recorded calls but keeps the stubs themselves working.
  vi.clearAllMocks();
  vq.env.network = undefined;
  vq.metadata = undefined;
  globalThis.varnelHybridUtil = undefined;
  for (const dialog of document.querySelectorAll('dialog')) dialog.remove();
});

// This one needs a fresh page: the module starts the exchange only when it first loads.
test('requests wait for the module and the key, then all parameters travel sealed', async () => {
  await commands.answerRequests('/controller', { body: envelope('{"total":"₹ 5"}') });
  const config = { params: { a: '1', b: '' }, success };
  const requests = watchRequests();
  holdTimers();
  ajax(config);
  ajax({ success });
  await vi.runAllTimersAsync();
  // Even with all timers run, nothing has been sent, so the requests wait for the module and not
  // for a delay.
  expect(requests.sent()).toEqual([]);
  vi.useRealTimers();

  await import('./startKeyExchange');
  await vi.waitFor(() => expect(success).toHaveBeenCalledTimes(2));
  expect(success).toHaveBeenCalledWith({ total: '₹ 5' });
  // The empty b is kept, and the parameters that the caller didn't give are sealed along with its
  // own.
  const plain =
    'a=1&b=&_asywnmb=&GEO_LOCATION=%7B%22latitude%22%3A%22%22%2C%22longitude%22%3A%22%22%7D';
  const [seen] = await commands.requestsSeen('/controller');
  expect(seen?.body).toBe(`data=${sealedHex(`${plain}&encrypted=true`)}`);
  // The caller's own parameters are still readable: sealing must not overwrite them.
  expect(config.params).toMatchObject({ a: '1', b: '' });

  const form = document.createElement('form');
  // Two inputs share a name at different depths. The later one wins, so x is dropped and 'a b'
  // becomes a%20b.
  form.innerHTML = '<p><input name="user" value="x"></p><input name="user" value="a b">';
  expect(encryptLogin(form)).toBe(sealedHex('user=a%20b&encrypted=true'));
});

test('a request that is stopped fails, and is not sent if it still waits for the key', async () => {
  // The held reply keeps the second request open until the test stops it.
  await commands.answerRequests('/controller', { body: envelope('{}'), held: true });
  vq.encryptHandler = new EncryptionHandler();
  const [waiting, onItsWay] = [new AbortController(), new AbortController()];
  ajax({ signal: waiting.signal, success, failure });
  ajax({ signal: onItsWay.signal, success, failure });
  waiting.abort();
  await vi.waitFor(() => expect(failure).toHaveBeenCalledOnce());
  // One request, not two: the one stopped while waiting never reached the server.
  await expect.poll(() => commands.requestsSeen('/controller')).toHaveLength(1);
  onItsWay.abort();
  await vi.waitFor(() => expect(failure).toHaveBeenCalledTimes(2));
  expect(success).not.toHaveBeenCalled();
});

// A sealed page or error reaches neither callback. The row with another key replaces four base64
// characters, which changes the first three bytes of the sealed data.
test.each([
  ['a sealed page', envelope('<html>'), 'neither'],
  ['a sealed error', envelope('{"TRANSACTION_ERROR":"Refused"}'), 'neither'],
  ['an envelope with another status code', envelope('{}', 500), 'failure'],
  [
    'an envelope under another key',
    envelope('{}').replace(/"data":"..../, '"data":"AAAA'),
    'failure',
  ],
  ['a text that only names the three members', '{"x":"status data \\"statuscode\\""}', 'success'],
])('%s: %s goes to %s', async (_name, body, told) => {
  vq.encryptHandler = new EncryptionHandler();
  await commands.answerRequests('/controller', { body });
  const complete = vi.fn();
  ajax({ success, failure, complete });
  // complete runs in every case, so waiting for it gives the counts of zero below a meaning.
  await vi.waitFor(() => expect(complete).toHaveBeenCalledOnce());
  expect(success).toHaveBeenCalledTimes(told === 'success' ? 1 : 0);
  expect(failure).toHaveBeenCalledTimes(told === 'failure' ? 1 : 0);
});

test('waiting requests fail once with the exchange, and the next one starts a new exchange', async () => {
  // The first handshake gets the status 500 and the next one the good reply.
  await commands.answerRequests('/hs', { status: 500 }, goodHandshake);
  await commands.answerRequests('/controller', { body: envelope('{}') });
  vq.encryptHandler = new EncryptionHandler();
  ajax({ success, failure });
  // The failure arrives later, not within the call of ajax.
  expect(failure).not.toHaveBeenCalled();
  await vi.waitFor(() => expect(failure).toHaveBeenCalledOnce());
  ajax({ success, failure });
  await vi.waitFor(() => expect(success).toHaveBeenCalledOnce());
  expect(failure).toHaveBeenCalledOnce();
  // Only the second request was sent; the first failed with its exchange.
  expect(await commands.requestsSeen('/controller')).toHaveLength(1);
});

test('waiting requests fail when the module does not load, and the next one asks for it again', async () => {
  ajax({ failure });
  const loadAgain = vi.fn();
  encryptionModuleFailed(loadAgain);
  await vi.waitFor(() => expect(failure).toHaveBeenCalledOnce());
  // The failed load isn't repeated by itself, but only when another request needs the module.
  expect(loadAgain).not.toHaveBeenCalled();
  ajax({ failure });
  ajax({ failure });
  // Two waiting requests share one new load.
  expect(loadAgain).toHaveBeenCalledOnce();
  encryptionModuleFailed(loadAgain);
  // One failure from the first round and two from the second.
  await vi.waitFor(() => expect(failure).toHaveBeenCalledTimes(3));
});

/** Once its code has loaded, an exchange ends before its call returns. */
async function readyHandler(): Promise<EncryptionHandler> {
  const handler = new EncryptionHandler();
  await handler.loadCode();
  return handler;
}

/**
 * Sealed with the right key, but the text differs: dropping the first digit and adding an 8 gives
 * 32 other digits. So the decryption works and only the comparison fails.
 */
const otherCheckValue = { body: JSON.stringify({ payload: sealed(`${keyText.slice(1)}8`) }) };

// Each row spoils one reply. A wrong handshake gives two messages, from tell and then from end,
// while the other failures give one. Where the wording comes from the browser, any text will do.
// The public key '{}' is valid JSON but has no numbers, so it fails only when the key is wrapped.
test.each([
  ['/gpk', { status: 404 }, ['Server not found']],
  ['/gpk', { status: 500, body: 'x' }, ['Internal server error']],
  ['/gpk', { status: 403, body: publicKey }, ['The server answered with status 403']],
  ['/gpk', { body: '' }, ['']],
  ['/gpk', { body: '<html>' }, [expect.stringMatching(/./)]],
  ['/gpk', { body: '{}' }, ['Sorry!!! Secret key could not be encrypted']],
  ['/gpk', { drop: true }, [expect.stringMatching(/./)]],
  ['/hs', { status: 404 }, ['Server not found']],
  ['/hs', { body: '' }, ['']],
  ['/hs', { body: 'null' }, ['Handshake failed', 'Key exchange failed!']],
  ['/hs', otherCheckValue, ['Handshake failed', 'Key exchange failed!']],
])('when %s answers %j, the exchange ends with %j', async (path, reply, messages) => {
  await commands.answerRequests(path, reply);
  const handler = await readyHandler();
  handler.setup(success, failure);
  // No waiting is needed, as the code is loaded and the requests are synchronous.
  expect(failure.mock.calls.flat()).toEqual(messages);
  expect(success).not.toHaveBeenCalled();
  expect(handler.isInitialized()).toBe(false);
});

const removals = { removeValue() {}, removeAll() {} };

test('the public key is kept for a start without a network', async () => {
  // Stands for the device's storage, with type and id joined as the name of a record.
  const records: Record<string, { value: unknown; serverdatetime: string }> = {};
  vq.metadata = {
    storeMetaData: (type, record) => {
      records[type + record.id] = record;
    },
    getMetaData: (type, id, callback) => callback(String(records[type + id]?.value ?? '')),
    ...removals,
  } satisfies MetadataCache;
  const offline = { getState: () => 'INACTIVE' };
  vq.env.network = offline;
  (await readyHandler()).setup(success, failure);
  // Nothing has been stored yet, so a start without a network has no public key to use.
  expect(failure).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/./));

  vq.env.network = undefined;
  (await readyHandler()).setup(success, failure);
  expect(records.PUBLIC_KEYPUBLIC_KEY).toMatchObject({
    value: publicKey,
    serverdatetime: expect.stringMatching(/^\d\d\/\d\d\/\d{4} \d\d:\d\d:\d\d$/),
  });
  vq.env.network = offline;
  (await readyHandler()).setup(success, failure);
  expect(success).toHaveBeenCalledTimes(2);
  // Of the two successful starts only the one with a network asked for the key; the other read it
  // from the record.
  expect(await commands.requestsSeen('/gpk')).toHaveLength(1);
});

test('a page in place of the public key is not kept', async () => {
  await commands.answerRequests('/gpk', { body: '<html>' });
  const storeMetaData = vi.fn();
  vq.metadata = { storeMetaData, getMetaData: vi.fn(), ...removals };
  (await readyHandler()).setup(success, failure);
  // Parsing the page as JSON throws before the step that stores the key.
  expect(storeMetaData).not.toHaveBeenCalled();
});

test('the app asks the server that it knows, or its pinned requests when they are on', async () => {
  vq.systempreferences = {
    ...defaultSystemPreferences,
    isNeedEncryption: () => true,
    isHybrid: () => 'true',
  };
  globalThis.getDomainUrl = () => '/market/';
  (await readyHandler()).setup(success, failure);
  const seen = [...(await commands.requestsSeen('/gpk')), ...(await commands.requestsSeen('/hs'))];
  // Both addresses begin with the domain's path. Each wrapped text has 256 digits, the 128 bytes
  // of a 1024-bit modulus.
  expect(seen.map(({ url, body }) => [new URL(url).pathname, body])).toEqual([
    ['/market/gpk', 'generateKeyPair=true'],
    ['/market/hs', expect.stringMatching(/^key=[0-9a-f]{256}&encMsg=[0-9a-f]{256}$/)],
  ]);

  globalThis.varnelHybridUtil = {
    getHybridAjaxInd: () => 'true',
    getHybridPublicKey: (_failure, callback) => callback(publicKey),
    hybridSetKey: (_key, _checkValue, _failure, callback) => callback(sealed(keyText)),
  };
  (await readyHandler()).setup(success, failure);
  expect(success).toHaveBeenCalledTimes(2);
  // Still the one request from before, so the second exchange went through the pinned functions.
  expect(await commands.requestsSeen('/gpk')).toHaveLength(1);
  // Removed here because the hook after each test doesn't reset it.
  globalThis.getDomainUrl = undefined;
});

test('who asks during an exchange hears of its end', async () => {
  let answer = (_publicKey: string) => {};
  const handler = await readyHandler();
  // Holds the exchange open at the public key, so that the second setup arrives in the middle of
  // it.
  handler.getPublicKey = vi.fn((_failure, callback) => {
    answer = callback;
  });
  handler.setup(success, failure);
  handler.setup(success, failure);
  expect(handler.getPublicKey).toHaveBeenCalledOnce();
  expect(success).not.toHaveBeenCalled();
  answer(publicKey);
  // A single answer ends the exchange for both callers.
  expect(success).toHaveBeenCalledTimes(2);
  expect(handler.isInitialized()).toBe(true);
  // A successful exchange leaves neither the public key nor the check value behind.
  expect(EncryptionHandlerPropt).toEqual({});
});

test('without encryption, answers stay as they are', () => {
  vq.systempreferences = defaultSystemPreferences;
  const answer = JSON.parse(envelope('x'));
  // The answer has the shape of an envelope, yet the very same object comes back.
  expect(decryptResponseText(answer)).toBe(answer);
});
