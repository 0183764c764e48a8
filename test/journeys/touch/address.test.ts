/*
 * Checks how the address, the back key and the screen of a touch phone keep in step. Each test
 * begins at the home screen with a new app. The helpers open a workspace in two ways that differ
 * in the address: the panel writes the workspace into the hash, while a card leaves the hash as it
 * was. Several tests use this to bring about a screen that the address doesn't name.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type App, openApp } from '../app';

let app: App;
let page: Page;

beforeEach(async () => {
  app = await openApp({}, { hasTouch: true });
  ({ page } = app);
  await app.startAtHome({}, '', 'touch1');
  await page.locator('.workspaceIconBlock').first().waitFor();
});
afterEach(() => app.close());

const workspace = (id: string) => page.locator(`#${id}_WORKSPACE_CONTAINER`);
const question = () => page.locator('.page-dialog.in');
/**
 * Read from the browser's side, so it can lag behind the screen; some tests therefore poll it.
 */
const hash = () => new URL(page.url()).hash;

/**
 * The name must match exactly, as a part of it could also fit other buttons.
 */
async function openByCard(name: string, id: string): Promise<void> {
  await page.getByRole('button', { name, exact: true }).tap();
  await workspace(id).waitFor();
}

async function openByPanel(name: string, id: string): Promise<void> {
  await page.locator('.default_navigation_button').tap();
  await page.locator('#panelPageMenu button', { hasText: name }).tap();
  await workspace(id).waitFor();
}

it('a step back leads to the workspace before, and asks whether to log out', async () => {
  await openByPanel('Lists', 'LISTS_WS');
  await openByPanel('Widgets', 'WIDGETS_WS');
  await page.goBack();
  await question().waitFor();
  expect(hash()).toBe('#WORKSPACE_ID=LISTS_WS');
  await question().getByRole('button', { name: 'Cancel' }).tap();
  await workspace('LISTS_WS').waitFor();
  await openByPanel('Widgets', 'WIDGETS_WS');
  // After a cancelled logout, moving forward must not bring the question back.
  expect(await question().count()).toBe(0);

  await page.locator('.default_landing_page').tap();
  await openByCard('Lists', 'LISTS_WS');
  // The card has opened Lists, but the address still names Widgets from the panel. The next step
  // asks for Widgets again, so the app has to open it although the hash doesn't change.
  expect(hash()).toBe('#WORKSPACE_ID=WIDGETS_WS');
  await openByPanel('Widgets', 'WIDGETS_WS');
});

it('a step back that keeps the screen leaves it where the user has scrolled to', async () => {
  await openByCard('Widgets', 'WIDGETS_WS');
  await page.evaluate(() => scrollTo(0, 900));
  await page.getByRole('button', { name: 'Lists', exact: true }).tap();
  await workspace('LISTS_WS').waitFor();
  await app.atRest();
  // Differs from the 900 of the screen before, so a position restored from there would show in the
  // result.
  await page.evaluate(() => scrollTo(0, 2000));
  await page.goBack();
  await question().getByRole('button', { name: 'Cancel' }).tap();
  expect(await page.evaluate(() => [location.hash, scrollY])).toEqual([
    '#WORKSPACE_ID=LISTS_WS',
    2000,
  ]);
});

it('a window and a page leave the widgets below as they are', async () => {
  await openByCard('Windows', 'WINDOWS_WS');
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap();
  const widget = page.locator('#OPENERS_APP');
  // A mark on this very element: a widget that was built anew would lack the class, and the waits
  // for `.same` would fail.
  await widget.evaluate((element) => element.classList.add('same'));
  await tap('Window');
  await question().waitFor();
  expect(hash()).toBe('#WORKSPACE_ID=WINDOWS_WS&POPUP_ID=ORDER');
  await page.goBack();
  await question().waitFor({ state: 'detached' });
  expect(hash()).toBe('');

  await tap('Page');
  await page.getByText('Order 4711').waitFor();
  // The page covers the widget but keeps it, which the mark proves after the return.
  expect(await widget.isVisible()).toBe(false);
  await tap('Back to the workspace');
  await page.locator('.same').waitFor();
  await page.waitForFunction("location.hash === ''");

  await tap('Widget in a window');
  await page.locator('#AppInAWindow_SCROLLER tbody tr').first().waitFor();
  await page.evaluate(() => vq.launch?.({ widgetId: 'PAYMENTS_DUE_APP' }));
  await page.locator('#AppInAWindow_SCROLLER').getByText('P-001').waitFor();
  await tap('Close');
  await page.waitForFunction("location.hash === ''");
  await page.locator('.same').waitFor();
  expect(app.errors).toEqual([]);
});

