/*
 * Takes orders through acceptance, payment, decline, the answer to a cancellation and signing, in
 * a browser with the server's answers set by the tests. Most tests call openOrders for the market
 * and the list of dialogs, and many build a row's button with buttonFor and pass it to a step.
 * Others call the functions that scripts find on globalThis. The button sits in #CONTENT_DIV,
 * while the window of a step is looked for in #FOOTER_DIV. Answers are set or held before the step
 * that asks for them, and requests and dialogs are compared afterwards.
 */
import 'templates:jqtbs_UITEMPLATES';
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { needs } from '#core/needs';
import { vq } from '#core/root';
import { page as appPage } from '#core/server/page';
import { VRB } from '#core/texts/resourceBundle';
import { container } from '#device/container/container';
import { zavUserDetails } from '#device/startUp/appDetails';
import { markAppDetailsRequested } from '#device/startUp/detailsRequest';
import { drawContent } from '#marketplace/common/screens/templateWindow';
import { replace } from '../replace';
import { standIn } from '../standIn';
import '#marketplace/common/templateHelpers/helpers';
import { acceptOrder } from '#marketplace/orders/acceptance/acceptOrder';
import { ProceedAcceptence } from '#marketplace/orders/acceptance/proceedAcceptence';
import { showsCodeRows } from '#marketplace/orders/acceptance/windowState';
import { attachListenersOnTemplLoad } from '#marketplace/orders/list/rowControls';
import { answerCancellation } from '#marketplace/orders/rejection/answerCancellation';
import { declineOrder } from '#marketplace/orders/rejection/declineOrder';
import { showeSignResponse, showStoredResult } from '#marketplace/orders/signing/signingResult';
import '#phone/windows/dialog';
import '#phone/windows/window';
import { widgets } from '#workspace/widgets/widgets';
import { watchDialogs } from '../market/dialogs';
import { openMarket } from '../market/market';

/**
 * The cast removes null from the type only. A selector that matches nothing still gives null, and
 * many tests rely on that to show that no window is open.
 */
const find = <Kind extends HTMLElement>(selector: string) =>
  document.querySelector<Kind>(`#FOOTER_DIV ${selector}`) as Kind;
/**
 * Looked up afresh on each call, so a test sees the button in its present state even after the
 * window has changed.
 */
const footer = () => find<HTMLButtonElement>('[data-item-id^="dialogWindow"]');
/**
 * Wraps the records in the nesting of a widget's answer. Called with none it gives an empty list,
 * which the billing test uses as a tax answer that fails.
 */
const records = (...ALL_RECORDS: object[]) => ({ json: { response: { value: { ALL_RECORDS } } } });

// Rebuilding both containers removes the buttons and windows of the test before. The storage is
// cleared too, because the result of signing is kept there.
beforeEach(() => {
  document.body.innerHTML = '<div id="CONTENT_DIV"></div><div id="FOOTER_DIV"></div>';
  sessionStorage.clear();
});

/**
 * Sets up the user before any step runs. Only the first address has a state and a gstin, and the
 * billing test needs that difference to hold back the taxes of one address alone. The returned
 * dialogs list keeps growing as messages are raised, so tests can poll it or pop from it.
 */
async function openOrders() {
  const market = await openMarket();
  const address = { address: 'Street 1', state: 'Goa', gstin: 'G1' };
  zavUserDetails({
    userDetails: { primaryOrgId: 'ORG-1', companyAddress: [address, { address: 'Street 2' }] },
    globals: { ESIGN_CONTRACT_ENABLED: 'N' },
  });
  replace(vq.zav, 'paymentEnabled', true);
  return { market, dialogs: watchDialogs() };
}

const buttonFor = (orderNo: string, wfStatus = '') => {
  const button = document.createElement('button');
  const data = { 'order-no': orderNo, 'total-value': '10,000.00', 'payment-id': '-1' };
  for (const [name, value] of Object.entries({ ...data, wfStage: 'OrderPlaced', wfStatus })) {
    // On an HTML element setAttribute puts names in lower case, so wfStage ends up as data-wfstage
    // and is read as dataset.wfstage, not dataset.wfStage.
    button.setAttribute(`data-${name}`, value);
  }
  // The button has to be in the document: removing it is how later tests play a user who has left
  // the list.
  document.querySelector('#CONTENT_DIV')?.append(button);
  return button;
};

