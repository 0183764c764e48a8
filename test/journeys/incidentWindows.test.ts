/*
 * Checks the windows that open over incidents: for documents, responses, mails, new incidents and
 * forms of a script. The tests look at what becomes of such a window when an answer is late,
 * refused or lost, or when the user leaves in the meantime. Each test opens its own stage,
 * directly or through `openIncident`, and stores it in `stage` for the helpers and for the closing
 * step. A typical test registers a hold, taps, acts while the request is pending, and then
 * releases it. `setTimeout` here is the version of Node that returns a promise.
 */
import { setTimeout } from 'node:timers/promises';
import { afterEach, expect, it } from 'vitest';
import type { Reply } from '#server/core/transport/replies';
import { openIncidents } from './incidentStage';
import { tapPause } from './tapPause';

/**
 * No common setup fills this, so a test must open a stage before it calls a helper that reads it.
 */
let stage: Awaited<ReturnType<typeof openIncidents>>;

afterEach(() => stage.close());

const buffer = Buffer.from('%PDF-1.4');
const documents = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'ADD_ATTACH_APP' };

async function openIncident(): Promise<void> {
  // Without list ids no list is cut down to two incidents a page.
  stage = await openIncidents('#WORKSPACE_ID=INCIDENT_WS', []);
  const { page, button, atRest } = stage;
  await page.locator('[data-widgetid="INCIDENT_MASTER_APP"]').getByText(/^501/).tap();
  await button('Got it').tap();
  await atRest();
}

/** Runs in the page, as the phone does when the user taps a button on a notification. */
const tapNotification = `
  const callback = () => vq.launch({ workspaceId: 'ORDERS_WS' });
  vq.registerPushActions({ ORDER: [{ icon: '', title: 'Show', callbackName: 'show', callback }] });
  vq.push.actionPerformAfterLogin('show');
`;

/**
 * Needs an open incident. It stops once the file is chosen, so that a test can prepare the
 * server's answer before it taps the upload button.
 */
async function addDocument(): Promise<void> {
  const { page, button, atRest } = stage;
  await page.getByRole('tab', { name: 'Attachments' }).tap();
  await atRest();
  await button('Add Attachment').tap();
  const file = { name: 'bill.pdf', mimeType: 'application/pdf', buffer };
  // The file exists in memory only, and is handed to the input without a file chooser.
  await page.locator('input[type=file]').setInputFiles(file);
}

it('the window stays while a document is on its way to an incident', async () => {
  await openIncident();
  await addDocument();
  const { page, server, field, acknowledge, atRest } = stage;
  const upload = { INPUT_ACTION: 'FILE_ATTACH_ACTION' };
  // Both the hold and the wait for the request are registered before the tap, or a fast request
  // could pass unnoticed. `sent` is awaited only after the tap, as nothing would arrive before it.
  const release = server.hold(upload);
  const sent = server.next(upload);
  await field('ATT_UPLOAD_BTN').tap();
  await sent;
  const window = page.getByRole('dialog', { name: 'Add Attachment' });
  await setTimeout(tapPause);
  await window.getByRole('button', { name: 'Close' }).tap();
  await setTimeout(tapPause);
  await page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));
  await setTimeout(tapPause);
  // The close button and the back key have both been tried while the upload was pending. One
  // visible dialog means that neither has closed the window or put a question over it.
  expect([await page.getByRole('dialog').count(), await window.isVisible()]).toEqual([1, true]);
  release();
  await acknowledge('Attachment bill.pdf uploaded successfully.');
  await atRest();
  expect(await page.getByRole('dialog').count()).toBe(0);
  await page.getByText('bill.pdf').waitFor();
});

