/*
 * Tests the password login over HTTP as the app would use it. A test opens the captcha picture
 * first, which gives it a session cookie and a sum, then posts user, encrypted password and sum
 * with that cookie. A successful login answers with a new cookie, and the INIT script shows
 * whether a cookie belongs to a signed-on user.
 */
import { createCipheriv, randomBytes } from 'node:crypto';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { keyAndVector } from './passphraseText';

let server: SampleServer;
let passphrase: string;

beforeAll(async () => {
  server = await startSampleServer();
  // The server decrypts with the same setting, so the passphrase has to come from the settings it
  // serves.
  const settings = await (await fetch(`${server.url}/Hybrid.xml`)).text();
  passphrase = /<login-salt>(\w+)</.exec(settings)?.[1] ?? '';
});
afterAll(() => server.close());

/**
 * Builds the layout that openssl writes: the mark 'Salted__', eight bytes of salt, then the
 * ciphertext, all in Base64.
 */
function encrypt(password: string): string {
  const salt = randomBytes(8);
  const { key, vector } = keyAndVector(passphrase, salt);
  const cipher = createCipheriv('aes-256-cbc', key, vector);
  const parts = [Buffer.from('Salted__'), salt, cipher.update(password), cipher.final()];
  return Buffer.concat(parts).toString('base64');
}

async function openPicture(cookie = '') {
  const address = `${server.url}/VAVIZU/oauth/CaptchaServlet?0.5`;
  const answer = await fetch(address, { headers: { Cookie: cookie } });
  const [, first, second] = />(\d) \+ (\d) = \?</.exec(await answer.text()) ?? [];
  // Undefined if the answer sets no cookie, as when the request already brought one with a
  // session.
  const newCookie = answer.headers.get('set-cookie')?.split(';')[0];
  return { newCookie, result: String(Number(first) + Number(second)) };
}

async function login(cookie: string, fields: Record<string, string>) {
  const password = encrypt('sample');
  // `fields` comes last, so that a test can replace the user or the password.
  const body = new URLSearchParams({ loginid: 'seller1', password, ...fields });
  const init = { method: 'POST', headers: { Cookie: cookie }, body };
  const answer = await fetch(`${server.url}/VAVIZU/oauth/authenticate`, init);
  return { answer: await answer.json(), cookie: answer.headers.get('set-cookie') };
}

const initScript = async (cookie: string) => {
  const address = `${server.url}/fulfilment/MetadataServlet?module=INIT`;
  return (await fetch(address, { headers: { Cookie: cookie } })).text();
};

test('user, password and sum together make a session', async () => {
  const { newCookie = '', result } = await openPicture();
  const wrong = { answer: [{ ERROR_MESSAGE: 'Wrong user id, password or answer' }], cookie: null };
  const captcha_math = result;
  expect(await login(newCookie, { captcha_math, loginid: 'nobody' })).toEqual(wrong);
  expect(await login(newCookie, { captcha_math, password: encrypt('other') })).toEqual(wrong);
  expect(await login(newCookie, { captcha_math, password: 'sample' })).toEqual(wrong);
  // The smallest sum is 1 + 1 = 2, so '1' is wrong for any picture.
  expect(await login(newCookie, { captcha_math: '1' })).toEqual(wrong);
  // Without the cookie the server can't find the session that holds the sum.
  expect(await login('', { captcha_math })).toEqual(wrong);
  expect(await login('', {})).toEqual(wrong);
  expect(await initScript(newCookie)).toContain('Please sign on');

  // The refused attempts above didn't use up the sum, so it still counts here.
  const right = await login(newCookie, { captcha_math });
  expect(right.answer).toEqual([{ STATUS: 'SUCCESS' }]);
  expect(await initScript(right.cookie ?? '')).toContain('setApplicationNodeStr');
});

test('only the sum of the last picture counts', async () => {
  const { newCookie = '', result } = await openPicture();
  let next = await openPicture(newCookie);
  // Two pictures can have the same sum by chance, and then the old result would be right. The loop
  // draws until they differ.
  while (next.result === result) next = await openPicture(newCookie);
  expect(next.newCookie).toBeUndefined();
  expect((await login(newCookie, { captcha_math: result })).cookie).toBeNull();
  expect((await login(newCookie, { captcha_math: next.result })).cookie).toContain('JSESSIONID');
});

test('the session is that of the user who logs in', async () => {
  const { newCookie = '', result } = await openPicture();
  const { cookie } = await login(newCookie, { captcha_math: result, loginid: 'buyer1' });
  expect(await initScript(cookie ?? '')).toContain('PARTY_ORDERS_APP');
});
