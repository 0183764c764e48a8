/*
 * Drives requests through their steps as a user would: launch a form, fill it, save a draft or
 * submit it, confirm it, approve it or delete it. Each step presses a button, waits for the next
 * form or dialog, and then compares the JSON that reached the market helper. The pre-confirmation
 * opens in a container with the same id as the form before it, so waiting for a step means waiting
 * for the earlier form to end first. The modeler, registries and templates are shared by the page,
 * so what a test changes there has to be undone, and a dialog that nobody answered fails the test.
 */
import 'templates:jqtbs_UITEMPLATES';
import '#kit/actions/modeler';
import '#kit/templateHelpers/helpers';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Component } from '#core/components/component';
import { VABR } from '#core/registries/handlerRegistries';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import type { FormManager } from '#forms/manager/formManager';
import type { ActionAnswer } from '#forms/requestModels/answers';
import type { LaunchConfig } from '#forms/requestModels/launch';
import type { Tap } from '#forms/requestModels/sendAction';
import { actionIds, regModelDef } from '#forms/requestModels/stateActions';
import { uploadFailureMessage } from '#forms/uploads/uploadAnswer';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { form as formOf, item, mandatory } from '#server/builders/forms';
import { templates } from '#workspace/templates/engine';
import { bare } from '../bareBinding/forms/driver';
import { type Market, openMarket } from '../market/market';
import { buttonOf, containers, openIds, untilOpen } from '../suites/forms/containerStage';
import { answerDialog, dialogTexts } from './plainDialogs';

/**
 * Expected where the answer leaves open whether the server has stored the request, so that the
 * user is not simply told to try again.
 */
const mayBeStored = 'this may have gone through';
const modelId = 'PRICE_CHANGE';
const containerId = 'PRICE_CHANGE_FORM_CONT';
const lamp = { PRODUCT: 'Desk lamp' };
const papersForm = formOf('BILLS', [item('PAPERS', 'UPLOADPANEL', { uploadFileFormats: 'pdf' })]);
const receiptForm = formOf('RECEIPTS', [
  mandatory('RECEIPT', 'UPLOADPANEL', { uploadFileFormats: 'pdf' }),
]);
let market: Market;

beforeEach(async () => {
  // Clears the model's definition. One kept from an earlier test could spare the request for the
  // state table, which the first test counts.
  regModelDef(modelId, undefined);
  market = await openMarket({ forms: [papersForm, receiptForm] });
  vq.templateManager.reInitIsJsFile();
});

afterEach(() => {
  vi.restoreAllMocks();
  // The texts are noted before the dialogs are removed, and compared last. So a forgotten dialog
  // fails its own test without standing in the way of the next.
  const left = dialogTexts();
  for (const dialog of document.querySelectorAll('dialog')) dialog.remove();
  expect(left).toEqual([]);
});

/** Waits until another form is open. */
async function untilForm(earlier?: FormManager): Promise<FormManager> {
  // Old and new forms share one container id, so without this wait the form that is about to close
  // could be returned.
  if (earlier) await vi.waitFor(() => expect(earlier.hasEnded).toBe(true));
  return (await untilOpen(containerId)).form;
}

function launch(mode: string, config?: LaunchConfig) {
  vq.modeler.launch(modelId, mode, config);
  return untilForm();
}

const openStored = (REFERENCE_NUMBER: string) => launch('VIEW', { REFERENCE_NUMBER });
const press = (text: string) => buttonOf(bare, text).click();
/**
 * Collects the labels over all open containers, so a comparison also fails if a second window is
 * open.
 */
const buttons = () => bare.containers().flatMap((one) => one.buttons().map((b) => b.textContent));
/**
 * Gives undefined when the input is not drawn, so a check for false cannot pass on a missing
 * field.
 */
const isReadOnly = (form: FormManager, itemId: string) =>
  form.getFormView().querySelector<HTMLInputElement>(`[data-item-id="${itemId}"] input`)?.readOnly;
const sorry = () => VRB.getFWBundleValue('ERR_SORRY_MSG_FOR_FAIL');

/**
 * Returns the payloads of all requests with this action since the market was opened, so counts and
 * order cover the whole test.
 */
async function sent(INPUT_ACTION: string) {
  const requests = await market.requests({ INPUT_ACTION });
  return requests.map(({ fields }) => JSON.parse(fields.JSON_DATA ?? ''));
}

