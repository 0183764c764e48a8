/*
 * Checks what surrounds the workspaces, such as head, side bar, tabs and cards, in the layouts
 * that the app can be started with. Each test fills the shared `app` anew, many through `start`,
 * and `afterEach` closes it. Helpers such as `widget`, `item` and `hash` read the shared `page` at
 * the moment of the call, so a test has to set it before it uses them. The tests then move about
 * by taps, the logo or the browser's history and compare what is shown and marked.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';
import { desk } from './marketStage';
import { isSideBarOpening, openStage, swipe, widgetFrame, workspaces } from './stage';
import { pressInTurn } from './tapPause';

let app: App;
let page: Page;

afterEach(() => app.close());

/** One workspace has a name that looks like markup. */
const typedName = '<i>R</i>';
/**
 * Spreading `false` adds nothing, so the new name goes to REPORTS_WS alone and the imported list
 * stays as it is. The tests expect the tags as text: if the name were taken for markup,
 * `textContent` would give just 'R'.
 */
const withTypedName = workspaces.map((workspace) => ({
  ...workspace,
  ...(workspace.WORKSPACE_ID === 'REPORTS_WS' && { WORKSPACE_DISPLAY_NM: typedName }),
}));

async function start(layout: string, settings = {}, hash = ''): Promise<void> {
  app = await openStage({
    workspaces: withTypedName,
    settings: { setApplicaionLayout: layout, ...settings },
  });
  ({ page } = app);
  // An init script runs at every load, so the path is checked to leave other pages alone.
  // `replaceState` sets the address before the app's scripts can read it and adds no entry to the
  // history, which keeps the later `goBack` calls simple.
  await page.addInitScript((address) => {
    if (location.pathname === '/VQHome.html' && address) history.replaceState(0, '', address);
  }, hash);
  await app.startAtHome();
}

const widget = (id: string) => widgetFrame(page, id);
const item = (id: string) => page.locator(`[data-item-id="${id}"]`);
const dock = () => item('clicker');
const hash = () => new URL(page.url()).hash;
const trimmed = (texts: string[]) => texts.map((text) => text.trim());

it('the home page starts with the marketplace around the first workspace', async () => {
  // Uses the workspaces as `openStage` supplies them, so the third is listed as 'Reports' here and
  // not as `typedName`.
  app = await openStage();
  ({ page } = app);
  await app.startAtHome();
  await widget('MORE_APP').waitFor();
  expect(await page.locator('body').getAttribute('class')).toMatch(/\bfont-medium\b/);
  const rows = item('vq-al__menu-sidebar').locator('[data-selection-id]');
  expect(trimmed(await rows.allTextContents())).toEqual(['My orders', 'Claims', 'Reports']);
  expect(await rows.evaluateAll((all) => all.map((row) => row.dataset.selectionId))).toEqual([
    'ORDERS_WS',
    'CLAIMS_WS',
    'REPORTS_WS',
  ]);
  expect(await item('sub-workspace-container').innerText()).toBe('Orders');

  await page.getByLabel('Menu').tap();
  await page.getByText('Need help?').tap();
  await page.getByText('FAQs').waitFor();
  expect(hash()).toBe('');
  const entries = await page.locator('.zav-menu').innerText();
  expect(entries).toContain('Orders');
  expect(entries).not.toMatch(/Market|Catalogue/);

  const user = item('vq-menu-mobile__ws-user-info');
  // The name contains an image whose error handler would set `window.hit`. It has to appear as
  // text, and the undefined `hit` shows that the handler hasn't run.
  expect(await user.textContent()).toContain('Asha <img src=x onerror="window.hit=1">');
  expect(await page.evaluate('window.hit')).toBeUndefined();

  expect(
    await page.locator('#CONTENT_DIV #applicationContainer > #workspaceContainer').count(),
  ).toBe(1);
  // Climbs from the widget to the column around it and tells its width by the class: 4 of
  // Bootstrap's 12 parts for FILTER_APP, 8 for ORDERS_APP.
  const columnOf = (id: string) =>
    widget(id).evaluate((element) => {
      const column = element.closest<HTMLElement>('[data-block-id]');
      return [column?.dataset.blockId, column?.matches('.col-sm-4'), column?.matches('.col-sm-8')];
    });
  expect(await columnOf('FILTER_APP')).toEqual(['left', true, false]);
  expect(await columnOf('ORDERS_APP')).toEqual(['right', false, true]);
  const top = async (id: string) => (await widget(id).boundingBox())?.y ?? 0;
  expect(await top('MORE_APP')).toBeGreaterThan(await top('ORDERS_APP'));
  expect(app.errors).toEqual([]);
});

