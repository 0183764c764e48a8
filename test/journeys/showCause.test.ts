/*
 * Checks how a seller is made to acknowledge the notices against them, and when the app does not
 * ask for this. The app first loads its details, then requests the reasons, shows them in a list
 * that can't be passed, and sends an update for each acknowledgement. The tests steer that path
 * through the sample server, which holds, refuses, drops or withholds answers, and compare the
 * windows with the requests received. Where nothing may be sent, a test first waits until the app
 * is at rest, since an earlier look would prove nothing.
 */
import type { Browser } from 'playwright-core';
import { afterEach, expect, it, onTestFinished } from 'vitest';
import { addReason } from '#server/features/notices/state';
import { startSession } from '../startSession';
import { type App, openApp } from './app';
import { hurry } from './hurry';
import { desk } from './marketStage';
import { widgetFrame } from './stage';

let app: App;
afterEach(() => app.close());

const reasonRequest = { INPUT_ACTION: 'SCN_ACKNOWLEDGE' };
const update = { INPUT_ACTION: 'SCN_ACK_UPDATE' };

/**
 * Takes the id of a modal window, and searches anew at each use, so it also serves for windows
 * that are not open yet.
 */
const windowOf = (id: string) => app.page.locator(`[data-modal-id="${id}"]`);
/**
 * Returns the fields of all such requests so far, in the order of their arrival. The tests rely on
 * that order to tell a repeated attempt from the first.
 */
const fieldsSent = ({ INPUT_ACTION }: typeof update) =>
  app.server.requests
    .map(({ fields }) => fields)
    .filter((one) => one.INPUT_ACTION === INPUT_ACTION);

/**
 * Signs the administrator on in a second browser, and returns a function that reads the number of the seller's
 * notices.
 */
async function watchOpenNotices() {
  const { context, server } = app;
  // A page made by the browser itself gets its own context, so the administrator's cookies don't
  // replace those of the seller.
  const page = await (context.browser() as Browser).newPage();
  // The app's own page is closed after each test elsewhere; this second one is tied to the test
  // that opened it.
  onTestFinished(() => page.close());
  await startSession(page.context(), server, 'admin1');
  await page.goto(`${server.url}/VQHome.html`);
  const row = widgetFrame(page, 'SELLERS_APP').getByRole('row', { name: 'Quick Supplies' });
  return {
    count: async () => (await row.getByRole('cell').last().innerText()).trim(),
    refresh: () => page.evaluate(`vq.widgets.getWidget('SELLERS_APP').refresh()`),
  };
}

