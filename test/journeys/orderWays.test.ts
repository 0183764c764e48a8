/*
 * Drives the order list in a browser and checks both what the screen shows and which requests
 * reached the server. A test begins with openOrders and keeps its result in the shared `stage`,
 * which the helpers read when they are called, so they work only after that assignment. Locators
 * are looked up anew at each use, so dialog and footer mean whichever window is on top at that
 * moment. A step that leaves the app goes through leaveBy, which returns the new page, and
 * finishBy can end it there. Lost, held or expired answers have to be set up before the action
 * that asks for them.
 */
import type { Locator } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import type { Match } from '#server/core/transport/matches';
import { type OrderStage, openOrders } from './orderStage';
import { widgetFrame } from './stage';
import { pressInTurn } from './tapPause';

/**
 * The running test replaces this value, so the helpers must not keep parts of it from one test to
 * the next.
 */
let stage: OrderStage;

// The arrow function reads `stage` after the test. Passing `stage.close` directly would read it
// while the file loads, when nothing is assigned yet.
afterEach(() => stage.close());

/** Locates the newest window, which is on top. */
const dialog = () => stage.page.getByRole('dialog').last();
/**
 * Without `exact`, a name also matches as a part of a longer one: 'Cancel' would find 'Cancel
 * Payment' too, and a tap on two matches fails.
 */
const inDialog = (name: string) => dialog().getByRole('button', { name, exact: true });
/**
 * Matches the beginning of the id, so the same locator finds the main button in the windows for
 * accepting, declining and paying.
 */
const footer = () => dialog().locator('[data-item-id^="dialogWindow"]');
/** The name of a button also tells the order. */
const inCard = (contract: string, text: string) =>
  stage.card(contract).getByRole('button', { name: `${text},` });

/**
 * Polls, because the focus may move a moment after the window has changed. The caller has to await
 * the result, or the check has no effect.
 */
const hasFocus = (field: Locator) =>
  expect.poll(() => field.evaluate((one) => one === document.activeElement)).toBe(true);

/**
 * Counts the requests up to now and doesn't wait. A check for 0 therefore proves something only
 * once the app had its chance to send.
 */
const count = (match: Match) => stage.sent(match).length;
const untilCardSays = (contract: string, text: string) =>
  stage.card(contract).getByText(text).waitFor();

/** Opens another service by a double tap on the control. */
async function leaveBy(control: ReturnType<typeof footer>) {
  // The wait starts before the tap, because a page that opens during the tap would otherwise be
  // missed.
  const opened = stage.page.waitForEvent('popup');
  await stage.tapTwice(control, () => opened);
  return opened;
}

/** Does the same, and waits until the other page is there. Until then, the app has to stay as it is. */
async function leaveForPayment(control: ReturnType<typeof footer>) {
  // The wait for the button 'Pay' matters to tests that reload the app next: the payment page has
  // then loaded and no longer depends on the app's page.
  const payment = await leaveBy(control);
  await payment.getByRole('button', { name: 'Pay', exact: true }).waitFor();
  return payment;
}

/** Taps a control of another service, whose window then closes by itself. */
async function finishBy(
  window: Awaited<ReturnType<typeof leaveBy>>,
  name: string,
  role: 'button' | 'link' = 'button',
) {
  // Listens before the tap, since the window may be gone by the time the tap returns.
  const closed = window.waitForEvent('close');
  await window.getByRole(role, { name, exact: true }).tap();
  await closed;
}

/**
 * Waits for an order of the second page, because a wait for just any row would be met by the rows
 * of the first page.
 */
async function openSecondPage() {
  await stage.page.locator('[data-page="2"]').first().tap();
  await stage.card('CN-2026-0018').waitFor();
  await stage.atRest();
}

