/*
 * Clicks the guarantee controls of an order against a sample marketplace and checks the requests,
 * dialogs and refreshes that follow. The tests draw the buttons themselves and replace the
 * dialogs, the window and the launcher with recorders. Answers are often held back, so that a
 * second tap, a removed button or another contract can come between a request and its answer.
 * Where a test goes on with the same button, it first waits until that button is enabled again,
 * because a click on a disabled one does nothing.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { vq } from '#core/root';
import { zav } from '#marketplace/common/zav';
import { bindGuaranteeControls } from '#marketplace/orders/guarantee/guaranteeControls';
import { VerificationListener } from '#marketplace/orders/guarantee/verificationForm';
import { widgets } from '#workspace/widgets/widgets';
import { watchDialogs } from '../market/dialogs';
import { openMarket } from '../market/market';
import { replace } from '../replace';
import { openForm } from '../suites/forms/stage';
import { phone } from '../suites/phone/forms/driver';

const CONTRACT_NO = 'CN-2026-0049';
const sent = { INPUT_ACTION: 'VERIFY_EPBG' };

/**
 * The keys are item ids of the form, and the test enters the values in a loop. The IFSC is missing
 * because the test tries a wrong one first.
 */
const bank = {
  EPBG_REF_NUMBER: 'BG-7',
  EPBG_ISSUING_BANK_NAME: 'Sample Bank',
  EPBG_ISSUING_BANK_BRANCH: 'Pune',
  EPBG_ISSUING_BANK_MANAGER_NAME: 'K. Iyer',
  EPBG_ISSUING_BANK_MANAGER_EMAIL: 'k@example.org',
};

/**
 * Only the order summary gets a widget with a `refresh`; every other id gives undefined. The
 * returned mock therefore counts the refreshes of that one widget.
 */
function watchRefreshes() {
  const refresh = vi.fn();
  const getWidget = vi
    .spyOn(widgets, 'getWidget')
    .mockImplementation((id) => (id === 'ORDER_SUM_FULL_APP' ? { refresh } : undefined) as never);
  onTestFinished(() => getWidget.mockRestore());
  return refresh;
}

function drawControls(): Record<string, HTMLButtonElement> {
  const data = `data-contract-no="${CONTRACT_NO}" data-qev-seller-id="S-9"`;
  const names = ['epbg-download-btn', 'verify-epbg', 'issue-bank-details'];
  document.body.innerHTML = names.map((name) => `<button class="${name}" ${data}>`).join('');
  bindGuaranteeControls(document.body);
  // The second call binds the same body again. If it added a second handler, the counts of
  // requests and refreshes in the tests would double.
  bindGuaranteeControls(document.body);
  // The names follow the order of `names`, since `querySelectorAll` returns the buttons in
  // document order.
  const [download, verify, bank] = document.querySelectorAll('button');
  return { download, verify, bank } as Record<string, HTMLButtonElement>;
}

test('a guarantee is prepared once, opened and shown with its new state', async () => {
  const market = await openMarket({}, 'office1');
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  const [dialogs, refresh] = [watchDialogs(), watchRefreshes()];
  const { download } = drawControls();
  const prepared = { INPUT_ACTION: 'INIT_DOWNLOAD_EPBG', CONTRACT_NO };
  // This answer carries only a message. It must appear in a dialog and no window may open, yet the
  // order is still refreshed.
  const undo = await market.answer(prepared, { json: { message: '<b>' } });
  download?.click();
  await vi.waitFor(() => expect(dialogs).toMatchObject([{ message: '<b>' }]));
  await vi.waitFor(() => expect(download?.disabled).toBe(false));
  expect(open).not.toHaveBeenCalled();
  expect(refresh).toHaveBeenCalledOnce();
  // Without this the refusal would still be registered when the next attempt starts.
  await undo();

  const letGo = await market.hold(prepared);
  // Both taps happen while the answer is held, so the second one meets a request that is still
  // running.
  for (let tap = 0; tap < 2; tap++) download?.click();
  await letGo();
  // One refresh comes from the refused attempt and one from the prepared guarantee.
  await vi.waitFor(() => expect(refresh).toHaveBeenCalledTimes(2));
  expect(open.mock.calls.map(([address]) => String(address))).toEqual([
    expect.stringMatching(/\/fulfilment\/fds\?contract_number=CN-2026-0049$/),
  ]);
  // The refused attempt made one request and the two taps together made the other.
  expect(await market.requests(prepared)).toHaveLength(2);
  open.mockRestore();
});