// The third column counts both the fields for a code and the GENERATE_OTP requests. Only the first
// two states ask for a code, and only there is the footer button enabled. The last column is the
// text of the button that requests a guarantee, undefined where there is none.
test.each([
  ['acceptOrderWithInEpbg', 'You can proceed to e-sign', 1, undefined],
  ['epbgExausted', 'You can proceed to e-sign', 1, undefined],
  ['epbgExceeded', 'You cannot accept this order', 0, undefined],
  ['epbgPending', 'It is pending for confirmation', 0, 'EBG Requested'],
  ['epbgInvalid', 'A bank Guarantee is required', 0, 'Request EBG'],
  ['epbgExpired', 'A bank Guarantee is required', 0, 'Request EBG'],
  ['ebgPaymentPending', 'are overdue', 0, undefined],
  ['', 'GST (18%)', 0, undefined],
])('with the guarantee "%s" the window says "%s"', async (epbg_status, text, codes, request) => {
  const { market } = await openOrders();
  const status = records({ responseCode: 'SUCCESS', epbg_status });
  await market.answer({ ORDER_ACTION_API: 'CHECK_EPBG_STATUS' }, status);
  // The taxes cannot be fetched here, yet the window still has to show amounts: 18% of a charge of
  // 50 is 9.00, which makes 59.00 in all.
  await market.answer({ PAYMENT_API: 'GET_TAX_PERCENTAGE' }, records({ responseCode: 'FAIL' }));
  await market.answer({ LOG_API: 'GENERATE_OTP' }, records({ responseCode: 'SUCCESS' }));
  await acceptOrder(buttonFor('CN-1', 'WaitingForEpbgConfirmation'), 'ORDERS_APP');
  await expect.element(page.getByText(text)).toBeVisible();
  const [tax, total] = ['popUpTranGST', 'popUpTotalTranCharge'].map((id) => find(`#${id}`));
  expect([tax?.textContent, total?.textContent]).toEqual(['9.00', '59.00']);
  expect(document.querySelectorAll('.userOTP')).toHaveLength(codes);
  expect(await market.requests({ LOG_API: 'GENERATE_OTP' })).toHaveLength(codes);
  expect(footer().disabled).toBe(codes === 0);
  expect(find('[data-btn-id="requestEBG"]')?.textContent).toBe(request);
});

test('only the address that is chosen last is billed, once its taxes are known', async () => {
  const { market, dialogs } = await openOrders();
  await acceptOrder(buttonFor('CN-2026-0004', 'WaitingForSellerPayment'), 'ORDERS_APP');
  const choice = find<HTMLSelectElement>('#paymentDialogBillingAddress');
  // Gives a pair: whether the breakup of the charge is shown, and whether the footer button can be
  // pressed. Both have to change together.
  const isPayable = () => [!find('.breakupTable').hidden, !footer().disabled];
  const taxes = { PAYMENT_API: 'GET_TAX_PERCENTAGE' };
  expect([choice.value, ...isPayable()]).toEqual(['-1', false, false]);
  // A screen reader reads out only what appears in a region that was there before.
  expect(find('[aria-live="polite"]:not([hidden]) > .breakupTable').hidden).toBe(true);

  // The taxes for Goa are held back and will be an empty list, which counts as a failure. The
  // second address has no state, so its request does not match this hold and is answered first.
  const letGo = await market.hold({ ...taxes, state: 'Goa' }, records());
  await userEvent.selectOptions(choice, '0');
  expect(find('#paymentDialogGstin').textContent).toBe('G1');
  await userEvent.selectOptions(choice, '1');
  await vi.waitFor(() => expect(isPayable()).toEqual([true, true]));
  // The late failure belongs to an address that is no longer chosen. If it were heeded, it would
  // raise a dialog and hide the breakup that is on show.
  await letGo();
  await market.untilAnswered();
  expect([dialogs, isPayable()]).toEqual([[], [true, true]]);

  // The same empty answer for the address that is now chosen does raise the error. This shows that
  // the late one was dropped for being late, not for being harmless.
  await userEvent.selectOptions(choice, '0');
  await market.answer({ ...taxes, state: 'Goa' }, records());
  await market.untilAnswered();
  expect(dialogs).toMatchObject([{ message: 'Error While fetching tax details.' }]);
  expect(isPayable()).toEqual([false, false]);
  // Counted before going back to the empty choice, which must not ask for taxes again.
  const asked = (await market.requests(taxes)).length;
  await userEvent.selectOptions(choice, '-1');
  expect(find('#paymentDialogGstin').textContent).toBe('--');
  expect(await market.requests(taxes)).toHaveLength(asked);
});