it('the user chooses another language in the head, and logs out there', async () => {
  await start('ZAV');
  // The pattern has the label in both languages, because the same locator is used again after the
  // page has reloaded in Hindi.
  const language = page.getByRole('combobox', { name: /Language|भाषा/ });
  const shown = () => language.inputValue();
  await expect.poll(shown).toBe('en_US');
  const reloaded = page.waitForEvent('load');
  await language.selectOption('hi_IN');
  await reloaded;
  await expect.poll(shown).toBe('hi_IN');

  await page.getByLabel('मेन्यू').tap();
  await page.locator('.zav-menu').getByText('लॉग आउट करें').tap();
  await page.getByRole('button', { name: 'हाँ' }).tap();
  await page.waitForURL('**/index.html');
  expect(app.errors).toEqual([]);
});

it('tabs lead to the workspaces, and an address opens its own', async () => {
  await start('TAB', {}, '#WORKSPACE_ID=CLAIMS_WS');
  await widget('CLAIMS_APP').waitFor();
  const strip = item('applicationTabLayoutContainer').getByRole('tablist').first();
  const tabs = strip.getByRole('tab');
  const active = strip.locator('.active');
  expect(trimmed(await tabs.allTextContents())).toEqual(['My orders', 'Claims', typedName]);
  expect(trimmed(await active.allTextContents())).toEqual(['Claims']);

  await tabs.first().tap();
  await widget('ORDERS_APP').waitFor();
  expect(await widget('CLAIMS_APP').count()).toBe(0);
  // The tap on a tab has made an entry in the history, so one step back must show the claims again
  // and mark their tab.
  await page.goBack();
  await widget('CLAIMS_APP').waitFor();
  expect(trimmed(await active.allTextContents())).toEqual(['Claims']);
});

it('cards lead to the workspaces, and the logo back to the cards', async () => {
  await start('CARD');
  const cards = page.locator('[data-itemid="workspace"]');
  const title = item('vq-ws-title');
  await cards.first().waitFor();
  expect(trimmed(await cards.allTextContents())).toEqual(['My orders', 'Claims', typedName]);
  expect(await title.textContent()).toBe('Fulfilment');
  // The dock is hidden while the cards show and visible within a workspace. The title changes
  // along with it, from 'Fulfilment' to the name of the workspace.
  expect(await dock().isVisible()).toBe(false);

  await cards.nth(1).tap();
  await widget('CLAIMS_APP').waitFor();
  expect(await title.textContent()).toBe('Claims');
  expect(await dock().isVisible()).toBe(true);

  await item('vq_logo').tap();
  await cards.first().waitFor();
  expect(await title.textContent()).toBe('Fulfilment');
  expect(await dock().isVisible()).toBe(false);
  const marks = () => page.locator('#HEADER_DIV').getAttribute('class');
  expect(await marks()).toMatch(/home-page/);

  // The logo's tap counts as a step of its own, so going back leads to the claims and not to the
  // cards.
  await page.goBack();
  await widget('CLAIMS_APP').waitFor();
  expect(await title.textContent()).toBe('Claims');
  expect(await marks()).toMatch(/ws-page/);
  expect(await marks()).not.toMatch(/home-page/);
});

// The second value begins the class names of the layout: 'vq-al__app' leads to the entries
// '.vq-al__app-each'.
it.each([
  ['EXCARD', 'vq-al__excard'],
  ['APP', 'vq-al__app'],
  ['TABLETOP', 'vq-al__tabletop'],
  ['MENU', 'vq-al__menu'],
])('%s lists the workspaces and marks the one on screen', async (layout, prefix) => {
  await start(layout);
  await widget('ORDERS_APP').waitFor();
  const entries = page.locator(`.${prefix}-each`);
  expect(trimmed(await entries.allTextContents())).toEqual(['My orders', 'Claims', typedName]);
  // Returns the ids of the marked entries, so a mark left on the former workspace would show up as
  // a second id. The dot in the pattern stands for one character, which lets both `is-selected`
  // and `is_selected` match.
  const marked = () =>
    entries.evaluateAll((all) =>
      all
        .filter((entry) => /is.selected/.test(entry.className))
        .map((entry) => entry.dataset.selectionId),
    );
  expect(await marked()).toEqual(['ORDERS_WS']);
  // The names could be read above while the menu was closed, since `allTextContents` includes
  // hidden text, but a tap needs the entry to be visible.
  if (layout === 'MENU') await page.getByLabel('Menu').tap();
  await entries.nth(1).tap();
  await widget('CLAIMS_APP').waitFor();
  expect(await marked()).toEqual(['CLAIMS_WS']);

  // In these layouts the logo leads to the first workspace and not to a page of cards, so the dock
  // stays visible.
  await item('vq_logo').tap();
  await widget('ORDERS_APP').waitFor();
  expect(await marked()).toEqual(['ORDERS_WS']);
  expect(await dock().isVisible()).toBe(true);
  expect(app.errors).toEqual([]);
});

