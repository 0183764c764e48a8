/*
 * Drives the sample's forms as a user with a touch screen would, from filling them in to the
 * message, list entry or request that shows what came of it. Each test calls `openTab`, which
 * starts an app, opens one tab and returns the app together with helpers that tap, find fields,
 * close messages and attach files. Two tests make the connection fail through `server.answer`,
 * then repeat the same tap to see what the form and the server have kept. `openTab` also ties the
 * closing of the app to the running test.
 */
import { expect, it, onTestFinished } from 'vitest';
import type { Outgoing } from '#device/container/browser/outbox';
import { openApp } from './app';
import { doubleTap } from './stage';
import { pressInTurn } from './tapPause';

/** Opens a tab of the sample's workspace "Forms" on a touch screen. */
async function openTab(name: string, userName = 'seller1', prepare = () => {}) {
  // The offset is part of the value, so it means the same moment, 06:30 UTC, in whatever zone the
  // test runs. The dates expected in the last test, 03-05-2026 and 05/03/2026, are this day
  // written month first and day first.
  const app = await openApp({ now: '2026-03-05T12:00:00+05:30' }, { hasTouch: true });
  onTestFinished(app.close);
  const { page } = app;
  // Has to be registered before the app's page is loaded, as `prepare` runs ahead of the page's
  // own scripts. Playwright passes it on as source text, so it can't use variables from around it.
  await page.addInitScript(prepare);
  await app.startAtHome({}, '#WORKSPACE_ID=FORMS_WS', userName);
  await page.getByRole('tab', { name }).tap();
  // `exact` keeps 'Book' from also matching 'Book a pickup'. The last match is taken because a
  // window may repeat the label of a button that stands earlier in the page.
  const tap = (label: string) =>
    pressInTurn(page.getByRole('button', { name: label, exact: true }).last(), 'tap');
  return {
    ...app,
    tap,
    // Matches by name alone, so it finds the select of CITY as well as text fields. Where a name
    // occurs in several rows, the first one counts.
    input: (itemId: string) => page.locator(`[name="${itemId}"]`).first(),
    async acknowledge(message: string | RegExp) {
      await page.getByRole('dialog').getByText(message).waitFor();
      await tap('OK');
    },
    addFile: (fileName: string) =>
      page
        .locator('input[type=file][multiple]')
        .setInputFiles({ name: fileName, mimeType: 'application/pdf', buffer: Buffer.from('x') }),
  };
}

it('a payout takes only the right code, and one whose answer gets lost stands in the list', async () => {
  const { page, server, tap, input, acknowledge } = await openTab('Sending');
  await tap('Request a payout');
  await input('ACCOUNT').fill('1234');
  await input('AMOUNT').fill('2500');
  await tap('Pay');
  await page.locator('.modal', { hasText: 'Check and confirm' }).getByText('2,500.00').waitFor();
  await tap('Confirm');
  await input('KEY_OTP').fill('111111');
  await tap('Confirm');
  await acknowledge('The code is wrong.');
  await input('KEY_OTP').fill('123456');
  // Must stand before the tap that sends the payout. `times: 1` spends the rule on that request,
  // so the next Confirm gets its answer.
  server.answer({ INPUT_ACTION: 'PAY_OUT' }, { lost: true, times: 1 });
  await tap('Confirm');
  await acknowledge('this may have gone through');
  const records = page.locator('[data-grid-records]');
  // The row is there before Confirm is tapped again, so the payout was booked by the request whose
  // answer got lost. The repeat must then report the same number and add no second row.
  await records.getByText('BK-0001').waitFor();
  await tap('Confirm');
  await acknowledge('Your payout is booked as BK-0001.');
  expect(await records.getByText(/BK-\d+/).count()).toBe(1);
});

