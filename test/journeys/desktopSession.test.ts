/*
 * Covers the session of a desktop user: the count of unread messages, the question to an idle
 * user, and the logout, failed and successful. `start` fills the shared variables that the helpers
 * read, so it comes first in each test. What the page shows is checked together with what the
 * server was asked.
 */
import type { Locator, Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { SampleServerOptions } from '#server/sampleServer';
import { type App, openApp } from './app';
import { desk } from './marketStage';

let app: App;
let page: Page;
let count: Locator;

afterEach(() => app.close());

async function start(options: SampleServerOptions = {}): Promise<void> {
  app = await openApp(options, desk);
  ({ page } = app);
  await app.startAtHome({}, '', 'desk1');
  count = page.locator('.alert-count');
  await count.waitFor();
  await app.atRest();
}

const dialog = () => page.getByRole('dialog');
const press = (name: string) => dialog().getByRole('button', { name, exact: true }).click();
/**
 * Returns the fields of the requests so far in which `name` has this value; it does not wait for
 * one still to come.
 */
const sent = (name: string, value: string) =>
  app.server.requests.map(({ fields }) => fields).filter((fields) => fields[name] === value);

it('the number of unread messages stands in the menu bar, and follows what the user reads', async () => {
  await start({ encryption: true });
  expect(await count.textContent()).toBe('2');
  const [request] = sent('INPUT_ACTION', 'GET_UNREAD_ALERT_COUNT');
  // The mark shows that the count is asked for as a piggyback request.
  expect(request).toMatchObject({ __PIGGYBACKREQUEST: 'Y' });
  await page.locator('[data-item-id=MESSAGES]').click();
  await press('Mark as read');
  await expect.poll(() => count.textContent()).toBe('0');
});

it('an idle user is asked to stay', async () => {
  await start();
  await page.evaluate("vq.systempreferences.setIdleSessionTimeoutInSeconds('900')");
  await page.evaluate('vq.startTimer()');
  await page.locator('#TIMEOUT_DIALOG_ID').waitFor();
  // Listening starts before the answer is given, so the request that keeps the session alive
  // cannot slip past.
  const keptAlive = app.server.next({ INPUT_ACTION: 'ACTIVE_TOKEN' });
  await press('Yes');
  await keptAlive;
  // "Yes" must start the timer again: the same dialog comes back without another call of
  // `startTimer`.
  await page.locator('#TIMEOUT_DIALOG_ID').waitFor();
  await press('No');
  await page.locator('#SUCCESS_LOGGEDOUT_WINDOW_ID').waitFor();
  expect(sent('transactionCode', 'logout')).toHaveLength(1);
});

it('after a failed logout the user goes on working, and a good one leaves the app', async () => {
  await start();
  const logOut = async () => {
    await page.getByText('Log out').click();
    await press('Yes');
  };
  // The refusal holds for one request, so the second logout below gets the usual answer of the
  // server.
  app.server.answer({ transactionCode: 'logout' }, { json: { logout: 'no' }, times: 1 });
  await logOut();
  await dialog().getByText('The logout failed.').waitFor();
  await press('OK');
  // Changing the workspace proves that the app still works after the refusal, and is not merely
  // still on the screen.
  await page.getByRole('tab', { name: 'Notices' }).click();
  await page.locator('#wstitle', { hasText: 'NOTICES' }).waitFor();
  await logOut();
  await page.locator('#SUCCESS_LOGGEDOUT_WINDOW_ID').waitFor();
  await press('OK');
  await page.waitForURL('**/logout.jsp');
});
