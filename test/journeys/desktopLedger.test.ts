/*
 * Books the payment of one invoice from its context menu and opens the same menu again to see that
 * the offer has changed. The user is made for this test and has the ledger as the one workspace.
 */
import { afterEach, expect, it } from 'vitest';
import { testUser } from '#server/testUser';
import { type App, openApp } from './app';
import { desk } from './marketStage';

let app: App;
afterEach(() => app.close());

it('the menu of an invoice books its payment, and offers that no more', async () => {
  const keeper = testUser('keeper', { binding: 'desktop', workspaces: ['LEDGER_WS'] });
  app = await openApp({ users: [keeper] }, desk);
  const { page, atRest } = app;
  await app.startAtHome({}, '', keeper.name);
  await page.getByRole('tab', { name: 'Invoices', exact: true }).click();
  // The row is found by its number and not by its place, so the locator still fits after the
  // booking.
  const unpaid = page.locator('#INVOICES_APP__GRID tr[data-row-index]', { hasText: 'INV-09999' });
  await unpaid.waitFor();
  await atRest();

  const entries = page.getByRole('menuitem');
  // Opens the menu anew on each call, so the second call shows the entries for the paid invoice.
  const offered = async () => {
    await unpaid.click({ button: 'right' });
    await entries.first().waitFor();
    return entries.allTextContents();
  };
  expect(await offered()).toEqual(['Book the payment', 'Remind the buyer', 'Copy the number']);
  await entries.first().click();
  await page.getByText('INV-09999 is paid.').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  await atRest();
  expect(await offered()).toEqual(['Copy the number']);
});
