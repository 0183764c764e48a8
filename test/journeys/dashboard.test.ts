/*
 * Follows a user with a mouse from the menu to the dashboard, and from its tile to two workspaces
 * and back. The links of the tile are compared with the workspaces of the first sample user,
 * without those that are named here as unlisted.
 */
import { afterEach, expect, it } from 'vitest';
import { users } from '#server/users';
import { type App, openApp } from './app';
import { widgetFrame } from './stage';

let app: App;

afterEach(() => app.close());

it('the dashboard leads to each of the other workspaces, with a mouse too', async () => {
  app = await openApp();
  const { page } = app;
  await app.startAtHome();
  await page.locator('.ws-list-row').first().waitFor();
  await page.getByRole('link', { name: 'Menu' }).click();
  await page.getByRole('link', { name: 'Dashboard' }).click();

  const tile = widgetFrame(page, 'GO_TO_APP');
  const links = tile.getByRole('navigation').getByRole('link');
  await links.first().waitFor();
  await tile.getByText('Go to').waitFor();
  const unlisted = [
    'NEW_SELLER_DASHBOARD',
    'ORDER_SUMMARY',
    'ZAV_ORDER_SUMMARY',
    'UPDATE_USER_PROFILE_WS',
    'INCIDENT_PRODUCT_WS',
    'LOG_DIARY_WS',
    'CONSUMABLE_IDENTITY_WS',
    'ZAV_SERVICE_INVOICE_DETAILS_WS',
    'ZAV_SERVICE_INVOICE_SUMMARY',
  ];
  // The filter keeps the order of the sample data, so the comparison below covers the order of the
  // links too. A workspace added to this user must show on the tile or join the list above.
  const others = users[0].workspaces.filter((id) => !unlisted.includes(id));
  expect(await links.evaluateAll((all) => all.map((link) => link.getAttribute('href')))).toEqual(
    others.map((id) => `#WORKSPACE_ID=${id}`),
  );
  // Ids such as ORDER_SUMMARY contain underscores, so this finds links that show an id instead of
  // a name.
  expect((await links.allTextContents()).filter((name) => name.includes('_'))).toEqual([]);
  expect((await links.first().boundingBox())?.height).toBeGreaterThanOrEqual(44);

  await links.getByText('Lists').click();
  await widgetFrame(page, 'PAGING_LIST_APP').getByText('N-001').waitFor();
  await page.goBack();
  await links.first().click();
  await page.locator('.ws-list-row').first().waitFor();
  expect(app.errors).toEqual([]);
});
