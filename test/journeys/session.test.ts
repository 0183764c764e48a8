/*
 * Checks when a session ends and what the home page tells its user. Each test starts the app with
 * its own settings under an installed clock, so minutes of silence pass at once, and then judges
 * by the dialogs and by the requests that the server has received. The start waits for late
 * answers first, because these would count as activity and shift the idle time.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { type App, beforeHome } from './app';
import { openStage, widgetFrame } from './stage';

let app: App;
let page: Page;

afterEach(() => app.close());

async function start(settings = {}): Promise<void> {
  app = await openStage({ settings });
  ({ page } = app);
  await page.clock.install();
  const answered: string[] = [];
  // Listening has to begin before the app starts, or the picture's answer could pass unnoticed and
  // the poll below would wait in vain.
  page.on('requestfinished', (request) => answered.push(request.url()));
  await app.startAtHome();
  // Each answer counts as activity, and the user's picture may arrive after all widgets.
  for (const id of ['FILTER_APP', 'ORDERS_APP', 'MORE_APP']) await widgetFrame(page, id).waitFor();
  await expect.poll(() => answered.join()).toContain('PictureServlet');
}

const dialog = () => page.getByRole('dialog');
const logout = { method: 'POST', transactionCode: 'logout' };
const hasLoggedOut = () =>
  app.server.requests.some(({ fields }) => fields.transactionCode === 'logout');

it('an idle user is asked to stay, and silence ends the session', async () => {
  await start({ setIdleSessionTimeoutInSeconds: '600000' });
  // The clock counts in milliseconds, and the setting of 600000 proves to do so too: nothing is
  // asked after 590,000, and the question comes with the next 10,000. Another 60,000 without a
  // reply end the session.
  await page.clock.fastForward(590_000);
  expect(await dialog().count()).toBe(0);
  await page.clock.fastForward(10_000);
  await dialog().getByText('You have been idle.').waitFor();
  expect(hasLoggedOut()).toBe(false);
  await page.clock.fastForward(60_000);
  await dialog().getByText('You are logged out.').waitFor();
  expect(hasLoggedOut()).toBe(true);
  await dialog().getByRole('button', { name: 'OK' }).tap();
  await page.waitForURL('**/index.html');
  // The landing page has taken the place of the home page, which would only lead here again.
  await page.goBack();
  expect(page.url()).toContain(beforeHome);
});

it('the session ends with the page, but not when the app loads its page again', async () => {
  await start({ setInvalidateSessionOnBrowserClose: 'Y' });
  // Status 205 makes the app load its page again. This must not pass for closing it, although the
  // old page goes away in both cases.
  app.server.answer({ INPUT_ACTION: 'RESET' }, { status: 205 });
  // The wait begins before the request, since the page may have loaded again before a later line
  // could listen.
  const reloaded = page.waitForEvent('load');
  await page.evaluate(() => vq.ajax({ params: { INPUT_ACTION: 'RESET' } }));
  await reloaded;
  await widgetFrame(page, 'MORE_APP').waitFor();
  expect(hasLoggedOut()).toBe(false);

  // Leaving for another address does end the session. The page is gone by then, so only the server
  // can tell, and it has to be asked beforehand.
  const ended = app.server.next(logout);
  await page.goto('about:blank');
  await ended;
});

// The first answer is JSON inside an HTML body, with success as a string and a bare "&" that must
// be shown as it is. The second has no usable body, so the app uses its own message.
it.each([
  [{ text: '<body>{"success":"false","data":{"response":"Size & type"}}</body>' }, 'Size & type'],
  [{ status: 404 }, 'The system could not answer. Please try again.'],
])('a picture that the server answers with %j is told', async (answer, message) => {
  await start();
  app.server.answer({ imgHandle: 'STORE_USER_IMAGE' }, answer);
  await page.evaluate('vq.editUploadPicture()');
  const picture = { name: 'me.png', mimeType: 'image/png', buffer: Buffer.from('picture') };
  await page.locator('#uploadPic').setInputFiles(picture);
  await dialog().getByRole('button', { name: 'OK' }).tap();
  await dialog().getByText(message, { exact: true }).waitFor();
  // Whatever the failure, neither the input for the file nor the load mask may stay behind.
  expect(await page.locator('#uploadPic, [data-item-id="load-mask"]').count()).toBe(0);
});