it('codes confirm an acceptance and the answer to a cancellation, and a decline has a reason', async () => {
  // With 'N' the main button for CN-2026-0001 asks for a code. Without this setting the same
  // button leads to the signing service, as the test about signing shows.
  stage = await openOrders({ details: { globals: { ESIGN_CONTRACT_ENABLED: 'N' } } });
  const { page, tapTwice, sent, acknowledge } = stage;
  await tapTwice(inCard('CN-2026-0001', 'Accept'));
  await tapTwice(footer());
  await acknowledge('Please enter OTP');
  await hasFocus(page.getByLabel('Enter OTP'));
  // An empty code is turned down within the app, so nothing may have been sent for checking.
  expect(count({ LOG_API: 'VALIDATE_OTP' })).toBe(0);
  await tapTwice(inDialog('Resend OTP'));
  await acknowledge('Code sent.');
  // A list given to toMatchObject must also have the same length, so this proves that a double tap
  // asks for one new code. The request still names the first code's reference, REF-1.
  expect(sent({ otp_resend: 'true' })).toMatchObject([{ otp_reference: 'REF-1' }]);
  await page.getByLabel('Enter OTP').fill('999999');
  await tapTwice(inDialog('Verify').first());
  // The answer to the resend brought a new reference. Checking the code against REF-1 would test
  // it against the code that was replaced.
  expect(sent({ LOG_API: 'VALIDATE_OTP' })).toMatchObject([{ otp_reference: 'REF-2' }]);
  await acknowledge('OTP is expired.Please generate new OTP to accept the order.');
  expect(await dialog().count()).toBe(0);

  await tapTwice(inCard('CN-2026-0001', 'Accept'));
  await page.getByLabel('Enter OTP').fill('123456');
  // Holding the answer keeps the order between the check of the code and the acceptance. The back
  // key falls into that gap, and the late answer must not start ACCEPT_ORDER once the seller has
  // left.
  const release = stage.server.hold({ LOG_API: 'VALIDATE_OTP' });
  await inDialog('Verify').first().tap();
  // A browser on a desktop has no such key, so the test raises the event itself. `void` keeps the
  // result of dispatchEvent from being sent back.
  await page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));
  await acknowledge('What you entered will be lost.');
  release();
  await stage.atRest();
  expect(count({ INPUT_ACTION: 'ACCEPT_ORDER' })).toBe(0);

  await tapTwice(inCard('CN-2026-0001', 'Decline'));
  await dialog().getByRole('combobox').selectOption('Others');
  // Three letters are not enough for a reason. The app refuses them before it sends anything and
  // puts the focus back into the field.
  await dialog().getByRole('textbox').fill('abc');
  await tapTwice(footer());
  await acknowledge('Please Provide valid  reason');
  await hasFocus(dialog().getByRole('textbox'));
  expect(count({ INPUT_ACTION: 'DECLINE_ORDER' })).toBe(0);
  // The blanks around the reason are cut off: '  no van  ' arrives at the server as 'no van'.
  await dialog().getByRole('textbox').fill('  no van  ');
  await tapTwice(footer());
  expect(sent({ INPUT_ACTION: 'DECLINE_ORDER' })).toMatchObject([{ rejectedReason: 'no van' }]);
  await acknowledge('declined');
  await untilCardSays('CN-2026-0001', 'Order declined');

  const yes = inCard('CN-2026-0005', 'Yes');
  await tapTwice(yes);
  // The button is locked while its window is open, so the second tap cannot open another one.
  // Cancel has to unlock it, or the next tapTwice would wait in vain.
  expect(await yes.isDisabled()).toBe(true);
  await inDialog('Cancel').tap();
  await tapTwice(yes);
  // A code that is copied from a message often comes with a blank.
  await page.getByLabel('Enter OTP').fill('123456 ');
  await tapTwice(inDialog('Verify'));
  // A single answer 'Y' shows that the blank after the code did no harm and that the double tap on
  // 'Verify' counted once.
  expect(sent({ ORDER_ACTION_API: 'ORDER_CANCELLATION_SELLER_RESPONSE' })).toMatchObject([
    { orderNo: 'CN-2026-0005', user_response: 'Y' },
  ]);
  await acknowledge('cancelled');
  await untilCardSays('CN-2026-0005', 'Order cancelled');
  // Accepting and answering a cancellation both ask for a code. The count covers the whole test,
  // so neither the acceptance that was left nor this answer may have sent ACCEPT_ORDER.
  expect(count({ INPUT_ACTION: 'ACCEPT_ORDER' })).toBe(0);
  expect(stage.errors).toEqual([]);
});

