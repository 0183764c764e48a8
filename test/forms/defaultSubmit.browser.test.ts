/*
 * Drives the default submit of form windows from a tap to the server's answer: checking the input,
 * uploading files, showing the values, asking for a code or signature, and booking. The market
 * plays the server, and its answers can be replaced or held, so a test decides what happens
 * between request and reply. The helpers share the variable market, which must be set before sent
 * or bookingCount is called. Tests mostly compare the trail from sent, the ids of the open windows
 * and the dialog texts. No dialog may be left when a test ends, so a test has to answer those it
 * causes.
 */
import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { leaving } from '#core/leaving/leaving';
import { VFLR } from '#core/registries/handlerRegistries';
import { ajax } from '#core/server/ajax';
import { askToCancel } from '#forms/containers/cancelQuestion';
import { tools } from '#forms/containers/tools/tools';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import {
  choice,
  formContainer,
  form as formOf,
  item,
  rows,
  submitAction,
  table,
} from '#server/builders/forms';
import { bare } from '../bareBinding/forms/driver';
import type { SeenRequest } from '../market/commands';
import { type Market, openMarket } from '../market/market';
import { replace } from '../replace';
import { buttonOf, containers, openIds, untilOpen } from '../suites/forms/containerStage';
import { newFormId } from '../suites/forms/stage';
import { answerDialog, dialogTexts } from './plainDialogs';

/**
 * Expected wherever the answer leaves open whether the server has booked, as opposed to a clear
 * refusal.
 */
const mayBeBooked = 'this may have gone through';
const submit = { PAGE_CODE_TYPE: 'BOOKINGS' };
const upload = { path: '/fulfilment/pfus' };
let market: Market;

const openSample = async () => {
  market = await openMarket();
};

afterEach(() => {
  // Done here as well as in the tests, because a test that fails halfway would leave its fake
  // clock to the next one.
  vi.useRealTimers();
  expect(dialogTexts()).toEqual([]);
});

const tap = (text: string) => buttonOf(bare, text).click();
/** Opens the window with the values, and waits until the user can confirm them. */
async function openView(button: string): Promise<FormManager> {
  tap(button);
  const view = await fill('PRE_CONFIRM_WIN', {});
  // Confirm stays disabled for a while after the window opens, and a tap in that time is ignored.
  // Returning sooner would make the caller's next tap vanish.
  await expect.poll(() => isEnabled('Confirm')).toBe(true);
  return view;
}

const isEnabled = (text: string, index?: number) =>
  !buttonOf(bare, text, index).matches(':disabled');
const dataOf = (request?: SeenRequest) => JSON.parse(request?.fields.JSON_DATA ?? '');

/** Returns the status and the type of each request of the default submit so far. */
async function sent(): Promise<string[]> {
  // Without this wait, an empty list could mean that a request was still on its way.
  await market.untilAnswered();
  const requests = await market.requests(submit);
  // A draft has no request type, so 'DR' and a trailing space are trimmed to 'DR', while a checked
  // payout gives 'PR INITIATE'.
  return requests.map(({ fields }) => `${fields.INPUT_TXN_STATUS} ${fields.REQUEST_TYPE}`.trim());
}

/**
 * Asks the server for its records instead of counting requests, so it tells what was really
 * booked, even after several attempts.
 */
const bookingCount = () =>
  new Promise((resolve) => {
    ajax({
      params: {
        INPUT_ACTION: 'INIT_DATA_ACTION',
        PAGE_CODE_TYPE: 'VDF_CODE',
        WIDGET_ID: 'BOOKINGS_APP',
        VIEW_ID: 'BOOKINGS_VIEW',
      },
      success: (answer: { response: { value: { ALL_RECORDS: unknown[] } } }) =>
        resolve(answer.response.value.ALL_RECORDS.length),
    });
  });

async function fill(containerId: string, values: Record<string, string>): Promise<FormManager> {
  const { form } = await untilOpen(containerId);
  // Entered one after the other in the order of the keys, since each entry has to finish before
  // the next begins.
  for (const [itemId, text] of Object.entries(values)) await bare.field(form, itemId).enter(text);
  return form;
}

