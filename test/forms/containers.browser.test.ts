/*
 * Opens forms in containers and closes them again, and checks what happens on the way: how
 * metadata is fetched and kept, which title and layout a container gets, what its tools do, when
 * the user is asked before leaving and how a form is mailed. Tests that need just a container call
 * open, which waits until it stands; those that bring a form of their own hand it to containers
 * and wait themselves. The containers object is shared by the tests, so the setup empties its
 * metadata and opens a new market. After each test no dialog may be left, which also catches
 * messages that appear once too often.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Component } from '#core/components/component';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { VABR, VFLR } from '#core/registries/handlerRegistries';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { askToCancel } from '#forms/containers/cancelQuestion';
import { FCHR } from '#forms/containers/tools/helpRegistry';
import { tools } from '#forms/containers/tools/tools';
import type { OpeningConfig } from '#forms/contract/container';
import { FormManager } from '#forms/manager/formManager';
import { metadataCache } from '#metadata/cache/metadataCache';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { formContainer, form as formOf, item } from '#server/builders/forms';
import { bare } from '../bareBinding/forms/driver';
import { type Market, openMarket } from '../market/market';
import { buttonOf, containers, openIds, untilOpen } from '../suites/forms/containerStage';
import { answerDialog, dialogTexts, usePlainDialogs } from './plainDialogs';

const metadataRequest = { INPUT_ACTION: 'GET_FORM_CONTAINER_METADATA' };
const noteForm = formOf('NOTE_FORM', [item('NOTE', 'TEXT')]);
let market: Market;

function forgetMetadata(): void {
  // Empties the object in place instead of replacing it, so that code with a reference to it sees
  // the change as well.
  const held = containers.formContainerMetadataObj;
  for (const id of Object.keys(held)) delete held[id];
}

beforeEach(async () => {
  forgetMetadata();
  market = await openMarket({
    forms: [noteForm],
    formContainers: [formContainer('NOTE_CONT', noteForm)],
  });
});

afterEach(() => {
  // Comes before the check, so that the spies are gone even when a dialog is left and the check
  // fails.
  vi.restoreAllMocks();
  expect(dialogTexts()).toEqual([]);
});

function open(containerId: string, config?: OpeningConfig) {
  containers.getWindow(containerId, config);
  return untilOpen(containerId);
}

/**
 * Matches by the end of the attribute, since a prefix and an underscore stand before the
 * container's id. The ids that are open together in a test must therefore not be endings of one
 * another.
 */
const toolsOf = (containerId: string) => [
  ...document.querySelectorAll<HTMLElement>(`[data-container$="_${containerId}"] > nav > *`),
];
/**
 * A tool that isn't there is passed over in silence, so a test has to look for the effect of the
 * tap.
 */
const tapTool = (containerId: string, id: string) =>
  toolsOf(containerId)
    .find(({ textContent }) => textContent === id)
    ?.click();
const cached = (id: string) =>
  new Promise((resolve) => metadataCache.getMetaData('FORM_CONTAINER', id, resolve));

test('the metadata is asked for once, and only the first opening fills the form', async () => {
  const config = { NOTE: 'Fragile', EXIT_ACTION: 'CUSTOM', callback() {} };
  const first = await open('NOTE_CONT', config);
  // Values from the config become the form's data, but the callback function stays out of it.
  expect(first.form.getModelData()).toEqual({ NOTE: 'Fragile', EXIT_ACTION: 'CUSTOM' });
  // The same config is passed again, yet this form starts empty.
  expect((await open('NOTE_CONT', config)).form.getModelData()).toEqual({});

  // The record may be stored after the window has opened, so the cache is asked repeatedly. It has
  // to hold the form, but not "CUSTOM", which belongs to one opening and not to the container.
  await vi.waitFor(async () => expect(await cached('NOTE_CONT')).toContain('NOTE_FORM'));
  expect(await cached('NOTE_CONT')).not.toContain('CUSTOM');
  containers.exit();
  containers.exit();
  // With the metadata gone from memory, the next opening has to be served from the cache, and the
  // count of requests stays at one.
  forgetMetadata();
  await open('NOTE_CONT');
  expect(await market.requests(metadataRequest)).toHaveLength(1);
});

