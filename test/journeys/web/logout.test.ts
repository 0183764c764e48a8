/*
 * Logs out twice through the confirming dialog, first with a refusal and then for good. The
 * refusal is made up for one request only, so the second attempt gets the server's own answer and
 * ends on index.html. Between the two, opening another workspace shows that the app still works.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type App, openApp } from '../app';
import { desk } from '../marketStage';

let app: App;

beforeEach(async () => {
  app = await openApp({}, desk);
});
afterEach(() => app.close());

const logout = { transactionCode: 'logout' };

it('after a failed logout the user goes on working, and a good one leaves the app', async () => {
  const { page, server } = app;
  await app.startAtHome({}, '', 'web1');
  const dialog = page.getByRole('dialog');
  const press = (name: string) => dialog.getByRole('button', { name }).click();
  const logOut = async () => {
    await page.getByRole('button', { name: 'Log out' }).click();
    await page.locator('#USERDEF_YES').click();
  };
  server.answer(logout, { json: { logout: 'no' }, times: 1 });
  await logOut();
  await dialog.getByText('The logout failed.').waitFor();
  // One confirmed logout sends one request, with no repeat after the refusal.
  expect(server.requests.filter(({ fields }) => fields.transactionCode)).toHaveLength(1);
  await press('OK');
  await expect.poll(() => dialog.count()).toBe(0);
  await page.locator('.subNav').getByRole('link', { name: 'Lists' }).click();
  await page.waitForURL('**WORKSPACE_ID=LISTS_WS**');

  await logOut();
  await page.locator('#SUCCESS_LOGGEDOUT_WINDOW_ID').waitFor();
  await press('OK');
  await page.waitForURL('**/index.html');
});