it('Cancel closes the window with a typed reason only if the seller agrees, and at once for a script', async () => {
  stage = await openOrders();
  const { page, button } = stage;
  const reason = dialog().getByRole('textbox');
  const open = async () => {
    await inCard('CN-2026-0001', 'Decline').tap();
    await dialog().getByRole('combobox').selectOption('Others');
    await reason.fill('no van');
  };
  // Found by its text, because two windows are open at the same time and the one with the reason
  // has to stay distinct from the question.
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  await open();
  await button('Cancel').tap();
  await question.getByRole('button', { name: 'Cancel' }).click();
  // `reason` looks into the newest window. While the question is still there, that is the
  // question, which has no such field, so it has to go before the value is read.
  await question.waitFor({ state: 'detached' });
  expect(await reason.inputValue()).toBe('no van');
  await pressInTurn(button('Cancel'), 'tap');
  await question.getByRole('button', { name: 'OK' }).click();
  await reason.waitFor({ state: 'detached' });

  await stage.atRest();
  await open();
  // A click made by a script gets no question, although a reason is typed in. The count afterwards
  // doesn't wait, so the window has to be gone at once.
  await page.evaluate(() =>
    document.querySelector<HTMLElement>('.modal-content .dialogBtnCancel')?.click(),
  );
  expect(await page.getByRole('dialog').count()).toBe(0);
});

it('a contract is signed at the signing service, and no other page can say so', async () => {
  stage = await openOrders();
  const { page, context, server, tapTwice, acknowledge } = stage;
  const contract = 'CN-2026-0001';
  const banner = page.locator('#e-sign-response');
  const hash = { INPUT_ACTION: 'GET_CONTRACT_HASH' };
  // Changes the address of the signing service in the running app, so it works only after the app
  // has loaded. The next signature uses the new address.
  const signAt = (ESIGN_END_POINT_URL: string) =>
    page.evaluate((setting) => void Object.assign(vq.zav.globals as object, setting), {
      ESIGN_END_POINT_URL,
    });

  // In a browser, the app can only read pages of its own origin, so the service is on another one.
  await context.route('http://sign.example/**', (route) => route.fulfill({ body: 'Sign' }));
  // This page claims a successful signature in its session storage. It has the app's own origin,
  // so the app would be able to read it, but it lies at another path than the signing service.
  const text = `<!doctype html><script>sessionStorage.conesignresp = '{"status":"SUCCESS"}'</script>`;
  server.answer({ path: '/elsewhere' }, { text });
  await signAt('http://sign.example/esign');
  await tapTwice(inCard(contract, 'Accept'));
  const window = await leaveBy(footer());
  await window.waitForURL('http://sign.example/**');
  await window.goto(`${server.url}/elsewhere`);
  // If the app read the page, that would have happened long before this window is there.
  await page.bringToFront();
  // The order is opened again while the other window still exists. Closing that window afterwards
  // must not bring up a message about a signature.
  await tapTwice(inCard(contract, 'Accept'));
  await window.close();
  expect(await banner.count()).toBe(0);

  const json_data = { payload: { aadhaar_number: '123' } };
  // `times: 1` spoils a single answer. It reports success, but its payload holds nothing except
  // one number, so the app has to warn and open no window.
  server.answer(hash, { json: { status: 'success', json_data }, times: 1 });
  await tapTwice(footer());
  await acknowledge('Warning');
  expect(context.pages()).toEqual([page]);

  await signAt(`${server.url}/esign`);
  await tapTwice(inCard(contract, 'Accept'));
  // A handle stays with this very element, while a locator would find the button of the new list.
  // That way the wait below ends when the old row is gone.
  const earlier = await inCard(contract, 'Accept').elementHandle();
  await finishBy(await leaveBy(footer()), 'Back to the orders', 'link');
  // The list loads anew as soon as the app notices that the window is gone.
  await earlier?.waitForElementState('hidden');
  await stage.atRest();
  expect(await banner.count()).toBe(0);
  await tapTwice(inCard(contract, 'Accept'));
  // Earlier steps have asked for a hash as well, so the check compares with the count just before
  // the double tap. One more request is right, two would mean a second signing.
  const asked = count(hash);
  await finishBy(await leaveBy(footer()), 'Sign');
  await page.locator('.alert-success', { hasText: `${contract} Contract signed.` }).waitFor();
  await untilCardSays(contract, 'Order accepted');
  expect(await banner.count()).toBe(1);
  expect(count(hash)).toBe(asked + 1);
  // The signature alone turns the order to accepted. A further ACCEPT_ORDER would take the step
  // twice.
  expect(count({ INPUT_ACTION: 'ACCEPT_ORDER' })).toBe(0);
  expect(stage.errors).toEqual([]);
});