it.each<{ end: string; reply: Reply; told: string }>([
  { end: 'has arrived', reply: {}, told: 'Attachment bill.pdf uploaded successfully.' },
  {
    end: 'is refused',
    reply: { json: { response: { message: 'The incident is closed.' } } },
    told: 'The incident is closed.',
  },
  { end: 'may have arrived', reply: { lost: true }, told: 'No answer has arrived' },
])(
  'whoever follows a notification during an upload still reads that the document $end',
  async ({ reply, told }) => {
    await openIncident();
    await addDocument();
    const { page, server, field, acknowledge, atRest } = stage;
    const upload = { INPUT_ACTION: 'FILE_ATTACH_ACTION' };
    // The hold answers a single upload, in the way the case demands: as usual, with a refusal, or
    // not at all.
    const release = server.hold(upload, { ...reply, times: 1 });
    const sent = server.next(upload);
    await field('ATT_UPLOAD_BTN').tap();
    await sent;
    await page.evaluate(tapNotification);
    await page.locator('[data-widgetid="ORDERS_APP"]').waitFor();
    // The notification has led to the orders and taken the window along, though the upload is
    // still pending. Its result must be told on the new screen, without bringing the window back.
    expect(await page.getByRole('dialog').count()).toBe(0);
    release();
    await acknowledge(told);
    await atRest();
    expect(await page.getByRole('dialog').count()).toBe(0);
  },
);

it('a form that the user has asked for about one incident does not open over the next one', async () => {
  await openIncident();
  const { page, button, atRest } = stage;
  const code = /FORM_CONTAINER/;
  // The function that does nothing only gives the variable a value for the type checker. The
  // promise below runs its callback at once, so the real `resolve` is in place before the route
  // can need it.
  let release = () => {};
  const isReleased = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Requests for the form's code wait for the same promise. Once it is resolved, later ones pass
  // without delay.
  await page.route(code, (route) => isReleased.then(() => route.continue()));
  const asked = page.waitForRequest(code);
  await button('Respond').tap();
  await asked;
  await page.goBack();
  await page.locator('[data-widgetid="INCIDENT_MASTER_APP"]').getByText(/^502/).tap();
  await page.getByRole('heading', { name: /^502/ }).waitFor();
  // The code for the form of 501 arrives while 502 is open. No window may appear now, but the tap
  // on Respond below must still open one for 502.
  release();
  await atRest();
  expect(await page.getByRole('dialog').count()).toBe(0);
  await button('Respond').tap();
  await page.getByRole('dialog', { name: 'Create Response' }).waitFor();
});

it('after a lost answer, the list shows whether the document has arrived', async () => {
  await openIncident();
  await addDocument();
  const { page, server, field, acknowledge, sent } = stage;
  // Taken before the upload, since opening the tab may have loaded the documents already. One more
  // load is expected after the lost answer.
  const loads = sent(documents).length;
  server.answer({ INPUT_ACTION: 'FILE_ATTACH_ACTION' }, { lost: true, times: 1 });
  await field('ATT_UPLOAD_BTN').tap();
  await acknowledge('No answer has arrived');
  expect(await page.getByRole('dialog').count()).toBe(1);
  await page.getByText('bill.pdf').first().waitFor();
  await expect.poll(() => sent(documents).length).toBe(loads + 1);
  // The upload window is still open at this point, so the entry has to be in the list, but needn't
  // be visible.
  await page
    .locator('[data-widgetid="ADD_ATTACH_APP"]')
    .getByText('bill.pdf')
    .waitFor({ state: 'attached' });
});

