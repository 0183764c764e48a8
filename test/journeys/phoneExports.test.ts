/*
 * Exports a list as CSV by touch and follows the file to the phone's outbox, which is kept as JSON
 * in the page's session storage. Opening the list fills the shared app and page, on which the
 * tapping and reading helpers rely. The tests then compare the outbox with the requests that
 * reached the server, while an answer is held back, after failures, without writable private files
 * and after the end of the session.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { layout, workspace } from '#server/builders/workspaces';
import { parcelList } from '#server/features/gallery/parcels';
import { type App, openApp } from './app';

/**
 * The slash in the display name is there on purpose: the exported file has to be called
 * Parcels_June.csv, with the slash replaced.
 */
const list = parcelList('W1', 'PAGING', {
  view: { FLD_TOOLS_LIST: 'csv', VIEW_DISPLAY_NM: 'Parcels/June' },
});
const path = '/fulfilment/ExportServlet';

let app: App;
let page: Page;

afterEach(() => app.close());

async function openList() {
  const workspaces = [workspace('WS1', [layout('L1', [list])])];
  app = await openApp(
    { widgets: [list], workspaces, modules: { WSPACE_WS1: '' } },
    { hasTouch: true },
  );
  ({ page } = app);
  await app.startAtHome({}, '#WORKSPACE_ID=WS1');
  await page.locator('[data-grid-records]').first().waitFor();
  await app.atRest();
}

async function tapExport() {
  await page.locator('[data-item-id="portlet_moreTool"]').tap();
  await page.locator('[data-item-id="portlet_csvTool"]').tap();
}

/**
 * Before the first export there may be no entry at all, which counts as an empty outbox.
 */
const outbox = (): Promise<{ name: string }[]> =>
  page.evaluate(() => JSON.parse(sessionStorage.getItem('phone.outbox') ?? '[]'));

const requests = () => app.server.requests.filter((request) => request.path === path);

it('a list is fetched once, under its own name, while a bar moves', async () => {
  await openList();
  // Holding the answer keeps the first export under way, so that the second tap surely falls
  // within it. That tap must start nothing: the three taps of this test end in two requests and
  // two documents.
  const release = app.server.hold({ path });
  await tapExport();
  const bar = page.getByRole('progressbar');
  await bar.waitFor();
  await tapExport();
  release();
  await expect.poll(outbox).toHaveLength(1);
  const [request] = requests();
  expect(request).toMatchObject({
    method: 'POST',
    fields: { EXPORT_FORMAT: 'CSV', WIDGET_ID: 'W1' },
  });
  // The third tap counts as a new export only after the first has ended, which the vanished bar
  // shows.
  await bar.waitFor({ state: 'detached' });
  await tapExport();
  await expect.poll(outbox).toHaveLength(2);
  expect(await outbox()).toEqual(
    Array(2).fill({ kind: 'document', name: 'Parcels_June.csv', contentType: 'text/csv' }),
  );
  expect(requests()).toHaveLength(2);
  expect(app.errors).toEqual([]);
});

it('whatever goes wrong with an export is told, and the next one opens', async () => {
  await openList();
  const setFaults = (faults: object) =>
    page.evaluate((given) => localStorage.setItem('phone.faults', given), JSON.stringify(faults));
  const failToExport = async () => {
    await tapExport();
    const message = page.getByRole('dialog');
    await message.getByText('Please try again').waitFor();
    await message.getByRole('button', { name: 'OK' }).tap();
    // The message has to be gone before the next round, which could otherwise find the old one and
    // pass without a new failure.
    await message.waitFor({ state: 'detached' });
  };
  // A failure need not come with an error status: an empty file, or JSON with an error in place of
  // the file, must be told to the user just like status 500. Each reply holds for one request, so
  // it does not spill over into the next round.
  for (const reply of [{ status: 500 }, { text: '' }, { json: { TRANSACTION_ERROR: 'No' } }]) {
    app.server.answer({ path }, { ...reply, times: 1 });
    await failToExport();
  }
  for (const fault of ['refused', 'lost']) {
    await setFaults({ 'files.resolve': fault });
    await failToExport();
  }
  expect(await outbox()).toEqual([]);
  // Faults stay in local storage until they are replaced, so they are taken back before the export
  // that has to succeed.
  await setFaults({});
  await tapExport();
  await expect.poll(outbox).toHaveLength(1);
});

it('an export also opens if the browser can only read its private files', async () => {
  await openList();
  // An init script runs before the page's own scripts, but only from the next load on; hence the
  // reload and the second wait for the list.
  await page.addInitScript(() =>
    Reflect.deleteProperty(FileSystemFileHandle.prototype, 'createWritable'),
  );
  await page.reload();
  await page.locator('[data-grid-records]').first().waitFor();
  await app.atRest();
  await tapExport();
  await expect.poll(outbox).toHaveLength(1);
});

it('an export after the end of the session leads to the landing page', async () => {
  await openList();
  app.server.endSessions();
  await tapExport();
  await page.waitForURL('**/index.html#SESSION_ENDED');
  expect(await outbox()).toEqual([]);
});
