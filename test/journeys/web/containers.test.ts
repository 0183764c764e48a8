/*
 * Tests how lists load inside tabs and in a pop-up. Each test starts a fresh app whose one
 * workspace holds the tabs C1 to C3, while C stands in no slot and appears only when launched.
 * What was loaded is judged by the requests that the server logged, and what was selected by a
 * global that the workspace's own module fills.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { container } from '#server/builders/widgets';
import { layout, slot, workspace } from '#server/builders/workspaces';
import { parcelPages, records } from '../../webViews/parcelPages';
import { type App, openApp } from '../app';
import { desk } from '../marketStage';

let app: App;

const lists = ['C', 'C1', 'C2', 'C3'].map((id) => parcelPages(id));
const tabs = container('TABS', 'TAB', lists.slice(1));

const code = `
  globalThis.sent = [];
  VWEH.registerHandler('C', 'bbuttonclick', ({ exactSelectedData }) => {
    sent.push(exactSelectedData.map(({ NO }) => NO));
  });`;

beforeEach(async () => {
  app = await openApp(
    {
      widgets: [...lists, tabs],
      workspaces: [workspace('WS1', [layout('L1', [slot(tabs)])])],
      modules: { WSPACE_WS1: code },
    },
    desk,
  );
  await app.startAtHome({}, '#WORKSPACE_ID=WS1', 'web1');
});
afterEach(() => app.close());

const recordsAsked = () =>
  app.server.requests.flatMap(({ fields }) =>
    fields.INPUT_ACTION === 'INIT_DATA_ACTION' ? fields.WIDGET_ID : [],
  );

it('a container builds each tab when that first opens', async () => {
  const { page } = app;
  const shown = (id: string) =>
    page.locator(`[item_id="WGT_${id}"]`).getByText('N-10', { exact: true }).waitFor();
  await shown('C1');
  // C2 and C3 are missing here, so a hidden tab asks for nothing.
  expect(recordsAsked()).toEqual(['C1']);
  await page.getByRole('tab').nth(2).click();
  await shown('C3');
  // The keyboard opens a tab, too.
  await page.getByRole('tab').first().focus();
  await page.keyboard.press('Enter');
  await shown('C1');
  await app.atRest();
  // The third entry that a reload of C1 would add is absent, so a tab opened again keeps its
  // records.
  expect(recordsAsked()).toEqual(['C1', 'C3']);
});

it('a pop-up shows records that come late, and sends a ticked one', async () => {
  const { page, server } = app;
  await page.locator('[item_id="WGT_C1"] tbody tr').first().waitFor();
  // The hold has to stand before the launch, or the records could arrive before the pop-up opens.
  const release = server.hold({ WIDGET_ID: 'C', INPUT_ACTION: 'INIT_DATA_ACTION' });
  await page.evaluate(() => vq.appLauncher?.launchApp({ appLaunchMode: 'popup', widgetId: 'C' }));
  const popup = page.getByRole('dialog');
  await expect.poll(recordsAsked).toContain('C');
  // When the records arrive, the pop-up has long been open.
  await popup.waitFor();
  release();
  const rows = popup.locator('tbody tr').filter({ hasText: /N-\d/ });
  await expect.poll(() => rows.count()).toBe(10);
  await rows.nth(1).getByRole('checkbox').check();
  await popup.getByText('OK').click();
  // The second row is ticked, so one click hands over one list with one number.
  expect(await page.evaluate('sent')).toEqual([[records[1]?.NO]]);
  await page.evaluate(() => vq.appLauncher?.close());
  expect(await popup.count()).toBe(0);
  expect(await page.locator('[item_id="WGT_C"]').count()).toBe(0);
});