async function openFilled(PRODUCT = 'Stapler'): Promise<FormManager> {
  const form = await launch('INIT');
  // FROM_QTY and PRICE go into the first row of the price table, as no row is given to the driver.
  const values = { PRODUCT, REASON: 'New', FROM_QTY: '1', PRICE: '90' };
  for (const [itemId, value] of Object.entries(values)) await bare.field(form, itemId).enter(value);
  return form;
}

/**
 * The buttons of a pre-confirmation stay disabled for a moment after it opens. A press before that
 * would be lost.
 */
const untilReadable = () => vi.waitFor(() => expect(buttonOf(bare, 'Back')).toBeEnabled());

/**
 * Takes the form that is being submitted, waits for the read-only view that replaces it, and
 * returns that view once its buttons work.
 */
async function preconfirm(form: FormManager): Promise<FormManager> {
  press('Submit');
  const view = await untilForm(form);
  await untilReadable();
  return view;
}

test('a new request asks for the state table once, and is saved as a draft unchecked', async () => {
  await launch('INIT');
  containers.exit();
  const form = await launch('INIT');
  // Two launches but one request: the second uses the table that the first has fetched.
  expect(await sent('GET_STATE_ACTIONS')).toEqual([{ MODEL_ID: modelId, GET_STATE_ACTION: false }]);
  expect(buttons()).toEqual(['Submit', 'Save draft', 'Cancel']);
  expect(bare.field(form, 'REQ_MODELER_REF_NO').isShown()).toBe(false);

  await bare.field(form, 'PRODUCT').enter('Stapler');
  const refresh = vi.spyOn(vq.modeler.enquiryWidgetHandler, 'refreshWidget');
  // While the form says that it lacks data, the press must send nothing. The mock is then turned
  // round to let the same button work.
  const lacksData = vi.spyOn(form, 'lacksData', 'get').mockReturnValue(true);
  press('Save draft');
  await market.untilAnswered();
  expect(await sent('SAVE_DRAFT')).toEqual([]);
  lacksData.mockReturnValue(false);
  press('Save draft');
  // The second press comes while the first save is under way, and the single request below shows
  // that it is ignored.
  press('Save draft');
  const title = await answerDialog('Reference No: PR-1009 Your draft is saved successfully.', 'ok');
  expect(title).toBe('SUCCESS');
  // A first save carries neither a reference number nor a version.
  expect(await sent('SAVE_DRAFT')).toEqual([
    {
      MODEL_ID: modelId,
      state: 'INIT',
      MODEL_DATA: { PRODUCT: 'Stapler', PRICES: expect.anything() },
    },
  ]);
  expect(openIds()).toEqual([]);
  expect(refresh).toHaveBeenCalledOnce();

  await openStored('PR-1009');
  press('Save draft');
  expect(await answerDialog('No changes made to save.', 'ok')).toBe('WARNING');
});

// The two drafts keep their price rows in different shapes, one as a list per column and the other
// as a list of rows. Each must be sent back in the shape it came in.
test.each([
  ['PR-1008', { FROM_QTY: ['1', '25'], PRICE: ['5200', '3000'] }],
  ['PR-1007', [{ PRICE: '3400' }, { FROM_QTY: '20', PRICE: '3000' }]],
])('the draft %s is sent only once a row has changed', async (reference, PRICES) => {
  const form = await openStored(reference);
  expect(isReadOnly(form, 'REQ_MODELER_REF_NO')).toBe(true);
  press('Save draft');
  await answerDialog('No changes made to save.', 'ok');
  expect(await sent('SAVE_DRAFT')).toEqual([]);

  // Rows count from zero, so this changes the second row: its price becomes 3000 and the first row
  // keeps 5200 or 3400.
  await bare.field(form, 'PRICE', 1).enter('3000');
  press('Save draft');
  await answerDialog(`Reference No: ${reference} Your draft is saved`, 'ok');
  expect(await sent('SAVE_DRAFT')).toMatchObject([{ VERSION: '1', MODEL_DATA: { PRICES } }]);
});