it('a seller acknowledges each reason before going on, also when the app details come late', async () => {
  app = await openApp({}, { hasTouch: true });
  const { page, server } = app;
  const notices = await watchOpenNotices();
  await expect.poll(notices.count).toBe('2');

  // With the details held back, the home page must appear all the same, but without asking for
  // reasons. They are requested only after the release below.
  const sendDetails = server.hold({ INPUT_ACTION: 'APP_DETAILS' });
  await app.startAtHome({}, '', 'seller2');
  await page.getByRole('link', { name: 'Menu' }).waitFor();
  expect(fieldsSent(reasonRequest)).toEqual([]);
  sendDetails();

  const list = windowOf('SCN_ACKNOWLEDGE_APP');
  const proceed = list.locator('.proceed');
  const visible = (id: string) => page.locator(`[id="${id}"]`).isVisible();
  await expect.poll(() => list.locator('.values').count()).toBe(2);
  expect(fieldsSent(reasonRequest)).toMatchObject([
    { sellerOrgId: 'ORG-2', userType: 'seller', qevUserId: 'seller2' },
  ]);
  // None of the usual ways out may work: not Escape, not a tap beside the window, and there is no
  // button to close it. "Proceed" stays hidden until all is acknowledged.
  await page.keyboard.press('Escape');
  await page.touchscreen.tap(180, 20);
  expect(await list.locator('.flaticon-modal-close').count()).toBe(0);
  expect(await proceed.isVisible()).toBe(false);

  // The refusal applies to one request only. The message must be shown and the notice stay open,
  // so that the next attempt can succeed.
  server.answer(update, { json: { responseCode: 'failure', message: 'Too late' }, times: 1 });
  const first = list.locator('.acknowledge').first();
  await first.tap();
  await page.getByRole('dialog').filter({ hasText: 'Too late' }).last().getByText('OK').tap();
  await app.atRest();
  expect(await visible('501_tick')).toBe(false);
  // Holding the answer keeps the request under way during both clicks. Otherwise a quick answer
  // could remove the button before the second click, and the test would not show that this is
  // ignored.
  const sendAnswer = server.hold(update);
  await first.dblclick();
  sendAnswer();
  await expect.poll(() => visible('501_tick')).toBe(true);
  // The first entry is the refused attempt and the second the accepted one. A third would mean
  // that the double click was sent twice.
  const [, acknowledged, ...more] = fieldsSent(update);
  expect(more).toEqual([]);
  expect(acknowledged).toMatchObject({
    JSON_DATA: '{"response_id":[501]}',
    user_id: 'seller2',
    org_id: 'ORG-2',
  });
  // Notice 501 is done, but 502 is still open, so there is no way on yet.
  expect([await first.isVisible(), await proceed.isVisible()]).toEqual([false, false]);

  const details = windowOf('SCN_DETAILS_APP');
  await list.locator('.details').first().tap();
  // The details are a window of their own and must know what was acknowledged in the list.
  await expect.poll(() => visible('501_tickDet')).toBe(true);
  expect(await visible('501_acknowledgeDet')).toBe(false);
  await details.locator('.flaticon-modal-close').tap();

  await list.locator('.details').last().tap();
  await details.locator('b', { hasText: 'within ten days' }).waitFor();
  // The server drops the connection until reconnect is called. After the message, the same button
  // must work again.
  const reconnect = server.answer(update, { drop: true });
  await details.locator('.acknowledge').tap();
  await page.getByRole('dialog').getByRole('button', { name: /^ok$/i }).tap();
  reconnect();
  await details.locator('.acknowledge').tap();
  await expect.poll(() => visible('502_tickDet')).toBe(true);
  await app.atRest();
  // This time the acknowledgement was given in the details, and the list below has to follow: it
  // ticks 502 and, with no notice left open, offers "Proceed".
  expect([await visible('502_tick'), await proceed.isVisible()]).toEqual([true, true]);

  await page.evaluate(`vq.launch({ modalContent: 'Typed', modalId: 'OTHER' })`);
  await windowOf('OTHER').waitFor();
  // The other window lies on top, so a real tap would not reach the button. The event is sent to
  // it directly, to show that "Proceed" closes the list and the details but no window of someone
  // else.
  await proceed.dispatchEvent('click');
  await expect.poll(() => list.or(details).count()).toBe(0);
  expect(await windowOf('OTHER').isVisible()).toBe(true);

  await notices.refresh();
  await expect.poll(notices.count).toBe('0');
  await page.reload();
  // After loading again, the app asks a second time. The poll waits for that request, so that the
  // missing list below means that no reason is open, not that nobody has asked yet.
  await expect.poll(() => fieldsSent(reasonRequest).length).toBe(2);
  await app.atRest();
  expect(await list.count()).toBe(0);
});

it('a reason can be acknowledged again after half a minute without an answer', async () => {
  app = await openApp({ settings: { setAjaxRequestTimeOutPeriod: '' } }, { hasTouch: true });
  const { page, server, atRest } = app;
  await app.startAtHome({}, '', 'seller2');
  const button = windowOf('SCN_ACKNOWLEDGE_APP').locator('.acknowledge').first();
  await button.waitFor();
  await atRest();
  // The first acknowledgement gets no answer at all, the second a normal one. An empty setting for
  // the time-out must still let the wait end.
  server.answer(update, { silent: true, times: 1 });
  await hurry(page);
  await button.tap();
  await page.getByRole('dialog').filter({ hasText: 'No answer has arrived' }).getByText('OK').tap();
  await button.tap();
  await expect.poll(() => page.locator('[id="501_tick"]').isVisible()).toBe(true);
  expect(fieldsSent(update)).toHaveLength(2);
});