// The message comes percent-encoded from the hash. '%3Cb%3ERefused' has to show as '<b>Refused';
// read as markup, the tag would be gone from textContent. Without a message a general text is
// shown. The failure belongs to CN-1, so the window of CN-2 has no alert even though a message is
// there.
test.each([
  ['CN-1', '<b>Refused', '%3Cb%3ERefused'],
  ['CN-1', 'The last payment failed.', undefined],
  ['CN-2', undefined, 'Refused'],
])('after a failed payment for CN-1 the window of %s tells: %s', async (orderNo, text, message) => {
  const { market } = await openOrders();
  const status = records({ responseCode: 'SUCCESS', epbg_status: '' });
  await market.answer({ ORDER_ACTION_API: 'CHECK_EPBG_STATUS' }, status);
  await market.answer({ PAYMENT_API: 'GET_TAX_PERCENTAGE' }, records());
  replace(vq.zav, 'orderPaymentStatus', 'Fail');
  replace(vq.zav, 'orderPaymentContractNumber', 'CN-1');
  replace(vq, 'HashManager', standIn({ getHashData: () => ({ message }) }));
  await acceptOrder(buttonFor(orderNo, 'WaitingForSellerPayment'), 'ORDERS_APP');
  expect(find('[role="alert"]')?.textContent).toBe(text);
});

test.each([
  ['Y', 'you agree to'],
  ['N', 'you refuse to'],
])(
  'the window for the answer "%s" says that with the code %s cancel the order',
  async (answer, text) => {
    await openOrders();
    const button = buttonFor('CN-2026-0005');
    button.dataset.orderCancellationResponse = answer;
    // Not awaited, because the promise stays open as long as the window waits for the user.
    void answerCancellation(button, 'ORDERS_APP');
    await vi.waitFor(() => expect(find('.zav-code__subject')).not.toBeNull());
    expect(find('.zav-code__subject').textContent).toMatch(new RegExp(`^CN-2026-0005 .*${text}`));
  },
);

test('a new code replaces the old one, and an expired one leaves the buyer unanswered', async () => {
  const { market, dialogs } = await openOrders();
  const code = { LOG_API: 'VALIDATE_OTP' };
  const button = buttonFor('CN-2026-0005');
  button.dataset.orderCancellationResponse = 'N';
  const ended = vi.fn();
  void answerCancellation(button, 'ORDERS_APP').then(ended);
  await vi.waitFor(() => expect(find('.userOTP')).not.toBeNull());
  find('.otp_dialog_resend_OTP').click();
  // pop takes the message off the list, so that the length of 1 expected below counts only the
  // dialog that follows the check of the code.
  await vi.waitFor(() => expect(dialogs.pop()?.message).toContain('Code sent.'));
  const verify = find<HTMLButtonElement>('[data-btn-id="otp_dialog_eVerify"]');
  // A click on a disabled button does nothing, so both clicks below have to wait until it is
  // enabled.
  await vi.waitFor(() => expect(verify.disabled).toBe(false));
  await userEvent.fill(find('.userOTP'), '999999');
  for (let tap = 0; tap < 2; tap++) verify.click();
  await vi.waitFor(() => expect(dialogs).toHaveLength(1));
  const [request, ...more] = await market.requests(code);
  // Two clicks make one request, and it carries the reference of the second code, not the first.
  expect([request?.fields.otp_reference, more]).toEqual(['REF-2', []]);
  expect(request?.fields).not.toHaveProperty('otp_resend');
  expect(ended).not.toHaveBeenCalled();
  // The dialog is only recorded, so its OK is played by calling the handler. Until then the step
  // has not ended; afterwards its window is gone and no answer 'N' has been sent.
  dialogs[0]?.okHandler?.();
  await vi.waitFor(() => expect(ended).toHaveBeenCalled());
  expect(find('.userOTP')).toBeNull();
  expect(await market.requests({ user_response: 'N' })).toEqual([]);
});