test('a second tap while the container is on its way opens no second one', async () => {
  const given = ['First', 'Second'].map(
    (NOTE) => new FormManager({ formId: 'NOTE_FORM', modelData: { NOTE } }),
  );
  // Both calls come before the metadata has arrived. The later form gets the container, and the
  // earlier one is ended by its own callback, hence true and false below.
  for (const form of given) {
    containers.getWindowByFormObj(form, 'NOTE_CONT', undefined, () => form.destroy());
  }
  const { form } = await untilOpen('NOTE_CONT');
  await market.untilAnswered();
  expect([openIds(), form.getModelData()]).toEqual([['NOTE_CONT'], { NOTE: 'Second' }]);
  expect(given.map(({ hasEnded }) => hasEnded)).toEqual([true, false]);
});

test('a container that comes late does not open over the next workspace', async () => {
  const workspace = new Component();
  workspaceMetadata.setCurrentWorkspace(workspace);
  const form = new FormManager({ formId: 'NOTE_FORM' });
  containers.getWindowByFormObj(form, 'NOTE_CONT', undefined, () => form.destroy());
  // The workspace goes while the metadata is still on its way, so the callback has to run in place
  // of an opening.
  workspace.destroy();
  await vi.waitFor(() => expect(form.hasEnded).toBe(true));
  expect(openIds()).toEqual([]);
  // On the landing page, the last workspace stays the current one.
  await open('NOTE_CONT');
  // The holder is shared, so the destroyed workspace is taken out before the next test.
  workspaceMetadata.setCurrentWorkspace(null);
});

test('a container that comes late closes the question about what lies below it', async () => {
  // Holding the metadata back leaves time to bring up the question while the container is on its
  // way.
  const release = await market.hold(metadataRequest);
  containers.getWindow('NOTE_CONT');
  const leave = vi.fn();
  askToCancel(leave);
  await market.untilRequested(metadataRequest);
  expect(dialogTexts()).toEqual(['Leave the form? What you entered will be lost.']);
  await release();
  await untilOpen('NOTE_CONT');
  expect(dialogTexts()).toEqual([]);
  // The question is closed without an answer, so it must not count as a decision to leave.
  expect(leave).not.toHaveBeenCalled();
});

test('a message about the form stands above the window that opens after it', async () => {
  usePlainDialogs();
  showErrorWin('Refused');
  await open('NOTE_CONT');
  const containerBox = document.querySelector('[data-container$="_NOTE_CONT"]') as Element;
  const message = document.querySelector('dialog') as Element;
  // The message follows the container in the document, which puts it on top among elements of
  // equal stacking. The exact value also rules out that one lies within the other.
  expect(containerBox.compareDocumentPosition(message)).toBe(Node.DOCUMENT_POSITION_FOLLOWING);
  await answerDialog('Refused');
});

test('a cached record that cannot be read is logged once and fetched again', async () => {
  // A lone brace is no complete JSON, so reading this record fails.
  const record = { id: 'NOTE_CONT', value: '{', serverdatetime: '01/01/2026 10:00:00' };
  await new Promise((resolve) => metadataCache.storeMetaData('FORM_CONTAINER', record, resolve));
  const error = vi.spyOn(LOGGER, 'error');
  await open('NOTE_CONT');
  expect(error.mock.calls.map(([line]) => line)).toEqual(['Error while fetching Form cached data']);
});

