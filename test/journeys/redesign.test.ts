/*
 * Adds an app to a workspace in redesign mode, and checks what follows the save. addApp does the
 * shared work up to the message about the save, and leaves that dialog open. Each test then taps
 * its OK button, which leads to a reload or to a question about unsaved input.
 */
import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';

let app: App;
afterEach(() => app.close());

const tap = (itemId: string) => app.page.click(`[data-item-id="${itemId}"]`);

/** Puts an app into a workspace, and saves that. */
async function addApp(workspaceId: string, enter = async () => {}) {
  app = await openApp({ settings: { setRedesignVarnelInd: 'Y' } });
  const { page } = app;
  await app.startAtHome({}, `#WORKSPACE_ID=${workspaceId}`);
  // Runs after the workspace has opened and before the app is added, so a test can leave unsaved
  // input behind.
  await enter();
  await tap('floating-container-toggler');
  await page.click('.dyv-floating-add');
  await page.click('.dyv-app:has-text("Open claims") [data-app-select]');
  await page.click('.dyv-save');
  await tap('dialogBtnOk');
  await page.click('.dyv-floating-save');
  await page.getByText('The workspace was saved.').waitFor();
}

it('a user puts an app into the open workspace, where it still is after the save', async () => {
  await addApp('ORDERS_WS');
  const { page } = app;
  // Listens before the tap, since a load that finished earlier would be missed.
  const reload = page.waitForEvent('load');
  await tap('dialogBtnOk');
  await reload;
  const widgets = page.locator('#workspaceContainer [data-layout-id] > [data-widgetid]');
  await expect.poll(() => widgets.nth(1).textContent()).toContain('Open claims');
});

it('the app loads anew with a saved workspace only if the user agrees to lose the form in there', async () => {
  const title = () => app.page.locator('input[name="TITLE"]');
  await addApp('FORMS_WS', () => title().fill('Chair'));
  const { page } = app;
  await tap('dialogBtnOk');
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await question.waitFor({ state: 'detached' });
  // A reload would have emptied the field, so "Chair" shows that Cancel prevented it.
  expect(await title().inputValue()).toBe('Chair');
});