function open(containerId: string, values: Record<string, string>) {
  // This starts the opening; fill then waits until the form is there, even when there are no
  // values to enter.
  containers.getWindow(containerId);
  return fill(containerId, values);
}

/** Stands for the code of the page, which tells when the user has answered the question. */
function holdAnswer(): () => void {
  let answer = () => {};
  // A promise runs its function at once, so answer is already the real resolve when it is
  // returned.
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  // Code that waits for the user through leaving now goes on only when the test calls the returned
  // function.
  replace(leaving, 'untilAnswered', () => answered);
  return answer;
}

describe('a pickup', () => {
  beforeEach(openSample);

  const openPickup = (CITY: string) => open('PICKUP_CONT', { CONTACT: 'Asha', CITY });
  const addFile = (form: FormManager, name: string) =>
    bare.field(form, 'PAPERS').addFiles(new File(['%PDF'], name, { type: 'application/pdf' }));

  test('is not booked without a contact, but is kept as a draft with its file', async () => {
    const form = await open('PICKUP_CONT', { CITY: 'PN' });
    await addFile(form, 'note.pdf');
    tap('Book');
    // Neither a submit nor an upload has gone out, so the input is checked before files are sent.
    expect(await sent()).toEqual([]);
    expect(await market.requests(upload)).toEqual([]);
    expect(bare.field(form, 'CONTACT').message()).not.toBe('');

    tap('Save draft');
    await answerDialog('Your draft is kept as BK-0001.');
    // The same form with the same gap is accepted as a draft: the missing contact does not stop
    // it, and its file goes along.
    expect(await sent()).toEqual(['DR']);
    expect((await market.requests(submit))[0]?.fields.JSON_DATA).toContain('note.pdf');
  });

  test('in Kochi is refused at the city, and keeps its values', async () => {
    const form = await openPickup('KO');
    tap('Book');
    await answerDialog('The pickup was not booked.');
    expect(bare.field(form, 'CITY').message()).toBe('No pickup in Kochi this week');
    // A refusal must not cost the user the input, so the values stay and the button can be used
    // again.
    expect(form.getModelData()).toMatchObject({ CONTACT: 'Asha', CITY: 'KO' });
    expect(isEnabled('Book')).toBe(true);
  });

  // The first five replies do not tell whether the booking was made: silence, a server error,
  // cut-off JSON, an empty object and null. The last three are clear refusals with a text of their
  // own. In the final one the entity is decoded, but the tags stay visible as plain text.
  test.each([
    [{ silent: true }, mayBeBooked],
    [{ status: 500 }, mayBeBooked],
    [{ text: '{"OD_STATUS":"SUC' }, mayBeBooked],
    [{ json: {} }, mayBeBooked],
    [{ text: 'null' }, mayBeBooked],
    [{ status: 400 }, 'Sorry, that did not work'],
    [{ json: { TRANSACTION_ERROR: 'Closed today' } }, 'Closed today'],
    [
      { json: { OD_STATUS: 'FAILURE', OD_STATUS_DESC: 'Full &amp; <b>closed</b>' } },
      'Full & <b>closed</b>',
    ],
  ])('that gets %j shows one error, and can be booked again', async (reply, text) => {
    await openPickup('PN');
    // Used up by the first tap, so the second one reaches the normal answer. That it gets BK-0001
    // shows that the first attempt used no number.
    await market.answer(submit, { ...reply, times: 1 });
    // The clock must be faked before the tap, so that the timer which ends the wait for an answer
    // is a fake one.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    tap('Book');
    await market.untilRequested(submit);
    // Only the silent reply depends on a timer; running it ends the wait without letting real time
    // pass.
    if ('silent' in reply) vi.runOnlyPendingTimers();
    vi.useRealTimers();
    await answerDialog(text);
    tap('Book');
    await answerDialog('Your pickup is booked as BK-0001.');
  });

  test('is not booked when a script empties its contact during the upload', async () => {
    const form = await openPickup('PN');
    await addFile(form, 'papers.pdf');
    const release = await market.hold(upload);
    tap('Book');
    // The contact was filled in when Book was tapped, so the first check has passed. The submit
    // stays away only because the values are checked again after the upload.
    form.model.setValue('CONTACT', '');
    await release();
    expect(await sent()).toEqual([]);
    expect(isEnabled('Book')).toBe(true);
  });

  test('waits for a user who is asked during the upload whether to leave', async () => {
    await addFile(await openPickup('PN'), 'papers.pdf');
    const answer = holdAnswer();
    const release = await market.hold(upload);
    tap('Book');
    // Closing during the upload brings up the question whether to leave.
    tools.closeHandler.call({});
    expect(dialogTexts()).toEqual([expect.stringContaining('Leave the form?')]);
    await release();
    await market.untilAnswered();
    // The upload is complete by now, but booking while the user may still choose to leave would be
    // wrong, so the submit waits for the answer.
    expect(await sent()).toEqual([]);
    answer();
    await answerDialog('Your pickup is booked as BK-0001.');
  });

  test('goes out once for two taps, behind its file', async () => {
    await addFile(await openPickup('PN'), 'papers.pdf');
    // Both requests are held, so the test can look at the state during the upload and again during
    // the submit.
    const releaseUpload = await market.hold(upload);
    const releaseSubmit = await market.hold(submit);
    tap('Book');
    tap('Book');
    await market.untilRequested(upload);
    // Two taps and still no submit: it has to follow the upload, because its data names the
    // uploaded file.
    expect(await market.requests(submit)).toEqual([]);
    await releaseUpload();
    const [request] = await market.untilRequested(submit);
    expect(isEnabled('Book')).toBe(false);
    await releaseSubmit();
    await answerDialog('Your pickup is booked as BK-0001.');

    // One entry for two taps, so the second tap was dropped and not queued.
    expect(await sent()).toEqual(['SU']);
    expect(request?.fields).toMatchObject({
      INPUT_ACTION: 'BOOK_PICKUP',
      IS_CONFORM_PAGE_REQD: 'true',
      INPUT_MODE: 'CONFORM_SUBMIT',
    });
    expect(JSON.stringify(dataOf(request).PAPERS)).toContain('papers.pdf');
    expect(containers.formContList).toEqual([]);
  });

  test('is not sent while a file is refused', async () => {
    await addFile(await openPickup('PN'), 'virus.pdf');
    tap('Book');
    await market.untilRequested(upload);
    // The button coming back marks the end of the attempt. Checking for requests before that would
    // prove nothing.
    await expect.poll(() => isEnabled('Book')).toBe(true);
    expect(await sent()).toEqual([]);
  });

  test('whose answer comes after its window has gone closes no other', async () => {
    await openPickup('PN');
    const release = await market.hold(submit);
    tap('Book');
    await market.untilRequested(submit);
    // Takes the pickup window away while its submit is under way, and then another window opens in
    // its place.
    containers.exit();
    await open('PAYOUT_CONT', {});
    await release();
    await answerDialog('Your pickup is booked');
    // The late answer still tells the user about the booking, but must not close whichever window
    // happens to be open now.
    expect(openIds()).toEqual(['PAYOUT_CONT']);
  });
});