// A failed request and an answer without any metadata have to end alike. The bad reply is given
// once, so the second opening gets the regular one.
test.each([{ status: 500 }, { json: {} }])(
  'the answer %j gives one dialog, and the next opening asks again and has its own title',
  async (reply) => {
    await market.answer(metadataRequest, { ...reply, times: 1 });
    // This title is meant for the opening that fails. It has to go with it, or the next container
    // would be headed "Lost".
    containers.setCustomTitle('Lost');
    containers.getWindow('PICKUP_CONT');
    await answerDialog('Sorry, that did not work');
    expect(openIds()).toEqual([]);
    expect((await open('PICKUP_CONT')).title).toBe('Book a pickup');
  },
);

test('a form and its container that both fail give one message', async () => {
  usePlainDialogs();
  // Stands for the message that a failing form has already shown. The container's own failure must
  // not add another, which the check after the test would find.
  showErrorWin();
  await market.answer(metadataRequest, { status: 500, times: 1 });
  const onFail = vi.fn();
  const form = new FormManager({ formId: 'NOTE_FORM' });
  containers.getWindowByFormObj(form, 'NOTE_CONT', undefined, onFail);
  await vi.waitFor(() => expect(onFail).toHaveBeenCalled());
  await answerDialog('The system could not answer');
  form.destroy();
});

test("a custom title serves once, and goes before the container's own", async () => {
  // The texts carry "&amp;" as markup does, and the titles have to show a plain "&".
  VRB.appendBundle('forms', { LBL_PRE_CONFIRM_WIN: 'Check &amp; confirm' });
  containers.setCustomTitle('Terms &amp; notes');
  containers.getWindowByFormId('NOTE_FORM', 'PRE_CONFIRM_WIN');
  await untilOpen('PRE_CONFIRM_WIN');
  // The custom title was used up by the first opening, so this one falls back to the text in the
  // bundle.
  containers.getWindowByFormId('NOTE_FORM', 'PRE_CONFIRM_WIN');
  await untilOpen('PRE_CONFIRM_WIN');
  expect(bare.containers().map((one) => one.title())).toEqual(['Terms & notes', 'Check & confirm']);
  containers.exit();
  // After the newer container has closed, the shared title is again that of the one below.
  expect(containers.winTitle).toBe('Terms & notes');
});

// The rows show what goes before what: "APP" comes from an appWidget without a render type, an
// explicit "WINDOW" overrides it, and the render type "APP" alone still gives a window.
test.each([
  [{}, 'WINDOW'],
  [{ formConRenderType: 'APP' }, 'WINDOW'],
  [{ appWidget: 'W' }, 'APP'],
  [{ appWidget: 'W', formConRenderType: 'WINDOW' }, 'WINDOW'],
])('%j opens in the layout %s', async (config, LAYOUT) => {
  const getCmp = vi.spyOn(VLCR, 'getCmp');
  await open('NOTE_CONT', config);
  expect(getCmp).toHaveBeenCalledWith({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT });
});

test("the form's listener chooses the mode and the data", async () => {
  class Listener {
    getFormModes = () => 'view';
    getFormModelData = (data: object) => ({ ...data, NOTE: 'Chosen' });
  }
  // Hands out the class and not an object of it, so creating the listener is left to the code
  // under test.
  vi.spyOn(VFLR, 'getListener').mockReturnValue(Listener);
  const config = { isTxnHdrReqd: 'N' };
  containers.getWindowByFormId('NOTE_FORM', 'NOTE_CONT', { NO: '7' }, config);
  const { form } = await untilOpen('NOTE_CONT');
  // The listener receives the data of the call and adds to it, so NO keeps its "7" beside the
  // chosen NOTE.
  expect([form.mode, form.getModelData()]).toEqual(['view', { NO: '7', NOTE: 'Chosen' }]);
  // The "N" is replaced by an empty string in the caller's own object, so a caller who reuses a
  // config has to expect the change.
  expect(config.isTxnHdrReqd).toBe('');
});