it('a mail about an incident is dropped only if the user agrees, whichever way they leave it', async () => {
  stage = await openIncidents('#WORKSPACE_ID=INCIDENT_WS', [], { userName: 'admin1' });
  const { page, button, atRest } = stage;
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  const subject = stage.field('SUBJECT_FLD');
  await page.locator('[data-widgetid="INCIDENT_MASTER_APP"]').getByText(/^501/).tap();
  await button('Got it').tap();
  await atRest();
  const open = async () => {
    await button('Notify').tap();
    await subject.waitFor();
    await atRest();
  };
  // With nothing entered, Cancel closes the window at once and no question has to be answered.
  await open();
  await button('Cancel').tap();
  await subject.waitFor({ state: 'detached' });

  const close = page.getByRole('dialog', { name: 'Notify' }).getByLabel('Close');
  const pressPhonesKey = () =>
    page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));
  // Each way of leaving is tried twice: first the question is declined and the text must survive,
  // then it is accepted and the window must go.
  for (const leave of [() => button('Cancel').tap(), () => close.tap(), pressPhonesKey]) {
    await open();
    await subject.fill('Late again');
    await leave();
    // The button is sought inside the question, because the mail window has a Cancel button of its
    // own.
    await question.getByRole('button', { name: 'Cancel' }).click();
    await question.waitFor({ state: 'detached' });
    expect(await subject.inputValue()).toBe('Late again');
    await setTimeout(tapPause);
    await leave();
    await question.getByRole('button', { name: 'OK' }).click();
    await subject.waitFor({ state: 'detached' });
    await atRest();
    expect(await page.getByRole('dialog').count()).toBe(0);
  }
});

it('no incident goes out while the user is asked whether to leave it', async () => {
  stage = await openIncidents('#WORKSPACE_ID=INCIDENT_WS', []);
  const { page, server, button, atRest, acknowledge, sent } = stage;
  const field = (name: string) => page.getByRole('dialog').locator(`[name="${name}"]`);
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  const creation = { INPUT_ACTION: 'CONTRACT_INCIDENT' };
  await button('New').tap();
  await field('ORDER_NO').fill('CN-2026-0007');
  await field('ORDER_NO').blur();
  await field('REASON_BUYER').selectOption({ index: 1 });
  await field('INCIDENT_DESC').fill('Two lamps are broken');

  const lookUp = { INPUT_ACTION: 'GET_ORDER_DETAILS' };
  const asked = server.next(lookUp);
  const release = server.hold(lookUp);
  await field('ORDER_NO').fill('CN-2026-0003');
  // Submit is tapped right after the order number has changed, so the form is waiting for the held
  // look-up when the back key brings up the question.
  await button('Submit').tap();
  await asked;
  await page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));
  await question.waitFor();
  release();
  await atRest();
  // The look-up has been answered, but the question is still open, so nothing may have been
  // created.
  expect(sent(creation)).toEqual([]);
  // Cancel means that the user stays. The submission that was waiting now goes on by itself,
  // without another tap on Submit, and exactly once.
  await question.getByRole('button', { name: 'Cancel' }).click();
  await acknowledge('created');
  expect(sent(creation)).toHaveLength(1);
});

/** Runs in the page, as a script of the server that shows a form in a window, and later sends it. */
const ownEscalation = `
  const fm = new vq.form.FormManager({
    formId: 'RECOMMENDATION_FORM',
    modelData: { INCIDENT_ID: '501' },
  });
  new vq.Window({ title: 'Our escalation', items: fm.getFormView() }).show();
  const codes = {
    action: 'ESCALATE_INCIDENT',
    functionCode: 'EDIT',
    productCode: 'INCIDENTMGMT',
    subProductCode: 'INCIDENT',
    pageCodeType: 'INCIDENT_EDIT',
  };
  globalThis.send = () => processResposeSubmit(codes, fm, postRecommendSuccessHandler);
`;

it('the window of a script closes once its form has been sent', async () => {
  await openIncident();
  const { page, server, atRest, acknowledge } = stage;
  // The braces keep `fm` and `codes` local to the block. Only `send` is put on the global object,
  // since a later call needs it.
  await page.evaluate(`{ ${ownEscalation} }`);
  const window = page.getByRole('dialog', { name: 'Our escalation' });
  await window.waitFor();
  await atRest();
  server.answer({ INPUT_ACTION: 'ESCALATE_INCIDENT' }, { json: { responseCode: 'SUCCESS' } });
  await page.evaluate('send()');
  await acknowledge('Recommendation added successfully.');
  // Counted without a wait: the window must be gone by the time its message has been acknowledged.
  expect(await window.count()).toBe(0);
});
