/*
 * Drives the actions on an incident from the tap to the request and the message that follows,
 * against a sample marketplace. Most tests select an incident, open a form from a button, fill it
 * in and read the fields that reached the server. Many hold an answer back and meanwhile move on
 * to another incident, screen or form, since a late answer must not open or change anything there.
 * To prove that nothing opens, they first wait for a sign that the work has ended, such as a
 * usable button.
 */
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { MessageBus } from '#core/bus/messageBus';
import { zavUserDetails } from '#device/startUp/appDetails';
import type { FormManager } from '#forms/manager/formManager';
import { closeForm, openForm } from '#marketplace/common/forms/openForm';
import { showTemplate } from '#marketplace/common/screens/templateWindow';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { openMarket } from '../market/market';
import { openForm as drawForm } from '../suites/forms/stage';
import { phoneContainers } from '../suites/phone/containerDriver';
import { phone } from '../suites/phone/forms/driver';
import {
  button,
  enter,
  incident,
  isUsable,
  openActions,
  readMessage,
  select,
  tapTwice,
  titles,
  untilTitles,
  watchRefreshes,
  windows,
} from './incidentStage';

/**
 * The open forms and windows listen for this message and end with it.
 */
const changeScreen = () => MessageBus.publish('WORKSPACE_CHANGE', {});

// A window left over from one test would show up in the `titles()` of the next.
afterEach(changeScreen);

test('a form ends with its window, whoever closes it, and no second one opens', async () => {
  const market = await openMarket();
  const settings = { formId: 'CLOSE_INCIDENT', title: 'A' };
  // Both are asked for before either has opened. The later request wins, and the earlier one
  // resolves to undefined without a window.
  const asked = [openForm({ ...settings, title: 'Another record' }), openForm(settings)];
  const [overtakenAtOnce, first] = await Promise.all(asked);
  expect([titles(), overtakenAtOnce]).toEqual([['A'], undefined]);
  const other = await openForm({ ...settings, title: 'B' });
  // Index 1 is the window on top, titled B. Closing it must leave the form of A running.
  await userEvent.click(windows()[1]?.querySelector('.flaticon-modal-close') as Element);
  expect([titles(), first?.hasEnded, other?.hasEnded]).toEqual([['A'], false, true]);
  closeForm(first as FormManager);
  expect([titles(), first?.hasEnded]).toEqual([[], true]);

  const left = await openForm(settings);
  changeScreen();
  expect([titles(), left?.hasEnded]).toEqual([[], true]);
  const overtaken = openForm(settings);
  // Lets pending microtasks run, so that the screen changes while the form is on its way and not
  // before.
  await Promise.resolve();
  changeScreen();
  await overtaken;
  // A form that was overtaken must not block the next request for the same form.
  expect(await openForm(settings)).toBeDefined();
  await market.untilAnswered();
});

// Each row changes one thing that ties a window to its place: the id of the workspace, the current
// workspace object or the selected incident.
test.each<[next: string, goOn: () => unknown]>([
  ['screen', () => vi.mocked(workspaceMetadata.getCurrentWorkspaceId).mockReturnValue('ORDERS_WS')],
  ['order', () => workspaceMetadata.setCurrentWorkspace({})],
  ['incident', () => globalThis.triggerRowClick('8')],
])('what the user has asked for does not open over the next %s', async (_, goOn) => {
  const market = await openMarket();
  await select(market, incident);
  // The first row calls `mockReturnValue` on this function, which works only once it is a spy.
  const current = vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId').mockReturnValue('A_WS');
  onTestFinished(() => current.mockRestore());
  const opening = [
    openForm({ formId: 'CLOSE_INCIDENT', title: 'A' }),
    showTemplate('B', 'issue_bank_details.vqtpl', {}),
  ];
  // Runs right after both requests, before either has had a chance to finish. The result is
  // awaited last, because choosing a row takes time of its own.
  const goingOn = goOn();
  expect([await Promise.all(opening), titles()]).toEqual([[undefined, undefined], []]);
  await goingOn;
});