describe('a payout', () => {
  beforeEach(openSample);

  const openPayout = (AMOUNT = '2500') => open('PAYOUT_CONT', { ACCOUNT: '77', AMOUNT });

  // Goes through the payout up to the given window: the view of the values, or one step further to
  // the window for the code.
  async function payUntil(containerId: 'PRE_CONFIRM_WIN' | 'REAUTH_FW'): Promise<FormManager> {
    const view = await openView('Pay');
    if (containerId === 'PRE_CONFIRM_WIN') return view;
    tap('Confirm');
    return fill(containerId, {});
  }

  async function confirmWith(form: FormManager, itemId: string, code: string): Promise<void> {
    await bare.field(form, itemId).enter(code);
    tap('Confirm');
  }

  test('is checked, shown, and booked only with the right code', async () => {
    const form = await openPayout();
    // Taken before the view opens, to show later that nothing done in the view or the code window
    // reaches the form's own values.
    const values = form.getModelData();
    const view = await payUntil('PRE_CONFIRM_WIN');
    expect(await sent()).toEqual(['PR INITIATE']);
    expect([view.mode, bare.field(view, 'ACCOUNT').shown()]).toEqual(['view', '77']);
    // While the view is open, the button of the form behind it is locked, so a second payout
    // cannot be started from there.
    expect(isEnabled('Pay', 0)).toBe(false);
    view.model.setValue('AMOUNT', '1');
    tap('Back');
    expect(openIds()).toEqual(['PAYOUT_CONT']);
    // The view works on its own copy: setting its amount to 1 leaves 2500 in the form.
    expect(Number(values.AMOUNT)).toBe(2500);

    const codeForm = await payUntil('REAUTH_FW');
    // Tapped with no code entered; the trail below shows that this sends nothing.
    tap('Confirm');
    await confirmWith(codeForm, 'KEY_OTP', '000000');
    expect(await answerDialog('The code is wrong.')).toBe('Not confirmed');
    // A wrong code keeps all three windows open and empties the field, so the user can try again
    // at once.
    expect(openIds()).toEqual(['PAYOUT_CONT', 'PRE_CONFIRM_WIN', 'REAUTH_FW']);
    expect(bare.field(codeForm, 'KEY_OTP').shown()).toBe('');
    expect(await bookingCount()).toBe(0);

    await confirmWith(codeForm, 'KEY_OTP', '123456');
    await answerDialog('Your payout is booked as BK-0001.');
    // Two taps on Pay give two checks, and the wrong and the right code give one 'SU VALIDATE'
    // each. Confirming the view itself, or an empty code, adds no entry.
    expect(await sent()).toEqual(['PR INITIATE', 'PR INITIATE', 'SU VALIDATE', 'SU VALIDATE']);
    expect(values).not.toHaveProperty('KEY_OTP');
    expect([openIds(), bare.containers()]).toEqual([[], []]);
    expect(await bookingCount()).toBe(1);
  });

  test('pressed once more as its values open is not confirmed', async () => {
    await openPayout();
    // On a busy machine, the real clock may reach the end of the wait before this test.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    tap('Pay');
    await fill('PRE_CONFIRM_WIN', {});
    // Comes within the wait, as the second half of a double tap would, and must not open the
    // window for the code.
    tap('Confirm');
    expect(openIds()).toEqual(['PAYOUT_CONT', 'PRE_CONFIRM_WIN']);
    await expect.poll(() => isEnabled('Confirm')).toBe(true);
  });

  test('whose answer gets lost may be sent again, and is booked once', async () => {
    const form = await openPayout();
    const lookAgain = vi.fn();
    // The form is told when the answer to a booking is lost, so that code of the page can look
    // whether it went through.
    form.registerHandler(VFEC.ANSWER_LOST, lookAgain);
    await market.answer(submit, { status: 500, times: 1 });
    tap('Pay');
    // The check books nothing, so its loss is a plain failure.
    await answerDialog('Sorry, that did not work');
    const codeForm = await payUntil('REAUTH_FW');
    // Two attempts in a row get no usable answer, one an empty object and one no answer at all;
    // the third gets the normal one.
    await market.answer(submit, { json: {}, times: 1 });
    await market.answer(submit, { lost: true, times: 1 });
    await confirmWith(codeForm, 'KEY_OTP', '123456');
    // Each round expects one dialog and one more event, then tries again. A count that starts at 1
    // also shows that the failed check before raised no event.
    for (const count of [1, 2]) {
      await answerDialog(mayBeBooked);
      expect(lookAgain).toHaveBeenCalledTimes(count);
      tap('Confirm');
    }
    await answerDialog('Your payout is booked as BK-0001.');
    // Three confirmed attempts end in one booking, so sending again does not pay twice.
    expect(await bookingCount()).toBe(1);
  });

  test('above the balance is refused at once', async () => {
    await openPayout('600000');
    tap('Pay');
    await answerDialog('The amount is above your balance');
    // The check alone refuses it: one request, no view of the values, and the form stays open for
    // a smaller amount.
    expect([await sent(), openIds()]).toEqual([['PR INITIATE'], ['PAYOUT_CONT']]);
  });

  test('is signed with the response to its challenge', async () => {
    await openPayout();
    tap('Sign');
    const signing = await fill('TXN_SIGNING_WIN', {});
    expect(bare.field(signing, 'PARAM1').shown()).toBe('4711');
    // This answer brings no description, so the text in the dialog below does not come from it.
    await market.answer(submit, { json: { OD_STATUS: 'FAILURE' }, times: 1 });
    await confirmWith(signing, 'PARAM2', '1');
    await answerDialog('The response was not accepted');
    await confirmWith(signing, 'PARAM2', '1174');
    await answerDialog('Your payout is booked');
    // The third request is the accepted one, after the check and the refused response. The
    // challenge goes back with it unchanged.
    const [, , last] = await market.requests(submit);
    expect(last?.fields).toMatchObject({ PARAM1: '4711', PARAM2: '1174', INPUT_TXN_STATUS: 'SU' });
  });

  test('returns to its form when the window of the code is closed, and goes when it is cancelled', async () => {
    await openPayout();
    await payUntil('REAUTH_FW');
    tap('Close');
    // Closing the window for the code takes the view with it and unlocks Pay, whereas Cancel asks
    // first and then closes the form as well.
    expect([openIds(), isEnabled('Pay')]).toEqual([['PAYOUT_CONT'], true]);

    await payUntil('PRE_CONFIRM_WIN');
    tap('Cancel');
    await answerDialog('Leave the form?');
    expect(openIds()).toEqual([]);
  });

  test('shows its values only once the user has answered whether to leave', async () => {
    const form = await openPayout();
    const answer = holdAnswer();
    const release = await market.hold(submit);
    tap('Pay');
    await market.untilRequested(submit);
    // Puts the question about leaving to the user while the check is still under way.
    askToCancel(() => {}, [form]);
    await release();
    await market.untilAnswered();
    // The answer to the check has arrived, yet no view opens on top of an open question.
    expect(openIds()).toEqual(['PAYOUT_CONT']);
    answer();
    await untilOpen('PRE_CONFIRM_WIN');
  });

  test('opens no window once its own has gone', async () => {
    await openPayout();
    const release = await market.hold(submit);
    tap('Pay');
    await market.untilRequested(submit);
    // The form goes while its check is held, so the late answer has nothing to show its values
    // for.
    containers.exit();
    await release();
    await market.untilAnswered();
    expect(openIds()).toEqual([]);
  });
});

