/*
 * Follows documents from a link or a page function to the file and the entry for the viewer, and
 * checks failures that must leave neither. `openOrders` fills the shared `app` and `page` first;
 * the helpers then look at four places: the server's requests, the outbox in the session storage,
 * the saved files and the collected errors. Downloads go on after the call that starts them, so
 * tests wait for the outbox or the error log before they look at files.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { SampleServerOptions } from '#server/sampleServer';
import { openClient } from '#server/testClient';
import { type App, openApp } from './app';

const path = '/fulfilment/fds';

let app: App;
let page: Page;

afterEach(() => app.close());

const receiptLink = () =>
  page.locator('.ws-list-row', { hasText: 'CN-2026-0002' }).getByText('Payment Receipt');

async function openOrders(options?: SampleServerOptions) {
  app = await openApp(options, { hasTouch: true });
  ({ page } = app);
  await app.startAtHome();
  await receiptLink().waitFor();
}

/**
 * `JSON.stringify` turns the address into a quoted literal, so quotes or backslashes in it cannot
 * break the script text.
 */
const call = (name: string, address: string) =>
  page.evaluate(`${name}(${JSON.stringify(address)})`);

const requests = () => app.server.requests.filter((request) => request.path === path);

/**
 * An outbox that does not exist yet counts as empty; entries of other kinds are left out.
 */
const viewed = () =>
  page.evaluate(() =>
    (JSON.parse(sessionStorage.getItem('phone.outbox') ?? '[]') as { kind: string }[]).filter(
      ({ kind }) => kind === 'document',
    ),
  );

/**
 * The count grows with every document handed over, so a test passes the total so far and not 1
 * each time.
 */
const viewedCount = (count: number) => expect.poll(viewed).toHaveLength(count);

const logged = (text: string) => expect.poll(() => app.errors.join()).toContain(text);

/** Returns the contents of the documents in the folder of an Android phone, by name. */
const savedFiles = () =>
  page.evaluate(async () => {
    const root = await navigator.storage.getDirectory();
    // `create` makes the folder if no download has done so, which lets the tests for failures read
    // an empty result instead of an exception.
    const folder = await root.getDirectoryHandle('cache', { create: true });
    const saved: Record<string, string> = {};
    for await (const name of folder.keys()) {
      if (!name.endsWith('.pdf')) continue;
      const file = await (await folder.getFileHandle(name)).getFile();
      // Each byte becomes one character with the same code, so bytes that are no valid text can
      // still be compared exactly.
      saved[name] = String.fromCharCode(...new Uint8Array(await file.arrayBuffer()));
    }
    return saved;
  });

it('a tap on "Payment Receipt" saves the document and hands it to the viewer', async () => {
  await openOrders();
  await receiptLink().tap();
  await viewedCount(1);
  const name = 'CN-2026-0002_receipt.pdf';
  const query = 'contractNumber=CN-2026-0002';
  expect(await viewed()).toEqual([{ kind: 'document', name, contentType: 'application/pdf' }]);
  // The POST has an empty body: the contract number travels in the query.
  expect(requests()).toMatchObject([{ method: 'POST', query, headers: { 'content-length': '0' } }]);
  // A second client fetches the same address, so the saved file is compared with what the server
  // really gives out.
  const sent = await (await openClient(app.server).get(`${path}?${query}`)).text();
  expect(await savedFiles()).toEqual({ [name]: sent });
  expect(app.errors).toEqual([]);
});

