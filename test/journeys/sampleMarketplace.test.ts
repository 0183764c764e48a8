/*
 * Drives the app through the pages that lie outside its own window: the sign-on in a popup, the
 * payment and the signing. Each test gets a new app from the hook before it and reaches its page
 * and server through the shared `app`. The first test signs on by hand and then sends a list
 * request through the page's own `vq.ajax`. The second posts forms to the outer pages, presses
 * their buttons twice while the answer is held back, and reads the result from where each page
 * leaves it.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { firstListRequest } from '#server/testClient';
import { type App, openApp } from './app';

let app: App;

beforeEach(async () => {
  app = await openApp();
  await app.start();
});

afterEach(() => app.close());

/** Opens a page of another service, as a form of the app does. */
async function post(path: string, fields: Record<string, string>): Promise<Page> {
  // The wait starts before the form is sent, since a popup that opens earlier would go unnoticed.
  const opened = app.page.waitForEvent('popup');
  await app.page.evaluate(
    ([action, values]) => {
      const form = document.createElement('form');
      Object.assign(form, { action, method: 'post', target: '_blank' });
      for (const [name, value] of Object.entries(values)) {
        form.append(Object.assign(document.createElement('input'), { name, value }));
      }
      // Browsers do not submit a form that is outside the document.
      document.body.append(form);
      form.submit();
    },
    [path, fields] as const,
  );
  const page = await opened;
  await page.waitForLoadState();
  return page;
}

/** Presses a button twice before the server has answered. */
async function pressTwice(page: Page, name: string, path: string): Promise<void> {
  // Both the hold and the wait are set up before the first press, so that its request cannot slip
  // past them.
  const release = app.server.hold({ path });
  const sent = app.server.next({ path });
  // Bare mouse events follow, because `click()` would first wait for the button to be ready, and a
  // button disabled by the first press would never get the second.
  await page.getByRole('button', { name }).hover();
  await page.mouse.down();
  await page.mouse.up();
  await sent;
  await page.mouse.down();
  await page.mouse.up();
  release();
}

const isCutOff = (page: Page) =>
  page.evaluate(() => document.documentElement.scrollWidth > innerWidth);

it('after the sign-on in the in-app browser, the server call brings the first orders', async () => {
  const { page, server } = app;
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Proceed to Login' }).click();
  const signOn = await opened;
  await signOn.getByLabel('User name').waitFor();
  expect(await isCutOff(signOn)).toBe(false);
  await signOn.getByRole('button', { name: 'Sign on' }).click();
  await page.waitForURL('**/VQHome.html');
  // Right after the navigation the object may be missing; the optional call then gives undefined,
  // which keeps the wait going.
  await page.waitForFunction('vq.systempreferences?.getCSRFUniqueId()');

  const action = { INPUT_ACTION: 'INIT_DATA_ACTION', PAGE_CODE_TYPE: 'VDF_CODE' };
  const params = { ...action, ...firstListRequest };
  const received = server.next(params);
  const list = await page.evaluate(
    (config) =>
      new Promise((success, failure) => {
        vq.ajax({ ...config, success, failure });
      }),
    { url: '/fulfilment/WidgetControllerServlet', params },
  );
  expect(list).toMatchObject({ response: { value: { TOTAL_COUNT: 42 } } });
  expect((await received).fields).toMatchObject({
    _asywnmb: await page.evaluate(() => vq.systempreferences?.getCSRFUniqueId()),
    GEO_LOCATION: expect.stringMatching(/^\{"latitude":.*,"longitude":.*\}$/),
  });
});

it('the pages for payment and signing leave their results where the app looks, also after a second press', async () => {
  await app.startAtHome();
  const payment = await post('/fulfilment/paymentPage.jsp', {
    contract_number: 'CN-2026-0004',
    amount: '59.00',
  });
  expect(await isCutOff(payment)).toBe(false);
  await pressTwice(payment, 'Pay', '/fulfilment/paymentResult');
  await payment.getByRole('heading', { name: 'Payment received' }).waitFor();
  // The script with the result is below the heading.
  await payment.waitForLoadState();
  // The result is JSON text in the global `obj`, holding an array with the payment as its first
  // entry.
  expect(await payment.evaluate('JSON.parse(obj.response)[0].paymentStatus')).toBe('SUCCESS');

  const contract = { payload: { contract_number: 'CN-2026-0001' } };
  const signing = await post('/esign', { json_data: JSON.stringify(contract) });
  expect(await isCutOff(signing)).toBe(false);
  await pressTwice(signing, 'Sign', '/esign/result');
  await signing.getByText('Contract signed.').waitFor();
  await signing.waitForLoadState();
  // Session storage belongs to one tab, so the result is read in the signing page itself.
  expect(await signing.evaluate('JSON.parse(sessionStorage.getItem("conesignresp"))')).toEqual({
    status: 'SUCCESS',
    message: 'Contract signed.',
    orderNo: 'CN-2026-0001',
  });
});