it('in a frame a workspace stands alone', async () => {
  await start('ZAV_IFRAME');
  await widget('ORDERS_APP').waitFor();
  // Counts direct children, so the two containers may exist but must be empty.
  expect(await page.locator('#HEADER_DIV > *, #FOOTER_DIV > *').count()).toBe(0);
  expect(await item('vq-al__menu-sidebar').count()).toBe(0);
});

it('for readers from right to left the side bar waits at the right edge', async () => {
  await start('ZAV', { setLangDirectionRTL: true });
  await widget('ORDERS_APP').waitFor();
  expect(await page.locator('html').getAttribute('dir')).toBe('rtl');
  // The gap between the bar's right edge and the window's: negative while the bar waits outside, 0
  // when it is fully open. An edge at 640 in a window 400 wide gives -240.
  const right = () =>
    item('vq-al__menu-sidebar').evaluate((bar) => innerWidth - bar.getBoundingClientRect().right);
  // The two swipes differ by one in their first number: 384 must not open the bar and 385 must,
  // which pins down the exact bound.
  await swipe(page, 384, -200);
  expect(await isSideBarOpening(page)).toBe(false);
  expect(await right()).toBeLessThan(0);
  await swipe(page, 385, -200);
  expect(await isSideBarOpening(page)).toBe(true);
  await expect.poll(right).toBe(0);
});

it('a very long name makes the page no wider than the window', async () => {
  // 15 times 11 letters make 165 without a space, so the name offers no gap between words at which
  // a line could break.
  const firstName = 'Bartholomew'.repeat(15);
  app = await openApp({ details: { userDetails: { firstName } } }, desk);
  ({ page } = app);
  await app.startAtHome({}, '#WORKSPACE_ID=NEW_SELLER_DASHBOARD', 'office1');
  for (const place of ['.zav-main-bar', '.zav-greeting']) {
    await page.locator(place).getByText(firstName).waitFor();
  }
  expect(await page.evaluate(() => document.documentElement.scrollWidth - innerWidth)).toBe(0);
});

it("in a browser, an open menu of the head stays when the user's details come", async () => {
  app = await openApp({ details: { userDetails: { firstName: 'Neha' } } }, desk);
  ({ page } = app);
  // Set before the start, so that the answer is held from the first request on. `sendDetails` lets
  // it through once the menu is open.
  const sendDetails = app.server.hold({ INPUT_ACTION: 'APP_DETAILS' });
  await app.startAtHome({}, '#WORKSPACE_ID=ORDERS_WS', 'office1');
  const bar = page.locator('.zav-main-bar');
  const toggle = (index: number) => bar.locator('.dropdown-toggle').nth(index);
  await pressInTurn(toggle(0), 'click');
  const menu = bar.locator('.dropdown-menu').first();
  await menu.waitFor();
  sendDetails();
  await app.atRest();
  await bar.getByText('Neha').waitFor();
  expect(await menu.isVisible()).toBe(true);
  await pressInTurn(toggle(1), 'click');
  await bar.getByText('List of bids').waitFor();
  await page.keyboard.press('Escape');

  await page.locator('[data-zav-arg="ZAV_SUPPORT_DESK"]:visible').click();
  await page.getByText('It takes questions and complaints.').waitFor();
  // The support desk must open in the same window: a second page in the context would make this
  // list longer.
  expect(app.context.pages()).toEqual([page]);
});

it('an administrator sees no head above the incidents, also when the user details come late', async () => {
  app = await openApp({}, { hasTouch: true });
  const sendDetails = app.server.hold({ INPUT_ACTION: 'APP_DETAILS' });
  await app.startAtHome({}, '#WORKSPACE_ID=INCIDENT_WS', 'admin1');
  const head = app.page.locator('#HEADER_DIV');
  // Waits until the head has been drawn. Without this, a head that hasn't appeared yet would
  // already pass as hidden below.
  await head.getByRole('link', { name: 'Menu' }).waitFor();
  sendDetails();
  await head.waitFor({ state: 'hidden' });
});