it('every kind of document has its request and its file, which a later download replaces', async () => {
  // These bytes are no text, even though they contain the tag of a page.
  let content = '%PDF\xff\x00\x80 <html> the longer one';
  // Reads `content` at the time of the request, so a later assignment changes the next answer.
  // With latin1, '\xff' is sent as the single byte 255.
  const answer = () => ({ type: 'application/pdf', body: Buffer.from(content, 'latin1') });
  await openOrders({ routes: { [path]: answer } });
  const contract = `${app.server.url}${path}?contractId=CN-1`;
  await call('downloadContract', contract);
  await viewedCount(1);
  // The second answer is shorter on purpose: if the file were overwritten without being cut, the
  // end of the longer one would remain.
  content = '%PDF\xfe';
  await call('downloadContract', contract);
  await viewedCount(2);
  await call('downloadEPBGDoc', `${path}?a=1&sequenceNumber=7`);
  await viewedCount(3);
  await call('downloadEPBG', `${path}?contract_number=CN-2`);
  await viewedCount(4);
  // The number decodes to '../../x'. Its slashes must become underscores, which gives
  // '.._.._x_receipt.pdf' inside the folder.
  await call('downloadShipment', `${path}?shipmentNumber=..%2F..%2Fx`);
  await viewedCount(5);
  // The link is given another address before the click, to try an invoice with a further field
  // behind its number.
  await receiptLink().evaluate((link: HTMLElement, zavArg) => {
    Object.assign(link.dataset, { zavDo: 'document', zavArg });
    link.click();
  }, `${path}?invoice=IN-1&copy=2`);
  await viewedCount(6);
  expect(
    requests()
      .map(({ method }) => method)
      .join(' '),
  ).toBe('GET GET POST POST POST POST');
  // Six downloads leave five files, because CN-1 was fetched twice; each file holds the short
  // content of the later answers.
  expect(await savedFiles()).toEqual(
    Object.fromEntries(
      ['CN-1', '7', 'CN-2', '.._.._x', 'IN-1'].map((id) => [`${id}_receipt.pdf`, content]),
    ),
  );
});

const attachment = { 'Content-Disposition': 'attachment' };

it.each([
  ['a whole page', '<!doctype html><html><p>Offer</p></html>', attachment],
  ['a part of a page', 'Replace <html> by <html lang="hi">.', {}],
])('an attachment that holds %s is a document like any other', async (_, body, headers) => {
  // The answer is declared as plain text and contains the tag of a page, yet must be saved
  // unchanged and not be taken for a page of the app.
  await openOrders({ routes: { [path]: () => ({ type: 'text/plain', body, headers }) } });
  await call('downloadShipment', `${path}?shipmentNumber=SH-1`);
  await viewedCount(1);
  expect(await savedFiles()).toEqual({ 'SH-1_receipt.pdf': body });
  expect(page.url()).toContain('/VQHome.html');
});

it('a bad address, a refusal and an ended session leave no file', async () => {
  await openOrders();
  await call('downloadContract', 'file:///etc/hosts?contractId=1');
  await logged('no web address');
  // The address carries a contract, while this function needs a shipment number. Like the bad
  // address before it, it must be refused before a request is sent.
  await call('downloadShipment', `${path}?contractId=CN-2026-0001`);
  await logged('lacks its field');
  expect(requests()).toEqual([]);

  const shipment = `${path}?shipmentNumber=SH-1`;
  // Holds for one request, so it is used up when the ended session is set up below.
  app.server.answer({ path }, { status: 404, times: 1 });
  await call('downloadShipment', shipment);
  await logged('could not be fetched');
  expect(await page.getByRole('dialog').count()).toBe(0);

  app.server.answer({ path }, { expired: true });
  await call('downloadShipment', shipment);
  await page.waitForURL('**/index.html');
  // Files and outbox are read after the app has gone to its start page, and must still be empty.
  expect(await savedFiles()).toEqual({});
  expect(await viewed()).toEqual([]);
});

it('a download that the server leaves unanswered ends at the time limit', async () => {
  await openOrders();
  await app.atRest();
  // A short limit is put in place of the real one, so the test need not wait long; the server then
  // keeps silent until it runs out.
  await page.evaluate('vq.systempreferences.getAjaxRequestTimeOutPeriod = () => 200');
  app.server.answer({ path }, { silent: true });
  await receiptLink().tap();
  await logged('could not be fetched');
  expect(await savedFiles()).toEqual({});
});

it('a browser opens the address in a new window and fetches nothing itself', async () => {
  await openOrders();
  await page.evaluate("vq.systempreferences.isHybrid = () => 'false'");
  // A headless browser downloads a PDF, and the window would have no address.
  app.server.answer({ path }, { text: 'Receipt' });
  // The wait for the new window starts before the tap that opens it.
  const opened = app.context.waitForEvent('page');
  await receiptLink().tap();
  await (await opened).waitForURL(`${app.server.url}${path}?contractNumber=CN-2026-0002`);
  // Browsers send this header value when a window goes to an address, not when a script fetches
  // it. A single such request shows that the app itself asked for nothing.
  expect(requests()).toMatchObject([{ method: 'GET', headers: { 'sec-fetch-mode': 'navigate' } }]);
  expect(await savedFiles()).toEqual({});
});
