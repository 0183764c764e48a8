import { readdirSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { appFolders } from '../../vite.config';
import { type App, openApp } from './app';
import { builtFiles } from './builtFiles';

const other = 'http://other.test/';

let app: App;
let page: Page;
/** The requests that the app's own view has sent to the other site. */
let leaks: string[];

afterEach(() => app.close());

async function open() {
  app = await openApp();
  ({ page } = app);
  leaks = [];
  await app.context.route(other, (route) => route.fulfill({ body: 'Other site' }));
  page.on('request', (request) => request.url() === other && leaks.push(request.method()));
}

async function showOrders() {
  await app.startAtHome();
  await page.locator('.ws-list-row').first().waitFor();
}

async function failWith(TRANSACTION_ERROR: string) {
  await page.route('**/failing', (route) => route.fulfill({ json: { TRANSACTION_ERROR } }));
  await page.evaluate('void vq.ajax({ url: location.origin + "/failing" })');
  return page.getByRole('dialog');
}

/** The dialog can only be closed while the app still has the view. */
async function expectAppStays() {
  await page.getByRole('button', { name: 'OK' }).click();
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0);
  expect(leaks).toEqual([]);
  expect(page.url()).toContain('/VQHome.html');
}

const pixel = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==';

it.each([
  [
    'a form',
    `<form action="${other}" method=post><input name=pw type=password><button id=bait>Go on</button></form>`,
  ],
  ['a download link', `<a id=bait download href="${other}">Go on</a>`],
  [
    'an image map',
    `<img id=bait src="${pixel}" width=99 height=99 usemap="#m"><map name=m><area shape=default href="${other}"></map>`,
  ],
])("%s in a server's message does not give the app's view to another site", async (_, markup) => {
  await open();
  await showOrders();
  const dialog = await failWith(markup);
  await dialog.locator('#bait').click();
  await expectAppStays();
});

it("a server's message neither covers the screen nor starts an operation", async () => {
  await open();
  await showOrders();
  const style = 'position:fixed;inset:0;z-index:99999;background:red';
  const dialog = await failWith(`Sorry<div id=bait data-zav-do="logout" style="${style}"></div>`);
  await dialog.locator('#bait').click();
  expect(await page.evaluate(() => document.elementFromPoint(5, 5)?.id)).not.toBe('bait');
  await expectAppStays();
});

it.each([
  ['signs the user out', 'data-item-id="vq_logout"'],
  ['hides its dialog and leaves the page locked', 'data-toggle="collapse" data-target=".modal.in"'],
])("no tap on a server's message %s", async (_, attributes) => {
  await open();
  await showOrders();
  const dialog = await failWith(`<b id=bait ${attributes}>Go on</b>`);
  await dialog.locator('#bait').click();
  await app.atRest();
  expect(await dialog.allInnerTexts()).toEqual([expect.stringContaining('Go on')]);
  await expectAppStays();
});

it('the reason why a marketplace refuses a step reads as it is meant, and runs nothing', async () => {
  await open();
  await showOrders();
  const bait = `<img src="data:," onerror="window.hit = 1"><a id=bait href="${other}">Go on</a>`;
  const refusal = { responseCode: 'FAIL', message: `Rohan &amp; Sons<br>object. ${bait}` };
  const json = { response: { value: { ALL_RECORDS: [refusal] } } };
  app.server.answer({ LOG_API: 'GENERATE_OTP' }, { json });
  await page.getByRole('button', { name: 'Yes' }).first().click();
  const dialog = page.getByRole('dialog');
  await dialog.locator('#bait').click();
  await app.atRest();
  expect(await dialog.innerText()).toContain('Rohan & Sons\nobject.');
  expect(await page.evaluate('window.hit')).toBeUndefined();
  await expectAppStays();
});

it('a message shows its words when the cleaner does not load', async () => {
  await open();
  const { sourcesOf } = builtFiles(appFolders);
  const cleaner = readdirSync('www', { recursive: true, encoding: 'utf8' }).find(
    (file) => file.endsWith('.js') && sourcesOf([file]).join().includes('/dompurify/'),
  );
  await page.route(`**/${cleaner}`, (route) => route.abort());
  await showOrders();
  const dialog = await failWith('Out of <b>stock</b>');
  await dialog.getByText('Out of stock').waitFor();
  expect(await dialog.locator('b').count()).toBe(0);
});
