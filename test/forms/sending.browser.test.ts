/*
 * Checks what submitting a form sends and what each kind of reply sets off: a callback, a dialog
 * or both. The tests go through `submit`, which scripts the market's reply, submits a form with
 * one item and waits for the answer. They then read the sent fields, the callbacks, the dialogs
 * and the model's mark for unsent data.
 */
import '../bareBinding/forms/bareForms';
import { expect, test, vi } from 'vitest';
import { lostAnswerText } from '#core/server/lostAnswer';
import { form, item } from '#server/builders/forms';
import type { PlainReply } from '../market/commands';
import { openMarket } from '../market/market';
import { newFormId, openForm } from '../suites/forms/stage';
import { answerDialog, dialogTexts } from './plainDialogs';

const request = { INPUT_ACTION: 'X' };
const systemError = 'The system could not answer. Please try again.';

async function submit(reply: PlainReply) {
  const formId = newFormId();
  const market = await openMarket({ forms: [form(formId, [item('NAME', 'TEXT')])] });
  const manager = await openForm({ formId, modelData: { NAME: 'Asha', KIND: 'old', NOTE: null } });
  const [success, failure] = [vi.fn(), vi.fn()];
  // The reply is set up before the form is submitted, so that it is there when the request
  // arrives.
  await market.answer(request, reply);
  // Marks the data as unsent beforehand, so that a cleared mark shows that the submission has
  // cleared it.
  manager.model.setDataChanged(true);
  manager.submitForm({ params: { ...request, KIND: 'new' }, success, failure });
  const [sent] = await market.untilRequested(request);
  await market.untilAnswered();
  // Reads the mocks when it is called, so a test can compare the time before a dialog is answered
  // with the time after it.
  const called = () => [
    ...success.mock.calls.map(() => 'success'),
    ...failure.mock.calls.map(() => 'failure'),
  ];
  return { manager, sent, success, failure, called };
}

test('the parameters go out with the data, and stay out of the model', async () => {
  const result = { SUBMIT_SUCCESS: 'Y' };
  const { manager, sent, success } = await submit({ json: result });
  expect(sent?.fields).toMatchObject({ NAME: 'Asha', KIND: 'new' });
  expect(manager.getModelData()).toEqual({ NAME: 'Asha', KIND: 'old', NOTE: null });
  expect([success.mock.calls, dialogTexts()]).toEqual([[[undefined, { result }]], []]);
});

// Only SUBMIT_SUCCESS 'Y' clears the mark. A simulation with the flag 'Y' runs `success` even
// though its reply also has success 'false', and its data stays unsent.
test.each([
  [{ SUBMIT_SUCCESS: 'Y' }, ['success'], false],
  [{ SIMULATION_SUCCESS_FLAG: 'Y', success: 'false' }, ['success'], true],
  [{ SIMULATION_SUCCESS_FLAG: 'N', success: 'false' }, ['failure'], true],
  [{ success: 'true' }, [], true],
  [{ SUBMIT_SUCCESS: 'N', success: 'false' }, ['failure'], true],
])(
  'after %j it runs %j, shows nothing, and has unsent data: %j',
  async (json, callbacks, isUnsent) => {
    const { called, manager } = await submit({ json });
    expect([called(), dialogTexts()]).toEqual([callbacks, []]);
    expect(manager.model.dataChanged).toBe(isUnsent);
  },
);

test.each<[PlainReply, string | RegExp, string[]]>([
  [{ json: { SUBMIT_SUCCESS: 'N' } }, systemError, []],
  [{ json: { SUBMIT_SUCCESS: 'N', ERR_MESS: ['Too late', 'Too far'] } }, /^Too late\nToo far$/, []],
  [{ status: 404 }, systemError, ['failure']],
  [{ text: 'null' }, lostAnswerText(), ['failure']],
  [{ status: 500 }, lostAnswerText(), ['failure']],
  [{ text: '' }, lostAnswerText(), ['failure']],
])('the reply %j shows one dialog, %s, and after it runs %j', async (reply, text, callbacks) => {
  const { called } = await submit(reply);
  // The dialog holds the callback back: for status 404 the list is empty here, and is ['failure']
  // once the dialog is answered.
  expect(called()).toEqual([]);
  expect(await answerDialog(text)).toBe('Please check');
  expect([called(), dialogTexts()]).toEqual([callbacks, []]);
});

test('a failed request with a readable answer hands that to the caller', async () => {
  const result = { ERR_MESS: 'Locked' };
  const { failure } = await submit({ status: 409, json: result });
  // Unlike in the table above, `failure` has already run while the dialog is still open.
  expect(failure.mock.calls).toEqual([[undefined, { result }]]);
  await answerDialog(systemError);
});
