/*
 * Drives the login page in a browser against a sample server, and checks both what the user reads
 * and what the server has received. Each test opens an app of its own and keeps it in variables
 * that the helpers share, so a helper may only run once a test has filled them. Except in the
 * logout test, `start` does this, and also changes settings and replaces the home page with a
 * plain one. Replies are prepared before the step that asks for them, while `requestsTo` tells
 * afterwards what has arrived.
 */
import { afterEach, expect, it } from 'vitest';
import { makeCertificate } from '#server/core/transport/certificate';
import type { SampleServerOptions } from '#server/sampleServer';
import { type App, openApp } from './app';
import { changeSettings } from './settings';

const homePage = '<!doctype html><title>Home</title>';
const loginPath = '/VAVIZU/oauth/authenticate';

let app: App;
let { server, page } = {} as App;

afterEach(() => app.close());

async function start(changes: Record<string, string> = {}, options?: SampleServerOptions) {
  app = await openApp(options);
  // Without the parentheses, the opening brace would begin a block instead of an assignment.
  ({ server, page } = app);
  changeSettings(server, changes);
  server.answer({ path: '/VQHome.html' }, { text: homePage });
  await app.start();
}

async function openLoginPage() {
  await page.goto(`${server.url}/login.html`);
  // The width is 0 until the picture has loaded and undefined without the element, and both keep
  // the wait going.
  await page.waitForFunction(
    () => document.querySelector<HTMLImageElement>('#captcha')?.naturalWidth,
  );
}

const login = () => page.getByRole('button', { name: 'LOGIN' }).click();

async function fill(userId: string, password: string, answer: string) {
  await page.getByPlaceholder('Username').fill(userId);
  await page.getByPlaceholder('Password').fill(password);
  await page.getByLabel('Type the characters').fill(answer);
}

/**
 * Reads the text before the click can remove the dialog, and splits it at runs of line breaks. A
 * refused login gives title, message and button, as in ['Login Failure', 'Bad captcha', 'ok'].
 */
async function closeDialog() {
  const dialog = page.getByRole('dialog');
  const text = await dialog.innerText();
  await dialog.getByRole('button').first().click();
  return text.split(/\n+/);
}

const requestsTo = (path: string) => server.requests.filter((request) => request.path === path);
const isAtHome = () => page.waitForURL('**/VQHome.html');

it('a user logs on, and later without a network', async () => {
  await start();
  await openLoginPage();
  const reminders = page.getByRole('alert').filter({ hasText: 'Please' });
  await login();
  expect(await reminders.allInnerTexts()).toEqual(['Please enter your valid user id']);
  await fill('u1', '', '');
  await login();
  expect(await reminders.allInnerTexts()).toEqual(['Please enter your password']);
  await fill('u1', 'p1', '');
  await login();
  expect(await reminders.allInnerTexts()).toEqual(['Please enter answer']);
  expect(requestsTo(loginPath)).toEqual([]);

  server.answer({ path: loginPath }, { json: [{ ERROR_MESSAGE: 'Bad captcha' }], times: 1 });
  await fill('u1', 'p1', '7');
  await login();
  expect(await closeDialog()).toEqual(['Login Failure', 'Bad captcha', 'ok']);
  const [request] = requestsTo(loginPath);
  expect(
    Object.keys(request?.fields ?? {})
      .slice(0, 9)
      .join(),
  ).toBe(
    'action,redirect_uri,state,client_id,loginid,password,transactionCode,captcha_math,isHybrid',
  );
  // On an array this compares whole values, so a longer one that happens to contain p1 does no
  // harm.
  expect(Object.values(request?.fields ?? {})).not.toContain('p1');
  // Given as a string, the expression can use a global of the page that TypeScript doesn't know.
  // The promise turns the callback into a value to wait for.
  const log = await page.evaluate('new Promise((done) => varnelHybridUtil.readLogFile(done))');
  expect(log).toContain('\nVQM_0_0_6: Login Error - "Bad captcha" : ""');

  server.answer({ path: loginPath }, { json: [{ STATUS: 'UNSUCCESSFUL' }], times: 1 });
  expect(await page.getByPlaceholder('Password').inputValue()).toBe('');
  await fill('u1', 'p1', '7');
  await login();
  expect(await closeDialog()).toEqual(['Login Failure', 'Login invalid', 'ok']);

  server.answer({ path: loginPath }, { json: [{ STATUS: 'SUCCESS' }], times: 1 });
  await fill('u1', 'p1', '7');
  await login();
  await isAtHome();

  // The offline logins build on the success just before, with u1 and p1. The page must load while
  // there is still a network.
  await openLoginPage();
  // Only a phone has the app's pages without a network.
  await page.route('**/VQHome.html', (route) =>
    route.fulfill({ body: homePage, contentType: 'text/html' }),
  );
  await page.context().setOffline(true);
  // One pair has the known user with a wrong password, the other the right password with an
  // unknown user, so neither half alone may be enough.
  for (const [userId, password] of [
    ['u1', 'wrong'],
    ['u2', 'p1'],
  ] as const) {
    await fill(userId, password, '7');
    await login();
    expect(await closeDialog()).toContain('Login Failure');
  }
  await fill('u1', 'p1', '7');
  await login();
  await isAtHome();
  // One request each for the bad captcha, the refusal and the success; the offline attempts add
  // none.
  expect(requestsTo(loginPath)).toHaveLength(3);
});

