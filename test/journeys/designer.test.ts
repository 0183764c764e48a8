/*
 * Builds workspaces in the designer, saves them and opens them again, reading the result from the
 * widget titles in its columns. The second journey holds back answers of the server, moves to
 * another screen and then releases them, to see that they don't disturb what is open by then. The
 * order of holding, leaving and releasing is what makes an answer late.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';
import { drag } from './stage';

let app: App;
let page: Page;
afterEach(() => app.close());

const name = () => page.locator('input[data-item-id="vq-ws-title"]');
/**
 * A message may open above another dialog, so the last button in the document is taken.
 */
const ok = () => page.locator('[data-item-id="dialogBtnOk"]').last().click();

/**
 * Gives the titles grouped by column. A column without widgets gives an empty array, so the number
 * of columns is compared as well.
 */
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
  // The exact match keeps a short name such as Save from also matching longer names that contain
  // it.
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
  // The three apps are picked in one go from the second column's button, yet they are spread over
  // both columns, and not in the order of the clicks.
  const order = [['Open claims', 'Stores'], ['People']];
  await expect.poll(columns).toEqual(order);
  const head = (name: string) => page.locator('.dragableWidget', { hasText: name });
  await drag(page, head('Open claims'), head('People'));
  await expect.poll(columns).toEqual([['Stores'], ['Open claims', 'People']]);

  await page.fill('input[data-item-id="vq-ws-title"]', 'My desk');
  await press('Save');
  // The wait starts before the click that causes the load; started afterwards, it could miss the
  // event and hang.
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

it('a late answer to the designer changes neither the next screen nor the next workspace in there', async () => {
  app = await openApp();
  ({ page } = app);
  const { server } = app;
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  // Assigning a hash changes the workspace without a reload. That matters here, since a reload
  // would cancel the pending requests whose late answers are under test.
  const visit = (workspaceId: string) =>
    page.evaluate((id) => location.assign(`#WORKSPACE_ID=${id}`), workspaceId);
  const design = async (title: string, appName: string) => {
    await page.locator('.dyv-addwidget').click();
    await page.click(`.dyv-app:has-text("${appName}") [data-app-select]`);
    await page.click('.dyv-save');
    await ok();
    await name().fill(title);
  };
  const save = () => page.getByRole('button', { name: 'Save', exact: true }).click();
  const card = (title: string) => page.locator('.dyv-ws-cards', { hasText: title });

  await app.startAtHome({}, '#WORKSPACE_ID=DYV');
  const releaseApps = server.hold({ INPUT_ACTION: 'ACTION_APPSTORE_INIT_ACTION' });
  await page.locator('.dyv-addwidget').click();
  await visit('ORDERS_WS');
  await page.locator('.ws-list-row').first().waitFor();
  releaseApps();
  // The count below doesn't wait for anything, so the app must have dealt with the late answer
  // first, or a picker that opens a moment later would go unnoticed.
  await app.atRest();
  expect(await page.locator('.dyv-picker').count()).toBe(0);

  await visit('DYV');
  await design('First', 'Stores');
  // The answer to the first save is kept until the second design is on the screen.
  const releaseSave = server.hold({ INPUT_ACTION: 'ACTION_APPSTORE_SAVE' });
  await save();
  await visit('ORDERS_WS');
  await page.locator('.ws-list-row').first().waitFor();
  await visit('DYV');
  await design('Second', 'People');
  releaseSave();
  await page.getByText('The workspace was saved.').waitFor();
  await ok();
  // Confirming the save leads to a reload, which would lose the second design. Cancel keeps it,
  // and the title and the columns must be unchanged.
  await question.getByRole('button', { name: 'Cancel' }).click();
  expect([await name().inputValue(), await columns()]).toEqual(['Second', [['People']]]);

  await save();
  const reload = page.waitForEvent('load');
  await ok();
  await reload;
  const releaseDeletion = server.hold({ INPUT_ACTION: 'ACTION_APPSTORE_DELETE' });
  await card('First').locator('[data-item-id="dyv-delete-ws"]').click();
  await page.click('[data-item-id="dialogBtnYes"]');
  await visit('ORDERS_WS');
  await page.locator('.ws-list-row').first().waitFor();
  await visit('DYV');
  await card('Second').locator('[data-item-id="dyv-update-ws"]').click();
  await expect.poll(columns).toEqual([['People']]);
  // The deletion of the first workspace is answered while the second one is being edited, and must
  // not clear that one.
  releaseDeletion();
  await page.getByText('deleted').waitFor();
  await ok();
  expect([await name().inputValue(), await columns()]).toEqual(['Second', [['People']]]);
  const saved = server.next({ INPUT_ACTION: 'ACTION_APPSTORE_SAVE' });
  await save();
  // The id shows that this save still updates the second workspace instead of creating a new one.
  expect(JSON.parse((await saved).fields.JSON_DATA ?? '')).toMatchObject({
    WORKSPACE_ID: 'USER_WS_2',
  });
});