test('the issuing bank shows in a window, as text', async () => {
  const market = await openMarket();
  const dialogs = watchDialogs();
  const { bank } = drawControls();
  // No answer has been set up for this request yet, so the first click must end in the error
  // dialog.
  bank?.click();
  await vi.waitFor(() => expect(dialogs).toMatchObject([{ title: 'Error' }]));
  await vi.waitFor(() => expect(bank?.disabled).toBe(false));

  const shown: string[] = [];
  const Window = class {
    constructor({ items }: { items: HTMLElement }) {
      shown.push(items.textContent.replace(/\s+/g, ' ').trim());
    }
    /**
     * The callback runs at once, as if the window were already on the screen.
     */
    show = (callback?: () => void) => callback?.();
    close = () => {};
  };
  replace(vq, 'Window', Window as never);
  const data = { issuer_bank_name: '<b>Sample', issuer_bank_IFSC: 'SMPL0000001' };
  const answer = { json: { responseCode: 'SUCCESS', data } };
  await market.answer({ INPUT_ACTION: 'ISSUE_BANK_DETAILS' }, answer);
  bank?.click();
  await vi.waitFor(() => expect(shown).toHaveLength(1));
  // The tag is still readable in `textContent`, so it was inserted as text; parsed as markup it
  // would have vanished. The branch is missing in the answer and leaves its label without a value.
  expect(shown[0]).toMatch(/^Bank Name: <b>Sample Bank Branch: Bank IFSC: SMPL0000001 Bank Man/);

  // The seller has opened another order.
  await vi.waitFor(() => expect(bank?.disabled).toBe(false));
  // The button leaves the page while its request is running. Once it is enabled again the answer
  // has been handled, and the count must still be 1.
  bank?.click();
  bank?.remove();
  await vi.waitFor(() => expect(bank?.disabled).toBe(false));
  expect(shown).toHaveLength(1);
});

