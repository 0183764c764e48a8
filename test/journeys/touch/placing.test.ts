/*
 * Checks where the touch screens put widgets, how wide their columns are and which tools a
 * container offers. The widgets and two workspaces are built here and given to a new app before
 * each journey. The journeys hold back or fail the metadata of single widgets before they open a
 * workspace, so that the order of arrival is known.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { container, inlineTemplate, widget } from '#server/builders/widgets';
import { layout, slot, workspace } from '#server/builders/workspaces';
import { type App, openApp } from '../app';

let app: App;
let page: Page;

const plain = (id: string) => widget(id, 'EMPTY', { view: { FLD_TOOLS_LIST: '' } });
const note = (id: string, FLD_TOOLS_LIST: string) =>
  widget(id, 'TEMPLATE', {
    view: { FLD_TOOLS_LIST, TEMPLATE_CONFIG: inlineTemplate(`<p>Note ${id}</p>`) },
    records: [{}],
  });
const children = [note('A1', 'refresh,print'), note('B1', 'refresh,help')];
const box = container('BOX', 'TAB', children);

/**
 * The positions have to be compared as numbers: as text, 10 would come before 2 and W3 before W1.
 * Only W2 names the right block; the others go to the left.
 */
const columns = layout(
  'L1',
  [
    slot(plain('W1'), { POSITION: '2' }),
    slot(plain('W2'), { POSITION: '1', BLOCK_POSITION: 'RIGHT' }),
    slot(plain('W3'), { POSITION: '10' }),
    slot(plain('W4'), { POSITION: '3' }),
  ],
  { LAYOUT_LAYOUT: 'TWO-COLUMN', LAYOUT_PROPORTION: '60,40' },
);

beforeEach(async () => {
  const size = { width: 1024, height: 768 };
  app = await openApp(
    {
      workspaces: [workspace('WS1', [columns]), workspace('WS2', [layout('L2', [box])])],
      widgets: [...['W1', 'W2', 'W3', 'W4'].map(plain), ...children, box],
    },
    { hasTouch: true, viewport: size, screen: size },
  );
  ({ page } = app);
});
afterEach(() => app.close());

const open = (address: string) => app.startAtHome({}, `#WORKSPACE_ID=${address}`, 'touch1');
const metadataOf = (WIDGET_ID: string) => ({ INPUT_ACTION: 'INIT_HEADER_ACTION', WIDGET_ID });
const framesIn = (selector: string) =>
  page.locator(`${selector} .app-Container`).evaluateAll((frames) => frames.map(({ id }) => id));

/**
 * Returns the width as a rounded percentage of the parent's, so 60 stands for 60 percent.
 */
async function shareOf(selector: string): Promise<number> {
  return page.locator(selector).evaluate((column) => {
    const row = column.parentElement as HTMLElement;
    return Math.round(
      (100 * column.getBoundingClientRect().width) / row.getBoundingClientRect().width,
    );
  });
}

it('widgets stand by position in columns of their widths, also when one can not be had', async () => {
  // Both special answers must be in place before the workspace opens and asks for the metadata.
  const release = app.server.hold(metadataOf('W1'));
  app.server.answer(metadataOf('W4'), { status: 500 });
  await open('WS1');
  await page
    .locator('.modal, .vq-dialog')
    .getByText(/could not answer/)
    .waitFor();
  // The failure of W4 is already reported, yet no frame stands while W1 is pending. Drawing what
  // has arrived could put W3 ahead of W1.
  expect(await framesIn('#L1_LAYOUT_CONTAINER')).toEqual([]);
  release();
  await page.locator('#W1').waitFor();
  // W4 would stand between these two with its position 3; it is left out and leaves no frame
  // behind.
  expect(await framesIn('#L1_COLUMN_1')).toEqual(['W1', 'W3']);
  expect(await framesIn('#L1_COLUMN_2')).toEqual(['W2']);
  expect([await shareOf('#L1_COLUMN_1'), await shareOf('#L1_COLUMN_2')]).toEqual([60, 40]);
});

it('an address with a widget shows only this one, and a launch opens another in a window', async () => {
  await open('WS1&WIDGET_ID=W2');
  await page.locator('#W2').waitFor();
  expect(await framesIn('#L1_LAYOUT_CONTAINER')).toEqual(['W2']);
  // The column has 40 percent in the full layout, but takes the whole row when it stands alone.
  expect(await shareOf('#L1_COLUMN_2')).toBe(100);
  await page.evaluate(() => vq.launch?.({ widgetId: 'W1' }));
  await page.locator('#AppInAWindow_SCROLLER #W1').waitFor();
});

it('the tools are those of the child on show, whichever arrives last', async () => {
  const release = app.server.hold(metadataOf('A1'));
  await open('WS2');
  // Meanwhile the loading sign keeps the user from tapping.
  await page.locator('#B1_CHILD_LIST').dispatchEvent('click');
  await page.locator('#B1').waitFor();
  release();
  // Waits for attachment only, since B1 is on show and A1 may stay hidden.
  await page.locator('#A1').waitFor({ state: 'attached' });
  await page.locator('#BOX_HEADER .toolsIcon').tap();
  // Help belongs to B1. If the late A1 had taken over the header, Print would stand here.
  expect(await page.locator('.toolTipMenu > button').allTextContents()).toEqual([
    'Refresh',
    'Help',
  ]);
});