test('inside the transaction header a form writes into the same data, and ends with it', async () => {
  // This form and the one in the container are looked at separately: what is typed in the
  // container has to arrive in the data here, and what code sets here has to show there.
  const given = new FormManager({ formId: 'NOTE_FORM', modelData: { STATUS: 'New' } });
  containers.getWindowByFormObj(given, 'NOTE_CONT', { isTxnHdrReqd: 'Y' });
  const { form } = await untilOpen('NOTE_CONT');
  expect(bare.field(form, 'STATUS').shown()).toBe('New');
  await (await vi.waitFor(() => bare.field(form, 'NOTE'))).enter('Fragile');
  expect(given.getModelData()).toMatchObject({ NOTE: 'Fragile' });

  // All values in the shared data are sent, so the user has to see them.
  given.model.applyModelData({ NOTE: 'Loaded' });
  expect(bare.field(form, 'NOTE').shown()).toBe('Loaded');
  given.model.setValue('NOTE', 'Set by code');
  expect(bare.field(form, 'NOTE').shown()).toBe('Set by code');
  containers.exit();
  expect(given.hasEnded).toBe(true);
});

test('remove spares a container that is not the newest, and a button closes its own', async () => {
  const below = await open('NOTE_CONT');
  await open('PICKUP_CONT');
  containers.setActiveFormContainer(below.container);
  containers.remove();
  expect(openIds()).toEqual(['NOTE_CONT', 'PICKUP_CONT']);

  // The older container is still set as the active one, yet the newer one closes, so a button goes
  // by the container it stands in.
  buttonOf(bare, 'Cancel').click();
  expect(openIds()).toEqual(['NOTE_CONT']);
});

test.each([undefined, 'Y'])(
  'a script that closes a form late closes no other, header: %s',
  async (isTxnHdrReqd) => {
    const openForm = (NOTE: string) => {
      const form = new FormManager({ formId: 'NOTE_FORM', modelData: { NOTE } });
      containers.getWindowByFormObj(form, 'NOTE_CONT', { isTxnHdrReqd });
      return form;
    };
    const first = openForm('First');
    const { container } = await untilOpen('NOTE_CONT');
    const second = openForm('Second');
    await vi.waitFor(() => expect(openIds()).toHaveLength(2));
    // The first round closes the older container. In the second there is nothing left for this
    // form, and the call must not fall back to closing the newest.
    for (const _ of ['in time', 'again']) {
      containers.exit(first);
      expect(openIds()).toEqual(['NOTE_CONT']);
      expect(containers.formContList).not.toContain(container);
    }
    // The form can also be handed over wrapped as formObj, and its container has to be found just
    // the same.
    containers.exit({ formObj: second });
    expect(openIds()).toEqual([]);
  },
);

test('the tools stand in order, and export and print take the title that came later', async () => {
  const { form } = await open('PICKUP_CONT');
  // Replaces the real export, so the calls can be read without a request going out.
  const exportForForms = vi.spyOn(form, 'exportForForms').mockReturnValue();
  const ids = toolsOf('PICKUP_CONT').map(({ textContent }) => textContent);
  expect(ids).toEqual(['help', 'export', 'email', 'print', 'close']);
  tapTool('PICKUP_CONT', 'export');
  tapTool('PICKUP_CONT', 'print');
  // Printing is an export as "HTML". Both calls carry the title from the metadata, although none
  // was given at the opening.
  expect(exportForForms.mock.calls).toEqual([
    ['PDF', 'Book a pickup'],
    ['HTML', 'Book a pickup'],
  ]);
});

