/*
 * Drives the lists of the touch screens in a browser with touch input, and compares what the page
 * shows with the requests that reached the sample server. Most journeys start with openList, which
 * loads a workspace and returns one list with its numbers and requests. The open app stays in a
 * variable of the module, which the helpers for pressing and confirming read, so they work only
 * after a journey has opened it. Answers are held back or replaced on the server before the tap
 * that asks for them.
 */
import type { Locator } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { Outgoing } from '#device/container/browser/outbox';
import { dateFormats } from '#server/core/startUp/formats';
import { paymentsOf } from '#server/features/payments/state';
import type { SampleServerOptions } from '#server/sampleServer';
import { type App, openApp } from '../app';
import { swipe } from '../stage';
import { pressInTurn } from '../tapPause';

/**
 * Shared by the helpers and replaced by each journey, so the journeys of this file can't run at
 * the same time.
 */
let app: App;
afterEach(() => app.close());

/** Opens a workspace of the touch screens, and returns one of its lists. */
async function openList(workspaceId: string, widgetId: string, options: SampleServerOptions = {}) {
  // Kept in the shared variable before the waits below, so that the app is closed even when one of
  // them times out.
  app = await openApp(options, { hasTouch: true });
  await app.startAtHome({}, `#WORKSPACE_ID=${workspaceId}`, 'touch1');
  // Later locators start from this one, because a workspace can show several lists: PAYMENT has
  // the due payments and the received ones.
  const list = app.page.locator(`[id="${widgetId}"]`);
  await list.locator('tbody tr').first().waitFor();
  // While another list is loading, its loading sign receives the taps.
  await app.atRest();
  // A function, so that each call reads the requests made up to then. Those without a limit are
  // left out, which makes the last entry the latest request for a page of records.
  const requests = () =>
    app.server.requests
      .map(({ fields }) => fields)
      .filter((fields) => fields.WIDGET_ID === widgetId && fields.limit);
  return { ...app, list, numbers: list.locator('tbody .column_NO'), requests };
}

/** Taps with a script, which works even behind the loading sign. */
const tapBehind = (control: Locator) =>
  control.evaluate((element) => (element as HTMLElement).click());

it('a list shows more parcels with the ticks of the earlier ones', async () => {
  const { list, numbers, requests } = await openList('LISTS_WS', 'PAGING_LIST_APP');
  // The arrays must also agree in length, so this proves that the first 45 rows took a single
  // request.
  expect(requests()).toMatchObject([{ start: '0', limit: '45' }]);
  await expect.poll(() => numbers.count()).toBe(45);
  expect(await list.locator('th:visible').allInnerTexts()).toEqual(['Number', 'City']);
  // Only Number and City have a visible column. The tap on the number brings up the other values,
  // such as the due date, in a dl.
  await list.getByText('N-002').tap();
  expect(await list.locator('dl').innerText()).toMatch(/20\.00\s+Due\s+05\/06\/2026/);
  const row = list.getByRole('row').filter({ hasText: 'N-002' });
  await row.locator('label').tap();
  const more = list.locator('[id$=_MORE_BTN]');
  // The first tap adds 45 rows to the 45 shown. The second finds only 30 more, which makes 120,
  // and the button then goes. The tick is read after both loads, as new rows must leave the
  // earlier ones as they were.
  for (const count of [90, 120]) {
    await more.tap();
    await expect.poll(() => numbers.count()).toBe(count);
    expect(await row.getByRole('checkbox').isChecked()).toBe(true);
  }
  expect(await more.count()).toBe(0);
  expect(app.errors).toEqual([]);
});

const due = 'PAYMENTS_DUE_APP';

