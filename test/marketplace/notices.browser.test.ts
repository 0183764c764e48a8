/*
 * Drives the sending of a notice about an incident in a browser, with the server's answers set by
 * each test. A test opens the actions as admin, sets or holds the answer to GET_SHOW_CAUSE,
 * presses SENDSCN_BTN and reads either a message or the form that opens. The longest test goes on
 * through the preview to SEND_SCN and its fields. An answer has to be set before the press that
 * asks for it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { replace } from '../replace';
import '#marketplace/common/templateHelpers/helpers';
import { phone } from '../suites/phone/forms/driver';
import {
  button,
  enter,
  incident,
  openActions,
  readMessage,
  tapTwice,
  untilTitles,
} from './incidentStage';

afterEach(() => MessageBus.publish('WORKSPACE_CHANGE', {}));

const asked = { INPUT_ACTION: 'GET_SHOW_CAUSE' };
const sent = { INPUT_ACTION: 'SEND_SCN' };

interface Launch {
  callback(this: { hideModal(): void }): void;
}

/**
 * Builds the answer to GET_SHOW_CAUSE. The texts hold HTML entities so that a test can tell
 * decoded text from raw: 'Late &amp; incomplete' has to show as 'Late & incomplete'. VALUES are
 * the names of the goods.
 */
const summary = (SEVERITY_TYPE: string, VALUES?: string[] | null) => ({
  DEVIATION_COUNT: {
    SEVERITY_TYPE,
    REASON_NAME: 'Late &amp; incomplete',
    PROCEED_TO: 'Warn &amp; watch',
    NOTICE_SUBJECT: 'Fans &amp; lamps',
    NOTICE_MESSAGE: 'Explain &lt;why&gt;',
  },
  VALUES,
});

test('while the parties may settle it themselves, no notice can be sent', async () => {
  const market = await openActions('admin', { ...incident, STATUS_FIND_COLOR: 'pending' });
  button('SENDSCN_BTN').click();
  expect(await readMessage('Message')).toMatch(/^SCN can not send when incident/);
  // The message alone would not show this: the refusal has to come before the record is even asked
  // for.
  expect(await market.requests(asked)).toEqual([]);
});

test('a party with a mild record gets no notice', async () => {
  const market = await openActions('admin');
  await market.answer(asked, { json: summary('MILD') });
  button('SENDSCN_BTN').click();
  expect(await readMessage('Information')).toContain('mild');
});

test('a notice starts from the proposal, shows as it was edited, and goes out once', async () => {
  const market = await openActions('admin');
  // Holding the answer keeps the first request open while both taps land.
  const letGo = await market.hold(asked, { json: summary('SEVERE', ['Fan', 'Lamp']) });
  tapTwice('SENDSCN_BTN');
  await letGo();
  await untilTitles('Send SCN for incident - 7');
  const form = await enter({ SCN_SUBJECT: 'Last call' });
  const goods = () => [...document.querySelectorAll('.badge')].map((one) => one.textContent);
  await vi.waitFor(() => expect(goods()).toEqual(['Fan', 'Lamp']));
  expect(phone.field(form, 'SEVERITY_MSG').shown()).toContain('this seller are severe');
  const proposed = ['SCN_SUB_CATEGORY', 'SYSTEM_RECOMMENDED'].map((id) =>
    phone.field(form, id).shown(),
  );
  expect(proposed).toEqual(['Late & incomplete', 'Warn & watch']);
  const text = phone.field(form, 'SCN_DESC');
  expect([text.shown(), text.isEnabled()]).toEqual(['Explain <why>', false]);

  const hideModal = vi.fn();
  // Calls the callback at once with a this that has only hideModal, so no window opens and each
  // closing can be counted.
  replace(vq, 'launch', (launch) => (launch as Launch).callback.call({ hideModal }));
  tapTwice('SCN_PREVIEW');
  expect(hideModal).toHaveBeenCalledOnce();
  const load = VWEH.getHandler('SCN_TEMPLATE_PREVIEW_APP', VWEC.BEFORE_DATA_LOAD);
  const answer = vi.fn();
  // No preview widget is drawn here, so its handler is called by hand. It must supply one record
  // with the edited subject and the decoded description.
  load?.('', {}, '', answer);
  const notice = { subjectVal: 'Last call', descriptionVal: 'Explain <why>' };
  expect(answer).toHaveBeenCalledWith(
    expect.objectContaining({
      response: expect.objectContaining({
        cancelLoad: true,
        dataMerge: true,
        value: expect.objectContaining({ TOTAL_COUNT: '1', ALL_RECORDS: [notice] }),
      }),
    }),
  );

  await market.answer(sent, { json: { responseCode: 'SUCCESS' } });
  tapTwice('SCN_SUBMIT_BTN');
  expect(await readMessage('Success')).toBe('Comment posted successfully.');
  expect(hideModal).toHaveBeenCalledTimes(2);
  const [request, ...more] = await market.requests(sent);
  expect(more).toEqual([]);
  // The summary goes back as it came, with its entities still encoded.
  expect(JSON.parse(request?.fields.commentData ?? '')).toMatchObject({
    TYPE: 'SEND_SCN',
    SCN_SUBJECT: 'Last call',
    RAISED_AGINST_ROLE: 'SELLER',
    RAISED_AGAINST_ROLE: 'SELLER',
    responseData: summary('SEVERE', ['Fan', 'Lamp']),
  });
});

// The second row opens the form despite a MILD record, as no role is named; its empty warning
// matches whatever text is shown.
test.each([
  ['BUYER', 'SERIOUS', 'this buyer are serious', ['Fan']],
  ['', 'MILD', '', ['Fan']],
  ['SELLER', 'SEVERE', 'this seller are severe', null],
])('a notice to "%s" for a %s record names no goods', async (role, severity, warning, goods) => {
  const market = await openActions('admin', { ...incident, RAISED_AGAINST_ROLE: role });
  await market.answer(asked, { json: summary(severity, goods) });
  button('SENDSCN_BTN').click();
  await untilTitles('Send SCN for incident - 7');
  const form = await enter({ SCN_SUBJECT: 'x' });
  expect(form.findField('PRODUCTS_NAME')?.isVisible?.()).toBe(false);
  expect(phone.field(form, 'SEVERITY_MSG').shown()).toContain(warning);
});