test('the answer of an overtaken launch opens nothing', async () => {
  const fetch = { INPUT_ACTION: 'FETCH_REQ_MODEL_RECORD' };
  // Only one fetch is held. The later launch for PR-1008 is therefore answered at once and
  // overtakes the first.
  const release = await market.hold(fetch, { times: 1 });
  vq.modeler.launch(modelId, 'VIEW', { REFERENCE_NUMBER: 'PR-1007' });
  // Without this wait, the hold could catch the fetch of the second launch instead.
  await market.untilRequested(fetch);
  const form = await openStored('PR-1008');
  await release();
  await market.untilAnswered();
  expect(openIds()).toEqual([containerId]);
  expect(bare.field(form, 'PRODUCT').shown()).toBe('School bench');
  // The late answer must not replace the modeler's data either, even though no window shows it.
  expect(vq.modeler.initialModelData?.PRODUCT).toBe('School bench');
});

test('a late form does not cover the question about another request', async () => {
  const fetch = { INPUT_ACTION: 'FETCH_REQ_MODEL_RECORD' };
  const release = await market.hold(fetch, { times: 1 });
  vq.modeler.launch(modelId, 'VIEW', { REFERENCE_NUMBER: 'PR-1007' });
  await market.untilRequested(fetch);
  const remove = vq.modeler.enquiryWidgetHandler.getHandler('deleteHandler');
  // Calls the handler directly, as a widget would, while the form of the other request is still
  // being fetched. The question it asks takes over, so the late form must stay away.
  remove?.({ RM_MODEL_ID: modelId, RM_SM_REF_NUMBER: 'PR-1008' }, undefined, {} as never);
  await release();
  await market.untilAnswered();
  expect(openIds()).toEqual([]);
  await answerDialog('Do you really want to delete the request?', 'Cancel');
});

test('a request opens nothing once the user has gone on to another workspace', async () => {
  const fetch = { INPUT_ACTION: 'FETCH_REQ_MODEL_RECORD' };
  const release = await market.hold(fetch, { times: 1 });
  const workspace = new Component();
  workspaceMetadata.setCurrentWorkspace(workspace);
  // The current workspace is shared by the page, so it is cleared even if the test fails.
  onTestFinished(() => workspaceMetadata.setCurrentWorkspace(null));
  vq.modeler.launch(modelId, 'VIEW', { REFERENCE_NUMBER: 'PR-1007' });
  await market.untilRequested(fetch);
  // The launch belongs to the workspace that was current when it began. Once that one is
  // destroyed, its answer has nowhere to open.
  workspace.destroy();
  workspaceMetadata.setCurrentWorkspace(new Component());
  await release();
  await market.untilAnswered();
  expect(openIds()).toEqual([]);
});

test('Submit checks the form, shows the pre-confirmation, and Back returns to the values', async () => {
  await launch('INIT');
  press('Submit');
  await answerDialog('Please enter all mandatory fields.');
  containers.exit();

  const view = await preconfirm(await openFilled());
  expect(view.mode).toBe('view');
  expect(buttons()).toEqual(['Back', 'Submit', 'Cancel']);
  press('Back');
  const form = await untilForm(view);
  expect(form.mode).toBe('edit');
  expect(bare.field(form, 'PRICE').shown()).toBe('90');
  // The pre-confirmation has already stored the request on the server, so the form now has a
  // reference number to show.
  expect(bare.field(form, 'REQ_MODELER_REF_NO').isShown()).toBe(true);

  await preconfirm(form);
  press('Submit');
  await answerDialog('PR-1009 Request is ready for next approval.', 'ok');
  expect(await sent('PREINIT')).toHaveLength(2);
  // Each of the two pre-confirmations stored a version, so the final step names version 2. It
  // sends no form data, since the server already has it.
  expect(await sent('SUBMIT')).toEqual([
    { MODEL_ID: modelId, REFERENCE_NUMBER: 'PR-1009', VERSION: '2' },
  ]);
});

test('whoever presses Submit once more as the pre-confirmation opens confirms nothing', async () => {
  const form = await openFilled();
  // On a busy machine, the real clock may reach the end of the wait before this test.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  press('Submit');
  await untilForm(form);
  // This press falls into the time in which the new window's buttons are still disabled, so it
  // must not count as the user's consent.
  press('Submit');
  await market.untilAnswered();
  expect([openIds(), await sent('SUBMIT')]).toEqual([[containerId], []]);
});

test('a request that its maker has left before the pre-confirmation is told to be a draft', async () => {
  const submission = { INPUT_ACTION: 'PREINIT' };
  const release = await market.hold(submission, { times: 1 });
  const form = await openFilled();
  press('Submit');
  await market.untilRequested(submission);
  // The form ends while its submission is still on the way. The server stores it all the same, so
  // the user learns the reference under which it can be found.
  form.destroy();
  await release();
  await answerDialog('Reference No: PR-1009 Your draft is saved successfully.', 'ok');
  expect(await sent('SUBMIT')).toEqual([]);
});