it('a pickup is printed as it shows, and outlasts a server that does not answer', async () => {
  const { page, server, tap, input, acknowledge, addFile } = await openTab('Sending');
  await tap('Book a pickup');
  await input('CONTACT').fill('Ravi');
  await input('CITY').selectOption('Agra');
  await addFile('papers.pdf');
  await tap('Print');
  const outbox = (): Promise<Outgoing[]> =>
    page.evaluate(() => JSON.parse(sessionStorage.getItem('phone.outbox') ?? '[]'));
  // Exactly one print may be waiting. Its markup must hold the label 'Agra', although the value of
  // the field is 'AG', and the `s` flag lets `.*` run across line breaks.
  await expect
    .poll(async () => (await outbox()).filter(({ kind }) => kind === 'print'))
    .toEqual([expect.objectContaining({ markup: expect.stringMatching(/Ravi.*Agra/s) })]);

  const reconnect = server.answer({}, { drop: true });
  await tap('Book');
  await page.getByText('Exception occured while uploading the file').waitFor();
  await tap('OK');
  expect([await input('CONTACT').inputValue(), await input('CITY').inputValue()]).toEqual([
    'Ravi',
    'AG',
  ]);
  await page.getByText('papers.pdf').waitFor();

  // Nothing is filled in or attached again after this, so the booking has to succeed with what the
  // form kept through the failure.
  reconnect();
  await tap('Book');
  await acknowledge('Your pickup is booked as BK-0001.');
});

it.each([
  { browser: 'Chromium', prepare: () => {} },
  // It reports a step only when it is done, and makes a global of the id of each element.
  {
    browser: 'Safari 26.1',
    prepare: () => {
      Reflect.deleteProperty(globalThis, 'navigation');
      // Once the real `navigation` is deleted, the browser's named access to elements makes this
      // `<b>` the value of `window.navigation`. Code that checks merely whether the name exists
      // would take the element for the API.
      const addMenu = () =>
        document.body.insertAdjacentHTML('beforeend', '<b id="navigation"></b>');
      // No body exists yet when an init script runs. The first change of state, to `interactive`,
      // comes when the document is parsed, and `once` keeps the later change to `complete` from
      // adding a second element.
      document.addEventListener('readystatechange', addMenu, { once: true });
    },
  },
])(
  'the back key of $browser closes a form and not its screen, if the user agrees',
  async ({ prepare }) => {
    const { page, server, tap, input, atRest } = await openTab('Sending', 'seller1', prepare);
    const goBack = async () => {
      // The browser reports a step that the app refuses as an error, if the test waits for it.
      await page.evaluate(() => void setTimeout(() => history.back()));
      // `evaluate` returns before the timer fires, so waiting for the outcome of the step is left
      // to this call.
      await atRest();
    };
    const sending = page.url();
    await tap('Book a pickup');
    await input('CONTACT').waitFor();
    await goBack();
    expect([page.url(), await page.getByRole('dialog').count()]).toEqual([sending, 0]);

    // The untouched form above closed without a question. With text in it, a step back has to ask:
    // Cancel keeps form and text, OK closes the form, and the address stays the same both times.
    await tap('Book a pickup');
    await input('CONTACT').fill('Ravi');
    await goBack();
    await page.getByText('What you entered will be lost.').waitFor();
    await tap('Cancel');
    expect([page.url(), await input('CONTACT').inputValue()]).toEqual([sending, 'Ravi']);
    await goBack();
    await tap('OK');
    await input('CONTACT').waitFor({ state: 'detached' });
    expect(page.url()).toBe(sending);
    expect(server.requests.some(({ fields }) => fields.INPUT_ACTION === 'BOOK_PICKUP')).toBe(false);
  },
);