it('on a screen that a card has opened, the back key first closes what is open over it, and then asks about the logout', async () => {
  await openByCard('Lists', 'LISTS_WS');
  const list = page.locator('#GROUP_LIST_APP');
  await list.getByText('N-001').waitFor();
  const menus = page.locator('.page-popup.in');
  // Functions, so that each menu opens only after the one before has been closed by the back key.
  for (const open of [
    () => page.locator('.default_navigation_button').tap(),
    () => list.locator('.toolsIcon').first().tap(),
  ]) {
    await open();
    await menus.waitFor();
    await app.atRest();
    await page.goBack();
    await menus.waitFor({ state: 'hidden' });
    // The step back has been used up by the menu: neither the address nor the list below has
    // changed.
    expect([hash(), await list.isVisible()]).toEqual(['', true]);
  }
  await page.goBack();
  await page.getByText('Do you want to log out?').waitFor();
  expect(await list.isVisible()).toBe(true);
});

it('a list of options over a filled form closes without a question, also where the address names another screen', async () => {
  await openByPanel('Lists', 'LISTS_WS');
  await page.locator('.default_landing_page').tap();
  await openByCard('Forms', 'FORMS_WS');
  const category = page.locator('#CATEGORY_field_msdd');
  await category.tap();
  await page.locator('.vq-select-menu').getByText('Lighting').tap();
  // The screen is Forms, opened by a card, while the address keeps Lists from the panel. Closing
  // the options has to lead back to this address without the app taking it for a move to Lists.
  await expect.poll(hash).toBe('#WORKSPACE_ID=LISTS_WS');
  await app.atRest();
  await category.tap();
  await page.locator('.vq-select-menu').waitFor();
  // The timer lets the call return before the step back begins.
  await page.evaluate(() => void setTimeout(() => history.back()));
  await expect.poll(hash).toBe('#WORKSPACE_ID=LISTS_WS');
  expect(await question().count()).toBe(0);
  expect(await category.innerText()).toBe('Lighting');
});

it('after a launch to one widget, the card of its workspace shows all widgets', async () => {
  const due = page.locator('[id="PAYMENTS_DUE_APP"]');
  const done = page.locator('[id="PAYMENTS_DONE_APP"]');
  const target = { workspaceId: 'PAYMENT', layoutId: 'PAYMENTS', widgetId: 'PAYMENTS_DUE_APP' };
  await page.evaluate((given) => vq.launch?.(given), target);
  await expect.poll(hash).toBe('#WORKSPACE_ID=PAYMENT&WIDGET_ID=PAYMENTS_DUE_APP');
  // Starts from the address alone, which has to be enough to show the one widget again.
  await page.reload();
  await due.getByText('P-001').waitFor();
  // The other widget has arrived by now, so this absence isn't just a matter of loading.
  expect(await done.count()).toBe(0);

  await page.locator('.default_landing_page').tap();
  await openByCard('Payments', 'PAYMENT');
  await done.waitFor();
});

it('a launch that has found nothing does not ask after the next one', async () => {
  const asked: string[] = [];
  // With a listener, Playwright no longer dismisses dialogs by itself, and an open one would block
  // the page.
  page.on('dialog', (dialog) => {
    asked.push(dialog.message());
    void dialog.dismiss();
  });
  await page.clock.install();
  const launch = (wanted: object) => page.evaluate((given) => vq.launch?.(given), wanted);
  await launch({ workspaceId: 'LISTS_WS', layoutId: 'NOWHERE' });
  await workspace('LISTS_WS').waitFor();
  // Lets the search for the unknown layout run for a while, so that the next launch comes in the
  // middle of it.
  await page.clock.runFor(1000);
  await launch({ workspaceId: 'WIDGETS_WS' });
  await workspace('WIDGETS_WS').waitFor();
  // Long after the second launch, a timer left over from the first would have had its chance to
  // ask.
  await page.clock.runFor(12_000);
  expect(asked).toEqual([]);
});