test('an answer stays until the server has taken it, and goes out once', async () => {
  const market = await openActions('buyer');
  const sent = { INPUT_ACTION: 'RESPOND_INCIDENT' };
  // The array fills up as widgets are refreshed. It is emptied later with `splice`, which keeps it
  // the same array.
  const refreshed = watchRefreshes();
  tapTwice('RESPONSE_BTN');
  await untilTitles('Create Response');
  await isUsable('RESPOND_SUBMIT_BTN');
  // The message is still empty here. The form must stay open, since the text is entered into it
  // next.
  button('RESPOND_SUBMIT_BTN').click();
  const form = await enter({ RESPONSE_MESSAGE: 'Paid next week' });

  // A broken connection, a server error and an error inside a regular answer all leave the user
  // unsure whether the server took the text.
  for (const reply of [{ drop: true }, { status: 500 }, { json: { TRANSACTION_ERROR: 'x' } }]) {
    const undo = await market.answer(sent, reply);
    button('RESPOND_SUBMIT_BTN').click();
    // The two windows are the form and the error message above it.
    await vi.waitFor(() => expect(windows()).toHaveLength(2));
    await isUsable('RESPOND_SUBMIT_BTN');
    // Closes the message at index 1, so that the next round starts with the form alone.
    windows()[1]?.querySelector<HTMLElement>('.modal-footer button')?.click();
    await undo();
  }
  const undo = await market.answer(sent, { json: { responseCode: 'FAIL', message: '<b>No</b>' } });
  button('RESPOND_SUBMIT_BTN').click();
  expect(await readMessage('Error')).toBe('No');
  await undo();
  // The refusal has closed nothing but its own message, and the text can be sent again.
  expect(titles()).toEqual(['Create Response']);
  expect(form.model.getValue('RESPONSE_MESSAGE')).toBe('Paid next week');

  // Each lost answer has reloaded the screen, where the user can see what became of it. The refusal has reloaded the
  // lists that may have changed meanwhile, and not the form's own screen.
  expect(refreshed.splice(0)).toHaveLength(12);

  // The browser itself may repeat a request after a broken connection.
  const { length } = await market.requests(sent);
  // The requests so far were counted just before, so the two taps may add exactly one to `length`.
  const letGo = await market.hold(sent, { json: { responseCode: 'Success', INCIDENT_ID: '7' } });
  tapTwice('RESPOND_SUBMIT_BTN');
  await letGo();
  await untilTitles('Success');
  // The form ends as soon as the answer is there, but the lists wait until the user has read the
  // message.
  expect([form.hasEnded, refreshed]).toEqual([true, []]);
  expect(await readMessage('Success')).toBe('Comment posted successfully.');
  expect(refreshed).toEqual([
    'WATCH_LIST_APP',
    'BUYER_WATCHLIST_APP',
    'INCIDENT_APP',
    'RESPONSES_APP',
    'ADD_ATTACH_APP',
  ]);
  expect(await market.requests(sent)).toHaveLength(length + 1);
});

test('a reply to a notice is about the incident on the screen, also when the actions are not', async () => {
  const market = await openMarket();
  // The form with the actions is drawn and destroyed again, so the reply can't take the incident
  // from it.
  const actions = await drawForm({ formId: 'INCIDENT_ACTION_FM' });
  await select(market, incident);
  actions.destroy();
  await select(market, { ...incident, INCIDENT_ID: '8', CREATED_BY: 'U3', STATUS: 'SCNSENT' });
  // The thread of the earlier incident may still be on the screen.
  expect(await globalThis.respondToSCN('7')).toBeUndefined();
  // The promise is left alone, because `enter` already delivers the form that the call opens.
  void globalThis.respondToSCN('8');
  const form = await enter({ RESPONSE_MESSAGE: 'Sorry' });
  // Number, creator and status are those of incident 8, the one selected last, with nothing left
  // from 7.
  expect(form.getModelData()).toMatchObject({
    INCIDENT_ID: '8',
    CREATED_BY: 'U3',
    STATUS: 'SCNSENT',
    RAISED_AGINST_ROLE: 'SELLER',
    RESPONSE_TO_SCN: 'Y',
  });
});

/**
 * What the server answers to `GET_SHOW_CAUSE`. The address and the subject are proposed for a
 * mail.
 */