it('a seller gets a bank guarantee, gives up a payment, and pays a challan', async () => {
  stage = await openOrders();
  const { page, server, tapTwice, sent, acknowledge } = stage;
  await openSecondPage();
  await tapTwice(inCard('CN-2026-0018', 'Accept'));
  await tapTwice(inDialog('Request EBG'));
  // The double tap has to lead to a single request. Afterwards the button bears another name and
  // is locked, and the main button is locked too.
  expect(count({ ORDER_ACTION_API: 'REQUEST_EPBG' })).toBe(1);
  expect(await inDialog('EBG Requested').isDisabled()).toBe(true);
  expect(await footer().isDisabled()).toBe(true);
  await inDialog('Cancel').tap();

  // The server adds its charges to this same array, so the length has to be noted before the
  // acceptance. The later check then finds exactly one new entry.
  const { ledger } = server.orders.chargeGuarantee;
  const entries = ledger.length;
  // Before this call the window offered to request a guarantee. After it, Accept shows the charge
  // and the field for the code.
  server.skip(15);
  await tapTwice(inCard('CN-2026-0018', 'Accept'));
  expect(await dialog().getByRole('row', { name: 'GST' }).count()).toBe(1);
  const charge = await dialog().getByRole('table').innerText();
  // The amounts belong together: 4.05 is 18 percent of 22.50, and 22.50 + 4.05 = 26.55.
  for (const amount of ['22.50', '4.05', '26.55']) expect(charge).toContain(amount);
  await page.getByLabel('Enter OTP').fill('123456');
  await tapTwice(inDialog('Verify'));
  await acknowledge('accepted');
  await untilCardSays('CN-2026-0018', 'Order accepted');
  expect(ledger).toHaveLength(entries + 1);

  await tapTwice(inCard('CN-2026-0013', 'Accept'));
  await tapTwice(inDialog('Cancel Payment'));
  expect(count({ PAYMENT_API: 'CANCEL_ORDER_PAYMENT' })).toBe(1);
  await acknowledge('BT-1013');
  await untilCardSays('CN-2026-0013', 'Waiting for your payment');

  // The same order is tried twice. Here the window refuses it, and after the challan is paid it
  // shows the field for the code, so the payment is what lifts the bar.
  await tapTwice(inCard('CN-2026-0015', 'Accept'));
  expect(await dialog().innerText()).toContain('You cannot accept this order');
  await inDialog('Cancel').tap();
  await page.getByRole('link', { name: 'Menu' }).tap();
  await page.getByRole('link', { name: 'Dashboard' }).tap();
  await page.getByRole('link', { name: 'EBG Payments' }).tap();
  const challan = widgetFrame(page, 'EBG_CHALLAN_APP')
    .locator('.ebg-orders-cell-row')
    .filter({ hasText: 'CN-2026-0015' });
  // The first 'Pay' is the button in the challan's row, the second is the one on the payment page
  // that it opens.
  await finishBy(await leaveBy(challan.getByRole('button', { name: 'Pay' })), 'Pay');
  await challan.getByText('Paid').waitFor();
  expect(sent({ path: '/fulfilment/paymentPage.jsp' })).toMatchObject([{ amount: '14.16' }]);
  await page.getByRole('link', { name: 'Menu' }).tap();
  await page.getByRole('link', { name: 'Orders', exact: true }).tap();
  // The menu leads back to the first page of the list, and this order is on the second.
  await openSecondPage();
  await tapTwice(inCard('CN-2026-0015', 'Accept'));
  expect(await page.getByLabel('Enter OTP').isVisible()).toBe(true);
  expect(stage.errors).toEqual([]);
});

