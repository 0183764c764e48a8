/*
 * Runs two journeys on a touch screen: one empties a container of apps, fills it again from the
 * modal and opens what it added, the other empties a grouped list by changing the server's answer.
 * Each test gets its program from `open`, which also stores it in the shared `app`, so that
 * `afterEach` can close it even after a failed expectation.
 */
import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from '../app';
import { tapPause } from '../tapPause';

let app: App;
afterEach(() => app.close());

async function open(workspaceId: string) {
  app = await openApp({}, { hasTouch: true });
  await app.startAtHome({}, `#WORKSPACE_ID=${workspaceId}`, 'touch1');
  return app;
}

it('whoever removes the last app of a container can add others, and open them', async () => {
  const { page } = await open('WIDGETS_WS');
  const icons = page.locator('#APP_EXAMPLE_APP .x-app-icon');
  await icons.first().waitFor();
  // The number of icons is read once, before the first removal: three icons give the expected
  // counts 2, 1 and 0. Waiting for each count keeps the next tap from hitting an icon that is
  // about to go.
  for (let left = (await icons.count()) - 1; left >= 0; left -= 1) {
    await icons.first().locator('.cross').tap();
    await expect.poll(() => icons.count()).toBe(left);
    await page.waitForTimeout(tapPause);
  }
  await page.locator('#APP_EXAMPLE').getByText('There are no apps to show.').waitFor();
  await page.locator('#add-favApps').tap();
  const offered = page.locator('.vq-fav-apps-modal');
  await offered.first().waitFor();
  expect(await offered.allInnerTexts()).toEqual([
    'Lists',
    'Sales by month',
    'Parcels by city',
    'Stores',
    'Book a pickup',
    'Ask for a new price',
  ]);
  for (const name of ['Stores', 'Parcels by city']) await offered.filter({ hasText: name }).tap();
  await page.getByRole('button', { name: 'Save' }).tap();
  // The icons follow the order of the modal's entries, not that of the taps, in which Stores came
  // first.
  await expect.poll(() => icons.allInnerTexts()).toEqual(['Parcels by city', 'Stores']);

  await icons.filter({ hasText: 'Stores' }).tap();
  const map = page.locator('#AppInAWindow_SCROLLER #MAP_EXAMPLE_APP');
  await map.locator('.leaflet-marker-icon').first().waitFor();
  await page.goBack();
  await map.waitFor({ state: 'detached' });
  await icons.filter({ hasText: 'Parcels by city' }).tap();
  await page.locator('#GROUP_LIST_APP').getByText('N-001').waitFor();
  expect(page.url()).toContain('WORKSPACE_ID=LISTS_WS');
});

it('a grouped list that has no records any more shows only the text', async () => {
  const { page, server } = await open('LISTS_WS');
  const list = page.locator('#GROUP_LIST_APP');
  await list.getByText('N-001').waitFor();
  const value = { ALL_RECORDS: [], TOTAL_COUNT: 0, ADDITIONAL_DATA: {} };
  // The answer has to be in place before Refresh, which is what asks for the records again.
  server.answer({ WIDGET_ID: 'GROUP_LIST_APP' }, { json: { response: { value } } });
  await list.locator('.toolsIcon').first().tap();
  await page.getByRole('button', { name: 'Refresh' }).tap();
  const content = list.locator('.widget-content');
  // One or more characters without a line break: an empty content fails as much as a second line
  // does.
  await expect.poll(() => content.innerText()).toMatch(/^[^\n]+$/);
  expect(await content.locator('section').count()).toBe(0);
});