test('the view has the options of its form, loads no data, and a refusal leads back', async () => {
  await openSample();
  const loadData = vi.fn();
  VFLR.registerListener(
    'PICKUP_FORM',
    class {
      constructor(private readonly config: { fm: FormManager }) {}
      registerHandlers = () => this.config.fm.registerHandler(VFEC.PRE_MODEL_LOAD, loadData);
    },
  );
  // The registry outlives this test, so the listener has to be removed or later pickup forms would
  // get it too.
  onTestFinished(() => VFLR.registerListener('PICKUP_FORM', null));
  const SEND = {
    EVENT_ID: 'SEND',
    ACTION_CODE: 'BOOK_PICKUP',
    PAGE_CODE: 'BOOKINGS',
    TXN_STATUS: 'SU',
    EVENT_PRE_PROCESSORS: { PRE_CONFIRM_IND: 'Y' as const },
  };
  containers.getWindowByFormId('PICKUP_FORM', 'PICKUP_CONT', {}, { ACTIONS: { SEND } });
  const form = await fill('PICKUP_CONT', { CONTACT: 'Asha' });
  // This option exists only in the open form, so the view can show 'Agra Fort' only by taking over
  // the form's current list.
  form.updateComboRawStore('CITY', ['AG'], ['Agra Fort']);
  await bare.field(form, 'CITY').enter('AG');
  const view = await openView('Send');
  expect(view.findField('CITY')?.addData).toEqual([{ rawKey: 'AG', rawValue: 'Agra Fort' }]);
  // Form and view share one definition and one listener, so a single call means that the view did
  // not load data again.
  expect(loadData).toHaveBeenCalledOnce();

  const json = {
    OD_STATUS: 'FAILURE',
    OD_STATUS_DESC: 'Full',
    RESP_MARK_INVALID: { CITY: 'Full' },
  };
  await market.answer(submit, { json });
  // The form changes after its values were shown. Confirm must send what the user has seen, so the
  // data of both requests has to be equal.
  form.model.setValue('CONTACT', 'Changed since');
  tap('Confirm');
  await answerDialog('Full');
  const [first, last] = await market.requests(submit);
  expect([await sent(), dataOf(last)]).toEqual([['PR', 'SU'], dataOf(first)]);
  // The refusal concerns a field that can be changed only in the form, so the view closes and the
  // message appears there.
  expect([openIds(), bare.field(form, 'CITY').message()]).toEqual([['PICKUP_CONT'], 'Full']);
});