test('the pre-confirmation and Back show texts as people write them', async () => {
  // The server answers with an escaped ampersand. It has to be decoded once for the view, and the
  // text must come back the same in the editable form.
  const data = { PRODUCT: 'Nuts &amp; bolts' };
  const request = { action: 'PREINIT', modelid: modelId, status: 'PREINIT', version: '1', data };
  await market.answer(
    { INPUT_ACTION: 'PREINIT' },
    { json: { response: { status: 'success', request } } },
  );
  const view = await preconfirm(await openFilled('Nuts & bolts'));
  expect(bare.field(view, 'PRODUCT').shown()).toBe('Nuts & bolts');
  press('Back');
  expect(bare.field(await untilForm(view), 'PRODUCT').shown()).toBe('Nuts & bolts');
});

test.each([
  ['Cancel', () => press('Cancel')],
  ['the cross', () => document.querySelector<HTMLElement>('nav > button:last-child')?.click()],
])('%s in a pre-confirmation deletes a first version, and keeps a draft', async (_, leave) => {
  // PR-1008 was a draft before it was submitted, so leaving closes the window without a question
  // and deletes nothing.
  await preconfirm(await openStored('PR-1008'));
  leave();
  expect(openIds()).toEqual([]);

  // This request exists only because of the pre-confirmation. Leaving asks first and then deletes
  // it, which accounts for the single DELETE below.
  await preconfirm(await openFilled());
  leave();
  await answerDialog('Leave the form');
  await answerDialog('PR-1009 Request has been Deleted.', 'ok');
  expect(await sent('DELETE')).toHaveLength(1);
});

test('Cancel asks only before it gives up what the user has entered, and sends nothing', async () => {
  await launch('INIT');
  // Nothing has been entered yet, so the form closes without a question.
  press('Cancel');
  expect(openIds()).toEqual([]);

  await bare.field(await openStored('PR-1008'), 'PRODUCT').enter('Stapler');
  press('Cancel');
  // Cancel in the question means staying, so the form is still open and the next press asks again.
  await answerDialog('Leave the form', 'Cancel');
  expect(openIds()).toEqual([containerId]);
  press('Cancel');
  await answerDialog('Leave the form');
  expect([openIds(), await sent('DELETE')]).toEqual([[], []]);

  // Nothing was typed here, but coming Back from a pre-confirmation also makes Cancel ask.
  await preconfirm(await openStored('PR-1008'));
  press('Back');
  // Only the editable form has this button, so its appearance shows that the step back is
  // complete.
  await expect.poll(buttons).toContain('Save draft');
  press('Cancel');
  await answerDialog('Leave the form');
});

test('after a refusal or a failure the form stays, and its buttons work again', async () => {
  const form = await openFilled('Office chair');
  const refresh = vi.spyOn(vq.modeler.enquiryWidgetHandler, 'refreshWidget');
  press('Submit');
  expect(await answerDialog('Errors : PR-1004 is still waiting', 'ok')).toBe('FAILURE');
  // A refusal refreshes the widget once, just as a successful save does.
  expect(refresh).toHaveBeenCalledOnce();

  const failure = { response: { status: 'failure' } };
  // A failure without a text gets the general apology. An answer without a status and a server
  // error leave the outcome open, while a 400 simply asks for another try.
  for (const [reply, message] of [
    [{ json: failure }, sorry()],
    [{ json: { response: {} } }, mayBeStored],
    [{ status: 500 }, mayBeStored],
    [{ status: 400 }, 'Please try again'],
  ] as const) {
    // Each reply is used up by one request, so the last submission below gets the market's usual
    // answer.
    await market.answer({ INPUT_ACTION: 'PREINIT' }, { ...reply, times: 1 });
    press('Submit');
    await answerDialog(message);
  }

  await bare.field(form, 'PRODUCT').enter('Stool');
  expect((await preconfirm(form)).mode).toBe('view');
});

