/*
 * Breaks the connection, or the loading of single scripts, at different moments, and checks that
 * the user is told and can carry on once it is back. A route that aborts stands for a lost file,
 * and its removal for the file's return. Where a screen is already open, the tests let it come to
 * rest before they cut anything, so that no load still under way fails along with the rest. Files
 * of the first screen are blocked before the app starts.
 */
import { expect, it, onTestFinished } from 'vitest';
import { openApp } from './app';
import { openScreen } from './marketStage';

/**
 * Locators look at the page at each use, so `notices` can count the failures of a later moment,
 * too.
 */
async function openOrders() {
  const screen = await openScreen('');
  onTestFinished(screen.close);
  const { page } = screen;
  const rows = page.locator('.ws-list-row');
  await rows.first().waitFor();
  return { ...screen, rows, notices: page.getByText('This could not be loaded.') };
}

it('an order that is opened offline says so, and comes with the connection', async () => {
  const { page, context, rows, notices, acknowledge, atRest } = await openOrders();
  await atRest();
  await context.setOffline(true);
  await rows.first().getByText('CN-2026-0001').click();
  await notices.nth(1).waitFor();
  await atRest();
  // At least two parts of the screen have failed, yet the user gets a single message.
  expect(await page.getByRole('dialog').count()).toBe(1);
  await acknowledge('You are offline.');
  await context.setOffline(false);
  await page.getByText('Office chair').first().waitFor();
  await atRest();
  expect(await notices.count()).toBe(0);
});

it('after a lost connection, the orders can be loaded again while others stay', async () => {
  const { page, context, rows, notices, cut, acknowledge, button, atRest } = await openOrders();
  const shown = await rows.allInnerTexts();
  const choice = page.locator('select:has([value="SERVICES_APP"])');
  await atRest();
  // Later routes win. The one for scripts must follow `cut`, whose handler aborts only POST
  // requests and lets files load.
  const restore = await cut();
  // In a browser the app's own files are out of reach, too.
  await context.route('**/*.js', (route) => route.abort());
  await page.evaluate(() => vq.widgets.getWidget('ORDERS_APP')?.refresh());
  await acknowledge('The system could not answer.');
  // A failed refresh keeps the rows and puts no notice in their place, while the list chosen below
  // has no rows to fall back on.
  expect([await rows.allInnerTexts(), await notices.count()]).toEqual([shown, 0]);
  await choice.selectOption('SERVICES_APP');
  await acknowledge('The system could not answer.');
  await notices.waitFor();
  // Both must be undone before the button is pressed, as the list may need scripts as well as
  // records.
  await context.unroute('**/*.js');
  await restore();
  await button('Try again').click();
  await rows.first().waitFor();
  await atRest();
  expect([await choice.inputValue(), await notices.count()]).toEqual(['SERVICES_APP', 0]);
});

it.each([
  ['phone', 'seller1', 'ORDERS_WS'],
  ['desktop', 'desk1', 'DESK_WS'],
  ['touch', 'touch1', 'PAYMENT'],
  ['web', 'web1', 'SUPPLIERS_WS'],
])('%s: widgets wait for the code of their screen, which one tap brings', async (...row) => {
  const [, userName, id] = row;
  const app = await openApp({}, { hasTouch: true });
  onTestFinished(app.close);
  const { page, context, atRest } = app;
  const code = `**/WSPACE_${id}*.js`;
  await context.route(code, (route) => route.abort());
  await app.startAtHome({}, `#WORKSPACE_ID=${id}`, userName);
  const message = page.getByRole('dialog').filter({ hasText: 'The system could not answer.' });
  await message.getByRole('button', { name: 'OK' }).click();
  const again = page.getByRole('button', { name: 'Try again' });
  await again.first().waitFor();
  await atRest();
  await context.unroute(code);
  // One tap has to bring back the whole screen: the count below includes the notices of other
  // widgets.
  await again.first().click();
  await again.first().waitFor({ state: 'detached' });
  await atRest();
  expect(await again.count()).toBe(0);
});

it('a screen whose files are lost with those of the notice does not stay empty', async () => {
  const app = await openApp({}, { hasTouch: true });
  onTestFinished(app.close);
  const { page, context } = app;
  const files = '**/{WSPACE_ORDERS_WS,loadNotice}*.js';
  await context.route(files, (route) => route.abort());
  // Not awaited yet: the event can come during the start, and a later listener would miss it.
  const isNoticeLost = page.waitForEvent('requestfailed', (one) =>
    one.url().includes('loadNotice'),
  );
  await app.startAtHome({}, '#WORKSPACE_ID=ORDERS_WS');
  const message = page.getByRole('dialog').filter({ hasText: 'The system could not answer.' });
  await message.getByRole('button', { name: 'OK' }).click();
  // Only once the notice's file has failed may the route go, or the file could still load and the
  // case wouldn't arise.
  await isNoticeLost;
  await context.unroute(files);
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.locator('.ws-list-row').first().waitFor();
});

it('a tap whose code cannot be loaded says so, and works once it can', async () => {
  const { page, context, errors, rows, acknowledge, atRest } = await openOrders();
  const accept = rows.getByRole('button', { name: 'Accept' }).first();
  await atRest();
  await context.route('**/*.js', (route) => route.abort());
  await page.evaluate(() => vq.showPreferences());
  await acknowledge('The system could not answer.');
  await accept.click();
  await acknowledge('The system could not answer.');
  await context.unroute('**/*.js');
  await page.evaluate(() => vq.showPreferences());
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).first().click();
  await accept.click();
  await page.getByRole('dialog').getByText('Please enter the OTP').waitFor();
  // The lost files may leave errors of their own, but no code may have run into missing names or
  // objects.
  expect(errors.join()).not.toMatch(/ReferenceError|TypeError: Cannot/);
});

it('a form whose container cannot be loaded says so, and opens once it can', async () => {
  const { page, context, rows, acknowledge, atRest } = await openOrders();
  await rows.getByText('CN-2026-0010').first().click();
  const dispatch = page.locator('[data-widgetid="INVOICE_DETAILS_APP"]').getByText('INV-7');
  await dispatch.waitFor();
  await atRest();
  const code = '**/formInContainer*.js';
  // Blocked only after the details are open, so that just the form's container is lost.
  await context.route(code, (route) => route.abort());
  await dispatch.click();
  await acknowledge('The system could not answer.');
  await atRest();
  await context.unroute(code);
  await dispatch.click();
  await page.getByRole('dialog').locator('[name="DELIVERY_DATE"]').waitFor();
});