const certificate = makeCertificate();
/**
 * The setting gets blanks where the certificate has colons: AB:CD would become AB CD.
 */
const fingerprint = certificate.sha256.replaceAll(':', ' ');

/**
 * Fetches the picture again as text and reads the sum from it: with `>3 + 4 =` the result is '7'.
 * If the pattern finds nothing, both numbers are undefined and the answer becomes 'NaN'.
 */
async function solveCaptcha() {
  const picture = await page.evaluate(async () => {
    const { src } = document.querySelector('#captcha') as HTMLImageElement;
    return (await fetch(src)).text();
  });
  const [, first, second] = />(\d+) \+ (\d+) =/.exec(picture) ?? [];
  return String(Number(first) + Number(second));
}

it('a user who logs on in a new browser can log out again', async () => {
  // Without `start`, the sample server's own home page appears, which has the list and the logout
  // used below.
  app = await openApp();
  ({ server, page } = app);
  await openLoginPage();
  // Phones add a blank after a word that they have suggested.
  await fill('seller1 ', 'sample', await solveCaptcha());
  await login();
  await isAtHome();
  // After a logout, a late request of the start would open the landing page.
  await page.locator('.ws-list-row').first().waitFor();
  await page.evaluate('logoutSuccess()');
  await page.waitForURL('**/index.html');
});

it.each([
  ['the web view', {}, {}],
  [
    'the certificate check',
    { 'ssl-validation-required': 'true', 'certificate-fingerprint': fingerprint },
    { certificate },
  ],
])(
  'over %s the server seals its answer, with a key agreed on at the second try',
  async (_, changes, options) => {
    await start(
      { ...changes, 'login-encryption-required': 'true' },
      { ...options, encryption: true },
    );
    // The first request for a key fails. The exchange therefore hasn't happened once the page is
    // open, and the login has to bring it about, exactly once.
    server.answer({ path: '/fulfilment/gpk' }, { status: 500, times: 1 });
    await openLoginPage();
    expect(requestsTo('/fulfilment/hs')).toEqual([]);
    await fill('seller1', 'sample', await solveCaptcha());
    await login();
    await isAtHome();
    expect(requestsTo('/fulfilment/hs')).toHaveLength(1);
  },
);

it.each([
  [
    'another certificate',
    { 'ssl-validation-required': 'true', 'certificate-fingerprint': makeCertificate().sha1 },
    'Connection is not Secure',
  ],
  [
    'a damaged fingerprint',
    { 'ssl-validation-required': 'true', 'certificate-fingerprint': 'AB CD' },
    'Invalid fingerprint abcd',
  ],
  ['an empty login salt', { 'login-salt': '' }, 'Login Error'],
])('with %s no password is sent', async (_, changes, message) => {
  await start(changes, { certificate });
  await openLoginPage();
  await fill('u1', 'p1', '7');
  await login();
  expect(await closeDialog()).toEqual(['Varnel Technology', message, 'ok']);
  expect(await page.getByPlaceholder('Password').inputValue()).toBe('');
  expect(requestsTo(loginPath)).toEqual([]);
});

it('a new server address must be one', async () => {
  await start();
  await openLoginPage();
  await page.getByRole('heading', { name: 'Zav' }).click();
  await page.getByRole('button', { name: 'CHANGE SERVER' }).click();
  const prompt = page.getByRole('dialog', { name: 'Server Details' });
  for (const address of ['localhost:8080', 'javascript:alert(1)', 'http://h/x?y']) {
    await prompt.getByRole('textbox').fill(address);
    await prompt.getByRole('button').click();
    // A refused address gives way to the current one, and the prompt stays open for the next try.
    await expect.poll(() => prompt.getByRole('textbox').inputValue()).toBe(server.url);
  }
  await prompt.getByRole('textbox').fill('http://localhost:8080/');
  await prompt.getByRole('button').click();
  const stored = () => page.evaluate(() => [localStorage.appUrl, localStorage.appServer]);
  await expect
    .poll(stored)
    .toEqual(['http://localhost:8080/fulfilment/', 'http://localhost:8080/']);
});

it('the log starts anew only when it was sent', async () => {
  await start();
  await openLoginPage();
  const readLog = () =>
    page.evaluate<string>('new Promise((done) => varnelHybridUtil.readLogFile(done))');
  await page.evaluate(() => localStorage.setItem('phone.mailClosed', '"cancelled"'));
  await page.getByRole('heading', { name: 'Zav' }).click();
  const sendLogs = page.getByRole('button', { name: 'SEND LOGS' });
  await page.evaluate('varnelHybridUtil.logToFile("kept")');
  const before = await readLog();
  expect(before).toContain('"kept"');
  await sendLogs.click();
  // Without this wait, the log could be read before the mail has gone out, and an unchanged log
  // would prove nothing.
  await page.waitForFunction('sessionStorage["phone.outbox"]');
  expect(await readLog()).toBe(before);
  await page.evaluate(() => localStorage.setItem('phone.mailClosed', '"sent"'));
  await sendLogs.click();
  // Without the m flag the anchors span the whole log, so these two lines must be all that is
  // left.
  await expect
    .poll(readLog)
    .toMatch(/^VQM_0_0_1: APP STARTED .*\nVQM_1_1_1 : "Logs Cleared" .*\n$/);
});