it('after a lost answer the list shows what has become of a cancellation and a payment', async () => {
  stage = await openOrders();
  const { page, server, acknowledge } = stage;
  // The server still takes the step, as the results below show, but its answer doesn't arrive.
  // `times: 1` limits that to one request.
  const lose = (match: Match) => server.answer(match, { lost: true, times: 1 });
  // The app can't know the outcome, so it has to show what the server holds now. No window may
  // stay open that invites the seller to repeat the step.
  const seeResult = async (contract: string, text: string) => {
    await acknowledge('No answer has arrived');
    await untilCardSays(contract, text);
    expect(await dialog().count()).toBe(0);
  };
  lose({ ORDER_ACTION_API: 'ORDER_CANCELLATION_SELLER_RESPONSE' });
  await inCard('CN-2026-0005', 'Yes').tap();
  await page.getByLabel('Enter OTP').fill('123456');
  await inDialog('Verify').tap();
  await seeResult('CN-2026-0005', 'Order cancelled');

  await openSecondPage();
  lose({ PAYMENT_API: 'CANCEL_ORDER_PAYMENT' });
  await inCard('CN-2026-0013', 'Accept').tap();
  await inDialog('Cancel Payment').tap();
  await seeResult('CN-2026-0013', 'Waiting for your payment');
});

it('an ended session says so on the landing page, once, and which step may have gone through', async () => {
  stage = await openOrders();
  const { page, server, atRest } = stage;
  // Takes in visible elements only, so a count of 0 also holds if the page contains the message
  // but hides it.
  const ending = page.locator('.ending:visible');
  const openAgain = async () => {
    await page.goto(`${server.url}/VQHome.html#WORKSPACE_ID=ORDERS_WS`);
    await stage.card('CN-2026-0004').waitFor();
    await atRest();
  };
  // The session ends on a request that changes an order, so the message has to leave open whether
  // the decline went through.
  server.answer({ INPUT_ACTION: 'DECLINE_ORDER' }, { expired: true });
  await inCard('CN-2026-0001', 'Decline').tap();
  await dialog().getByRole('combobox').selectOption('Others');
  await dialog().getByRole('textbox').fill('no van');
  await footer().tap();
  await dialog().getByRole('button', { name: 'OK' }).tap();
  await ending.getByText('your last step may have gone through').waitFor();
  // The message belongs to one arrival on this page and must not come back when the page is loaded
  // again.
  await page.reload();
  expect(await ending.count()).toBe(0);

  await openAgain();
  await inCard('CN-2026-0004', 'Accept').tap();
  await dialog().getByRole('combobox').selectOption('1 Sample Street, Pune');
  await atRest();
  const payment = await leaveBy(footer());
  // Set up after the payment page has opened, so the first request that fails is one the app makes
  // after the payment. There is no limit in `times`, so `renew` has to take it back before the
  // list can load again.
  const renew = server.answer({ WIDGET_ID: 'ORDERS_APP' }, { expired: true });
  await finishBy(payment, 'Pay');
  await ending.getByText('your last step may have gone through').waitFor();

  renew();
  await openAgain();
  // A page of HTML in place of the list also counts as an ended session. Turning a page changes no
  // order, so the message says nothing about a last step.
  server.answer({ WIDGET_ID: 'ORDERS_APP' }, { text: '<html>Bad gateway</html>' });
  await page.locator('[data-page="2"]').first().tap();
  await ending.getByText('Your session has ended. Please sign on again.').waitFor();
});