it('the newest page of payments stays, and one that failed is asked for again', async () => {
  const { list, numbers, requests, server, page } = await openList('PAYMENT', due);
  const pages = list.locator('.paginateBut');
  expect(await pages.allInnerTexts()).toEqual(['1', '2', '3', '4', '5']);
  // A page has 20 payments, so start 20 is page two and start 40, with P-041 on top, is page
  // three.
  const second = { WIDGET_ID: due, start: '20' };
  const release = server.hold(second);
  // The wait for the request is set up before the tap, or the request could pass unnoticed.
  await Promise.all([server.next(second), pages.nth(1).tap()]);
  // The answer for page two is still held, so a real tap would land on the loading sign.
  await tapBehind(pages.nth(2));
  await expect.poll(() => numbers.first().innerText()).toBe('P-041');
  release();
  await app.atRest();
  // The late answer for page two has come in by now and must not replace page three. A poll would
  // prove nothing here, since P-041 was on top before.
  expect(await numbers.first().innerText()).toBe('P-041');
  expect((await numbers.first().boundingBox())?.y).toBeGreaterThan(0);

  const next = list.locator('[id$=_NEXT_BTN]');
  // Only the first request for start 60 fails; the second gets the regular answer.
  server.answer({ WIDGET_ID: due, start: '60' }, { status: 500, times: 1 });
  await next.tap();
  await page.getByRole('dialog').waitFor();
  await app.atRest();
  expect(await page.getByRole('dialog').count()).toBe(1);
  expect(await page.locator('.loading-sign').count()).toBe(0);
  await page.getByRole('dialog').getByText('OK', { exact: true }).tap();
  // The failed page did not become the current one, so the same button asks for start 60 again and
  // not for 80.
  await next.tap();
  await expect.poll(() => numbers.first().innerText()).toBe('P-061');
  // The held request and the failed one both count, because requests are recorded whatever became
  // of their answers.
  expect(requests().map(({ start }) => start)).toEqual(['0', '20', '40', '60', '60']);
});

it('payments are filtered by an amount or a day, which the server gets in its own form', async () => {
  // The user writes the month first, while the server expects the day first with slashes. The two
  // forms differ enough to show whether a date was converted.
  const settings = dateFormats['MM-dd-yyyy'];
  const { list, numbers, requests, page } = await openList('PAYMENT', due, { settings });
  const filter = list.locator('form.column-filter');
  async function filterBy(column: string, condition: string, value: string) {
    await list.locator('[data-item-id=columnFilter]').tap();
    await filter.locator('.filter-column').tap();
    // The name also fits buttons that merely contain it, so the last one in the document is taken.
    await filter.getByRole('button', { name: column }).last().tap();
    // Without an exact match, "On" would also fit longer labels with these letters, in capitals or
    // not.
    await filter.getByLabel(condition, { exact: true }).check();
    await filter.locator('.filteInputDiv input').first().fill(value);
    await filter.locator('[data-item-id=columnFilterApply]').tap();
  }
  await filterBy('Amount', 'Greater than', '9000');
  await expect.poll(() => numbers.count()).toBe(10);
  const amounts = { FILTER1_FIELD: 'AMT', FILTER1_CONSTRAINT: '>', FILTER1_VALUE_TXT: '9000' };
  // Start 0 shows that a new filter begins at the first page.
  expect(requests().at(-1)).toMatchObject({ ...amounts, start: '0' });
  await filterBy('Due', 'On', '06-05-2026');
  // Typed as 06-05-2026, the fifth of June goes out as 05/06/2026.
  await expect.poll(() => requests().at(-1)?.FILTER1_VALUE_DATE).toBe('05/06/2026');
  await app.atRest();
  await filterBy('Due', 'Last No of days', '7');
  await expect.poll(() => requests().at(-1)?.FILTER1_VALUE_PERIOD).toBe('7');
  // With this condition the number of days goes out in the date field as well, without being read
  // as a date.
  expect(requests().at(-1)?.FILTER1_VALUE_DATE).toBe('7');
  await app.atRest();
  // Counted when the list is at rest, so that no request still under way can blur the comparison
  // at the end.
  const sent = requests().length;
  await filterBy('Due', 'On', 'abc');
  // The message has to show first. Only then does an unchanged number of requests mean that the
  // wrong date was held back.
  await page.getByText('Enter a valid date.').waitFor();
  expect(await filter.locator('[aria-invalid=true]').first().inputValue()).toBe('abc');
  expect(requests()).toHaveLength(sent);
});

it('payments that the user opens offline come with the connection, as do their tools and charts', async () => {
  app = await openApp({}, { hasTouch: true });
  const { page, context, atRest } = app;
  await app.startAtHome({}, '', 'touch1');
  const card = page.getByRole('button', { name: 'Payments', exact: true });
  await card.waitFor();
  // Home must have finished loading before the network goes, or its own requests would fail too.
  await atRest();
  await context.setOffline(true);
  await card.tap();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).tap();
  await page.getByText('This could not be loaded.').waitFor();
  // Nothing is tapped after this: the list, its tools and the chart must load by themselves.
  await context.setOffline(false);
  await page.locator(`[id="${due}"] [data-item-id=columnFilter]`).waitFor();
  await page.getByText('Due by month').waitFor();
  await atRest();
  expect(await page.getByText('This could not be loaded.').count()).toBe(0);
});

