/*
 * Walks through workspaces and layouts of the desktop with the general `app` stage, whose tab
 * clicks do not wait for the page to settle. Tests therefore call `atRest` themselves, or leave it
 * out where a second choice must overtake the first. The list of widgets includes hidden ones, so
 * a widget that was left behind would be noticed.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { bindingSettings } from '#server/core/startUp/bindings';
import type { SampleServerOptions } from '#server/sampleServer';
import { type App, openApp } from './app';
import { expectNoLeftovers } from './leftovers';
import { desk } from './marketStage';
import { openStage } from './stage';

let app: App;
let page: Page;

afterEach(() => app.close());

/**
 * Waits for the first portlet before it waits for rest, since a page that has not begun to load
 * its widgets could seem to be at rest.
 */
async function start(options: SampleServerOptions = {}): Promise<void> {
  app = await openApp(options, desk);
  ({ page } = app);
  await app.startAtHome({}, '', 'desk1');
  await page.locator('[data-item-id=DESK_TODO_APP_PORTLET]').waitFor();
  await app.atRest();
}

const tab = (name: string) => page.getByRole('tab', { name, exact: true });
const open = (name: string) => tab(name).click();

/** Returns the widgets on the page, also those out of sight, column by column. */
const widgets = () =>
  page
    .locator('[data-item-id$=_PORTLET]')
    .evaluateAll((frames) =>
      frames.map((frame) => (frame as HTMLElement).dataset.itemId?.replace('_APP_PORTLET', '')),
    );

/**
 * Ids stand here without their ending: DESK_TODO_APP_PORTLET on the page becomes DESK_TODO.
 */
const today = ['DESK_TODO', 'DESK_FIGURES', 'DESK_CONTACTS'];

it('the user goes from workspace to workspace, and nothing of the last one stays', async () => {
  await start();
  expect(await widgets()).toEqual(today);
  expect(await page.locator('#wstitle').textContent()).toBe('MY DESK');
  await page.evaluate(() => {
    const told: unknown[] = [];
    Object.assign(window, { told });
    // The list passed to the handler is the one on `window`, which is how the test reads the
    // announced ids afterwards.
    vq.CommManager.registerHandler('onWorkspaceSwitch', 'test', told, (ids) => told.push(ids));
  });
  await open('Notices');
  await app.atRest();
  expect(await widgets()).toEqual(['MARKET_NOTICES', 'OWN_NOTICES']);
  expect(await page.evaluate('told')).toMatchObject([
    { PREV_WORKSPACE_ID: 'DESK_WS', CURRENT_WORKSPACE_ID: 'NOTICES_WS' },
  ]);

  // The round is made of complete visits: each workspace comes to rest before the next one opens,
  // so leftovers cannot be blamed on a load still running.
  await expectNoLeftovers(app, async () => {
    for (const name of ['My desk', 'Notices', 'Handbook']) {
      await open(name);
      await app.atRest();
    }
  });
});

it('a workspace whose code comes late does not take the place of the next one', async () => {
  await start();
  const script = '**/WSPACE_HANDBOOK_WS.js*';
  // The executor of a promise runs at once, so `release` is the real resolver before anyone can
  // call it; the empty function just gives it a first value.
  let release = () => {};
  const held = new Promise<void>((resolve) => {
    release = resolve;
  });
  // The route has to be set before the click. It keeps the script waiting on `held` and then lets
  // the request go on to the server unchanged.
  await page.route(script, async (route) => {
    await held;
    await route.continue();
  });
  await open('Handbook');
  // The page is covered while it loads, so only the app itself can open another workspace by now.
  await tab('My desk').dispatchEvent('click');
  // Set up before the release, so the response is seen however fast it comes.
  const arrival = page.waitForResponse(script);
  release();
  await arrival;
  await app.atRest();
  expect(await widgets()).toEqual(today);
  expect(await page.evaluate(() => vq.core.ws.metadata.getCurrentWorkspaceId())).toBe('DESK_WS');
  // The late script must not have spoiled the workspace: it still opens when the user really asks
  // for it.
  await open('Handbook');
  await app.atRest();
  expect(await widgets()).toEqual(['HB_SELLING']);
});

it('a layout keeps its widgets for a user who comes back at once, each in its new place', async () => {
  await start();
  await open('This week');
  // No wait stands between the two clicks on purpose: the first layout is left while its widgets
  // may still be loading.
  await open('Today');
  await app.atRest();
  expect(await widgets()).toEqual(today);

  await page.getByText('Contacts', { exact: true }).hover();
  await page.mouse.down();
  const { x = 0, y = 0 } = (await page.getByText('To do', { exact: true }).boundingBox()) ?? {};
  // The small offset keeps the pointer near the top of the "To do" title, so the dropped widget
  // lands in front of it.
  await page.mouse.move(x + 20, y + 2, { steps: 10 });
  await page.mouse.up();
  await open('This week');
  await app.atRest();
  expect(await widgets()).toEqual(['DESK_DELIVERIES', 'DESK_PAYMENTS', 'DESK_BIDS']);
  await open('Today');
  await app.atRest();
  expect(await widgets()).toEqual(['DESK_CONTACTS', 'DESK_TODO', 'DESK_FIGURES']);
});

it('a menu finds the parent of each layout, whatever their order', async () => {
  // Reports belongs to another stage, so this test opens its own app instead of calling `start`,
  // and has to fill `app` and `page` itself for the helpers and the hook.
  app = await openStage({ settings: bindingSettings.desktop });
  ({ page } = app);
  await page.setViewportSize({ width: 1280, height: 800 });
  await app.startAtHome();
  await open('Reports');
  const menus = page.getByRole('tree');
  await menus.first().waitFor();
  const node = (name: string) => page.getByRole('treeitem', { name, exact: true });
  await node('RA').click();
  expect(await menus.allInnerTexts()).toEqual(['RA\nRA1\nRA2', 'RB']);
  await node('RA2').click();
  await app.atRest();
  expect(await widgets()).toEqual(['RA2']);
  const marked = page.locator('.wux-menu-tree-leaf-selected');
  expect(await marked.textContent()).toBe('RA2');

  await page.keyboard.press('ArrowUp');
  await page.keyboard.press('Enter');
  await app.atRest();
  // Widgets and mark are compared in one step: RA1 must have replaced RA2 in both.
  expect([await widgets(), await marked.allTextContents()]).toEqual([['RA1'], ['RA1']]);
});