test('a draft is not kept before its form and the data of that are there', async () => {
  const note = formOf(newFormId(), [item('NOTE', 'TEXT')]);
  const containerId = `${note.id}_CONT`;
  const ACTIONS = [submitAction('BOOK', 'BOOK_PICKUP / BOOKINGS', { TXN_STATUS: 'DR' })];
  const formContainers = [formContainer(containerId, note, { ACTIONS })];
  market = await openMarket({ forms: [note], formContainers });
  // With the definition held back, the window opens without a form in it, which is the first state
  // to test.
  const release = await market.hold({ INPUT_ACTION: 'INIT_FORM_HEADER_ACTION' });
  containers.getWindow(containerId);
  await vi.waitFor(() => expect(openIds()).toEqual([containerId]));
  tap('Book');
  await release();
  const { form } = await untilOpen(containerId);
  expect(await sent()).toEqual([]);
  // Now the form is there but reports that its data is not. A draft saved at this point would keep
  // incomplete values.
  vi.spyOn(form, 'lacksData', 'get').mockReturnValue(true);
  tap('Book');
  expect(await sent()).toEqual([]);
});

test.each([
  ['a repeated sub-form', rows, ''],
  ['a table', table, ''],
  ['a table under the transaction header', table, 'Y'],
])('each row of %s has its own options in the view', async (_kind, repeat, isTxnHdrReqd) => {
  const row = formOf(newFormId(), [choice('KIND', 'COMBO', { B: 'Box' })]);
  const order = formOf(newFormId(), [item('NOTE', 'TEXT'), repeat(row, 2)]);
  const containerId = `${order.id}_CONT`;
  const EVENT_PRE_PROCESSORS = { PRE_CONFIRM_IND: 'Y' };
  const ACTIONS = [submitAction('BOOK', 'BOOK_PICKUP / BOOKINGS', { EVENT_PRE_PROCESSORS })];
  const formContainers = [formContainer(containerId, order, { ACTIONS })];
  market = await openMarket({ forms: [order, row], formContainers });
  // Not limited to one use, so it answers both the check and the booking.
  await market.answer(submit, { json: { OD_STATUS: 'SUCCESS', OD_STATUS_DESC: 'Done' } });
  containers.getWindowByFormId(order.id, containerId, { NOTE: 'Fragile' }, { isTxnHdrReqd });
  const { form } = await untilOpen(containerId);
  // The rows may be drawn after the form is open, so this tries again until the second one can be
  // found.
  const secondKind = await vi.waitFor(() => bare.field(form, 'KIND', 1));
  // Both rows start with the same single option from the definition. Giving them different lists
  // shows whether the view keeps rows apart or hands one list to all.
  form.updateComboRawStore('KIND', ['G'], ['Glass'], 0, row.id);
  form.updateComboRawStore('KIND', ['S'], ['Steel'], 1, row.id);
  await secondKind.enter('S');

  const view = await openView('Book');
  const offered = [0, 1].map((index) => view.findField('KIND', index, row.id)?.addData);
  expect(offered).toEqual([
    [{ rawKey: 'G', rawValue: 'Glass' }],
    [{ rawKey: 'S', rawValue: 'Steel' }],
  ]);
  expect([bare.field(view, 'NOTE').shown(), bare.field(view, 'KIND', 1).shown()]).toEqual([
    'Fragile',
    'S',
  ]);
  tap('Confirm');
  await answerDialog('Done');
  expect([await sent(), openIds()]).toEqual([['PR', 'SU'], []]);
});
