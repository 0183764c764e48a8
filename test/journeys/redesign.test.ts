import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';

let app: App;
afterEach(() => app.close());

it('a user puts an app into the open workspace, where it still is after the save', async () => {
  app = await openApp({ settings: { setRedesignVarnelInd: 'Y' } });
  const { page } = app;
  await app.startAtHome({}, '#WORKSPACE_ID=ORDERS_WS');
  const tap = (itemId: string) => page.click(`[data-item-id="${itemId}"]`);
  await tap('floating-container-toggler');
  await page.click('.dyv-floating-add');
  await page.click('.dyv-app:has-text("Open claims") [data-app-select]');
  await page.click('.dyv-save');
  await tap('dialogBtnOk');
  await page.click('.dyv-floating-save');
  const reload = page.waitForEvent('load');
  await tap('dialogBtnOk');
  await reload;
  const widgets = page.locator('#workspaceContainer [data-layout-id] > [data-widgetid]');
  await expect.poll(() => widgets.nth(1).textContent()).toContain('Open claims');
});
