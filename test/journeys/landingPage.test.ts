/*
 * Checks the page that greets users before the login: its layout, its menu, its moving pictures
 * and the server address it stores. The app is opened before each test, but a test calls `start`
 * itself, so that it can stop the clock first. Time then passes only through `runFor`, which makes
 * the movement of the pictures predictable.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type App, openApp } from './app';
import { changeSettings } from './settings';

/**
 * The test for touch screens replaces this app by another, and the closing step closes whichever
 * is current.
 */
let app: App;

/** Only here do the pictures move. Other journeys do without that. */
const motion = { reducedMotion: 'no-preference' } as const;

beforeEach(async () => {
  app = await openApp({}, motion);
});

afterEach(() => app.close());

const menu = () => app.page.getByRole('navigation');
/** Waits until a picture has come to rest, since each step of its movement delays the next picture. */
const isShown = (position: number) =>
  app.page.waitForFunction((wanted) => {
    // Picture 3 on a strip 360 wide is at rest at 720. While the strip is missing both values are
    // 0, which would suit picture 1, but the marked button must fit as well.
    const { scrollLeft = 0, clientWidth = 0 } = document.querySelector('.strip') ?? {};
    const marked = document.querySelector('[aria-current="true"]')?.ariaLabel;
    return scrollLeft === (wanted - 1) * clientWidth && marked === `Picture ${wanted} of 7`;
  }, position);
const menuButton = () => app.page.locator('summary[aria-label="Menu"]');

/** Stops the page's clock, so that only the test moves it, however slow the machine is. */
async function stopClock({ clock }: Page): Promise<void> {
  // Has to run before `app.start()`, so that the page's timers are created on the controlled
  // clock.
  await clock.install({ time: 0 });
  await clock.pauseAt(1000);
}

it('the login button is in view, and nothing is wider than the screen', async () => {
  const { page } = app;
  await app.start();
  for (const size of [
    { width: 360, height: 780 },
    { width: 780, height: 360 },
    { width: 1200, height: 800 },
  ]) {
    await page.setViewportSize(size);
    const box = await page.getByRole('button', { name: 'Proceed to Login' }).boundingBox();
    // The lower edge of the button must be within the screen. A button without a box yields NaN,
    // which fails the comparison instead of passing it.
    expect((box?.y ?? Number.NaN) + (box?.height ?? 0)).toBeLessThanOrEqual(size.height);
    expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(size.width);
  }
  // The window is still 1200 wide from the last round, where the menu is shown without its button.
  expect(await menuButton().isVisible()).toBe(false);
  expect(await menu().getByText('Need Help?').isVisible()).toBe(true);
  expect(app.errors).toEqual([]);
});

it('the menu opens and closes, and its links open over the app', async () => {
  const { page, server } = app;
  await app.start();
  await menuButton().press('Enter');
  expect(await menu().getByTitle('Right to Information').isVisible()).toBe(true);
  await page.keyboard.press('Escape');
  expect(await menu().isVisible()).toBe(false);
  await menuButton().click();
  await page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  expect(await menu().isVisible()).toBe(false);
  await menuButton().click();
  // Awaited only after the click, but registered before it, so that the new window can't be
  // missed.
  const opened = page.waitForEvent('popup');
  await menu().getByText('Careers').click();
  await (await opened).waitForURL(`${server.url}/market/CAREERS`);
  expect(page.url()).toBe(`${server.url}/`);
  expect(await menu().isVisible()).toBe(false);
});

it('the pictures move on by themselves, unless the user wants rest', async () => {
  const { page } = app;
  const dot = (position: number) => page.getByRole('button', { name: `Picture ${position} of 7` });
  await stopClock(page);
  await app.start();
  await isShown(1);
  await page.clock.runFor(6000);
  await isShown(2);
  // The click also leaves the pointer on the button, which the next check depends on.
  await dot(7).click();
  await isShown(7);
  // The chosen picture stays as long as the pointer is on it.
  await page.clock.runFor(12_000);
  await isShown(7);

  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.reload();
  // Twice the time that moved the pictures on before, yet the first one stays.
  await page.clock.runFor(12_000);
  await isShown(1);
});

it('on a touch screen the pictures move on after a tap, too', async () => {
  // Touch is set when an app is opened, so the one from the setup is closed and replaced.
  await app.close();
  app = await openApp({}, { ...motion, hasTouch: true, isMobile: true });
  const { page } = app;
  await stopClock(page);
  await app.start();
  await page.getByRole('button', { name: 'Picture 3 of 7' }).tap();
  await isShown(3);
  await page.clock.runFor(6000);
  await isShown(4);
});

it('every visit begins with the configured server, and without one the user is asked', async () => {
  const { page, server } = app;
  const serverAddress = () => page.evaluate(() => localStorage.getItem('appUrl'));
  await app.start();
  // A stored address from an earlier visit must give way to the configured one after the reload.
  await page.evaluate(() => localStorage.setItem('appUrl', 'http://other/fulfilment/'));
  await page.reload();
  expect(await serverAddress()).toBe(`${server.url}/fulfilment/`);
  changeSettings(server, { 'default-server': '' });
  await page.reload();
  await page.getByRole('dialog', { name: 'Server Details' }).getByRole('textbox').fill(server.url);
  await page.getByRole('button', { name: 'Ok' }).click();
  // The typed address has no path; the stored one has gained `/fulfilment/`.
  await expect.poll(serverAddress).toBe(`${server.url}/fulfilment/`);
});
