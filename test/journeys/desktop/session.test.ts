/*
 * Checks what surrounds the work on a desk: the count of unread messages, refused requests, the
 * limit for idle users, logging out and opening other pages. Each test calls start first, which
 * sets the desk, the page and the messages entry that the small helpers read when they are called.
 * Many tests script the server: they hold or replace an answer and wait for the request that
 * should arrive.
 */
import type { Locator, Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { SampleServerOptions } from '#server/sampleServer';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
let page: Page;
let messages: Locator;

afterEach(() => desk.close());

async function start(options: SampleServerOptions = {}): Promise<void> {
  desk = await openDesk(options);
  ({ page } = desk);
  messages = page.locator('[data-item-id=MESSAGES]');
}

const dialog = () => page.getByRole('dialog');
const press = (name: string) => dialog().getByRole('button', { name, exact: true }).click();
const count = () => messages.locator('.alert-count').textContent();
/**
 * Returns the fields of all matching requests since the desk was opened, so a length of 1 means
 * once in the whole test.
 */
const sent = (name: string, value: string) =>
  desk.server.requests.map(({ fields }) => fields).filter((fields) => fields[name] === value);

it('the number of unread messages stands in the menu bar, and follows what the user reads', async () => {
  await start({ encryption: true });
  await expect.poll(count).toBe('2');
  const [request] = sent('INPUT_ACTION', 'GET_UNREAD_ALERT_COUNT');
  // The flag must come with the first count that the server is asked for.
  expect(request).toMatchObject({ __PIGGYBACKREQUEST: 'Y' });
  await messages.click();
  // While one count is loading, no other is requested.
  await dialog().waitFor();
  await desk.atRest();
  await press('Mark as read');
  await expect.poll(count).toBe('0');
});

it('a count that fails disturbs nobody', async () => {
  await start();
  const release = desk.server.hold({ INPUT_ACTION: 'GET_UNREAD_ALERT_COUNT' }, { status: 500 });
  // The wait is set up before the click that causes the request, and awaited after it.
  const asked = desk.server.next({ INPUT_ACTION: 'GET_UNREAD_ALERT_COUNT' });
  await page.getByRole('tab', { name: 'Notices' }).click();
  await asked;
  await page.getByRole('tab', { name: 'My desk' }).click();
  const covers = page.locator('dialog, .vq-mask');
  // The count is still being held here, so this shows that a pending request neither covers the
  // page nor opens a dialog.
  await expect.poll(() => covers.count()).toBe(0);
  // Listening begins before the answer is released, or the response could pass unseen.
  const failed = page.waitForResponse((response) => response.status() === 500);
  release();
  await failed;
  await desk.atRest();
  // Checked once and at rest, since a poll would also accept a message that shows briefly and goes
  // away.
  expect(await covers.count()).toBe(0);
});

it('a refused request is told, and the user goes on where it was sent', async () => {
  await start();
  desk.server.answer({ imgHandle: 'STORE_USER_IMAGE' }, { status: 403 });
  await page.locator('#picedit').click();
  const picture = { name: 'me.png', mimeType: 'image/png', buffer: Buffer.from('picture') };
  await page.locator('input[type=file]').setInputFiles(picture);
  await press('Upload Picture');
  await dialog().getByText('The server did not answer as it should.').waitFor();
  // The mask over the page has to go even though the upload failed, or the buttons below could not
  // be reached.
  await expect.poll(() => page.locator('.vq-mask').count()).toBe(0);
  await press('OK');
  // The window for the picture is still open behind the message and closes separately.
  await press('Cancel');
  await expect.poll(() => dialog().count()).toBe(0);
});

it('an idle user is asked to stay', async () => {
  await start();
  await page.evaluate("vq.systempreferences.setIdleSessionTimeoutInSeconds('900')");
  await page.evaluate('vq.startTimer()');
  await page.locator('#TIMEOUT_DIALOG_ID').waitFor();
  const keptAlive = desk.server.next({ INPUT_ACTION: 'ACTIVE_TOKEN' });
  await press('Yes');
  await keptAlive;
  // After a Yes the question must come a second time, which shows that the idle time is measured
  // again.
  await page.locator('#TIMEOUT_DIALOG_ID').waitFor();
  await press('No');
  await page.locator('#SUCCESS_LOGGEDOUT_WINDOW_ID').waitFor();
  expect(sent('transactionCode', 'logout')).toHaveLength(1);
});

it('whoever types after a long silence loses no letter while the server hears of it', async () => {
  await start();
  await page.getByRole('tab', { name: 'Forms' }).click();
  await page.getByRole('tab', { name: 'Sending' }).click();
  await page.getByRole('button', { name: 'Request a payout' }).click();
  const amount = dialog().getByRole('textbox', { name: 'Amount' });
  await amount.click();
  await desk.atRest();
  // Keeps the answer back, so that the next letters are typed while the request is under way.
  const release = desk.server.hold({ INPUT_ACTION: 'ACTIVE_TOKEN' });
  const told = desk.server.next({ INPUT_ACTION: 'ACTIVE_TOKEN' });
  // Moves the page's clock 360,000 ms ahead, which is six minutes. The original function is kept
  // in a constant, because the new one would otherwise call itself without end, and the braces
  // keep that constant out of the global scope.
  await page.evaluate('{ const { now } = Date; Date.now = () => now() + 6 * 60_000; }');
  await page.keyboard.type('1');
  await told;
  await page.keyboard.type('25');
  release();
  await desk.atRest();
  await page.keyboard.type('00');
  // The keys 1, 25 and 00 were typed before, during and after the request, and all five must be
  // there in order.
  expect(await amount.inputValue()).toBe('12500');
});

it('after a failed logout the user goes on working, and a good one leaves the app', async () => {
  await start();
  const states = () => page.evaluate(() => Object.keys(sessionStorage));
  const logOut = async () => {
    await page.getByRole('button', { name: 'Log out' }).click();
    await press('Yes');
  };
  // Limited to one answer, so the second logout gets the server's usual reply.
  desk.server.answer({ transactionCode: 'logout' }, { json: { logout: 'no' }, times: 1 });
  await logOut();
  await dialog().getByText('The logout failed.').waitFor();
  await press('OK');
  // Opening another workspace proves that the app still works after the failure.
  await desk.openTab('Notices');
  await page.locator('#wstitle', { hasText: 'NOTICES' }).waitFor();

  // Plants a stored state, so that its absence later shows the logout has removed it.
  await page.evaluate(() => sessionStorage.setItem('ys-a_GV', '1'));
  await logOut();
  await page.locator('#SUCCESS_LOGGEDOUT_WINDOW_ID').waitFor();
  expect(await states()).not.toContain('ys-a_GV');
  await press('OK');
  await page.waitForURL('**/index.html');
});

it('only pages of our own server get the token of the session, and reach the app', async () => {
  await start();
  const { context, errors } = desk;
  // The foreign address is answered within the browser, so the test does not depend on the
  // network.
  await context.route('https://example.org/**', (route) => route.fulfill({ body: 'Rates' }));
  const open = async (address: string) => {
    const opened = context.waitForEvent('page');
    await page.evaluate((url) => vq.openNewWindow?.(url, 'helpwin'), address);
    const shown = await opened;
    // A new window may start out blank, so its address is read only after the navigation.
    await shown.waitForURL(/\?b=1/);
    return [shown.url(), await shown.evaluate('Boolean(opener)')];
  };
  const token = await page.evaluate('vq.systempreferences.getCSRFUniqueId()');
  // The token is appended to an address of our own server, while the foreign one below must stay
  // exactly as given.
  const own = `${desk.server.url}/fulfilment/a?b=1&_asywnmb=${token}`;
  expect(await open('/fulfilment/a?b=1')).toEqual([own, true]);
  const foreign = 'https://example.org/a?b=1';
  expect(await open(foreign)).toEqual([foreign, false]);

  const before = [context.pages().length, errors.length];
  await page.evaluate(() => vq.openNewWindow?.('javascript:hit()', 'helpwin'));
  // The number of pages must stay the same while exactly one error is added: with 3 pages and 0
  // errors before, it is 3 and 1 afterwards.
  await expect.poll(() => [context.pages().length, errors.length - 1]).toEqual(before);
});