test('help opens the page of the container, unless its first action has one', async () => {
  await open('PICKUP_CONT');
  // Another container is opened and closed above the first, so help has to go by the container
  // whose tool is tapped and not by the one opened last.
  await open('NOTE_CONT');
  containers.exit();
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(''));
  const opened = vi.fn();
  vq.openNewWindow = opened;
  tapTool('PICKUP_CONT', 'help');
  // Registered between the two taps, so the first still leads to the general page of the container
  // and the second to the page of the action.
  FCHR.registerHelpFile('PICKUP_CONT', 'PICKUP_FORM', 'BOOK', 'booking.htm');
  tapTool('PICKUP_CONT', 'help');
  const pages = () => opened.mock.calls.map(([address]) => address.split('/').at(-1));
  await expect.poll(pages).toEqual(['PICKUP_CONT_FORM_help.htm', 'booking.htm']);
});

test('a custom exit is left to its handler', async () => {
  const handler = vi.fn();
  VABR.registerHandler('CLOSE', 'NOTE_CONT', handler);
  const { form } = await open('NOTE_CONT', { EXIT_ACTION: 'CUSTOM', appWidget: 'W' });
  tapTool('NOTE_CONT', 'close');
  expect(handler.mock.calls).toEqual([
    [{ formObj: form, containerId: 'NOTE_CONT', appWidget: 'W' }],
  ]);
  // The mocked handler closes nothing, so the container staying open shows that the tool has left
  // the closing to it.
  expect(openIds()).toEqual(['NOTE_CONT']);
});

test("the close handler leaves the active container by that one's exit action", async () => {
  const { form } = await open('PICKUP_CONT');
  // With an entry in the form, leaving it has to bring up the question; NOTE_CONT above stays
  // untouched and closes without one.
  await bare.field(form, 'CONTACT').enter('Asha');
  await open('NOTE_CONT');
  // Called with an empty "this", the handler has no container of its own to go by and has to take
  // the active one.
  tools.closeHandler.call({});
  expect(openIds()).toEqual(['PICKUP_CONT']);
  // Two calls in a row have to bring up one question. A second would remain after the answer and
  // fail the check after the test.
  tools.closeHandler.call({});
  tools.closeHandler.call({});
  await answerDialog('Leave the form?');
  expect(openIds()).toEqual([]);
});

test('the print handler opens the confirmation page of its form', () => {
  vq.openNewWindow = vi.fn();
  // The "&" in the form's id has to go out as "%26", or it would start another parameter in the
  // address.
  tools.printHandler({ CONTAINER_ID: 'NOTE_CONT', FORM_ID: 'A&B' });
  expect(vq.openNewWindow).toHaveBeenCalledWith(
    '/quorvelweb/quorvel/jsps/PrintConfirm.jsp?elementIdForConfirmationMsg=A%26B',
    'print',
    expect.stringContaining('width=750,height=650'),
  );
});

async function openMailForm() {
  const { form } = await open('PICKUP_CONT');
  await bare.field(form, 'CONTACT').enter('Asha');
  const sent: unknown[] = [];
  // The stub notes the recipient and the mail flag at the moment of the call, as they are fields
  // of the form and not arguments, and then reports success through end.
  vi.spyOn(form, 'exportForForms').mockImplementation((type, title, end) => {
    sent.push([type, title, form.isEmail, form.SEND_TO]);
    end?.(true);
  });
  tapTool('PICKUP_CONT', 'email');
  const mail = (await untilOpen('EXPORT_TO_EMAIL_CONT')).form;
  return { mail, sent };
}

test("the form is mailed to the user's own address, and still asks before it closes", async () => {
  // Held back so that Send is clicked before the user's address is known; the mail then has to go
  // out by itself once the answer is there.
  const release = await market.hold({ INPUT_ACTION: 'GET_USER_MAIL_ID' });
  const { mail, sent } = await openMailForm();
  // A hasty user doesn't wait for the address to show.
  buttonOf(bare, 'Send').click();
  expect(openIds()).toContain('EXPORT_TO_EMAIL_CONT');
  const shown = vi.spyOn(mail.model, 'setValue');
  await release();
  await market.untilAnswered();
  // The field shows the address with most of its name masked, while the export below gets it in
  // full.
  expect(shown).toHaveBeenCalledWith('DEFAULT_ID_TEXT', 's******@example.com');
  expect(sent).toEqual([['PDF', 'Book a pickup', 'Y', 'seller1@example.com']]);

  // Mailing a form is not the same as sending it off: the entry in it is still unsaved, so closing
  // has to ask.
  tapTool('PICKUP_CONT', 'close');
  await answerDialog('Leave the form?', 'Cancel');
  expect(openIds()).toEqual(['PICKUP_CONT']);
  tapTool('PICKUP_CONT', 'close');
  await answerDialog('Leave the form?');
  expect(openIds()).toEqual([]);
});

