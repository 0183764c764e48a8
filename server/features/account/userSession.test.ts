/*
 * Checks over HTTP how a user's picture, note, session and language last from one request to the
 * next. Each test gets a new server and client, so nothing that one test stores or ends can reach
 * another.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Fields } from '../../core/transport/request';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient, proofFor } from '../../testClient';

let server: SampleServer;
let client: ReturnType<typeof openClient>;

beforeEach(async () => {
  server = await startSampleServer();
  client = openClient(server);
});
afterEach(() => server.close());

test('a stored picture comes back as it was, as data and as an image', async () => {
  const address = `${server.url}/fulfilment/PictureServlet?imgHandle=GET_USER_IMAGE`;
  const headers = { Cookie: server.signOn() };
  // The zero byte and the bytes that aren't valid UTF-8 would show any step that handles the
  // picture as text. In base64 these four bytes are `iVAA/w==`.
  const bytes = new Uint8Array([0x89, 0x50, 0x00, 0xff]);
  const body = new FormData();
  body.set('upload', new File([bytes], 'me.png', { type: 'image/png' }));
  const store = await client.post('/fulfilment/PictureServlet?imgHandle=STORE_USER_IMAGE', body);
  expect(await store.text()).toContain('<body>{"success":"true"}</body>');

  const fields = { imgHandle: 'GET_USER_IMAGE' };
  const { response } = await (await client.post('/fulfilment/PictureServlet', fields)).json();
  expect(response.imageData).toBe('data:image/png;base64,iVAA/w==');
  // This value begins with `image/`, so the server sends the bytes themselves instead of JSON.
  const accepting = { ...headers, Accept: 'image/avif,*/*' };
  const image = await fetch(address, { headers: accepting });
  expect(new Uint8Array(await image.arrayBuffer())).toEqual(bytes);
});

test('a changed note stays as it was written, with the time of the change', async () => {
  expect((await client.send('LOAD_NOTE / VARNEL_NOTES')).MESSAGE).toBe('Call Nagpur');
  // The empty text checks that a user can clear the note. The other has markup and words between
  // at signs, which have to come back literally.
  for (const MESSAGE of ['', '<img src="https://a.test/@CSRF@"> @URL@ @NOW@']) {
    const { JSON_MAP } = await client.send('SAVE_NOTE / VARNEL_NOTES', { MESSAGE });
    // The time and the version from the answer to the change must equal those that a later load
    // gives.
    expect(await client.send('LOAD_NOTE / VARNEL_NOTES')).toEqual({ MESSAGE, ...JSON_MAP });
  }
});

test.each<Fields>([{ transactionCode: 'logout' }, { INVALIDATE_SESSION: 'Y' }])(
  'the logout by %o ends the session',
  async (fields) => {
    const logout = async () => (await client.post('/fulfilment/LoginServlet', fields)).json();
    // The same action shows both states: its answer is empty while the session lasts, and has a
    // `Status` once it has ended.
    expect(await client.send('ACTIVE_TOKEN / USER_PREF_CODE')).toEqual({});
    expect(await logout()).toEqual({ logout: 'success' });
    expect(await client.send('ACTIVE_TOKEN / USER_PREF_CODE')).toHaveProperty('Status');
    expect(await logout()).toEqual({ logout: 'session_timedout' });
  },
);

test("the page of an earlier session doesn't end the present one, and a request without a token does", async () => {
  const Cookie = server.signOn('seller2');
  const logout = async (token?: Fields) => {
    const body = new URLSearchParams({ transactionCode: 'logout', ...token });
    const init = { method: 'POST', headers: { Cookie }, body };
    return (await fetch(`${server.url}/fulfilment/LoginServlet`, init)).json();
  };
  // The proof comes from the session of seller1, but the cookie is that of seller2, so this logout
  // is refused. The next one succeeds with the same cookie, which also shows that the refused one
  // left the session alive.
  const earlier = proofFor(server, server.signOn('seller1'));
  expect(await logout(earlier)).toEqual({ logout: 'session_timedout' });
  expect(await logout()).toEqual({ logout: 'success' });
});

test('a changed language holds from the next start on', async () => {
  const PREFERENCE = JSON.stringify({
    PREFERENCE_TYPE: ['LANGUAGE'],
    PREFERENCE_VALUES: ['hi_IN'],
  });
  await client.send('UPDATE_USER_PREF / USER_PREF_CODE', { PREFERENCE });
  const script = await client.get('/fulfilment/MetadataServlet?module=PREFERENCES');
  expect(await script.text()).toContain('p.setPrimaryLang("hi_IN")');
});