test('a new code says nothing once its window has closed', async () => {
  const { market, dialogs } = await openOrders();
  const { resendOTP } = globalThis as unknown as Record<string, (...given: unknown[]) => unknown>;
  const step = { orderNo: 'CN-2026-0005', eventType: 'orderCancellation' };
  // The dialog passed in says that it is closed. The new code is still requested once, but its
  // result raises no message.
  await resendOTP?.({ ...step, otpDialog: { isOpen: false } }, 'REF-1');
  expect(await market.requests({ otp_resend: 'true' })).toHaveLength(1);
  expect(dialogs).toEqual([]);
});

test.each([
  ['an acceptance', acceptOrder],
  ['an answer to the buyer', answerCancellation],
])('no window for %s opens over what the user has gone on to', async (_, step) => {
  const { market } = await openOrders();
  const button = buttonFor('CN-2026-0005', 'WaitingForSellerConfirmation');
  const letGo = await market.hold(
    { LOG_API: 'GENERATE_OTP' },
    records({ responseCode: 'SUCCESS' }),
  );
  const ended = step(button, 'ORDERS_APP');
  // The step must have reached its request before the button goes. Otherwise it could end early,
  // and the test would not show what happens when the answer arrives after the user has left.
  await market.untilRequested({ LOG_API: 'GENERATE_OTP' });
  button.remove();
  await letGo();
  await ended;
  expect(find('[data-modal-id]')).toBeNull();
});

test('the list reloads if a colleague has answered the buyer already', async () => {
  const { dialogs } = await openOrders();
  const refresh = vi.fn();
  replace(widgets, 'getWidget', () => ({ refresh, widgetObject: {} }) as never);
  // Unlike CN-2026-0005, this order brings an error instead of a window, and the list is refreshed
  // once so that it shows the present state.
  await answerCancellation(buttonFor('CN-2026-0001'), 'ORDERS_APP');
  expect(dialogs).toMatchObject([{ title: 'Error' }]);
  expect(refresh).toHaveBeenCalledOnce();
});

test('a step that waits for the rights of the user ends when they leave the list', async () => {
  await openOrders();
  const elem = document.querySelector('#CONTENT_DIV') as HTMLElement;
  const button = buttonFor('CN-2026-0001');
  button.className = 'decline-order-btn';
  const app = { elem, WIDGET_ID: 'ORDERS_APP', renderer: undefined };
  attachListenersOnTemplLoad('ORDERS_APP', { elem, isLastRecord: true, recordIndex: 0 }, app);
  // Has to come before the click, so that the step finds the details under way and waits. The
  // returned function ends that wait.
  const settle = markAppDetailsRequested();
  button.click();
  expect(elem.ariaDisabled).toBe('true');
  // Removed while the step still waits. Once the details settle, the list must be usable again,
  // but no window may open for a row that is gone.
  button.remove();
  settle();
  await vi.waitFor(() => expect(elem.ariaDisabled).toBeNull());
  expect(find('[data-modal-id]')).toBeNull();
});

test("a lost or refused decline keeps the window with the seller's words", async () => {
  const { market, dialogs } = await openOrders();
  const sent = { INPUT_ACTION: 'DECLINE_ORDER' };
  // Both answers serve one request each, and the one set last is used first: the loop below
  // expects the message for the 500 before '<b>Too late'. With both used up, the third press gets
  // the market's usual answer and succeeds.
  await market.answer(sent, { json: { responseCode: 'FAIL', message: '<b>Too late' }, times: 1 });
  await market.answer(sent, { status: 500, times: 1 });
  const button = buttonFor('CN-2026-0001');
  button.dataset.offeringType = 'goods';
  await declineOrder(button, 'ORDERS_APP');
  await userEvent.selectOptions(find('select'), 'Others');
  await userEvent.fill(find('textarea'), 'No van');
  for (const message of [VRB.getFWBundleValue('ERR_NO_ANSWER'), '<b>Too late']) {
    footer().click();
    await vi.waitFor(() => expect(dialogs.pop()?.message).toBe(message));
    expect(find<HTMLTextAreaElement>('textarea').value).toBe('No van');
    // The next press would have no effect while the button is still disabled from this one.
    await vi.waitFor(() => expect(footer().disabled).toBe(false));
  }
  footer().click();
  await vi.waitFor(() => expect(dialogs).toMatchObject([{ title: 'Success Confirmation' }]));
  expect(find('textarea')).toBeNull();
});