const summary = {
  DEVIATION_COUNT: { TO_MAILID: 'a@example.org', NOTIFICATION_SUBJECT: 'Late' },
  VALUES: ['Desk'],
};

// `route` lists the input action, function code, sub-product and page code that the request must
// carry. `data` is the part of the sent JSON that differs between the actions. In the escalation
// row P1 is entered as the product, but an empty `PRODUCT_NO` is expected.
test.each([
  {
    opener: 'CATEGORY_BTN',
    title: 'Reassign incident',
    entered: { PRODUCT_CATEGORY_NEW: '12', COMMENTS: 'x' },
    submit: 'CATEGORY_SUBMIT_BTN',
    route: ['REASSIGN_INCIDENT', 'REASSIGN', 'ADMIN', 'INCIDENT_REASSIGN_ACTION'],
    data: { ORDER_NUMBER: 'CN-1', VERSION: '3.0', PROD_CATEGORY_ID: '10' },
  },
  {
    opener: 'ACTION_BTN',
    title: 'Actions',
    entered: {
      PRODUCTS_NAME: 'Desk',
      ACTION: 'SUSPEND',
      REASON_SELLER: 'LATE_DELIVERY',
      COMMENTS: 'x',
    },
    submit: 'ACTION_SUBMIT',
    route: ['AGAINST_SELLER', 'TAKE_ACTION', 'ADMIN', 'INCIDENT_TAKE_ACTION'],
    data: { PRODUCT_ID: 'Desk', RESPONSED_USER_ROLE: 'admin' },
  },
  {
    opener: 'RECOMMEND_BTN',
    title: 'Escalation',
    entered: { RECOMMENDATION_TYPE: 'RECOMMEND_ACTION', PRODUCT_NO: 'P1', COMMENTS: 'x' },
    submit: 'RECOMMEND_SUBMIT_BTN',
    route: ['ESCALATE_INCIDENT', 'EDIT', 'INCIDENT', 'INCIDENT_EDIT'],
    data: { PRODUCT_NO: '', RESPONSED_USER_ROLE: 'admin' },
    message: 'Recommendation added successfully.',
  },
  {
    opener: 'CLOSE_BTN',
    title: 'Close Incident',
    entered: { COMMENTS: 'x' },
    submit: 'ACTION_CLOSE',
    route: ['CLOSE_INCIDENT', 'EDIT', 'INCIDENT', 'INCIDENT_EDIT'],
    data: { RESPONSED_USER_ROLE: 'admin' },
  },
  {
    opener: 'REJECT_BTN',
    title: 'Reject Incident',
    entered: { COMMENTS: 'x' },
    submit: 'ACTION_REJECT',
    route: ['REJECT_INCIDENT', 'EDIT', 'ADMIN', 'INCIDENT_ADMIN_EDIT'],
    data: { RESPONSED_USER_ROLE: 'admin' },
  },
])('$opener opens a form for $route.0 on what the user has seen', async (one) => {
  // Version v1 is what the user sees when the form opens.
  const market = await openActions('admin', { ...incident, STATE_VERSION: 'v1' });
  watchRefreshes();
  const [action = '', functionCode, subProduct, pageCode] = one.route;
  await market.answer({ INPUT_ACTION: 'GET_SHOW_CAUSE' }, { json: summary });
  await market.answer({ INPUT_ACTION: action }, { json: { responseCode: 'SUCCESS' } });
  tapTwice(one.opener);
  await untilTitles(one.title);
  await enter(one.entered);
  // The details behind the form may load again.
  await select(market, { ...incident, STATE_VERSION: 'v2' });
  // The screen holds v2 by now, but the request must still say v1. That way it states which
  // version the user decided on.
  tapTwice(one.submit);
  const message = one.message ?? 'Action posted successfully.';
  expect(await readMessage('Success')).toBe(message);
  const seen = await market.requests({ INPUT_ACTION: action });
  // Two taps on the opener and two on the submit button lead to a single request.
  expect(seen).toHaveLength(1);
  const fields = seen[0]?.fields ?? {};
  expect(fields).toMatchObject({
    INPUT_FUNCTION_CODE: functionCode,
    INPUT_PRODUCT: 'INCIDENTMGMT',
    INPUT_SUB_PRODUCT: subProduct,
    PAGE_CODE_TYPE: pageCode,
    PRODUCT_NAME: 'VUSER',
  });
  // The entries travel as JSON text in one field, beside the codes that were checked above.
  const data = JSON.parse(fields.commentData ?? '');
  const common = { INCIDENT_ID: '7', STATE_VERSION: 'v1', COMMENTS: 'x' };
  expect(data).toMatchObject({ ...common, ...one.data });
  expect(data).not.toHaveProperty('responseData');
});

