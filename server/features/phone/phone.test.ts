/*
 * Runs two sample servers to test what the phone's pages ask of their own server. The tests post
 * to `page`, which connects to `target`, compares its certificate with the expected fingerprints
 * and hands back its answer. Only `target` gets the known certificate. What it has recorded in
 * `requests` shows whether anything reached it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { makeCertificate } from '../../core/transport/certificate';
import { type SampleServer, startSampleServer } from '../../sampleServer';

const certificate = makeCertificate();
/**
 * The target never presents this certificate, so its fingerprints have the right form but do not
 * match.
 */
const other = makeCertificate();
/**
 * Pinned requests expect `A1:B2` as `a1b2`, while the validation expects `A1 B2`. The two forms
 * are not interchangeable.
 */
const plain = (fingerprint: string) => fingerprint.replaceAll(':', '').toLowerCase();
const inPairs = (fingerprint: string) => fingerprint.replaceAll(':', ' ');

let page: SampleServer;
let target: SampleServer;

beforeAll(async () => {
  page = await startSampleServer();
  target = await startSampleServer({ certificate });
});
afterAll(() => Promise.all([page.close(), target.close()]));

const ask = (path: string, fields: Record<string, string>, cookie = '') =>
  fetch(page.url + path, {
    method: 'POST',
    headers: { Cookie: cookie },
    body: new URLSearchParams(fields),
  });

/**
 * This is a function because the target's port is known only after `beforeAll` has started it.
 */
const preferences = () => ({
  method: 'POST',
  host: 'localhost',
  port: Number(new URL(target.url).port),
  path: '/fulfilment/MetadataServlet',
  headers: { 'Content-type': 'application/x-www-form-urlencoded' },
  body: 'module=PREFERENCES',
  userAgent: 'Phone',
});

/**
 * The fingerprints are joined with commas, at which the server splits them. An empty list becomes
 * an empty text, which equals no fingerprint.
 */
async function send(fingerprints: string[], change: object = {}, cookie?: string) {
  const request = JSON.stringify({ ...preferences(), ...change });
  return ask('/phone/pinned', { fingerprints: fingerprints.join(), request }, cookie);
}

// In the second case the right fingerprint comes last, so the whole list has to be searched, not
// only its first entry.
test.each([
  ['SHA-1', [plain(certificate.sha1)]],
  ['SHA-256', [plain(other.sha256), plain(certificate.sha256)]],
])('a request goes to the server with the right %s fingerprint', async (_, fingerprints) => {
  const { answer } = await (await send(fingerprints, {}, target.signOn())).json();
  expect(answer.statusCode).toBe(200);
  expect(answer.body).toContain('setFramework("jqtbs")');
  expect(target.requests.at(-1)).toMatchObject({
    method: 'POST',
    fields: { module: 'PREFERENCES' },
    headers: { 'user-agent': 'Phone' },
    origin: target.url,
  });
});

// A status such as 500 is still an `answer`, because `error` is kept for connections that fail or
// are refused. The rupee sign shows that text beyond ASCII survives the way back.
test('answers of any status come back whole, with their cookies', async () => {
  const path = '/VAVIZU/oauth/doLogin?loginid=seller1';
  const signOn = await send([plain(certificate.sha1)], { path });
  expect(signOn.headers.get('set-cookie')).toMatch(/^JSESSIONID=/);
  target.answer({ module: 'PREFERENCES' }, { status: 500, text: 'No ₹', times: 1 });
  const failed = await (await send([plain(certificate.sha1)])).json();
  expect(failed).toEqual({ answer: { statusCode: 500, body: 'No ₹' } });
});

// The third case has the right certificate, but its fingerprint still contains colons and
// capitals. The server converts only the fingerprint that it reads from the certificate, so the
// two differ. `example.org` is refused by its name, before any connection is opened.
test.each([
  ['another fingerprint', [plain(other.sha256)], {}, 'CONNECTION_NOT_SECURE'],
  ['no fingerprint', [], {}, 'CONNECTION_NOT_SECURE'],
  ['a fingerprint in another form', [certificate.sha256], {}, 'CONNECTION_NOT_SECURE'],
  ['another machine', [plain(certificate.sha1)], { host: 'example.org' }, /^CONNECTION_FAILED: /],
  ['a closed port', [plain(certificate.sha1)], { port: 1 }, /^CONNECTION_FAILED: /],
])('with %s nothing is sent', async (_, fingerprints, change, message) => {
  const before = target.requests.length;
  const { error } = await (await send(fingerprints, change)).json();
  expect(error).toMatch(message);
  expect(target.requests).toHaveLength(before);
});

test('the server validation compares one fingerprint', async () => {
  const validate = async (fingerprint: string, address = `${target.url}/fulfilment/`) =>
    (await ask('/phone/validate', { address, fingerprint })).json();
  expect(await validate(inPairs(certificate.sha1))).toEqual({ answer: 'CONNECTION_SECURE' });
  expect(await validate(inPairs(certificate.sha256))).toEqual({ answer: 'CONNECTION_SECURE' });
  expect(await validate(inPairs(other.sha1))).toEqual({ error: 'CONNECTION_NOT_SECURE' });
  // The page's server does not speak TLS, so the handshake fails before there is a certificate to
  // compare. Hence the message differs from the one for a wrong fingerprint.
  const withoutTls = await validate(inPairs(certificate.sha1), page.url);
  expect(withoutTls.error).toMatch(/^CONNECTION_FAILED: /);
});

test('all cookies of the page expire', async () => {
  // The value `a=b` contains the separator itself, and only the part before the first `=` may
  // count as the name.
  const { headers } = await ask('/phone/cookies', {}, 'JSESSIONID=1; other=a=b');
  expect(headers.getSetCookie()).toEqual([
    'JSESSIONID=; Path=/; Max-Age=0',
    'other=; Path=/; Max-Age=0',
  ]);
  // Without cookies, splitting the empty header yields one empty name, which must not become a
  // cookie.
  expect((await ask('/phone/cookies', {})).headers.getSetCookie()).toEqual([]);
  expect((await fetch(`${page.url}/phone/cookies`)).status).toBe(404);
});