test('a launch that the server refuses says so', async () => {
  await market.answer(
    { INPUT_ACTION: 'GET_STATE_ACTIONS' },
    { json: { response: { STATUS: 'X' } } },
  );
  vq.modeler.launch(modelId, 'INIT');
  await answerDialog(sorry());
  // For a stored request the refusal comes with its own text, here because the reference is
  // unknown.
  vq.modeler.launch(modelId, 'VIEW', { REFERENCE_NUMBER: 'PR-1' });
  expect(await answerDialog('The request is no longer there', 'ok')).toBe('FAILURE');
  expect(openIds()).toEqual([]);
});

test('a hook of business code may stop an action, or replace its answer', async () => {
  const hook = vi.fn((tap: Tap) => {
    // Replacing the success callback changes what the rest of the action sees. The server accepts
    // the request, yet the form is treated as refused.
    tap.success = () => ({ status: 'failure', errors: [{ message: 'Not today' }] });
    return true;
  });
  // Takes effect for the first call only; the second runs the function above. Returning false
  // stops the action before anything is sent, and the user sees the same message as after a failed
  // check.
  hook.mockReturnValueOnce(false);
  VABR.registerHandler('INIT|PREINIT', containerId, hook);
  // The registry outlives the test, and a hook left in it would change later submissions.
  onTestFinished(() => VABR.registerHandler('INIT|PREINIT', containerId, null));
  const form = await openFilled();
  press('Submit');
  await answerDialog('Please enter all mandatory fields.');
  press('Submit');
  await answerDialog('Not today', 'ok');
  // Two presses but one request, because the first was stopped by the hook.
  expect(await sent('PREINIT')).toHaveLength(1);
  expect(form.hasEnded).toBe(false);
});

test.each([
  ['Approve', 'APPROVAL_COMMENT', 'Request has been published successfully.'],
  ['Reject', 'REJECT_REASON', 'Request has been rejected.'],
])('%s sends the remark as %s', async (verdict, field, result) => {
  await openStored('PR-1004');
  expect(buttons()).toEqual(['Approve', 'Reject', 'Cancel']);
  press(verdict);
  // Hidden inputs in the dialog are left out, so exactly one field for the remark must remain.
  const shownInputs = () =>
    [...document.querySelectorAll('dialog input')].filter((input) => input.checkVisibility());
  await vi.waitFor(() => expect(shownInputs()).toHaveLength(1));
  // Only a rejection needs a remark, so its window stays open.
  if (verdict === 'Reject') await answerDialog(/^$/, 'Submit');
  const [input] = shownInputs() as [HTMLInputElement];
  await userEvent.fill(input, 'Seen');
  // A scripted click does not move the focus. Leaving the input here lets a field that takes its
  // value on change have it before Submit.
  input.blur();
  await answerDialog(/^$/, 'Submit');
  await answerDialog(result, 'ok');
  // The same remark travels under a different name for each verdict, and the version of the opened
  // request goes with it.
  expect(await sent(verdict.toUpperCase())).toEqual([
    { MODEL_ID: modelId, REFERENCE_NUMBER: 'PR-1004', VERSION: '1', [field]: 'Seen' },
  ]);
});

test('a live record is edited without its business key, and deleted by a request', async () => {
  // The live flag is given as text here and as a boolean in later tests; both have to work.
  const live = { IS_LIVE_WIDGET: 'true', RECORD_DATA: lamp };
  const form = await launch('VIEW', { ...live, LIVE_MODE: 'EDIT' });
  // The business key identifies the live record, so only the other fields may be edited.
  expect([isReadOnly(form, 'PRODUCT'), isReadOnly(form, 'REASON')]).toEqual([true, false]);
  containers.exit();

  await launch('VIEW', { ...live, LIVE_MODE: 'DELETE' });
  expect(buttons()).toEqual(['Delete', 'Cancel']);
  press('Delete');
  await answerDialog('Deletion request initiated by Asha Rao', 'ok');
  // The record goes out twice, as the data of the request and as the record that it is about.
  expect(await sent('DELETE_LIVE_DATA')).toMatchObject([{ MODEL_DATA: lamp, RECORD_DATA: lamp }]);
});