test.each(['ACTION_BTN', 'RECOMMEND_ACTION', 'SENDSCN_BTN'])(
  'what %s has asked about one incident opens no form for the next one',
  async (opener) => {
    const market = await openActions('admin');
    const letGo = await market.hold({ INPUT_ACTION: 'GET_SHOW_CAUSE' }, { json: summary });
    button(opener).click();
    // The question must have reached the server before the incident changes, or it might be asked
    // about the next one.
    await market.untilRequested({ INPUT_ACTION: 'GET_SHOW_CAUSE' });
    await select(market, { ...incident, INCIDENT_ID: '8' });
    await letGo();
    // The button becomes usable again when the late answer has been dealt with. Checked earlier,
    // the empty lists would prove nothing.
    await isUsable(opener);
    // Some of these buttons open a phone container and not a window, so both kinds are checked.
    expect([titles(), phoneContainers()]).toEqual([[], []]);
  },
);

// The first row hides the part of the page that holds the button, as when the user goes back to
// the list. The second opens a form on top.
test.each([
  ['the list', () => button('SENDSCN_BTN').closest('body > *')?.setAttribute('hidden', '')],
  ['another form', () => openForm({ formId: 'CLOSE_INCIDENT', title: 'Other' })],
])('what is asked for a notice opens nothing over %s', async (_, goOn) => {
  const market = await openActions('admin');
  const letGo = await market.hold({ INPUT_ACTION: 'GET_SHOW_CAUSE' }, { json: summary });
  button('SENDSCN_BTN').click();
  await market.untilRequested({ INPUT_ACTION: 'GET_SHOW_CAUSE' });
  await goOn();
  // Taken after the user has moved on, so the other form counts as already open and only an
  // addition would fail.
  const before = titles();
  await letGo();
  await isUsable('SENDSCN_BTN');
  expect(titles()).toEqual(before);
});

test('while another incident is on its way, nothing can be done about the one before', async () => {
  const market = await openActions('admin');
  const asked = { INPUT_ACTION: 'GET_SHOW_CAUSE' };
  // Two answers are held: the summary for incident 7 and the details of incident 8. The summary is
  // released first, while neither incident is settled.
  const sendSummary = await market.hold(asked, { json: summary });
  button('SENDSCN_BTN').click();
  await market.untilRequested(asked);
  const json = { INCIDENT_DATA: [{ ...incident, INCIDENT_ID: '8' }] };
  const sendIncident = await market.hold({ INPUT_ACTION: 'INCIDENT_VIEW_DETAIL' }, { json });
  // Not awaited, since it can't finish before `sendIncident` is called.
  const selecting = globalThis.triggerRowClick('8');
  await sendSummary();
  await isUsable('SENDSCN_BTN');
  // Neither a form nor a reply about 7 may open while 8 is loading, although 7 was the last to
  // arrive.
  button('REJECT_BTN').click();
  await globalThis.respondToSCN('7');
  expect(titles()).toEqual([]);
  await sendIncident();
  await selecting;
  button('REJECT_BTN').click();
  const form = await enter({ COMMENTS: 'x' });
  // The same button works again once 8 is there, and its form belongs to 8.
  expect([titles(), form.model.getValue('INCIDENT_ID')]).toEqual([['Reject Incident'], '8']);
});

