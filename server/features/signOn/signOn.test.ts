/*
 * Tests the sign-on through the server's own page. The form takes a user name and a return
 * address, and redirects there with a code. A GET of that address shows the code in a page, and a
 * POST spends it for a session cookie. Other tests cover a sign-on without a return address, which
 * gets its session directly, and return addresses that are refused.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';

let server: SampleServer;
let returnAddress: string;
/**
 * Collects what the server logs, so that the first test can check that no code or device data gets
 * there.
 */
const lines: string[] = [];

beforeAll(async () => {
  server = await startSampleServer({ log: (line) => lines.push(line) });
  const device = 'DEVICE_ID=SAMPLE-DEVICE-1&RESOLUTION=1080%20x%202340&client_id=100000000000001';
  returnAddress = `${server.url}/fulfilment/sdauth?isHybrid=H&${device}`;
});
afterAll(() => server.close());

/**
 * The return address has a query of its own. Encoding keeps its & signs from ending the parameter.
 */
const signOnAddress = (address: string) =>
  `${server.url}/VAVIZU/oauth/doLogin?redirect_uri=${encodeURIComponent(address)}`;

/**
 * With 'manual', fetch hands over the redirect itself, so that a test can read its status and
 * location.
 */
const postForm = (address: string, fields: Record<string, string>) =>
  fetch(address, { method: 'POST', body: new URLSearchParams(fields), redirect: 'manual' });

test('the way from the settings to a session', async () => {
  const settings = await (await fetch(`${server.url}/Hybrid.xml`)).text();
  expect(settings).toContain(`<qev-url>${server.url}/VAVIZU/oauth/</qev-url>`);

  const form = await (await fetch(signOnAddress(returnAddress))).text();
  const hidden = /name="redirect_uri" value="([^"]*)"/.exec(form)?.[1];
  expect(hidden?.replaceAll('&amp;', '&')).toBe(returnAddress);

  const fields = { redirect_uri: returnAddress, loginid: 'nobody' };
  // The address in the query is empty here, so the one from the form's hidden field has to count.
  const refused = await postForm(signOnAddress(''), fields);
  expect(refused.status).toBe(200);
  expect(await refused.text()).toContain('Unknown name. Sign on as seller1.');
  const accepted = await postForm(signOnAddress(''), { ...fields, loginid: 'seller1' });
  // The refused attempt issued no code, so this is the server's first.
  const codeAddress = `${returnAddress}&code=SAMPLE-CODE-1`;
  expect([accepted.status, accepted.headers.get('location')]).toEqual([303, codeAddress]);

  const codePage = await (await fetch(codeAddress)).text();
  expect(JSON.parse(/var obj = (.*);<\/script>/.exec(codePage)?.[1] ?? '')).toEqual({
    isHybrid: 'H',
    authCode: 'SAMPLE-CODE-1',
    response: [{ STATUS: 'SUCCESS', orderPaymentStatus: '', orderPaymentContractNumber: '' }],
  });

  // Reading the page above left the code valid. This POST spends it, after which both methods
  // refuse it.
  const session = await fetch(codeAddress, { method: 'POST' });
  expect(await session.json()).toEqual({ STATUS: 'SUCCESS' });
  expect(session.headers.get('set-cookie')).toMatch(/^JSESSIONID=[\w-]+; Path=\/$/);
  expect((await fetch(codeAddress, { method: 'POST' })).status).toBe(401);
  expect((await fetch(codeAddress)).status).toBe(400);
  expect(lines.join('\n')).not.toMatch(/SAMPLE-CODE|DEVICE|Hybrid/);
});

test('a return address may hold blanks that were not encoded', async () => {
  // The blank in the resolution is sent bare, and the redirect must have it as %20 again.
  const fields = { redirect_uri: returnAddress.replaceAll('%20', ' '), loginid: 'seller1' };
  const { headers } = await postForm(signOnAddress(''), fields);
  expect(headers.get('location')).toContain(`${returnAddress}&code=`);
});

test('a sign-on without a return address ends on a page of its own', async () => {
  const address = `${server.url}/VAVIZU/oauth/doLogin`;
  expect(await (await fetch(address)).text()).toContain('id="signon"');
  expect(await (await postForm(address, { loginid: 'nobody' })).text()).toContain('Unknown name');
  const done = await postForm(address, { redirect_uri: '', loginid: 'seller1' });
  expect(done.status).toBe(200);
  expect(await done.text()).toMatch(/You are signed on<.*href="\/index.html"/s);
  const headers = { Cookie: done.headers.get('set-cookie')?.split(';')[0] ?? '' };
  const script = `${server.url}/fulfilment/MetadataServlet?module=INIT`;
  expect(await (await fetch(script, { headers })).text()).toContain('setApplicationNodeStr');
});

test.each([
  'https://example.org/',
  'https://example.org/fulfilment/sdauth?',
  '@URL@/"><script>',
  '@URL@@example.org/fulfilment/sdauth?',
])('the sign-on leads nowhere else: %s', async (mark) => {
  const address = mark.replace('@URL@', server.url);
  // The address is checked before the method matters, so neither the form nor a valid user name
  // gets past it.
  for (const method of ['GET', 'POST']) {
    const answer = await fetch(`${signOnAddress(address)}&loginid=seller1`, { method });
    expect(answer.status).toBe(400);
    const escaped = address.replaceAll('"', '&quot;').replaceAll('<', '&lt;');
    expect(await answer.text()).toContain(escaped.replaceAll('>', '&gt;'));
  }
});
