/*
 * Drives the app through its workspaces: the side bar, tabs, addresses, menus, the dock and the
 * progress bar. A test calls start first, which fills the shared app and page that the helpers
 * read, and the app is closed after each test. Tests move on by touch or by changing the hash,
 * then wait for a widget to appear or vanish before they check counts, addresses or announcements.
 * Where timing matters, the sample server holds an answer back until the test releases it.
 */
import type { Locator, Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { SampleServerOptions } from '#server/sampleServer';
import type { App } from './app';
import { isSideBarOpening, openStage, swipe, widgetFrame, workspaces } from './stage';
import { pressInTurn } from './tapPause';

/**
 * Both are replaced by each start, so a helper must not be called before it.
 */
let app: App;
let page: Page;

/** Signs on and opens the home page at an address. */
async function start(address = '', options: SampleServerOptions = {}): Promise<void> {
  app = await openStage(options);
  ({ page } = app);
  await app.startAtHome({}, address);
}

afterEach(() => app.close());

/**
 * The page is looked up at the time of the call, so this one helper serves the page of every test.
 */
const widget = (id: string) => widgetFrame(page, id);
const hash = () => new URL(page.url()).hash;

const goTo = (address: string) =>
  page.evaluate((next) => {
    // Setting only the hash keeps the document loaded, so the app has to react to the change by
    // itself.
    location.hash = next;
  }, address);

/** Records what the app announces from now on. */
const listen = (...events: string[]) =>
  page.evaluate((names) => {
    const heard: [string, unknown][] = [];
    // The list is a global of the page, so that a later evaluate can read it. It would be lost if
    // the page were loaded again.
    Object.assign(globalThis, { heard });
    for (const name of names) {
      vq.MessageBus.subscribe(name, 'test', undefined, (data) => heard.push([name, data]));
    }
  }, events);
const heard = () => page.evaluate('heard');

it('the side bar leads to a workspace, whose tabs open one layout at a time', async () => {
  await start();
  await widget('MORE_APP').waitFor();
  // Listening begins once the first workspace is there, so that the list holds only what the move
  // to Claims announces.
  await listen('onWorkspaceSwitch', 'WORKSPACE_CHANGE');
  const sideBar = page.locator('[data-item-id="vq-al__menu-sidebar"]');
  const left = () => sideBar.evaluate((element) => element.getBoundingClientRect().left);
  await swipe(page, 16);
  expect(await isSideBarOpening(page)).toBe(false);
  expect(await left()).toBeLessThan(0);
  // The two swipes differ by one: 16 leaves the bar closed and 15 opens it, which pins down the
  // limit.
  await swipe(page, 15);
  expect(await isSideBarOpening(page)).toBe(true);
  // The position is polled because the bar may still be moving when it already counts as opening.
  await expect.poll(left).toBe(0);
  expect(await page.locator('body').getAttribute('class')).toContain('no-scroll');

  await sideBar.getByText('Claims').tap();
  await widget('CLAIMS_APP').waitFor();
  await expect.poll(hash).toBe('#WORKSPACE_ID=CLAIMS_WS&LAYOUT_ID=CLAIM_LIST');
  await expect.poll(left).toBeLessThan(0);
  expect(await page.locator('body').getAttribute('class')).not.toContain('no-scroll');
  expect(await sideBar.locator('.vq-al__menu-is-selected').textContent()).toMatch(/^\s*Claims\s*$/);
  const announced = [
    [
      'onWorkspaceSwitch',
      { PREVIOUS_WORKSPACE_ID: 'ORDERS_WS', CURRENT_WORKSPACE_ID: 'CLAIMS_WS' },
    ],
    ['WORKSPACE_CHANGE', {}],
  ];
  expect(await heard()).toEqual(announced);
  const tabs = page.getByRole('tab');
  expect(await tabs.allInnerTexts()).toEqual(['CLAIM_LIST', 'CLAIM_NEW']);

  await page.locator('[data-item-id="subWorkspace__CLAIM_NEW_TabStrip"] a').tap();
  await widget('NEW_APP').waitFor();
  expect(await widget('CLAIMS_APP').count()).toBe(0);
  await expect.poll(hash).toMatch(/LAYOUT_ID=CLAIM_NEW$/);
  // The address in the browser can be ahead of the app's own record of it, so the test waits for
  // that as well.
  await page.waitForFunction(() => vq.HashManager?.getHashData().LAYOUT_ID === 'CLAIM_NEW');
  // The list is the same as before, since a change of tab within a workspace announces nothing.
  expect(await heard()).toEqual(announced);

  for (const earlier of ['CLAIMS_APP', 'ORDERS_APP']) {
    // The tab and the workspace each made an entry in the history, so two steps back lead through
    // the list of claims to the orders.
    await page.goBack();
    await widget(earlier).waitFor();
  }
});

it('addresses add up until an empty one, and damaged ones break nothing', async () => {
  await start('#WORKSPACE_ID=ORDERS_WS&tabId=2');
  await widget('ORDERS_APP').waitFor();
  // This address doesn't name tabId, yet the value 2 from the one before stays beside the new
  // incdId.
  await goTo('#WORKSPACE_ID=ORDERS_WS&incdId=5');
  const data = () => page.evaluate(() => vq.HashManager?.getHashData());
  await expect.poll(data).toEqual({ WORKSPACE_ID: 'ORDERS_WS', tabId: '2', incdId: '5' });
  await goTo('#');
  await expect.poll(data).toEqual({});
  // These have empty parts, a value without a name, and a name that could touch an object's
  // prototype. The orders must still be there after each.
  for (const address of ['#&&', '#=x', '#__proto__=x', '#WORKSPACE_ID=ORDERS_WS']) {
    await goTo(address);
    await widget('ORDERS_APP').waitFor();
  }
  expect(app.errors).toEqual([]);
});

it('a template that comes too late leaves the next workspace alone', async () => {
  await start('', { settings: { setLoadCompiledTemplate: false } });
  const path = '/fulfilment/VAVAVUrezivudu/UITemplates/jqtbs/LRMenu.vqtpl';
  // The hold is set before the reports open, so that their request for the template can't be
  // answered early.
  const release = app.server.hold({ path });
  await widget('ORDERS_APP').waitFor();
  // Waiting for the request starts along with the change of address, so a quick request isn't
  // missed.
  await Promise.all([app.server.next({ path }), goTo('#WORKSPACE_ID=REPORTS_WS')]);
  await widget('ORDERS_APP').waitFor({ state: 'detached' });
  await goTo('#WORKSPACE_ID=ORDERS_WS');
  await widget('ORDERS_APP').waitFor();
  // The wait is set up before the release, or the event could pass unheard.
  const arrived = page.waitForEvent('requestfinished', (request) => request.url().includes(path));
  release();
  await arrived;
  // The menu requested the template first, so it has got it when this drawing is done.
  await page.evaluate(
    () =>
      new Promise((drawn) =>
        vq.templateManager
          .createTemplate('LRMenu.vqtpl', {}, vq.util.getFWTemplatePath())
          .getTemplate(drawn),
      ),
  );
  expect(await page.locator('#workspaceContainer').count()).toBe(1);
  expect(await widget('ORDERS_APP').count()).toBe(1);
  // The late template belonged to the reports, which have been left, so no menu may be drawn into
  // the orders.
  expect(await page.locator('.vq-LRMenu').count()).toBe(0);
  expect(hash()).toBe('#WORKSPACE_ID=ORDERS_WS');
});

it.each(['L-MENU', 'R-MENU'])(
  'a menu of layouts opens one at a time: %s',
  async (WORKSPACE_LAYOUT) => {
    // Only the workspaces with a menu on the left are changed, so the second run has the same
    // content with its menu on the right.
    const inMenus = workspaces.map((one) =>
      one.WORKSPACE_LAYOUT === 'L-MENU' ? { ...one, WORKSPACE_LAYOUT } : one,
    );
    await start('#WORKSPACE_ID=REPORTS_WS&LAYOUT_ID=RA1', { workspaces: inMenus });
    await widget('RA1_APP').waitFor();
    expect(await page.locator('[data-widgetid]').count()).toBe(1);
    const menu = page.locator('[data-item-id="vq-treeView-menu"]');
    const at = async (element: Locator, axis: 'x' | 'y') =>
      (await element.boundingBox())?.[axis] ?? 0;
    const isMenuFirst = async (axis: 'x' | 'y') =>
      (await at(menu, axis)) < (await at(widget('RA1_APP'), axis));
    // On a phone the menu is above the content, and in a wide window beside it.
    expect(await isMenuFirst('y')).toBe(true);
    await page.setViewportSize({ width: 1024, height: 780 });
    // In a wide window the menu has the smaller x for L-MENU only, so the result is true there and
    // false for R-MENU.
    expect(await isMenuFirst('x')).toBe(WORKSPACE_LAYOUT === 'L-MENU');

    expect(await menu.locator('.active').allTextContents()).toEqual(['RA1']);
    const toggle = menu.locator('[data-item-id="vq-tree_toggle"]');
    const inSight = () => menu.locator('a:visible').allTextContents();
    await pressInTurn(toggle, 'tap');
    // The first press folds the list under RA away, and Enter on the same toggle unfolds it again.
    expect(await inSight()).toEqual(['RA', 'RB']);
    await toggle.press('Enter');
    expect(await inSight()).toEqual(['RA', 'RA1', 'RA2', 'RB']);
    await pressInTurn(menu.getByText('RA2'), 'tap');
    await widget('RA2_APP').waitFor();
    expect(await page.locator('[data-widgetid]').count()).toBe(1);
    expect(await menu.locator('.active').allTextContents()).toEqual(['RA2']);
  },
);

it("the workspace's menu opens list after list, and an entry runs its handler once", async () => {
  const entry = (item_id: string, child_nodes: object[] = []) => ({
    item_id,
    display_key_nm: item_id,
    label_ind: 'Y',
    child_nodes,
  });
  // The entries are nested three deep under the workspace, so M3 can be reached only after M1 and
  // M2 have been opened.
  const menu = [entry('ORDERS_WS', [entry('M1', [entry('M2', [entry('M3')])])])];
  const script = `
    vq.metadata.menu.initalize({ MENU_METADTA: ${JSON.stringify(menu)} });
    globalThis.runs = [];
    VWMH.registerHandler('M3', VWMC.EVENT_CLICK, ({ wsId }) => runs.push(wsId));`;
  await start('', { modules: { WSPACE_ORDERS_WS: script } });
  for (const id of ['M1', 'M2', 'M3']) await page.locator(`a[data-item-id="${id}"]`).tap();
  // A handler that ran twice would leave two entries here.
  expect(await page.evaluate('runs')).toEqual(['ORDERS_WS']);
});

it('a widget comes back from the dock into its own layout', async () => {
  await start();
  await widget('MORE_APP').waitFor();
  await page.evaluate(`
    document.querySelector('[data-widgetid="FILTER_APP"]').replaceChildren();
    const item = { ITEM_ID: 'FILTER_APP', ITEM_TITLE: 'Filter', LAYOUT_ID: 'ORD_MAIN' };
    for (const one of [item, item]) vq.workspace.metadata.getAppDock().addAppItem([one]);`);
  const badge = page.locator('.vq-app-dock__notification');
  const entry = page.locator('.vq-app-dock__each');
  // The dock is still closed, so the entry is awaited as part of the document, not as visible.
  await entry.waitFor({ state: 'attached' });
  expect([await entry.count(), await badge.textContent()]).toEqual([1, '1']);
  await page.locator('[data-item-id="clicker"]').tap();
  await entry.getByText('Filter').tap();
  // Looking inside the left block proves that the widget returned to its place, not just somewhere
  // on the page.
  await page.locator('[data-block-id="left"]').locator(widget('FILTER_APP')).waitFor();
  expect([await entry.count(), await badge.textContent()]).toEqual([0, '0']);
  expect(await page.locator('.vq-app-dock__open').count()).toBe(0);
});

it('a bar shows while the app waits for the server', async () => {
  await start();
  await widget('MORE_APP').waitFor();
  // A widget that is loading has a mask of its own, so the page needs no progress bar.
  await app.atRest();
  const bar = page.locator('#CONTENT_DIV > .sidebar-load-bar');
  // An earlier bar has to be gone first, or the wait below could find that one instead.
  await bar.waitFor({ state: 'detached' });
  // The hold keeps the request open, so the bar can't vanish before the test has seen it.
  const release = app.server.hold({ INPUT_ACTION: 'SLOW' }, { json: {} });
  await page.evaluate(() => vq.ajax({ params: { INPUT_ACTION: 'SLOW' } }));
  await bar.waitFor();
  release();
  await bar.waitFor({ state: 'detached' });
});