it('a tap on the text of a notice acknowledges no other one', async () => {
  app = await openApp({}, { hasTouch: true });
  const { page, server } = app;
  // The notice's own text imitates the button, with the same class and the number of another
  // notice. A handler that went by these alone would acknowledge 501.
  const bait = '<a class="acknowledge" data-index="501">Our rules</a>';
  // The notice is added before the seller signs on, so that it is in the first list.
  addReason(server.marketplace, 'ORG-2', 'An offer has no picture.', bait);
  await app.startAtHome({}, '', 'seller2');
  await windowOf('SCN_ACKNOWLEDGE_APP').locator('.details').last().tap();
  await page.getByText('Our rules').tap();
  await app.atRest();
  expect(fieldsSent(update)).toEqual([]);
});

it('notices show once the connection is back, if the app details could not come before', async () => {
  app = await openApp({}, { hasTouch: true });
  const { page, server } = app;
  const reconnect = server.answer({ INPUT_ACTION: 'APP_DETAILS' }, { drop: true });
  await app.startAtHome({}, '', 'seller2');
  const message = page.getByRole('dialog');
  await message.getByRole('button', { name: /^ok$/i }).tap();
  await page.getByRole('link', { name: 'Menu' }).waitFor();
  await app.atRest();
  // No message may be left over, and no reasons may have been requested without the details.
  expect([await message.count(), fieldsSent(reasonRequest).length]).toEqual([0, 0]);
  reconnect();
  // The server alone refused the connection, so the browser has noticed no outage and reports no
  // return. Both events are therefore raised by hand, in this order.
  await page.evaluate(() => ['offline', 'online'].map((name) => dispatchEvent(new Event(name))));
  await expect.poll(() => windowOf('SCN_ACKNOWLEDGE_APP').locator('.values').count()).toBe(2);
});

it('on touch screens, the details of a notice open above the list, and "Proceed" closes that', async () => {
  app = await openApp({}, { hasTouch: true });
  const { page, server } = app;
  addReason(server.marketplace, 'ORG-1', 'An offer has no picture.', 'Add one within a week.');
  await app.startAtHome({}, '', 'touch1');
  await page.getByRole('button', { name: 'Lists', exact: true }).tap();
  const list = page.locator('.widget-popup', { hasText: 'An offer has no picture.' });
  const details = page.locator('.widget-popup', { hasText: 'Add one within a week.' });
  await list.locator('.details').tap();
  await details.locator('.acknowledge').tap();
  // The tick marks the end of the request. Only then are the details closed and the list left.
  await details.locator('.tick').waitFor();
  await app.atRest();
  await details.getByRole('button', { name: 'Close' }).tap();
  await list.locator('.proceed').tap();
  await expect.poll(() => list.or(details).count()).toBe(0);
  await app.atRest();
  // Closing both windows must lead back to the workspace from which they were opened.
  expect(await page.locator('#LISTS_WS_WORKSPACE_CONTAINER').isVisible()).toBe(true);
});

it("the desktop, which can't show notices, asks for none", async () => {
  app = await openApp({}, desk);
  const { page, server } = app;
  addReason(server.marketplace, 'ORG-1', 'An offer has no picture.', 'Add one within a week.');
  await app.startAtHome({}, '', 'desk1');
  await page.getByRole('tab', { name: 'Lists', exact: true }).click();
  await app.atRest();
  // The details have been requested, so the app did reach the point at which it decides about
  // notices. Without this, the empty list below could just mean that it was too early.
  expect(fieldsSent({ INPUT_ACTION: 'APP_DETAILS' })).toHaveLength(1);
  expect(fieldsSent(reasonRequest)).toEqual([]);
});

it('a seller without the setting is not checked', async () => {
  app = await openApp();
  await app.startAtHome();
  // A row in the list shows that the home page has its data, which makes the missing request
  // meaningful.
  await app.page.locator('.ws-list-row').first().waitFor();
  await app.atRest();
  expect(fieldsSent(reasonRequest)).toEqual([]);
});
