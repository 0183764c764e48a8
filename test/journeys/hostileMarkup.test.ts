import { readdirSync } from 'node:fs';
import type { BrowserContextOptions, Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { appFolders } from '../../vite.config';
import { desktopDriver } from '../suites/desktop/driver';
import { phoneDriver } from '../suites/phone/driver';
import { touchDriver } from '../suites/touch/driver';
import { webDriver } from '../suites/web/driver';
import { type App, openApp } from './app';
import { builtFiles } from './builtFiles';

const other = 'http://other.test/';

let app: App;
let page: Page;
/** The requests that the app's own view has sent to the other site. */
let leaks: string[];

afterEach(() => app.close());

async function open(device?: BrowserContextOptions) {
  app = await openApp({}, device);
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

const foreign = `href="${other}"`;

/** Each text had one effect or another with the session of its reader. */
const texts = [
  `<form action="${other}" method=post><input name=pw type=password><button id=bait>Go on</button></form>`,
  `<a id=bait download ${foreign}>Go on</a>`,
  `<img id=bait src="${pixel}" width=99 height=99 usemap="#m"><map name=m><area shape=default ${foreign}></map>`,
  `<a id=bait data-place=1 ${foreign}>Go on</a>`,
  `<a id=bait data-slide=next ${foreign}>Go on</a>`,
  '<img id=bait src="/fulfilment/logout.jsp" width=99 height=99>',
  '<img id=bait src="WidgetControllerServlet?bait=bait&a=.png" width=99 height=99>',
  '<a id=bait class="acknowledge" data-index="501">Go on</a>',
  '<b id=bait data-item-id="vq_logout">Go on</b>',
  '<b id=bait data-toggle="collapse" data-target=".modal.in">Go on</b>',
  '<b id=bait class="default_home default_logout">Go on</b>',
];

it.each([
  ['seller1', phoneDriver],
  ['desk1', desktopDriver],
  ['touch1', touchDriver],
  ['web1', webDriver],
])('no text acts when %s reads or taps it', async (userName, driver) => {
  await open(driver.device);
  const { server, atRest } = app;
  await app.startAtHome({}, '', userName);
  await page.locator('#CONTENT_DIV > *, [data-tab-id]').first().waitFor();
  await atRest();
  const address = page.url();
  const earlier = server.requests.length;
  const dialogs = driver.dialogs(page);
  const tap = async (text: string) => {
    await failWith(text);
    await dialogs.locator('#bait').click();
    await atRest();
  };
  for (const text of texts) {
    await tap(text);
    expect([await dialogs.count(), page.url()], text).toEqual([1, address]);
    await dialogs.getByRole('button', { name: 'OK' }).click();
    await dialogs.waitFor({ state: 'detached' });
  }
  expect(leaks).toEqual([]);
  const paths = server.requests.slice(earlier).map(({ path, fields }) => fields.bait ?? path);
  expect(paths.filter((path) => /bait|logout/.test(path))).toEqual([]);

  // A link within the app may close the message.
  await tap('<a id=bait href="#POPUP_ID=app">Go on</a>');
  const button = dialogs.getByRole('button', { name: 'OK' });
  if (await button.isVisible()) await button.click();
  await dialogs.waitFor({ state: 'detached' });
  expect((await page.locator('body').innerText()).trim()).not.toBe('');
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

function findCleaner(): string {
  const { sourcesOf } = builtFiles(appFolders);
  const file = readdirSync('www', { recursive: true, encoding: 'utf8' }).find(
    (one) => one.endsWith('.js') && sourcesOf([one]).join().includes('/dompurify/'),
  );
  return `/${file}`;
}

/** Runs in the page, as a script that fills in an element of its message. */
const showShift = `new vq.Dialog({ message: 'Your shift: <b id="shift"></b>' }).show(() => {
  document.getElementById('shift').textContent = 'Night';
})`;

it.each([
  ['seller1', phoneDriver],
  ['touch1', touchDriver],
  ['web1', webDriver],
])(
  '%s sees a message at once, and what its script fills in as soon as the cleaner is there',
  async (userName, driver) => {
    await open(driver.device);
    const release = app.server.hold({ path: findCleaner() });
    await app.startAtHome({}, '', userName);
    await page.locator('#CONTENT_DIV > *, [data-tab-id]').first().waitFor();
    await page.evaluate(showShift);
    const dialog = driver.dialogs(page);
    await dialog.getByText('Your shift:').waitFor();
    release();
    await dialog.getByText('Night').waitFor();
    expect(app.errors).toEqual([]);
  },
);

it('a message shows its words when the cleaner does not load', async () => {
  await open();
  await page.route(`**${findCleaner()}`, (route) => route.abort());
  await showOrders();
  const dialog = await failWith('Out of <b>stock</b>');
  await dialog.getByText('Out of stock').waitFor();
  expect(await dialog.locator('b').count()).toBe(0);
});
