/*
 * Checks what the address does in the web user interface: which workspace it opens, what it passes
 * on to widgets, and what it must not set off. Each test starts a new app with two workspaces,
 * changes the hash or clicks a tab, and then compares the page with the requests that the server
 * recorded. A counter fed by two server actions shows whether a link has booked anything.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { operationFields } from '#kit/widgets/requests/operationFields';
import { layout, slot, workspace } from '#server/builders/workspaces';
import { parcelPages } from '../../webViews/parcelPages';
import { type App, beforeHome, openApp } from '../app';
import { desk } from '../marketStage';

let app: App;
let page: Page;

const left = parcelPages('LEFT');
const right = parcelPages('RIGHT');
const other = parcelPages('C');

/** Counts the requests with which the app has booked something. */
let bookings: number;
const book = () => {
  bookings += 1;
  return {};
};
/**
 * Both actions share one function, so a booking by either of them raises the same counter.
 */
const actions = { 'BOOK / VDF_CODE': book, '?UPDATE_SERVICE_START_DATE / VDF_CODE': book };

beforeEach(async () => {
  // The counter outlives a single test, so it has to start from zero each time.
  bookings = 0;
  const workspaces = [
    workspace(
      'WS1',
      [
        layout('L1', [left, slot(right, { BLOCK_POSITION: 'RIGHT' })], {
          LAYOUT_LAYOUT: 'TWO-COLUMN',
          LAYOUT_PROPORTION: '70,30',
        }),
      ],
      { WORKSPACE_DISPLAY_NM: 'Offers' },
    ),
    workspace('WS2', [layout('L2', [other]), layout('L3', [right])], {
      WORKSPACE_DISPLAY_NM: '<i>Claims</i>',
      WORKSPACE_LAYOUT: 'TAB',
    }),
  ];
  app = await openApp({ workspaces, widgets: [left, right, other], actions }, desk);
  ({ page } = app);
});
afterEach(() => app.close());

const marked = () => page.locator('.subNav .active');
const tab = (name: string) => page.locator('.subNav').getByRole('link', { name, exact: true });
/**
 * Setting the hash in the page changes the address without a reload, as a followed link would.
 */
const open = (hash: string) =>
  page.evaluate((text) => {
    location.hash = text;
  }, hash);

/**
 * The selector asks for an only child, so it also proves that the workspace opened before is gone
 * from the container.
 */
const openWorkspace = (id: string) =>
  page
    .locator(`.applicationContainer > [item_id="WS_CONTAINER_${id}"]:only-child`)
    .waitFor({ state: 'attached' });

it('the address opens a workspace, whose tab alone is marked', async () => {
  await app.startAtHome({}, '', 'web1');
  await openWorkspace('WS1');
  const columns = page.locator('.L1_bigColumnConfig + .L1_smallColumnConfig');
  expect(await columns.count()).toBe(1);

  const layoutId = () => page.evaluate(() => vq.HashManager?.getHashData().LAYOUT_ID);
  await open('WORKSPACE_ID=WS1&LAYOUT_ID=L1&state=open');
  // If both changes came at once, the page would only handle the last one.
  await expect.poll(layoutId).toBe('L1');
  await open('WORKSPACE_ID=WS2&town=New Delhi&INPUT_ACTION=DELETE_APP');
  await openWorkspace('WS2');
  await page.getByText('N-10', { exact: true }).waitFor();
  const asked = app.server.requests.filter(({ fields }) => fields.WIDGET_ID === 'C');
  // Of the requests for widget C, those with a start are compared. The town arrives with its space
  // intact, and the DELETE_APP in the address has not replaced the action that loads the data.
  expect(asked.map(({ fields }) => fields).filter(({ start }) => start)).toEqual([
    expect.objectContaining({
      INPUT_ACTION: 'INIT_DATA_ACTION',
      town: 'New Delhi',
      LAYOUT_ID: 'L2',
    }),
  ]);
  // "state" belonged to the address before this one and must not cling to later requests.
  expect(asked.at(-1)?.fields).not.toHaveProperty('state');
  // The second address names no layout. The hash data still answers L1, although the request above
  // went out with L2.
  expect(await layoutId()).toBe('L1');
  // The markup in the name has to show as written, not turn into an element.
  expect(await marked().allTextContents()).toEqual(['<i>Claims</i>']);
  await tab('Offers').click();
  await openWorkspace('WS1');
  expect(await marked().allTextContents()).toEqual(['Offers']);
});

it('with a key the address tells nobody anything, and nobody writes one', async () => {
  // The server sends the key with the start-up script.
  await page.route('**/MetadataServlet?*module=INIT*', async (route) => {
    const response = await route.fetch();
    const script = await response.text();
    const key = "\nvq.metadata.URLhashencryption.initalize({ PASSWORD: 'secret' });";
    await route.fulfill({ response, body: script + key });
  });
  await app.startAtHome({}, '', 'web1');
  await tab('<i>Claims</i>').click();
  await openWorkspace('WS2');
  // There has to be a hash, but neither the parameter's name nor the workspace's id may be
  // readable in it.
  expect(page.url()).toMatch(/#.+/);
  expect(page.url()).not.toMatch(/WORKSPACE_ID|WS2/);
  // The app must be able to read back the address it wrote itself.
  await page.reload();
  await openWorkspace('WS2');
  // A readable address counts for nothing once there is a key, so WS1 opens instead of the WS2 it
  // names.
  await open('WORKSPACE_ID=WS2');
  await openWorkspace('WS1');
  expect(await marked().allTextContents()).toEqual(['Offers']);
});

it('a link chooses what the widgets show, and books nothing', async () => {
  await app.startAtHome({}, '', 'web1');
  await openWorkspace('WS1');
  for (const field of operationFields) {
    // The field's own name serves as the town, which makes each round's request distinct. The wait
    // is set up before the address changes, so that the request cannot slip by.
    const loaded = app.server.next({ WIDGET_ID: 'C', town: field });
    await open(`WORKSPACE_ID=WS2&town=${field}&${field}=BOOK`);
    await loaded;
    await app.atRest();
  }
  expect(bookings).toBe(0);
});

it('after a message and another layout on the first screen, the back key leaves the app', async () => {
  const { server } = app;
  await app.startAtHome({}, '#WORKSPACE_ID=WS2', 'web1');
  await openWorkspace('WS2');
  await page.evaluate("new vq.Dialog({ message: 'Saved' }).show()");
  const message = page.getByRole('dialog');
  await message.getByRole('button', { name: 'OK' }).click();
  await message.waitFor({ state: 'detached' });
  // WS2 has the layouts L2 and L3, so the last button leads away from the one shown at first.
  await page.locator('.vq-web-layouts button').last().click();
  await app.atRest();
  // A single step back must reach the page before the app, so neither the message nor the change
  // of layout may leave an entry in the history.
  await page.goBack();
  await page.waitForURL(server.url + beforeHome);
});
