import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';
import { drag } from './stage';

let app: App;
let page: Page;
afterEach(() => app.close());

const columns = () =>
  page
    .locator('.dyv-widgetcontainer')
    .evaluateAll((all) =>
      all.map((column) =>
        [...column.querySelectorAll('[data-item-id="portlet-title"]')].map(
          (one) => one.textContent,
        ),
      ),
    );

it('a user builds a workspace out of apps, and finds it again as it was saved', async () => {
  app = await openApp({}, { viewport: { width: 1200, height: 800 } });
  ({ page } = app);
  await app.startAtHome({}, '#WORKSPACE_ID=DYV');
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  // The designer starts with one column, which may show later than the buttons.
  await page.locator('.dyv-addwidget').waitFor();
  await press('2 columns');
  await page.locator('.dyv-addwidget').nth(1).click();
  for (const name of ['Stores', 'Open claims', 'People']) {
    await page.click(`.dyv-app:has-text("${name}") [data-app-select]`);
  }
  await page.click('.dyv-save');
  await page.click('[data-item-id="dialogBtnOk"]');
  const order = [['Open claims', 'Stores'], ['People']];
  await expect.poll(columns).toEqual(order);
  const head = (name: string) => page.locator('.dragableWidget', { hasText: name });
  await drag(page, head('Open claims'), head('People'));
  await expect.poll(columns).toEqual([['Stores'], ['Open claims', 'People']]);

  await page.fill('input[data-item-id="vq-ws-title"]', 'My desk');
  await press('Save');
  const reload = page.waitForEvent('load');
  await page.click('[data-item-id="dialogBtnOk"]');
  await reload;
  await page.click('[data-item-id="dyv-update-ws"]');
  await expect.poll(columns).toEqual([['Stores'], ['Open claims', 'People']]);
  expect(await page.inputValue('input[data-item-id="vq-ws-title"]')).toBe('My desk');
  await page.getByRole('link', { name: 'My desk', exact: true }).click();
  await page.getByText('Open claims', { exact: true }).waitFor();
  expect(page.url()).toMatch(/#WORKSPACE_ID=USER_WS_1\b/);
});