test('Back returns to the edited live record, whose business key stays locked', async () => {
  const form = await launch('VIEW', { IS_LIVE_WIDGET: true, RECORD_DATA: lamp, LIVE_MODE: 'EDIT' });
  await bare.field(form, 'REASON').enter('Cheaper');
  const view = await preconfirm(form);
  press('Back');
  const again = await untilForm(view);
  expect(bare.field(again, 'REASON').shown()).toBe('Cheaper');
  // The form is built anew after Back, so the lock on the business key has to be set again.
  expect([isReadOnly(again, 'PRODUCT'), isReadOnly(again, 'REASON')]).toEqual([true, false]);

  await preconfirm(again);
  const live = { IS_LIVE_WIDGET: true, LIVE_MODE: 'EDIT', MODEL_DATA: { REASON: 'Cheaper' } };
  // Both submissions must still name the live record and its mode; losing these on the way Back
  // would turn the second into an ordinary request.
  expect(await sent('PREINIT')).toMatchObject([live, live]);
});

test('a launch into a widget keeps its pre-confirmation there too', async () => {
  const opened = vi.spyOn(containers, 'getWindowByFormObj');
  const target = { WIDGET_ID: 'HOST_APP', RENDER_TYPE: 'APP' };
  await preconfirm(await launch('VIEW', { ...target, REFERENCE_NUMBER: 'PR-1008' }));
  // The spy sees two openings, the form and its pre-confirmation, and each must name the same host
  // widget.
  expect(opened.mock.calls.map(([, , config]) => config?.appWidget)).toEqual([
    'HOST_APP',
    'HOST_APP',
  ]);
});

test('two requests side by side each go through their own steps', async () => {
  // The third argument of each call tells where a window was opened, so the list of calls gives
  // the places in order.
  const opened = vi.spyOn(containers, 'getWindowByFormObj');
  const launchInto = (WIDGET_ID: string, more = {}) =>
    vq.modeler.launch(modelId, 'VIEW', { WIDGET_ID, RENDER_TYPE: 'APP', ...more });
  launchInto('LEFT_APP', { REFERENCE_NUMBER: 'PR-1008' });
  // Otherwise either one may open first.
  await vi.waitFor(() => expect(openIds()).toHaveLength(1));
  launchInto('RIGHT_APP', { IS_LIVE_WIDGET: true, RECORD_DATA: lamp, LIVE_MODE: 'EDIT' });
  await vi.waitFor(() => expect(openIds()).toHaveLength(2));
  const places = () => opened.mock.calls.map(([, , config]) => config?.appWidget);
  expect(places()).toEqual(['LEFT_APP', 'RIGHT_APP']);
  await untilOpen(containerId);

  // Index 0 picks the button of the left request, which was launched first. The modeler itself
  // points at the right one by now, so each form must use its own state.
  buttonOf(bare, 'Save draft', 0).click();
  await answerDialog('No changes made to save.', 'ok');
  buttonOf(bare, 'Submit', 0).click();
  await vi.waitFor(() => expect(places()).toEqual(['LEFT_APP', 'RIGHT_APP', 'LEFT_APP']));
  await untilOpen(containerId);
  // The modeler's own fields describe the latest launch, and a step of the left request must not
  // overwrite them.
  expect(vq.modeler.preConfirmCompleted).toBe(false);
  expect(vq.modeler.widgetID).toBe('RIGHT_APP');

  await untilReadable();
  press('Submit');
  await answerDialog('PR-1008 Request is ready for next approval.', 'ok');
  expect([(await sent('PREINIT')).length, (await sent('SUBMIT')).length]).toEqual([1, 1]);
  // The left request is finished and closed, while the right one stays open, untouched.
  expect(openIds()).toHaveLength(1);
});

// With the flag set to false the form is submitted directly, data included. Left undefined, the
// action goes out as PREINIT and the message ends with the reference number.
test.each([
  [false, 'SUBMIT', 'Request is ready for next approval.'],
  [undefined, 'PREINIT', /PR-1009\s*$/],
])('Submit with the pre-confirmation flag %s ends with %s', async (flag, action, result) => {
  const form = await openFilled();
  const btnRef = { formContainerObj: containers.getActiveFormContainer(), preconfirmReqdInd: flag };
  // Runs the registered handler itself, because the flag belongs to the button's configuration and
  // a press could not vary it.
  VABR.executeHandler(actionIds.submit, containerId, { formObj: form, containerId, btnRef });
  await answerDialog(result, 'ok');
  expect(await sent(action)).toMatchObject([{ MODEL_DATA: { PRODUCT: 'Stapler' } }]);
  expect(openIds()).toEqual([]);
});