it('a charge that was paid while the app reloaded is not asked for again', async () => {
  stage = await openOrders();
  const { page, sent, atRest } = stage;
  const contract = 'CN-2026-0004';
  const openPayment = async () => {
    await inCard(contract, 'Accept').tap();
    await dialog().getByRole('combobox').selectOption('1 Sample Street, Pune');
    await atRest();
  };
  await openPayment();
  const payment = await leaveForPayment(footer());
  // The reload wipes the memory of the app's page, and with it what the app knew of the open
  // payment window.
  await page.reload();
  await stage.card(contract).waitFor();
  await atRest();
  // This window shows the order as it was before the payment.
  await openPayment();
  await payment.getByRole('button', { name: 'Pay', exact: true }).tap();
  await payment.getByText('Payment received').waitFor();
  // The window still offers to pay. The app has to learn of the payment before it opens another
  // page, which the single request for the payment page confirms.
  await footer().tap();
  await dialog().getByText('We have received the payment of Rs. 59.00').waitFor();
  await atRest();
  expect(sent({ path: '/fulfilment/paymentPage.jsp' })).toHaveLength(1);
  expect(await stage.card(contract).innerText()).toContain('Payment Receipt');
});

it('no page for paying opens while the seller is asked whether to leave the order', async () => {
  stage = await openOrders();
  const { page, context, server, atRest } = stage;
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  const address = dialog().getByRole('combobox');
  /** Asks for the payment, and leaves the window before the order has loaded once more. */
  const payAndLeave = async () => {
    await inCard('CN-2026-0004', 'Accept').tap();
    await address.selectOption('1 Sample Street, Pune');
    await atRest();
    // `next` and `hold` both come before the tap. `asked` tells when the request is under way, and
    // its answer stays back until the question is on the screen.
    const asked = server.next({ INPUT_ACTION: 'INIT_DATA_ACTION' });
    const release = server.hold({ INPUT_ACTION: 'INIT_DATA_ACTION' });
    await footer().tap();
    await asked;
    await page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));
    await question.waitFor();
    release();
    await atRest();
    // The answer has arrived, but the question is still open, so no payment page may appear yet.
    expect(context.pages()).toEqual([page]);
  };
  await payAndLeave();
  await question.getByRole('button', { name: 'OK' }).click();
  // The second round opens the same order again, so the window of the first has to be gone.
  await address.waitFor({ state: 'detached' });
  await atRest();
  expect(context.pages()).toEqual([page]);

  await payAndLeave();
  // 'Cancel' means that the seller stays. The payment that was put off then opens by itself,
  // without another tap on the main button.
  const opened = page.waitForEvent('popup');
  await question.getByRole('button', { name: 'Cancel' }).click();
  await (await opened).getByRole('button', { name: 'Pay', exact: true }).waitFor();
});

