/*
 * These tests leave the app by the back key and by a logout, and check the questions, the page
 * that follows and what stays in local storage. They share one app, which each test starts through
 * the local start function and which is closed after each. Leaving by the back key keeps the saved
 * state, whereas a full logout removes it too.
 */
import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';

let app: App;

afterEach(() => app.close());

async function startAtHome() {
  app = await openApp();
  await app.startAtHome({ stateData: '{}', response: 'locked' });
  // After a logout, a late request of the start would open the landing page.
  await app.page.locator('.ws-list-row').first().waitFor();
}

/**
 * Returns those of the two keys that still exist, whatever their values are.
 */
const stored = () =>
  app.page.evaluate(() => ['stateData', 'response'].filter((key) => key in localStorage));

const pressBack = () => app.page.evaluate(() => document.dispatchEvent(new Event('backbutton')));

it('the back key asks before it leaves the home page', async () => {
  await startAtHome();
  const { page } = app;
  const question = page.getByRole('dialog', { name: 'Confirm Logout' });
  await pressBack();
  expect(await question.innerText()).toContain('Do you want to Logout ?');
  await question.getByRole('button', { name: 'Cancel' }).click();
  // The next press must open a new question, so the old one has to be gone first.
  await question.waitFor({ state: 'detached' });
  expect(page.url()).toMatch(/VQHome\.html$/);
  expect(await stored()).toContain('response');
  await pressBack();
  await question.getByRole('button', { name: 'Logout' }).click();
  await page.waitForURL('**/login.html');
  expect(await stored()).toEqual(['stateData']);
});

it('the back key goes one step back from a workspace', async () => {
  await startAtHome();
  const { page } = app;
  // A change of the hash alone loads no page but adds a step to the history, which the back key
  // can then undo.
  await page.evaluate(() => location.assign('#WORKSPACE_ID=ORDERS_WS'));
  await pressBack();
  // The pattern has to match the whole address, so it fits only once the hash is gone.
  await page.waitForURL('**/VQHome.html');
  expect(await page.getByRole('dialog').count()).toBe(0);
});

it('a logout ends the session and cleans up', async () => {
  await startAtHome();
  const { page, server } = app;
  // The first two flags tell of personal data, and the third of the date format, which outlives
  // the logout.
  const ofUser = () =>
    page.evaluate(() => [
      Object.keys(localStorage).some((key) => key.includes('USER_IMAGE')),
      localStorage.APP_PREFERENCES.includes('Asha'),
      localStorage.APP_PREFERENCES.includes('dd/MM/yyyy'),
    ]);
  // All three must be true before the logout, or their absence afterwards would prove nothing.
  await expect.poll(ofUser).toEqual([true, true, true]);
  await page.evaluate('zavLogoutUser()');
  await page.getByRole('dialog').getByRole('button', { name: 'No' }).click();
  expect(await page.getByRole('dialog').count()).toBe(0);
  await page.evaluate('zavLogoutUser()');
  // The request is awaited from before the click, so that it can't slip by.
  const logout = server.next({ method: 'POST', path: '/VAVIZU/oauth/logout' });
  await page.getByRole('dialog').getByRole('button', { name: 'Yes' }).click();
  const returnPage = encodeURIComponent(`${server.url}/fulfilment/logout.jsp`);
  expect((await logout).query).toBe(`client_id=100000000000001&redirect_uri=${returnPage}`);
  await page.waitForURL('**/index.html');
  expect(await stored()).toEqual([]);
  expect(await ofUser()).toEqual([false, false, true]);
});

it.each([{ status: 500 }, { json: [{ STATUS: 'FAILURE' }] }])(
  'a logout that the server refuses with %j is told',
  async (reply) => {
    await startAtHome();
    const { page, server } = app;
    server.answer({ path: '/VAVIZU/oauth/logout' }, reply);
    await page.evaluate('zavLogoutUser()');
    await page.getByRole('dialog').getByRole('button', { name: 'Yes' }).click();
    await page.getByText('Logout Error').waitFor();
    expect(page.url()).toMatch(/VQHome\.html$/);
  },
);