test('the result of signing shows as text, once, and what is none is an error', () => {
  const dialogs = watchDialogs();
  sessionStorage.setItem('conesignresp', '{');
  // '{' is not valid JSON, so it counts as an error. The stored value is removed all the same, or
  // it would be reported again later.
  showStoredResult('{');
  expect(dialogs).toMatchObject([{ message: 'Something went wrong.' }]);
  expect(sessionStorage.getItem('conesignresp')).toBeNull();
  showeSignResponse({ status: 'failed', orderNo: '<i>1</i>' });
  // The second result takes the place of the first, so one banner remains, and it is the success.
  // Its order number keeps the <i> tags as visible text.
  showeSignResponse({ status: 'success', orderNo: '<i>1</i>' });
  const banners = [...document.querySelectorAll<HTMLElement>('#CONTENT_DIV > .e-sign-response')];
  expect(banners.map(({ className }) => className)).toEqual([
    expect.stringContaining('alert-success'),
  ]);
  expect(banners[0]?.textContent).toContain(
    '<i>1</i> Contract e-signed and accepted successfully.',
  );
});

test('a script books nothing twice, and the app goes on with what it has replaced', async () => {
  const { market, dialogs } = await openOrders();
  const heard = vi.fn();
  replace(globalThis as never, 'acceptOrderSuccessHandler', heard as never);
  const { processOrder } = globalThis as unknown as Record<string, (...given: string[]) => unknown>;
  const order = ['CN-2026-0001', 'ORDERS_APP', 'No van left'];
  // Both calls start before either is answered, which is what a script that calls twice would do.
  // One request and one call of the handler may come of it.
  await Promise.all([1, 2].map(() => processOrder?.('DECLINE_ORDER', ...order)));
  expect(await market.requests({ INPUT_ACTION: 'DECLINE_ORDER' })).toHaveLength(1);
  const answer = expect.objectContaining({ responseCode: 'SUCCESS' });
  // The replaced handler gets the answer, the action, the order number and the widget's id; slice
  // leaves out the reason. No dialog is raised, as the replacement shows none.
  expect(heard.mock.calls).toEqual([[answer, 'DECLINE_ORDER', ...order.slice(0, 2)]]);
  expect(dialogs).toEqual([]);
});

test('the window of a script with a template of its own declines the order', async () => {
  const { market, dialogs } = await openOrders();
  const { showOrderAcceptance } = globalThis as unknown as Record<
    string,
    (step: object) => unknown
  >;
  // The select has a single option, which the browser selects by itself, so the test only fills in
  // the textarea. The template brings no button; the one pressed below belongs to the window.
  const template =
    '<textarea data-item-id="reject_reason_others"></textarea><select data-item-id="reject_reason_selection"><option>Others</option></select>';
  const elem = buttonFor('CN-2026-0001');
  await showOrderAcceptance?.({ template, elem, action: 'DECLINE_ORDER', widgetId: 'ORDERS_APP' });
  await userEvent.fill(find('textarea'), 'No van left');
  footer().click();
  await vi.waitFor(() => expect(dialogs).toMatchObject([{ title: 'Success Confirmation' }]));
  const [request] = await market.requests({ INPUT_ACTION: 'DECLINE_ORDER' });
  expect(request?.fields).toMatchObject({ rejectedReason: 'No van left' });
  expect(find('textarea')).toBeNull();
});