it('no order is accepted or signed while the seller is asked whether to leave it', async () => {
  stage = await openOrders();
  const { page, context, server, atRest, acknowledge } = stage;
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  const accept = { INPUT_ACTION: 'ACCEPT_ORDER' };
  /** Takes the step, and leaves the window before its first answer. */
  const stepAndLeave = async (name: string, first: Match) => {
    await inCard('CN-2026-0006', 'Accept').tap();
    await page.getByLabel('Enter OTP').fill('123456');
    const asked = server.next(first);
    const release = server.hold(first);
    await inDialog(name).first().tap();
    await asked;
    await page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));
    await question.waitFor();
    release();
    await atRest();
    expect(await question.count()).toBe(1);
  };
  await stepAndLeave('Proceed to e-Sign', { INPUT_ACTION: 'GET_CONTRACT_HASH' });
  await question.getByRole('button', { name: 'OK' }).click();
  await atRest();
  // The hash had arrived, but the seller chose to leave, so no window for signing may open.
  expect(context.pages()).toEqual([page]);

  const code = { LOG_API: 'VALIDATE_OTP' };
  await stepAndLeave('Verify', code);
  await question.getByRole('button', { name: 'OK' }).click();
  await atRest();
  expect(count(accept)).toBe(0);
  // The same step once more, but now the seller stays. The acceptance then follows without a new
  // tap, and the count of 1 is the total, as it was 0 before.
  await stepAndLeave('Verify', code);
  await question.getByRole('button', { name: 'Cancel' }).click();
  await acknowledge('accepted');
  expect(count(accept)).toBe(1);
});

it('the result of a payment waits until the seller has declined another order meanwhile', async () => {
  stage = await openOrders();
  const { page, atRest, acknowledge } = stage;
  await inCard('CN-2026-0004', 'Accept').tap();
  await dialog().getByRole('combobox').selectOption('1 Sample Street, Pune');
  await atRest();
  const payment = await leaveForPayment(footer());
  // The payment page came to the front when it opened, while the seller goes on in the app.
  await page.bringToFront();
  await inCard('CN-2026-0001', 'Decline').tap();
  await dialog().getByRole('combobox').selectOption('Others');
  const reason = dialog().getByRole('textbox');
  await reason.fill('no van');
  await finishBy(payment, 'Pay');
  await atRest();
  // The payment has ended, but its result must not close this window or empty the field. The
  // message about the payment comes after the decline is done.
  expect(await reason.inputValue()).toBe('no van');
  await footer().tap();
  await acknowledge('CN-2026-0001 declined');
  await page.locator('.alert-success', { hasText: 'Payment received' }).waitFor();
});

it('a challan that was paid while the app reloaded is not paid again', async () => {
  stage = await openOrders();
  const { page, sent, atRest } = stage;
  // Goes straight to the challans by changing the address, without loading the page again.
  await page.evaluate("location.hash = '#WORKSPACE_ID=OT_EBG_WS'");
  const challan = widgetFrame(page, 'EBG_CHALLAN_APP')
    .locator('.ebg-orders-cell-row')
    .filter({ hasText: 'CN-2026-0015' });
  const pay = challan.getByRole('button', { name: 'Pay' });
  await pay.waitFor();
  await atRest();
  const payment = await leaveForPayment(pay);
  await page.reload();
  await pay.waitFor();
  await atRest();
  await payment.getByRole('button', { name: 'Pay', exact: true }).tap();
  await payment.getByText('Payment received').waitFor();
  // The row was loaded before the payment and still offers 'Pay'. The tap has to show the challan
  // as paid instead of opening a second payment page.
  await pay.tap();
  await challan.getByText('Paid').waitFor();
  await atRest();
  expect(sent({ path: '/fulfilment/paymentPage.jsp' })).toHaveLength(1);
});