it("a draft of a price request stands in the drafts' queue", async () => {
  const { page, tap, input, acknowledge, errors } = await openTab('Sending');
  await tap('Ask for a new price');
  await input('PRODUCT').fill('Garden hose');
  await input('REASON').fill('Rubber costs more');
  await tap('Save draft');
  await acknowledge(/PR-\d+/);
  await page.getByRole('link', { name: 'Menu' }).tap();
  await page.getByRole('link', { name: 'Dashboard' }).tap();
  await page.getByRole('link', { name: 'Price requests' }).tap();
  const card = page.locator('.vq-request', { hasText: 'Garden hose' });
  await card.getByText('Saved as Draft').waitFor();
  expect(errors).toEqual([]);
});

it('a price request is sent with two taps at the same place', async () => {
  const { page, tap, input, acknowledge, atRest } = await openTab('Sending');
  await tap('Ask for a new price');
  const values = {
    PRODUCT: 'Garden hose',
    REASON: 'Rubber costs more',
    FROM_QTY: '1',
    PRICE: '90',
  };
  for (const [name, value] of Object.entries(values)) await input(name).fill(value);
  const submit = page.getByRole('button', { name: 'Submit' });
  // Measured once, before the first tap, because both taps must go to the same point. For a button
  // at x 20 and y 600 that is 100 wide, this is (70, 609).
  const { x = 0, y = 0, width = 0 } = (await submit.boundingBox()) ?? {};
  const tapAgain = () => page.touchscreen.tap(x + width / 2, y + 9);
  await tapAgain();
  // A second tap made too early could hit the first view's button again, so the test waits for a
  // button of the next view and then for rest.
  await page.getByRole('button', { name: 'Back', exact: true }).waitFor();
  await atRest();
  await tapAgain();
  await acknowledge(/PR-\d+/);
});

it('a long form shows its first fault, and two taps in a lookup fill the field', async () => {
  const { page, tap, input, atRest } = await openTab('Fields');
  await input('TITLE').waitFor();
  await atRest();
  await tap('List the product');
  // The box is measured from the top of the window, so a field that is scrolled out above has a
  // negative `y`. A value over 0 means that the form has come back to its first field.
  await expect.poll(async () => (await input('TITLE').boundingBox())?.y).toBeGreaterThan(0);

  await page.locator('[data-item-id="vq-lookup-search"]').first().tap();
  const parcel = page.locator('.modal').getByText('N-002');
  await parcel.waitFor();
  await atRest();
  // Read after `atRest`, since a window that still moves would leave both taps beside the row.
  const { x = 0, y = 0 } = (await parcel.boundingBox()) ?? {};
  await doubleTap(page, x + 5, y + 5);
  await expect.poll(() => input('SAMPLE_PARCEL').inputValue()).toBe('N-002');
  expect(await page.locator('.modal').count()).toBe(0);
});

it("amounts and dates show in the user's formats, and are sent in the server's", async () => {
  const { server, tap, input, acknowledge, addFile } = await openTab('Rows', 'rtl1');
  const price = input('UNIT_PRICE');
  await expect.poll(() => price.inputValue()).toBe('12,34 INR');
  await expect.poll(() => input('OFFERED_ON').inputValue()).toBe('03-05-2026');
  await price.tap();
  // Typed with the user's decimal comma. The tap on BUYER leaves the field, which turns 1234,5
  // into 1.234,50 INR, while the server gets 1234.5.
  await price.fill('1234,5');
  await input('BUYER').tap();
  await expect.poll(() => price.inputValue()).toBe('1.234,50 INR');

  await addFile('quote.pdf');
  await tap('Send the quote');
  await acknowledge('Your quote is sent.');
  const sent = server.requests.find(({ fields }) => fields.INPUT_ACTION === 'SEND_QUOTE');
  // Further fields are ignored, but QUOTE_LINE must have exactly two rows. If no quote was sent,
  // parsing the text 'undefined' throws and the test fails here.
  expect(JSON.parse(String(sent?.fields.JSON_DATA))).toMatchObject({
    OFFERED_ON: '05/03/2026',
    QUOTE_LINE: [{ UNIT_PRICE: '1234.5' }, { UNIT_PRICE: '1249.5' }],
  });
});