test('an answer that names a template is shown with it', async () => {
  // The answer names ownResult.vqtpl, and the template is found under that name without its
  // ending.
  templates.ownResult = (answer) =>
    `Own words about ${(answer as ActionAnswer).request?.referencenumber}`;
  onTestFinished(() => void delete templates.ownResult);
  const request = { referencenumber: 'R-7' };
  const response = { status: 'success', request, template: 'ownResult.vqtpl' };
  await market.answer({ INPUT_ACTION: 'DELETE' }, { json: { response } });
  // Launching in this mode goes straight to the deletion, with no question in between.
  vq.modeler.launch(modelId, 'DELETE', { REFERENCE_NUMBER: 'R-7' });
  expect(await answerDialog('Own words about R-7', 'ok')).toBe('SUCCESS');
});

test('Back offers the options that the form had when it was sent', async () => {
  const form = await openFilled();
  // Options added while the form is open are not part of its values. They have to be carried
  // across the pre-confirmation separately, for a plain field as well as for one in the price
  // table.
  form.updateComboRawStore('REASON', ['New'], ['A new product']);
  form.updateComboRawStore('FROM_QTY', ['1'], ['One'], 0, 'PRICES');
  const view = await preconfirm(form);
  press('Back');
  const again = await untilForm(view);
  expect(again.findField('REASON')?.addData).toEqual([
    { rawKey: 'New', rawValue: 'A new product' },
  ]);
  expect(again.findField('FROM_QTY', 1, 'PRICES')?.addData).toEqual([
    { rawKey: '1', rawValue: 'One' },
  ]);
});

test.each([
  ['Submit', 'PREINIT'],
  ['Save draft', 'SAVE_DRAFT'],
])('%s goes on only when the files are stored', async (text, INPUT_ACTION) => {
  const form = await openFilled();
  form.pushForm({ formId: papersForm.id, mode: 'edit' });
  // The pushed form is drawn later, so its field cannot be found at once.
  const panel = await vi.waitFor(() => bare.field(form, 'PAPERS'));
  await panel.addFiles(new File(['paper'], 'bill.pdf'));
  // Only the first upload fails, so pressing the same button again can succeed.
  await market.answer({ path: '/fulfilment/pfus' }, { status: 500, times: 1 });
  press(text);
  // While the files are going up the other buttons are locked too, so nobody can leave halfway.
  expect(buttonOf(bare, 'Cancel').matches(':disabled')).toBe(true);
  await vi.waitFor(() => expect(buttonOf(bare, text).matches(':disabled')).toBe(false));
  // The failed upload is told at the field, and the action itself is never sent.
  expect([panel.message(), await sent(INPUT_ACTION)]).toEqual([uploadFailureMessage(), []]);

  press(text);
  if (text === 'Submit') await untilForm(form);
  else await answerDialog('Your draft is saved', 'ok');
  expect(await sent(INPUT_ACTION)).toMatchObject([
    { MODEL_DATA: { PAPERS: [{ filename: 'bill.pdf' }] } },
  ]);
});

test.each<[string, (form: FormManager) => Promise<void>]>([
  [
    'after the form was refused',
    async (form) => {
      const failure = { response: { status: 'failure' } };
      // This reply has no limit, so it would refuse later submissions as well. The draft goes out
      // under another action and is not affected.
      await market.answer({ INPUT_ACTION: 'PREINIT' }, { json: failure });
      press('Submit');
      await answerDialog(sorry());
      form.resetUploadPanel();
      press('Save draft');
    },
  ],
  [
    'while it went out',
    async (form) => {
      // With the file in place the form is complete. It starts to lack the file only after the
      // save has begun.
      expect(form.isFormValid()).toBe(true);
      const release = await market.hold({ path: '/fulfilment/pfus' });
      press('Save draft');
      // The file is removed while its upload is held, so the save goes on with a form that has
      // changed since the button was pressed.
      form.resetUploadPanel();
      await release();
    },
  ],
])('a draft may lack a mandatory file that its user has removed %s', async (_, removeAndSave) => {
  const form = await openFilled();
  form.pushForm({ formId: receiptForm.id, mode: 'edit' });
  const panel = await vi.waitFor(() => bare.field(form, 'RECEIPT'));
  await panel.addFiles(new File(['paper'], 'bill.pdf'));
  await removeAndSave(form);
  await answerDialog('Your draft is saved', 'ok');
  // In both cases the draft goes out once: a missing mandatory file stops neither a fresh save nor
  // one that is under way.
  expect(await sent('SAVE_DRAFT')).toHaveLength(1);
});