it('the orders load anew when the seller is back from a payment during which the app reloaded', async () => {
  stage = await openOrders();
  const { page, atRest } = stage;
  const contract = 'CN-2026-0004';
  await inCard(contract, 'Accept').tap();
  await dialog().getByRole('combobox').selectOption('1 Sample Street, Pune');
  await atRest();
  const payment = await leaveForPayment(footer());
  await page.reload();
  await stage.card(contract).waitFor();
  await atRest();
  await payment.getByRole('button', { name: 'Pay', exact: true }).tap();
  await payment.getByText('Payment received').waitFor();
  await payment.close();
  // The browser of the tests takes every page for the one in front, so it doesn't raise this itself.
  await page.evaluate(() => dispatchEvent(new Event('focus')));
  // The card was loaded before the payment, so this text can come only from a new load of the
  // list.
  await stage.card(contract).getByText('Payment Receipt').waitFor();
});

it('a screen that is about one order leads to the list while none is open, and says so', async () => {
  stage = await openOrders();
  const { page, atRest, errors } = stage;
  // The position in the tab's history. An assigned address adds an entry, so the app has to undo
  // or replace it for the position to stay the same after three such detours.
  const step = 'navigation.currentEntry.index';
  const first = await page.evaluate(step);
  const ways = {
    ORDER_SUMMARY: 'Choose an order first.',
    ZAV_ORDER_SUMMARY: 'Choose an order first. Its details lead to a new invoice.',
    LOG_DIARY_WS: 'Choose a service first. It is among the details of its order.',
  };
  for (const [workspaceId, text] of Object.entries(ways)) {
    await page.evaluate((hash) => location.assign(hash), `#WORKSPACE_ID=${workspaceId}`);
    await page.getByText(text, { exact: true }).waitFor();
    await stage.card('CN-2026-0001').waitFor();
    await atRest();
  }
  // One press of the back key still leaves the list.
  expect(await page.evaluate(step)).toBe(first);
  expect(errors).toEqual([]);
});

it('the list returns to the order that the user has opened from it', async () => {
  stage = await openOrders();
  const { page, atRest, errors } = stage;
  const link = page.getByRole('link', { name: 'CN-2026-0009', exact: true });
  await link.tap();
  await page.waitForURL(/WORKSPACE_ID=ORDER_SUMMARY/);
  await atRest();
  await page.goBack();
  await link.waitFor();
  await atRest();
  // The link counts as visible even outside the screen, so its place is measured. With 390 as the
  // middle, a top between 90 and 690 passes.
  const distance = await link.evaluate((one) => one.getBoundingClientRect().top);
  expect(Math.abs(distance - 390)).toBeLessThan(300);
  expect(errors).toEqual([]);
});

it('the dashboard leads to an order where it can be accepted, and later to all orders', async () => {
  stage = await openOrders();
  const { page, atRest } = stage;
  const orders = page.locator('.zav-order');
  async function goHome() {
    await page.evaluate('vq.launch({ workspaceId: "NEW_SELLER_DASHBOARD" })');
    await page.locator('.more-orders').waitFor();
    await atRest();
  }

  await goHome();
  const waiting = widgetFrame(page, 'ACTIVITY_LOG_APP');
  await waiting.getByRole('link', { name: 'Accept or decline' }).first().tap();
  await inCard('CN-2026-0035', 'Accept').waitFor();
  // A single order shows that the list was narrowed to the one chosen, not merely scrolled to it.
  expect(await orders.count()).toBe(1);
  await goHome();
  const newOrders = widgetFrame(page, 'NEW_ORDERS_APP');
  await newOrders.getByText('CN-2026-0004').tap();
  await inCard('CN-2026-0004', 'Accept').waitFor();
  expect(await orders.count()).toBe(1);
  await goHome();
  // The entry has to work from the keyboard as well as by a tap.
  await newOrders.getByRole('button', { name: 'CN-2026-0006' }).press('Enter');
  await inCard('CN-2026-0006', 'Accept').waitFor();
  await goHome();
  await page.locator('.more-orders').tap();
  // The total of 42 shows that the narrowing to one order has not stayed behind.
  await page.getByText('(42)').waitFor();
});