test('the particulars go with a document, and a refusal keeps the contract for the next try', async () => {
  const market = await openMarket();
  const [dialogs, refresh] = [watchDialogs(), watchRefreshes()];
  const hideModal = vi.fn();
  // The callback gets the modal as its `this`, so the mock passes an object whose `hideModal` can
  // be watched.
  replace(
    vq,
    'launch',
    vi.fn(({ callback }) => callback.call({ hideModal })),
  );
  drawControls().verify?.click();
  expect(vq.launch).toHaveBeenCalledWith(
    expect.objectContaining({
      widgetId: 'EPBG_DETAILS_APP',
      modalId: 'EPBG_DETAILS_APP',
      width: '60%',
    }),
  );

  const form = await openForm({ formId: 'EPBG_DETAILS_FORM' });
  const field = (itemId: string) => phone.field(form, itemId);
  const press = (itemId: string) => field(itemId).control().click();
  for (const [itemId, text] of Object.entries(bank)) await field(itemId).enter(text);
  const branch = field('EPBG_ISSUING_BANK_IFSC');
  // This code has a 1 in fifth place, where an IFSC needs a 0. The later one has the 0 and passes
  // in small letters too.
  await branch.enter('PQRS1123456');
  expect(branch.message()).toBe('Invalid IFSC');
  press('PROCESS_EPBG_BTN');
  expect(branch.message()).toBe('Invalid IFSC');
  // The wrong code stops the submission before the check of the documents, which would have shown
  // a dialog.
  expect(dialogs).toEqual([]);

  await branch.enter('pqrs0123456');
  expect(branch.message()).toBe('');
  press('PROCESS_EPBG_BTN');
  expect(dialogs.pop()?.message).toContain('Please upload required files');
  for (const name of ['guarantee.pdf', 'annex.pdf']) {
    // A chosen file doesn't count until it is uploaded. This holds for the second file as well,
    // although the first is already on the server by then.
    await field('EPBG_DOCUMENT').addFiles(new File(['%PDF'], name));
    press('PROCESS_EPBG_BTN');
    expect(dialogs.pop()?.message).toContain('Please upload required files');
    press('UPLOAD_EPBG_BUTTON');
    await market.untilAnswered();
  }

  const undo = await market.answer(sent, { json: { responseCode: 'FAIL', message: 'Try again' } });
  press('PROCESS_EPBG_BTN');
  await vi.waitFor(() => expect(dialogs.pop()?.message).toBe('Try again'));
  expect(refresh).toHaveBeenCalledOnce();
  await undo();
  const letGo = await market.hold(sent, { json: { responseCode: 'success' } });
  // The refusal has to release the button first, or neither of the next taps would send anything.
  await vi.waitFor(() => expect(field('PROCESS_EPBG_BTN').isEnabled()).toBe(true));
  for (let tap = 0; tap < 2; tap++) press('PROCESS_EPBG_BTN');
  await letGo();
  await vi.waitFor(() =>
    expect(dialogs).toMatchObject([{ message: 'Data Submitted successfully.', closeInd: false }]),
  );
  expect(hideModal).not.toHaveBeenCalled();
  // `pop` also empties the record. The modal closes when the user confirms the message, not when
  // the answer arrives.
  dialogs.pop()?.okHandler?.();
  expect(hideModal).toHaveBeenCalledOnce();
  expect(refresh).toHaveBeenCalledTimes(2);
  // The contract is forgotten only after the success; the second attempt still needed it.
  expect(zav.epbg).toEqual({});

  // The first request is the refused one. An empty `more` shows that the two taps sent one request
  // between them.
  const [, last, ...more] = await market.requests(sent);
  expect(more).toEqual([]);
  expect(JSON.parse(last?.fields.EPBG_DETAILS ?? '')).toEqual({
    contract_number: CONTRACT_NO,
    qev_seller_id: 'S-9',
    epbg_number: 'BG-7',
    issuer_bank_name: 'Sample Bank',
    issuer_bank_branch: 'Pune',
    issuer_bank_IFSC: 'pqrs0123456',
    issuer_bank_manager_name: 'K. Iyer',
    issuer_bank_manager_email: 'k@example.org',
  });
  expect(JSON.parse(last?.fields.FILE_DATA ?? '')).toMatchObject([
    { originalFileName: 'guarantee.pdf' },
    { originalFileName: 'annex.pdf' },
  ]);
});

test('an answer that comes late leaves the form of the next contract open', async () => {
  const market = await openMarket();
  const dialogs = watchDialogs();
  watchRefreshes();
  const hideModal = vi.fn();
  replace(
    vq,
    'launch',
    vi.fn(({ callback }) => callback.call({ hideModal })),
  );
  const letGo = await market.hold(sent, { json: { responseCode: 'SUCCESS' } });
  // The listener is made by hand for an earlier contract, with just the part of a form manager
  // that this path needs.
  const earlier = new VerificationListener({ fm: { model: { setDataChanged() {} } } as never });
  const sending = earlier.verifyEPBGDetails({ contract_number: 'CN-1' }, { FileData: [] });
  // This click makes another contract the current one while the answer for `CN-1` is still held.
  drawControls().verify?.click();
  await letGo();
  await sending;
  // Confirming the late message must neither close the modal nor clear the contract that now
  // belongs to it.
  dialogs.pop()?.okHandler?.();
  expect(hideModal).not.toHaveBeenCalled();
  expect(zav.epbg).toEqual({ contractNo: CONTRACT_NO, qevSellerId: 'S-9' });
});
