/*
 * Drives the desktop app through changes of workspace and layout and compares the ids of the
 * widgets that are left on the page. `start` opens the desk and fills both shared variables, so it
 * has to run before any locator helper is called. Several tests interrupt a change that is still
 * under way, then wait for rest and check that the last choice of the user won.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { SampleServerOptions } from '#server/sampleServer';
import { expectNoLeftovers } from '../leftovers';
import { widgets, workspaces } from '../stage';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
let page: Page;

afterEach(() => desk.close());

/**
 * `page` is taken from the new desk each time, because the helpers below read the shared variable
 * when they are called.
 */
async function start(options?: SampleServerOptions): Promise<void> {
  desk = await openDesk(options);
  ({ page } = desk);
}

const tab = (name: string) => page.getByRole('tab', { name, exact: true });
/**
 * Counts visible frames alone, so widgets kept in a hidden layout do not add to the number.
 */
const countShown = () => page.locator('[data-item-id$=_PORTLET]:visible').count();

const today = ['DESK_TODO_APP', 'DESK_FIGURES_APP', 'DESK_CONTACTS_APP'];

it('the user goes from workspace to workspace, and nothing of the last one stays', async () => {
  await start();
  expect(await desk.widgets()).toEqual(today);
  expect(await page.locator('#wstitle').textContent()).toBe('MY DESK');
  await page.evaluate(() => {
    const told: unknown[] = [];
    Object.assign(window, { told });
    // The handler pushes into `told`, which also hangs on `window`, so that a later call of
    // `evaluate` can read what was announced.
    vq.CommManager.registerHandler('onWorkspaceSwitch', 'test', told, (ids) => told.push(ids));
  });
  await desk.openTab('Notices');
  expect(await desk.widgets()).toEqual(['MARKET_NOTICES_APP', 'OWN_NOTICES_APP']);
  expect(await countShown()).toBe(2);
  expect(await page.evaluate('told')).toMatchObject([
    { PREV_WORKSPACE_ID: 'DESK_WS', CURRENT_WORKSPACE_ID: 'NOTICES_WS' },
  ]);

  // Going round through three workspaces ends on another one than it began with, so every name in
  // the list causes a real change.
  await expectNoLeftovers(desk, async () => {
    for (const name of ['My desk', 'Notices', 'Handbook']) await desk.openTab(name);
  });
});

it('a workspace whose code comes late does not take the place of the next one', async () => {
  await start();
  const path = '/fulfilment/module/WSPACE_HANDBOOK_WS.js';
  // The hold has to be in place before the click, or the script could arrive before the user turns
  // back.
  const release = desk.server.hold({ path });
  await tab('Handbook').click();
  // The page is covered while it loads, so only the app itself can open another workspace now.
  await tab('My desk').dispatchEvent('click');
  // The wait begins before the release; a response that came first would be missed.
  const arrival = page.waitForResponse(`**${path}*`);
  release();
  await arrival;
  await desk.atRest();
  expect(await desk.widgets()).toEqual(today);
  expect(await page.evaluate(() => vq.core.ws.metadata.getCurrentWorkspaceId())).toBe('DESK_WS');
  await desk.openTab('Handbook');
  expect(await desk.widgets()).toEqual(['HB_SELLING_APP']);
});

it('a layout keeps its widgets for a user who comes back at once, each in its new place', async () => {
  await start();
  await tab('This week').click();
  // The loading signs of the widgets may cover the target in the middle of a click.
  await tab('Today').dispatchEvent('click');
  await desk.atRest();
  expect(await desk.widgets()).toEqual(today);
  expect(await countShown()).toBe(3);

  await page.getByText('Contacts', { exact: true }).hover();
  await page.mouse.down();
  const { x = 0, y = 0 } = (await page.getByText('To do', { exact: true }).boundingBox()) ?? {};
  // The move is split into ten steps, so the page sees a drag and not a single jump. The target
  // lies just inside the upper edge of the "To do" title, which puts Contacts before it.
  await page.mouse.move(x + 20, y + 2, { steps: 10 });
  await page.mouse.up();
  await desk.openTab('This week');
  expect(await desk.widgets()).toEqual([
    'DESK_DELIVERIES_APP',
    'DESK_PAYMENTS_APP',
    'DESK_BIDS_APP',
  ]);
  await desk.openTab('Today');
  expect(await desk.widgets()).toEqual(['DESK_CONTACTS_APP', 'DESK_TODO_APP', 'DESK_FIGURES_APP']);
  const left = page.locator('.vq-portal-column').first();
  // Order alone does not tell the columns apart; two frames in the first column show that Contacts
  // really moved into it.
  expect(await left.locator('[data-item-id$=_PORTLET]').count()).toBe(2);
});

it('a menu finds the parent of each layout, whatever their order', async () => {
  await start({ workspaces, widgets });
  await desk.openTab('Reports');
  const menus = page.getByRole('tree');
  await menus.first().waitFor();
  const node = (name: string) => page.getByRole('treeitem', { name, exact: true });
  await node('RA').click();
  // Opening RA lists its two children in its own tree, while RB stays a tree of its own.
  expect(await menus.allInnerTexts()).toEqual(['RA\nRA1\nRA2', 'RB']);
  await node('RA2').click();
  await desk.atRest();
  expect(await desk.widgets()).toEqual(['RA2_APP']);
  const marked = page.locator('.wux-menu-tree-leaf-selected');
  expect(await marked.textContent()).toBe('RA2');

  // From RA2 one step up leads to RA1, and Enter opens it; the mark must move along and not stay
  // on both.
  await page.keyboard.press('ArrowUp');
  await page.keyboard.press('Enter');
  await desk.atRest();
  expect([await desk.widgets(), await marked.allTextContents()]).toEqual([['RA1_APP'], ['RA1']]);
});