test('a script draws the screen for the code of a cancellation, and its controls work', async () => {
  const { market, dialogs } = await openOrders();
  const { showOTPDialog } = globalThis as unknown as Record<string, (step: object) => unknown>;
  const texts = { maskedMobile: 'XXXXXX3210', maskedEmail: 'aXXr@market.test' };
  const drawn = await drawContent('otp_validatation.vqtpl', { ...texts, otp_reference: 'REF-1' });
  // innerHTML passes on markup alone, without listeners. The resend and verify controls work only
  // if showOTPDialog connects them after drawing the text.
  const step = { orderNo: 'CN-2026-0005', widgetId: 'ORDERS_APP', template: drawn.innerHTML };
  void showOTPDialog?.({ ...step, eventType: 'orderCancellation', user_response: 'N' });
  await vi.waitFor(() => expect(find('.userOTP')).not.toBeNull());
  find('.otp_dialog_resend_OTP').click();
  await vi.waitFor(() => expect(dialogs.pop()?.message).toContain('Code sent.'));
  const verify = find<HTMLButtonElement>('[data-btn-id="otp_dialog_eVerify"]');
  await vi.waitFor(() => expect(verify.disabled).toBe(false));
  verify.click();
  await vi.waitFor(() => expect(dialogs).toMatchObject([{ message: 'Please enter OTP' }]));
  // One request in all, though a window was opened and a new code was sent: the template already
  // brought its reference, REF-1.
  expect(await market.requests({ action: 'cancelReuqestOrderGenerate' })).toHaveLength(1);
});

test.each([
  ['WaitingForSellerConfirmation', '', true],
  ['WaitingForSellerPayment', '', true],
  ['WaitingForSellerPayment', '', false],
  ['WaitingForPaymentConfirmation', '', true],
  ['WaitingForEpbgConfirmation', 'epbgExausted', true],
  ['WaitingForEpbgConfirmation', 'epbgExceeded', true],
])(
  'the acceptance of a script has a field for the code where the window wants one: "%s", "%s", %s',
  async (wfStatus, ebgStatus, paymentEnabled) => {
    const state = { wfStage: 'OrderPlaced', wfStatus, ebgStatus, paymentEnabled };
    const record = { ...state, paymentId: '7', otp_reference: 'REF-1', paymentData: {} };
    for (const file of ['order_acceptance.vqtpl', 'order_acceptance_mobile.vqtpl']) {
      const drawn = await drawContent(file, record);
      const controls = [
        '.userOTP',
        '[data-btn-id="accept_dialog_eVerify"]',
        '.accept_dialog_resend_OTP',
      ];
      const counts = controls.map((control) => drawn.querySelectorAll(control).length);
      // showsCodeRows decides what the window does, and both templates must agree with it. Number
      // turns its answer into 1 or 0, so each of the three controls is there exactly once or not
      // at all.
      expect(counts).toEqual(controls.map(() => Number(showsCodeRows(state))));
    }
  },
);

test('a script pays the charge with what it knows of the order', async () => {
  const { dialogs } = await openOrders();
  const isHybrid = vi.spyOn(needs, 'isHybrid', 'get').mockReturnValue(false);
  // A real submit would take the page away from the test, so it is replaced and only its forms are
  // looked at.
  const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockReturnValue();
  const step = {
    orderNo: 'CN-2026-0004',
    widgetId: 'ORDERS_APP',
    targetButton: 'proceedToPayment',
  };
  const pay = (more = {}) =>
    ProceedAcceptence({ ...step, action: 'ACCEPT_ORDER', totalValue: '10,000.00', ...more });
  await pay();
  expect(dialogs).toMatchObject([{ message: 'Select an address' }]);
  expect(submit).not.toHaveBeenCalled();

  // Two payments at once submit one form. An empty address is enough to pass the check that
  // stopped the call above, and the amount is the charge of 50 with 18% tax.
  await Promise.all([pay({ billingAddress: {} }), pay({ billingAddress: {} })]);
  const amounts = submit.mock.contexts.map((form) => new FormData(form as never).get('amount'));
  expect(amounts).toEqual(['59.00']);
  // The replaced submit never left the page, so the mark is taken back by hand before the step is
  // tried again.
  appPage.isGoingOn = false;

  const openBrowser = vi.fn();
  replace(container, 'openBrowser', openBrowser);
  // In the hybrid app the payment goes to openBrowser instead, and here it does so without an
  // address.
  isHybrid.mockReturnValue(true);
  await pay();
  expect(openBrowser).toHaveBeenCalledOnce();
  isHybrid.mockRestore();
});
