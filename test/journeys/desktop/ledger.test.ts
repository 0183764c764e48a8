/*
 * Tests the ledger through the app itself: paying from the menu of an invoice, and receipts
 * grouped by buyer, in the widget and in the full screen. Each test opens an app on the imported
 * stage, starts at home as a named user and goes to its tab. The shared variable holds the app for
 * the teardown.
 */
import type { Locator } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { testUser } from '#server/testUser';
import { type App, openApp } from '../app';
import { expectNoLeftovers } from '../leftovers';
import { desk } from '../marketStage';

let app: App;
afterEach(() => app.close());

it('the menu of an invoice books its payment, and offers that no more', async () => {
  // This user has the ledger as the sole workspace, so the test goes straight to the Invoices tab.
  const keeper = testUser('keeper', { binding: 'desktop', workspaces: ['LEDGER_WS'] });
  app = await openApp({ users: [keeper] }, desk);
  const { page, atRest } = app;
  await app.startAtHome({}, '', keeper.name);
  await page.getByRole('tab', { name: 'Invoices', exact: true }).click();
  // The row is looked up again at each use, so this still finds it after the list has been
  // redrawn.
  const unpaid = page.locator('#INVOICES_APP__GRID tr[data-row-index]', { hasText: 'INV-09999' });
  await unpaid.waitFor();
  await atRest();

  const entries = page.getByRole('menuitem');
  // Opens the menu and returns its entries. Reading the texts does not wait, so the first entry
  // has to be there already. The menu stays open, which lets the test click an entry afterwards.
  const offered = async () => {
    await unpaid.click({ button: 'right' });
    await entries.first().waitFor();
    return entries.allTextContents();
  };
  // The match is exact, because a loose search for No would also accept longer texts that contain
  // it.
  const isPaid = (text: string) => unpaid.getByText(text, { exact: true }).waitFor();
  await isPaid('No');
  expect(await offered()).toEqual(['Book the payment', 'Remind the buyer', 'Copy the number']);
  await entries.first().click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await page.getByText('INV-09999 is paid.').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  await isPaid('Yes');
  await atRest();
  // Payment removes the reminder as well as the booking.
  expect(await offered()).toEqual(['Copy the number']);
});

it('receipts stand by buyer, and the user selects those of one and reads them in dollars', async () => {
  app = await openApp({}, desk);
  const { page, atRest, server } = app;
  await app.startAtHome({}, '', 'desk1');
  await page.getByRole('tab', { name: 'Ledger', exact: true }).click();
  await page.getByRole('tab', { name: 'Groups', exact: true }).click();
  const grid = page.locator('#RECEIPTS_APP__GRID');
  const groups = grid.locator('tr[aria-expanded]');
  await groups.first().waitFor();
  await atRest();
  const opened = () => groups.evaluateAll((lines) => lines.map((line) => line.ariaExpanded));
  expect((await opened()).slice(0, 3)).toEqual(['true', 'false', 'false']);

  const second = groups.nth(1);
  // The row of a group ends with its number of records in brackets: a row ending in (12) gives 12.
  // Without a match the number becomes NaN, which no count equals.
  const [, count] = /\((\d+)\)$/.exec(await second.innerText()) ?? [];
  // The checkbox selects the records of the group, and the click on the row opens it so that the
  // selected rows can be counted.
  await second.getByRole('checkbox').click();
  await second.click();
  await expect.poll(() => grid.locator('tr[aria-selected="true"]').count()).toBe(Number(count));

  // Matches the start of the name, so the locator still works when the currency in it changes.
  const amounts = grid.getByRole('columnheader', { name: /^Total in/ });
  const choose = async (currency: string) => {
    // The selector matches the end of the id; the three dollar signs are part of that id.
    await grid.locator('[id$="_IMG_$$$"]').click();
    await page.getByRole('menuitem', { name: currency, exact: true }).click();
    await atRest();
  };
  // Builds a new array at each call, so an earlier result keeps its length and can be compared
  // with a later one.
  const requests = () =>
    server.requests.filter(({ fields }) => fields.WIDGET_ID === 'RECEIPTS_APP' && fields.VIEW_ID);
  await choose('USD');
  expect(await amounts.innerText()).toContain('USD');
  const asked = requests();
  expect(asked.at(-1)?.fields.CURRENCY_CD).toBe('USD');
  // The groups and the selection are as the user left them.
  expect((await opened()).slice(0, 3)).toEqual(['true', 'true', 'false']);
  expect(await grid.locator('tr[aria-selected="true"]').count()).toBe(Number(count));
  // Choosing the current currency again must not send another request.
  await choose('USD');
  expect(requests()).toHaveLength(asked.length);
});

it('receipts in the full screen have groups of their own, and leave nothing behind', async () => {
  app = await openApp({}, desk);
  const { page, atRest } = app;
  await app.startAtHome({}, '', 'desk1');
  await page.getByRole('tab', { name: 'Ledger', exact: true }).click();
  await page.getByRole('tab', { name: 'Groups', exact: true }).click();
  // The same grid id is looked for inside an area, as the widget and the full screen each have
  // such a grid.
  const groupsIn = (area: Locator) => area.locator('#RECEIPTS_APP__GRID tr[aria-expanded]');
  const frame = page.locator('[data-item-id=RECEIPTS_APP_PORTLET]');
  const fullScreen = page.locator('.maxwindow');
  await groupsIn(frame).first().waitFor();
  await atRest();
  await expectNoLeftovers(app, async () => {
    await frame.locator('[data-tool=maximize]').click();
    const second = groupsIn(fullScreen).nth(1);
    await second.click();
    await expect.poll(() => second.getAttribute('aria-expanded')).toBe('true');
    await fullScreen.locator('[data-tool=close]').click();
    await fullScreen.waitFor({ state: 'detached' });
  });
  // The second group was opened in the full screen alone, so in the widget it is still closed.
  expect(await groupsIn(frame).nth(1).getAttribute('aria-expanded')).toBe('false');
});
