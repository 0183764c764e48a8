/*
 * Puts the app through losses, delays and refusals of the simulated phone's answers, and checks
 * that a user can still go on. Each test opens an app of its own in the shared `app`, which the
 * hook closes afterwards. Where a wait has to expire, the test installs the page's clock before
 * the start, so that `runFor` can pass the time without really waiting.
 */
import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';

let app: App;

afterEach(() => app.close());

/** Longer than the app waits for an answer of the phone. */
const patience = 15_000;

/**
 * Replaces the whole record, so an empty object ends the earlier faults. Local storage belongs to
 * an origin, so a page of the app must be open first.
 */
const setFaults = (faults: Record<string, string>) =>
  app.page.evaluate((given) => localStorage.setItem('phone.faults', given), JSON.stringify(faults));

it.each(['lost', 'late', 'refused'])(
  'whoever signs on reads what to do if the answer with the id of the phone is %s',
  async (fault) => {
    app = await openApp();
    const { page, start } = app;
    await page.clock.install();
    await start();
    await setFaults({ uniqueId: fault });
    // The first start only gives access to the storage; the sign-on under test begins with this
    // reload.
    await page.reload();
    const button = page.getByRole('button', { name: 'Proceed to Login' });
    await button.click();
    await page.clock.runFor(patience);
    await page.getByRole('dialog').getByText('Please enable the Telephone Permission').waitFor();
    // A button left busy would show that the app is still waiting for the phone.
    expect(await button.getAttribute('aria-busy')).toBe('false');
  },
);

it('a phone that never says that it has deleted the cookies still gets to the login', async () => {
  app = await openApp();
  const { page, start, server } = app;
  await page.clock.install();
  await start();
  await setFaults({ clearCookies: 'lost' });
  await page.goto(`${server.url}/login.html`);
  await page.clock.runFor(patience);
  // The width is undefined without the element and 0 until the picture has loaded, so both keep
  // this waiting.
  await page.waitForFunction(
    () => document.querySelector<HTMLImageElement>('#captcha')?.naturalWidth,
  );
});

it.each(['lost', 'refused'])('a %s answer of the file system costs one document', async (fault) => {
  const document = () => ({ type: 'application/pdf', body: Buffer.from('%PDF') });
  app = await openApp({ routes: { '/fulfilment/fds': document } });
  const { page, startAtHome, atRest } = app;
  await startAtHome();
  const open = (id: string) =>
    page.evaluate(`downloadShipment('/fulfilment/fds?shipmentNumber=${id}')`);
  const viewed = () => page.evaluate(() => sessionStorage.getItem('phone.outbox') ?? '');
  await atRest();
  await setFaults({ 'files.resolve': fault });
  await open('SH-1');
  await atRest();
  await setFaults({});
  await open('SH-2');
  // Waiting for the second document first gives the absence of the first one a meaning: by then
  // the outbox has been written.
  await expect.poll(viewed).toContain('SH-2_receipt.pdf');
  expect(await viewed()).not.toContain('SH-1');
});

it('the back key asks again if the first answer about the logout has got lost', async () => {
  app = await openApp();
  const { page, startAtHome } = app;
  await page.clock.install();
  await startAtHome();
  await page.locator('.ws-list-row').first().waitFor();
  const question = page.getByRole('dialog', { name: 'Confirm Logout' });
  const pressBack = () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  await setFaults({ 'dialogs.confirm': 'lost' });
  await pressBack();
  await setFaults({});
  await page.clock.runFor(patience);
  // Three presses must still give a single question, not one each.
  for (let press = 0; press < 3; press++) await pressBack();
  expect(await question.count()).toBe(1);
  await question.getByRole('button', { name: 'Cancel' }).click();
  expect(await question.count()).toBe(0);
});
