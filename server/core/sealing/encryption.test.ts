/*
 * Plays the app's part in the sealing against a running server: it fetches the RSA key, hands over
 * an AES key, posts sealed fields and opens the answers. The first three tests share one
 * encrypting server, but each signs on or exchanges keys for a session of its own. The last starts
 * a server without encryption.
 */
import {
  constants,
  createCipheriv,
  createDecipheriv,
  createPublicKey,
  publicEncrypt,
} from 'node:crypto';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { proofFor } from '../../testClient';

/**
 * AES-128 needs 16 bytes for the key and as many for the initialisation vector, so one buffer
 * serves as both.
 */
const firstKey = Buffer.from('000102030405060708090a0b0c0d0e0f', 'hex');
const checkValue = 'f0'.repeat(16);

let server: SampleServer;

beforeAll(async () => {
  server = await startSampleServer({ encryption: true });
});
afterAll(() => server.close());

/**
 * `fetch` keeps no cookies here, so each call passes on its session by hand.
 */
const post = (path: string, body: string, cookie = '') => {
  const headers = { Cookie: cookie, 'Content-Type': 'application/x-www-form-urlencoded' };
  return fetch(server.url + path, { method: 'POST', headers, body });
};

/**
 * Requests are sealed as hex, answers as base64. So this writes hex and `open` reads base64, the
 * reverse of the server's pair.
 */
function seal(text: string, key = firstKey): string {
  const cipher = createCipheriv('aes-128-cbc', key, key);
  return cipher.update(text, 'utf8', 'hex') + cipher.final('hex');
}

function open(sealed: string, key = firstKey): string {
  const decipher = createDecipheriv('aes-128-cbc', key, key);
  return decipher.update(sealed, 'base64', 'utf8') + decipher.final('utf8');
}

/** Exchanges a key and returns the cookie of the new session. */
async function exchangeKeys(cookie?: string, key = firstKey) {
  const { n, e } = await (await post('/fulfilment/gpk', 'generateKeyPair=true')).json();
  // The server gives both numbers as hex, but a JWK holds them as base64url.
  const number = (hex: string) => Buffer.from(hex, 'hex').toString('base64url');
  const jwk = { kty: 'RSA', n: number(n), e: number(e) };
  const publicKey = createPublicKey({ key: jwk, format: 'jwk' });
  const options = { key: publicKey, padding: constants.RSA_PKCS1_PADDING };
  // Wraps the key's hex digits as text, since the server unwraps a text and then decodes it from
  // hex.
  const wrap = (text: string) => publicEncrypt(options, Buffer.from(text)).toString('hex');
  const body = `key=${wrap(key.toString('hex'))}&encMsg=${wrap(checkValue)}`;
  // The same fields in a GET request are refused, before any key is kept.
  expect((await fetch(`${server.url}/hs?${body}`)).status).toBe(404);
  const answer = await post('/hs', body, cookie);
  expect(open((await answer.json()).payload, key)).toBe(checkValue);
  // Undefined if the passed cookie already belongs to a session, as only a new session sets one.
  return answer.headers.get('set-cookie')?.split(';')[0];
}

test('a signed-on app sends and gets sealed texts', async () => {
  const cookie = server.signOn();
  const preferences = await post('/MetadataServlet', 'module=PREFERENCES', cookie);
  expect(await preferences.text()).toContain('setNeedEncryption(true)');
  expect(await exchangeKeys(cookie)).toBeUndefined();

  const action = {
    INPUT_ACTION: 'APP_DETAILS',
    PAGE_CODE_TYPE: 'APPDETAILS_HYBRID',
    ...proofFor(server, cookie),
  };
  const send = async (text: string) =>
    (await post('/WidgetControllerServlet', `data=${seal(text)}`, cookie)).json();
  // Without `encrypted=true` the server would not accept the text as opened. The escaped name
  // checks that UTF-8 survives the sealing.
  const request = `${new URLSearchParams(action)}&name=%E2%82%B9&encrypted=true`;
  const { data, ...envelope } = await send(request);
  expect(envelope).toEqual({ status: 'SUCCESS', statuscode: 200 });
  expect(JSON.parse(open(data)).JSON_MAP.globals.ESIGN_END_POINT_URL).toBe(`${server.url}/esign`);
  // The recorded request holds the opened fields, and `data` is no longer among them.
  expect(server.requests.at(-1)?.fields).toEqual({ ...action, name: '₹', encrypted: 'true' });

  server.answer(action, { json: { own: '₹' }, times: 1 });
  expect(open((await send(request)).data)).toBe('{"own":"₹"}');
  server.endSessions();
  // The keys went with the session, so the refusal comes back unsealed.
  expect(await send(request)).toEqual({ Status: 'Session invalid' });
});

test('each window of a session gets its answers with its own key, and the one unused for longest loses it', async () => {
  const cookie = server.signOn();
  const proof = proofFor(server, cookie);
  const fields = { INPUT_ACTION: 'APP_DETAILS', PAGE_CODE_TYPE: 'APPDETAILS_HYBRID', ...proof };
  const ask = async (key = firstKey) => {
    const body = `data=${seal(`${new URLSearchParams(fields)}&encrypted=true`, key)}`;
    const { data } = await (await post('/WidgetControllerServlet', body, cookie)).json();
    return data && JSON.parse(open(data, key)).JSON_MAP.userDetails.userId;
  };
  // One key more than the 20 that a session keeps, each filled with another byte.
  const keys = Array.from({ length: 21 }, (_, index) => Buffer.alloc(16, index + 1));
  const [first = firstKey, second = firstKey, ...later] = keys;
  for (const key of [first, second]) await exchangeKeys(cookie, key);
  // The last question moves the first key back to the front, which leaves the second as the one
  // unused for longest.
  expect([await ask(first), await ask(second), await ask(first)]).toEqual(Array(3).fill('seller1'));
  for (const key of later) await exchangeKeys(cookie, key);
  // The 19 later keys and the first make 20, so the second has dropped out. Its request can't be
  // opened, and the answer has no `data`.
  expect([await ask(first), await ask(second)]).toEqual(['seller1', undefined]);
});

test('a login after an exchange of keys gets a sealed answer', async () => {
  const login = async (cookie?: string) =>
    (await post('/VAVIZU/oauth/authenticate', 'loginid=nobody', cookie)).json();
  // The login itself is posted unsealed. Its answer is sealed because the visitor's session has a
  // key and no account yet.
  const { data } = await login(await exchangeKeys());
  const message = [{ ERROR_MESSAGE: 'Wrong user id, password or answer' }];
  expect(JSON.parse(open(data))).toEqual(message);
  expect(await login()).toEqual(message);
});

test('without encryption there are no keys', async () => {
  const other = await startSampleServer();
  for (const path of ['/gpk', '/fulfilment/hs']) {
    // Posted, because the handshake would refuse a GET request even with encryption.
    expect((await fetch(other.url + path, { method: 'POST' })).status).toBe(404);
  }
  await other.close();
});