test('a mail starts from what the server proposes, and its buttons stand around it', async () => {
  const market = await openActions('admin');
  const sent = { INPUT_ACTION: 'SEND_NOTIFICATION' };
  const letGo = await market.hold({ INPUT_ACTION: 'GET_SHOW_CAUSE' }, { json: summary });
  // The two taps come while the summary is held and must lead to one container.
  tapTwice('RECOMMEND_ACTION');
  await letGo();
  await vi.waitFor(() => expect(phoneContainers().map((one) => one.title())).toEqual(['Notify']));
  await enter({ MAIL_CONTENT: 'Please deliver' });
  const buttons = phoneContainers()[0]?.buttons() ?? [];
  expect(buttons.map((one) => one.textContent.trim())).toEqual(['Cancel', 'Send']);
  const send = buttons[1];
  // Held back so that both clicks on Send fall before the answer.
  const answer = await market.hold(sent, { json: { responseCode: 'SUCCESS' } });
  send?.click();
  send?.click();
  await answer();
  expect(await readMessage('Success')).toBe('Action posted successfully.');
  expect(phoneContainers()).toEqual([]);
  const [request, ...more] = await market.requests(sent);
  expect(more).toEqual([]);
  const data = JSON.parse(request?.fields.commentData ?? '');
  // Only the content was typed in. The address and the subject come from `summary`.
  expect(data).toMatchObject({ SEND_TO_MAIL: 'a@example.org', SUBJECT_FLD: 'Late' });
  expect(data).not.toHaveProperty('responseData');
});

test('a party that may not escalate yet learns when it may', async () => {
  const market = await openActions('buyer', {
    ...incident,
    ESCALATE_ALLOW_DATE: '13/03/2026',
    ADMIN_SEVERITY: '<b>SERIOUS</b>',
  });
  button('RECOMMEND_BTN').click();
  // The tags stay readable, so the severity from the server is shown as text and not as markup.
  const text = 'You can escalate this <b>SERIOUS</b> incident from 13/03/2026 on.';
  expect(await readMessage('Information')).toBe(text);
  expect(await market.requests({ INPUT_ACTION: 'ESCALATE_INCIDENT' })).toEqual([]);

  // Days later, the incident is still on the screen.
  const json = { INCIDENT_DATA: [{ ...incident, ESCALATE_IND: 'true' }] };
  // The test doesn't select the incident again, so the page has to ask for the details itself to
  // learn that escalation is now allowed.
  await market.answer({ INPUT_ACTION: 'INCIDENT_VIEW_DETAIL' }, { json });
  await isUsable('RECOMMEND_BTN');
  button('RECOMMEND_BTN').click();
  await untilTitles('Escalation');
});

test('documents are added once, and only to an incident that takes them', async () => {
  const market = await openMarket();
  zavUserDetails({ userDetails: { userType: 'seller' } });
  await drawForm({ formId: 'INCIDENT_ATTACH_FM' });
  // Asks whether the button is really displayed; it is in the document the whole time.
  const isOffered = () => button('ATTACHMENT_BTN').checkVisibility();
  expect(isOffered()).toBe(false);
  // A closed incident takes no documents, so selecting it must not bring the button up. The
  // pending one after it does.
  await select(market, { INCIDENT_ID: '7', STATUS: 'Closed' });
  expect(isOffered()).toBe(false);
  await select(market, { INCIDENT_ID: '1000', STATUS: 'Pending' });
  expect(isOffered()).toBe(true);
  const refreshed = watchRefreshes();
  tapTwice('ATTACHMENT_BTN');
  await untilTitles('Add Attachment');
  const form = await enter({ INCIDENT_ID: '1000' });
  // Without a file nothing may be finished here: the same form takes the files afterwards.
  button('ATT_UPLOAD_BTN').click();
  const files = ['a', 'b'].map((name) => new File(['%PDF'], `${name}.pdf`));
  await phone.field(form, 'INCIDENT_FILES').addFiles(...files);
  // A second upload would repeat the names in the list of uploaded files at the end.
  tapTwice('ATT_UPLOAD_BTN');
  expect(await readMessage('Success')).toBe('Attachment a.pdf,b.pdf uploaded successfully.');
  // Only the list of attachments is refreshed, as nothing else about the incident has changed.
  expect([titles(), refreshed]).toEqual([[], ['ADD_ATTACH_APP']]);
  const uploads = await market.requests({ path: '/fulfilment/pfus' });
  // The files are gathered over all upload requests, so it doesn't matter how they were spread.
  expect(uploads.flatMap((one) => one.files)).toEqual(['a.pdf', 'b.pdf']);
});

