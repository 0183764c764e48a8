/*
 * Checks what belongs to the user's session on the touch page: the picture, the idle time and the
 * logout. Each journey goes through start, which opens the app, installs a clock that the test
 * controls and then loads the home page. The idle journeys also stop that clock, so that time
 * passes only when they run it forward. Requests to the server show whether a logout really took
 * place.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { Settings } from '#server/core/startUp/preferences';
import { type App, openApp } from '../app';

let app: App;
let page: Page;

afterEach(() => app.close());

/** One pixel in blue. */
const smallPicture = {
  name: 'me.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==',
    'base64',
  ),
};

async function openHome(): Promise<void> {
  await app.startAtHome({ response: 'secret', stateData: '{}' }, '', 'touch1');
  await page.locator('.workspaceIconBlock').first().waitFor();
}

async function start(settings: Settings = {}): Promise<void> {
  app = await openApp({ settings }, { hasTouch: true });
  ({ page } = app);
  // Must come before the page loads, so that the timers set by its code already use this clock.
  await page.clock.install();
  await openHome();
}

const picture = () => page.locator('#HEADER_DIV [data-item-id="vq-pic"]');
const change = async () => {
  await picture().tap();
  await page.getByText('Change..').tap();
};
const logout = { transactionCode: 'logout' };
const logouts = () =>
  app.server.requests.filter(({ fields }) => fields.transactionCode === 'logout').length;

it('a picture from the camera that the server refuses is told', async () => {
  await start();
  // Replaces the label in the loaded texts, so finding "Kamera" shows that the menu takes its
  // words from there.
  await page.evaluate(() => VRB.appendBundle(VRB.getFWBundleKey(), { LBL_CAMERA: 'Kamera' }));
  const refusal = { success: 'false', data: { response: 'Too large' } };
  app.server.answer({ imgHandle: 'STORE_USER_IMAGE' }, { json: refusal });
  await change();
  // The wait begins before the tap, because the event is not repeated for a late listener.
  const choice = page.waitForEvent('filechooser');
  await page.getByText('Kamera').tap();
  await (await choice).setFiles(smallPicture);
  await page.getByText('Too large').waitFor();
  expect(await page.locator('.loading-sign, .overlay, #FILEUPLOAD_POPUP').count()).toBe(0);
});

it('in a browser a chosen file becomes the picture in the header', async () => {
  await start({ setHybrid: 'false' });
  // Here the change itself opens the file chooser, without a choice of the camera in between.
  const choice = page.waitForEvent('filechooser');
  await change();
  await (await choice).setFiles(smallPicture);
  // The chosen picture is one pixel wide, so a natural width of 1 shows that it has been loaded
  // into the header.
  await expect
    .poll(() => picture().evaluate((image) => (image as HTMLImageElement).naturalWidth))
    .toBe(1);
  expect(await page.locator('#popupUserImg').isVisible()).toBe(false);
});

/** Taps beside all elements, which counts as activity. */
const tapBeside = () => page.touchscreen.tap(180, 770);

/** In milliseconds. A busy machine needs this long to stop the clock, which can't be moved back. */
const timeToStop = 60_000;

/** Stops the clock, and starts the idle time with these delays. */
async function startIdleTime(idleTime: string | null, logoutTime: string | null): Promise<void> {
  await start();
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + timeToStop);
  // The values are put into the script as source: '1000' arrives as a number and null as null.
  await page.evaluate(`
    vq.systempreferences.setIdleSessionTimeoutInSeconds(${idleTime});
    vq.systempreferences.setMaxInactiveInterval(${logoutTime});`);
  // The activity starts the idle time afresh, now with the new delays.
  await tapBeside();
}

it('an idle user is asked once, and silence ends the session', async () => {
  // Both values act as milliseconds: the question comes after 1000, and the session ends after
  // 4000. At 1200 the countdown shows the 3 seconds between the two.
  await startIdleTime('1000', '4000');
  const seconds = page.locator('#stopWatch');
  await page.clock.runFor(1200);
  expect(await seconds.textContent()).toBe('3');
  await page.clock.runFor(1300);
  // This tap comes at 2500 and starts the time again. Otherwise the session would end 1500 later;
  // now it takes the full 4000, so 3900 brings the question but no logout, and 200 more end it.
  await tapBeside();
  await page.clock.runFor(3900);
  expect([await seconds.count(), logouts()]).toEqual([1, 0]);
  const ended = app.server.next(logout);
  await page.clock.runFor(200);
  await ended;
});

it('without settings the question comes after 14 seconds', async () => {
  await startIdleTime(null, null);
  await page.clock.runFor(13_999);
  expect(await page.locator('#stopWatch').count()).toBe(0);
  // The last millisecond brings the question, which fixes the limit at exactly 14,000.
  await page.clock.runFor(1);
  expect(await page.locator('#stopWatch').textContent()).toBe('60');
});

it('a logout leads to the landing page, and a failed one tells so first', async () => {
  await start();
  const left = () => page.evaluate(() => Object.keys(localStorage));
  const logOut = async () => {
    await page.locator('.default_logout').tap();
    await page.getByRole('button', { name: 'Yes' }).tap();
  };
  // Only the first logout fails, so the second one further down gets the regular answer.
  app.server.answer(logout, { json: { logout: 'failed' }, times: 1 });
  await logOut();
  await page.getByText('Not logged out').waitFor();
  // While the message is open, the stored response must still be there; it goes once the user has
  // confirmed.
  expect(await left()).toContain('response');
  await page.getByRole('button', { name: 'OK', exact: true }).tap();
  await page.waitForURL('**/index.html');
  expect(await left()).not.toContain('response');

  // Stores both values again, so that the second logout has something to remove.
  await openHome();
  await logOut();
  await page.waitForURL('**/index.html');
  const kept = await left();
  expect([kept.includes('response'), kept.includes('stateData')]).toEqual([false, false]);
});