it('a swipe shows the next payments received', async () => {
  const { list, numbers, requests, page } = await openList('PAYMENT', 'PAYMENTS_DONE_APP');
  await list.locator('tbody tr').first().scrollIntoViewIfNeeded();
  await swipe(page, 300, -200);
  await expect.poll(() => numbers.first().innerText()).toBe('R-011');
  // This list has ten payments a page, so the second page starts at 10 and has R-011 on top.
  expect(requests().at(-1)).toMatchObject({ start: '10', limit: '10' });
  expect(await list.locator('.swipe-bullets.current').getAttribute('aria-label')).toBe('2');
});

/** Presses an element long enough to open its menu. */
async function press(element: Locator): Promise<void> {
  await app.atRest();
  await element.scrollIntoViewIfNeeded();
  // The page reports its scrolling in the next frame, and that would end the press.
  await element.tap({ trial: true });
  // An element without a box gives zeros, and the touch would then land near the corner of the
  // page.
  const { x = 0, y = 0 } = (await element.boundingBox()) ?? {};
  // A tap in Playwright lifts the finger at once. The DevTools protocol sends both halves of the
  // touch separately, which works in Chromium only.
  const phone = await app.context.newCDPSession(app.page);
  const touchPoints = [{ x: x + 5, y: y + 5 }];
  await phone.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  // The finger stays down until the menu is there, so the helper needs no fixed duration for a
  // long press.
  await app.page.locator('#context-app-panel').waitFor();
  // The protocol wants an empty list of points when the touch ends.
  await phone.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

/** Answers the question before a payment is booked, which names it. */
async function confirm(payment: string): Promise<void> {
  // The text holds the number and the buyer, as in "P-001 by Railway Stores", so a question about
  // another payment is not answered.
  const dialog = app.page.getByRole('dialog').filter({ hasText: `Book the payment ${payment}?` });
  await dialog.getByRole('button', { name: 'Yes' }).tap();
}

it('a payment is marked as paid once, unless the server refuses', async () => {
  const { list, numbers, server, page } = await openList('PAYMENT', due);
  const panel = page.locator('#context-app-panel');
  const received = page.locator('[id="PAYMENTS_DONE_APP"]');
  await press(numbers.getByText('P-001'));
  await panel.getByText('Send a reminder').waitFor();
  // Both clicks run inside the page, 50 milliseconds apart, which is closer than separate taps
  // from here could reliably be. They must lead to one question and one request.
  await panel.getByText('Mark as paid').evaluate((entry) => {
    const tap = () => (entry as HTMLElement).click();
    tap();
    setTimeout(tap, 50);
  });
  await confirm('P-001 by Railway Stores');
  await page.getByRole('dialog').getByText('P-001 is paid.').waitFor();
  await page.getByRole('dialog').getByText('OK', { exact: true }).tap();
  await received.getByText('P-001').waitFor();
  await expect.poll(() => numbers.first().innerText()).toBe('P-002');
  const sent = server.requests.filter(({ fields }) => fields.INPUT_ACTION === 'MARK_AS_PAID');
  expect(sent).toHaveLength(1);

  await press(numbers.getByText('P-005'));
  await panel.getByText('Send a reminder').waitFor();
  // The reminder entry is awaited first, so the menu is drawn and the missing entry is not just
  // late.
  expect(await panel.getByText('Mark as paid').count()).toBe(0);
  await page.touchscreen.tap(180, 5);
  await panel.waitFor({ state: 'hidden' });
  await press(numbers.getByText('P-013'));
  await panel.getByText('Mark as paid').tap();
  await confirm('P-013 by Water Board');
  await page.getByRole('dialog').getByText('The buyer disputes P-013.').waitFor();
  // A refused payment stays in the list, unlike P-001, which moved to the received ones.
  expect(await list.getByText('P-013').count()).toBe(1);
});

it('after a payment, the user finds the next one of that buyer at the same place', async () => {
  const { list, numbers, page, requests } = await openList('PAYMENT', due);
  await list.locator('[data-item-id=columnFilter]').tap();
  await list.locator('.filteInputDiv input').first().fill('P-0');
  await pressInTurn(list.locator('[data-item-id=columnFilterApply]'), 'tap');
  await app.atRest();
  await pressInTurn(list.locator('.paginateBut').nth(2), 'tap');
  await list.getByRole('button', { name: 'Buyer' }).tap();
  // Page three of the numbers with P-0 is now sorted by buyer, which puts P-042 on top.
  await expect.poll(() => numbers.first().innerText()).toBe('P-042');
  await press(numbers.first());
  await page.locator('#context-app-panel').getByText('Mark as paid').tap();
  await confirm('P-042 by City Library');
  await page.getByRole('dialog').getByText('P-042 is paid.').waitFor();
  await page.getByRole('dialog').getByText('OK', { exact: true }).tap();
  // P-042 has left the list. The list loads again from start 40 with the same filter and order,
  // and P-047 takes the first place.
  await expect.poll(() => numbers.first().innerText()).toBe('P-047');
  expect(requests().at(-1)).toMatchObject({ start: '40', FILTER1_VALUE_TXT: 'P-0' });
});

it('the menu of a published price opens a request for a new one', async () => {
  const { list, page, atRest } = await openList('REQUESTS_WS', 'PRICE_CHANGE_APP');
  await press(list.getByText('Desk lamp'));
  await page.locator('#context-app-panel').getByText('Edit').tap();
  await page.getByText('Price change').waitFor();
  await atRest();
  expect(await page.getByLabel('Product').inputValue()).toBe('Desk lamp');
});

it('a launch to a payment opens its menu', async () => {
  const { list, page } = await openList('PAYMENT', due);
  // The second row is P-002. Its data attribute is handed on unchanged to tell the launch which
  // payment is meant.
  const serviceId = await list.locator('tbody tr').nth(1).getAttribute('data-json');
  const layoutId = 'PAYMENTS';
  const target = { workspaceId: 'PAYMENT', layoutId, widgetId: due, serviceId };
  // The target is passed as an argument, because the function runs in the page and can't see
  // variables of the test.
  await page.evaluate((given) => vq.launch?.(given), target);
  const panel = page.locator('#context-app-panel');
  await panel.getByText('Mark as paid').tap();
  await confirm('P-002 by City Library');
  await page.getByRole('dialog').getByText('P-002 is paid.').waitFor();
});

it('a hostile buyer shows as text, on the screen and in print', async () => {
  // Read as markup, the picture would fail to load and its handler would set window.hit. Shown as
  // text, it leaves no such trace.
  const hostile = '<img src=x onerror="window.hit=1">';
  const { list, numbers, page, server } = await openList('PAYMENT', due);
  // Changes the records on the server after the page has loaded them, so the widget must be
  // refreshed to get the new name.
  for (const payment of paymentsOf(server.marketplace).due) payment.BUYER = hostile;
  await page.evaluate((id) => vq.widgets.getWidget(id)?.refresh(), due);
  await list.getByText(hostile).first().waitFor();
  await list.locator('[data-item-id=columnFilter]').tap();
  // Fits P-090 to P-099, which gives the ten rows and later the ten numbers in the print.
  await list.locator('.filteInputDiv input').first().fill('P-09');
  await list.locator('[data-item-id=columnFilterApply]').tap();
  await expect.poll(() => numbers.count()).toBe(10);
  await list.locator('[data-icon=toolsIcon]').tap();
  await page.locator('#toolTipPopupContainer .mobi-print').tap();
  // Printing leaves its document in an outbox in the session storage, which may not exist before
  // the first one.
  const sent = (): Promise<Outgoing[]> =>
    page.evaluate(() => JSON.parse(sessionStorage.getItem('phone.outbox') ?? '[]'));
  await expect.poll(async () => (await sent()).length).toBe(1);
  const [{ markup = '', documentName } = {} as Partial<Outgoing>] = await sent();
  expect(documentName).toBe('Document.html');
  expect(String(markup).match(/P-\d{3}/g)).toHaveLength(10);
  expect(markup).not.toContain(hostile);
  // Asks whether the property exists at all, whatever its value.
  expect(await page.evaluate(() => 'hit' in window)).toBe(false);
});