test('a form that has been sent and closed meanwhile is no longer mailed, and the user is told', async () => {
  usePlainDialogs();
  const { sent } = await openMailForm();
  await market.untilAnswered();
  // The first in the list is the oldest container, the pickup form, so it is closed from beneath
  // the mail form.
  containers.exit(containers.formContList[0]);
  buttonOf(bare, 'Send').click();
  await answerDialog('The export could not be sent.');
  // Nothing has been exported, and the mail form has closed along with the message.
  expect([sent, openIds()]).toEqual([[], []]);
});

test('the address that the user has entered stays until the mail has gone out', async () => {
  usePlainDialogs();
  await market.answer({ INPUT_ACTION: 'GET_USER_MAIL_ID' }, { json: {} });
  const { mail } = await openMailForm();
  // Takes away the stub that openMailForm has put in place, because this test needs the real
  // export and its requests.
  vi.restoreAllMocks();
  await market.untilAnswered();
  // With no address in the profile, this Send mails nothing and asks for one, which the steps
  // below then enter.
  buttonOf(bare, 'Send').click();
  const address = bare.field(mail, 'ALTERNATE_ID_TEXT');
  const send = async (recipient: string, message: string | RegExp) => {
    await address.enter(recipient);
    buttonOf(bare, 'Send').click();
    await answerDialog(message);
  };
  const formExport = { INPUT_ACTION: 'EXPORT_FORM_ACTION' };
  await send('asha@example.org', /takes no mail/);
  const endFailure = await market.answer(formExport, { status: 503 });
  await send('asha@example.net', /^No answer has arrived/);
  // After a failed export the mail form is still the newest container and keeps its entry, so the
  // user can try again without typing.
  expect([openIds().at(-1), mail.getModelData().ALTERNATE_ID_TEXT]).toEqual([
    'EXPORT_TO_EMAIL_CONT',
    'asha@example.net',
  ]);

  await endFailure();
  const release = await market.hold(formExport);
  // The second click comes while the first is under way and must not send the mail twice.
  buttonOf(bare, 'Send').click();
  buttonOf(bare, 'Send').click();
  await release();
  await answerDialog(/Book a pickup/);
  expect(openIds()).toEqual(['PICKUP_CONT']);
  // The three requests are the address that takes no mail, the one without an answer, and one for
  // the double click.
  expect(await market.requests(formExport)).toHaveLength(3);
});

test('a user without an address of their own has to give one', async () => {
  await market.answer({ INPUT_ACTION: 'GET_USER_MAIL_ID' }, { json: {} });
  const { mail, sent } = await openMailForm();
  await market.untilAnswered();
  const address = bare.field(mail, 'ALTERNATE_ID_TEXT');
  buttonOf(bare, 'Send').click();
  expect(address.message()).toContain('Your profile has no e-mail address');
  // Sending again without an entry changes the message: the first gives the reason, the second
  // names what the field needs.
  buttonOf(bare, 'Send').click();
  expect(address.message()).toBe('Enter a valid e-mail address.');

  // The space at the end has to be cut off before the address is checked and used, as the exact
  // comparison below shows.
  await address.enter('asha@example.com ');
  buttonOf(bare, 'Send').click();
  expect(sent).toEqual([['PDF', 'Book a pickup', 'Y', 'asha@example.com']]);
});