test('an entry of a watch list is filled, however late its form comes', async () => {
  const market = await openMarket({}, 'admin2');
  const definition = { FORM_ID: 'TAKE_ACTION_FORM' };
  // Holds the definition of the form and not the data, so the window stands there empty at first.
  const letGo = await market.hold(definition);
  void globalThis.takeActionForm({ incident_id: '7', reason: 'other', blacklist_status: 'Y' });
  // The title shows before the form does. The entry has to be kept until the form can take it.
  await untilTitles('Actions');
  await letGo();
  const form = await enter({ OTHER_REASON: 'Fees' });
  const isShown = (id: string) => phone.field(form, id).isShown();
  // The entry's reason is `other`, so the field for the free text shows beside the list of
  // reasons.
  expect([isShown('REASON'), isShown('OTHER_REASON')]).toEqual([true, true]);
  await enter({ ADVISORY_STATUS: 'advisory_status' });
  expect(form.getModelData()).toMatchObject({
    INCIDENT_ID: '7',
    ACTION: 'UPDATE',
    REASON: 'other',
    SUSPENDED_STATUS: '',
    ADVISORY_STATUS: 'advisory_status',
  });
  // With the status emptied there is nothing left to give a reason for, and both fields go.
  await enter({ ADVISORY_STATUS: '' });
  expect([isShown('REASON'), isShown('OTHER_REASON')]).toEqual([false, false]);
});

test("the text of an entry's other reason isn't sent once the user has chosen a usual one", async () => {
  const market = await openMarket({}, 'admin2');
  const entry = { incident_id: '7', reason: 'other', other_reason: 'Fees', blacklist_status: 'Y' };
  void globalThis.takeActionForm(entry);
  const sent = { INPUT_ACTION: 'TAKE_ACTION' };
  // Collects the text from each request so far, so the list grows by one with every attempt.
  const texts = async () =>
    (await market.requests(sent)).map(
      ({ fields }) => JSON.parse(fields.commentData ?? '').OTHER_REASON,
    );
  // The refusal keeps the form open, and both rounds work on the same one.
  await market.answer(sent, { json: { responseCode: 'FAIL', message: 'No' } });
  // The first round sends the text of the entry. In the second a usual reason is chosen, so an
  // empty text follows and the list becomes `Fees` and then an empty string.
  for (const [REASON, expected] of [
    ['other', ['Fees']],
    ['LATE_DELIVERY', ['Fees', '']],
  ] as const) {
    await enter({ REASON, COMMENTS: 'Again' });
    await isUsable('TAKE_ACTION_SUBMIT');
    button('TAKE_ACTION_SUBMIT').click();
    expect(await readMessage('Error')).toBe('No');
    expect(await texts()).toEqual(expected);
  }
});

// The code for a duplicate counts only in capitals. It ends the form, while the other two answers
// are errors that leave it open. In the last row the entity becomes a plain `&` and the line break
// is dropped.
test.each([
  [{ responseCode: 'DUPLICATE_INCIDENT' }, 'Information', 'Already incident had been', true],
  [{ responseCode: 'duplicate_incident' }, 'Error', 'Error occured while posting', false],
  [{ message: 'Rohan &amp; Sons<br> object' }, 'Error', 'Rohan & Sons object', false],
])('a notice that is answered with %j', async (answer, title, text, isOver) => {
  await openMarket();
  const refreshed = watchRefreshes();
  const form = (await openForm({ formId: 'CLOSE_INCIDENT', title: 'Notice' })) as FormManager;
  // The handler is called directly with the answer, so no request is involved.
  globalThis.postCommentSuccessHandler(answer, form);
  await untilTitles('Notice', title);
  expect(await readMessage(title)).toContain(text);
  // Even the duplicate, which ends the form, refreshes none of the lists.
  expect([form.hasEnded, refreshed]).toEqual([isOver, []]);
});
