/*
 * Checks what a form sends out when it is exported, printed, mailed or asked for an attachment.
 * Browser tests catch the posted forms through a spy and read them as plain fields; phone tests
 * read the outbox instead. Requests to the server go to the market helper, which can answer, fail,
 * drop or hold them, so a test decides what happens while an export is under way. Spies, the
 * outbox and the message dialog belong to the page, so they are cleared after each test; otherwise
 * one test's export would count in the next.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { datePreferences } from '#core/dates/datePreferences';
import { needs } from '#core/needs';
import { readOutbox } from '#device/container/browser/outbox';
import { container } from '#device/container/container';
import type { ScreenRecord } from '#forms/screenView/formScreenView';
import { systemPreferences } from '#metadata/preferences/preferences';
import { equals, form, group, item, subForm, when } from '#server/builders/forms';
import '../bareBinding/forms/driver';
import { openMarket } from '../market/market';
import { newFormId, openForm } from '../suites/forms/stage';

const servlet = { path: '/fulfilment/ExportServlet' };
const formExport = { ...servlet, INPUT_ACTION: 'EXPORT_FORM_ACTION' };

// Set once for all tests here; the cleanup below does not put it back.
Object.defineProperty(container, 'pageRoot', { value: `${location.origin}/www/` });

/**
 * Gives undefined when no dialog is open, which the tests use to claim that the user was told
 * nothing.
 */
const said = () => document.querySelector('dialog p')?.textContent;
/**
 * Without EXPORT_DATA the text becomes 'undefined', which JSON.parse refuses, so the test fails
 * here and not at a later comparison.
 */
const recordOf = (fields?: Record<string, unknown>): ScreenRecord =>
  JSON.parse(String(fields?.EXPORT_DATA));

afterEach(() => {
  vi.restoreAllMocks();
  sessionStorage.removeItem('phone.outbox');
  document.querySelector('dialog')?.remove();
});

/** Stands in for a browser's new windows, and returns the fields of the forms that are sent there. */
function watchPosts() {
  // With this flag off, an export posts to a window. Tests that skip this helper leave the flag
  // alone and find their result in the outbox.
  vi.spyOn(needs, 'isHybrid', 'get').mockReturnValue(false);
  const posts: Record<string, unknown>[] = [];
  // A plain function, because the submitted form arrives as `this`, which an arrow function would
  // not receive.
  vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (
    this: HTMLFormElement,
  ) {
    // The fields are copied at the moment of submitting, so the record stays right even if the
    // form element is changed or removed afterwards.
    posts.push({ target: this.target, ...Object.fromEntries(new FormData(this)) });
  });
  return posts;
}

/**
 * END holds a word instead of a date, so a test can see what an export makes of a value that it
 * cannot format. Each widget id serves as both the item's id and its widgetId.
 */
async function openFilled(NOTE = 'Gate 2', widgetIds: string[] = []) {
  const formId = newFormId();
  const widgets = widgetIds.map((widgetId) => item(widgetId, 'WIDGET', { widgetId }));
  const items = [item('NOTE', 'TEXT'), item('DAY', 'DATE'), item('END', 'DATE'), ...widgets];
  const market = await openMarket({ forms: [form(formId, items)] });
  const manager = await openForm({ formId, modelData: { NOTE, DAY: '05/03/2026', END: 'soon' } });
  return { market, manager, formId };
}

test("a document opens in a new window, with the title and the user's dates", async () => {
  const posts = watchPosts();
  const { manager, formId } = await openFilled();
  vi.spyOn(datePreferences, 'getDateFormat').mockReturnValue('m-d-Y');
  // These three calls run in one go, before the export starts its work. So the document must hold
  // the later value, Gate 3, and must still appear although its manager has been destroyed.
  manager.exportForForms('PDF', 'Pickup');
  manager.model.setValue('NOTE', 'Gate 3');
  manager.destroy();
  await expect.poll(() => posts).toHaveLength(1);

  expect(posts[0]).toMatchObject({
    target: '_blank',
    EXPORT_FORMAT: 'FORMPDF',
    [systemPreferences.getCSRFKeyName()]: systemPreferences.getCSRFUniqueId(),
  });
  const { windowTitle, SVC } = recordOf(posts[0]);
  // Items are keyed by form id and item id. The day 05/03/2026 is read day first, so m-d-Y gives
  // 03-05-2026, while 'soon' passes through unchanged.
  const shown = ['NOTE', 'DAY', 'END'].map((id) => SVC[`${formId}|||${id}`]?.screenViewData);
  expect([windowTitle, ...shown]).toEqual(['Pickup', 'Gate 3', '03-05-2026', 'soon']);
});

test('a document holds what conditions and code have shown, and not what they have hidden', async () => {
  const formId = newFormId();
  const inner = form(newFormId(), [item('IN_FORM', 'TEXT')]);
  const items = [
    item('CITY', 'TEXT'),
    item('DOCK', 'TEXT', { visibleInd: 'N' }),
    item('MARGIN', 'TEXT'),
    group('BOX', 'PANEL', [item('IN_BOX', 'TEXT')]),
    subForm(inner),
  ];
  const conditions = [when([equals('CITY', 'PN')], { DOCK: 'show' })];
  await openMarket({ forms: [form(formId, items, { conditions }), inner] });
  // The three values share one word, so a single check covers a field hidden by itself, one inside
  // a hidden group and one inside a hidden sub-form.
  const hidden = { MARGIN: 'Secret', IN_BOX: 'Secret', IN_FORM: 'Secret' };
  const manager = await openForm({ formId, modelData: { CITY: 'PN', DOCK: 'Gate 2', ...hidden } });
  manager.setVisibleFields(['MARGIN', 'BOX', inner.id], false);
  manager.exportForForms('HTML');
  await expect.poll(readOutbox).toHaveLength(1);

  const [printed] = readOutbox();
  // Proves that something was printed; the check for absence alone would also pass on an empty
  // document.
  expect(printed?.markup).toContain('Gate 2');
  expect(printed?.markup).not.toContain('Secret');
});

test('a mail goes to its recipient, and the next export to nobody', async () => {
  const posts = watchPosts();
  const { manager, market } = await openFilled();
  // The recipient is set once for two exports. The first uses it up, so one request carries the
  // mail and the second export is an ordinary post to a window.
  Object.assign(manager, { isEmail: 'Y', SEND_TO: 'asha@example.com' });
  manager.exportForForms('PDF', 'Pickup');
  manager.exportForForms('PDF', 'Pickup');
  await expect.poll(said).toContain('Pickup');

  const mails = await market.requests(formExport);
  expect(mails.map(({ fields }) => [fields.IS_EMAIL, fields.SEND_TO])).toEqual([
    ['Y', 'asha@example.com'],
  ]);
  expect(posts).toHaveLength(1);
  expect(JSON.stringify(posts)).not.toContain('asha');
});

test.each([
  ['PDF', [undefined, undefined, 'c.pdf']],
  ['XLS', [undefined, undefined, undefined]],
])('a %s export names the files %o of widgets that fail, wait and answer', async (type, files) => {
  const posts = watchPosts();
  const { manager, market, formId } = await openFilled('', ['A', 'B', 'C']);
  await market.answer({ WIDGET_ID: 'A' }, { status: 500 });
  await market.answer({ WIDGET_ID: 'C' }, { json: { FilePath: 'c.pdf' } });
  // B is left out, so it has no export parameters when the export starts.
  for (const widgetID of ['A', 'C']) {
    const exportParams = [{ WIDGET_ID: widgetID }];
    manager.screenView.updateScreenViewData(formId, widgetID, { widgetID, exportParams });
  }
  manager.exportForForms(type);
  await expect.poll(() => posts).toHaveLength(1);
  expect(recordOf(posts[0]).widgetIds.map((one) => one.exportFileName)).toEqual(files);
  expect(said()).toBeUndefined();
});

test('a widget without an answer holds up neither the document nor the next one', async () => {
  const posts = watchPosts();
  const { manager, market, formId } = await openFilled('', ['A']);
  const exportParams = [{ WIDGET_ID: 'A' }];
  manager.screenView.updateScreenViewData(formId, 'A', { widgetID: 'A', exportParams });
  // A low limit lets each export go on while the request of A is still held.
  vi.spyOn(systemPreferences, 'getAjaxRequestTimeOutPeriod').mockReturnValue(100);
  const release = await market.hold({ ...servlet, WIDGET_ID: 'A' });
  for (const count of [1, 2]) {
    manager.exportForForms('PDF');
    await expect.poll(() => posts).toHaveLength(count);
  }
  // The answer comes after both documents have gone out, and must not bring up a message.
  await release();
  expect(recordOf(posts[0]).widgetIds).toMatchObject([{ widgetID: 'A' }]);
  expect(said()).toBeUndefined();
});

test('printing posts the form, and hands the phone the cleaned body of the page', async () => {
  const { manager, market } = await openFilled('Gate 2');
  // Both kinds of quotes, a line break, a backslash and an event handler. The handler is dropped,
  // the line break becomes a space, and the rest arrives as written.
  const body = '<p>It\'s "2"\n\\ <img alt="" onerror="top.hit = 1"></p>';
  const text = `<html><body class="a">${body}</body></html>`;
  const release = await market.hold(servlet, { text });
  manager.exportForForms('HTML');
  await market.untilRequested(servlet);
  // The mask must be up while the answer is held, and gone once the page has been handed over.
  expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toHaveLength(1);
  await release();
  await expect.poll(readOutbox).toHaveLength(1);
  expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toEqual([]);

  const [printed] = readOutbox();
  expect(printed?.documentName).toBe('Document.html');
  expect(printed?.markup).toContain('<div id="FormRenderData"><p>It\'s "2" \\ <img alt=""></p>');
  const [request] = await market.requests(formExport);
  expect([request?.method, request?.fields.EXPORT_FORMAT]).toEqual(['POST', 'FORMHTML']);
  expect(document.querySelector('iframe')).toBeNull();
});

test.each([{ status: 500 }, { text: '<p>No body</p>' }, { drop: true }])(
  'after the answer %o nothing is printed, and the user is told',
  async (reply) => {
    const { manager, market } = await openFilled();
    await market.answer(servlet, reply);
    manager.exportForForms('HTML');
    // The message has to be awaited first, since the outbox is empty before the answer too.
    await expect.poll(said).toBeTruthy();
    expect(readOutbox()).toEqual([]);
  },
);

test.each([
  ["a widget's file", { ...servlet, WIDGET_ID: 'A' }],
  ['the document', formExport],
])('on the phone, a second tap that comes before %s exports nothing again', async (_, awaited) => {
  const { manager, market, formId } = await openFilled('', ['A']);
  const exportParams = [{ WIDGET_ID: 'A' }];
  manager.screenView.updateScreenViewData(formId, 'A', { widgetID: 'A', exportParams });
  const release = await market.hold(awaited);
  // The second tap waits until the awaited request has gone out, so it meets an export that is
  // surely in progress.
  manager.exportForForms('PDF');
  await market.untilRequested(awaited);
  manager.exportForForms('PDF');
  // An export begins after a pause. Timers of the same length run in order.
  await new Promise((resolve) => setTimeout(resolve, 20));
  await release();
  await expect.poll(readOutbox).toMatchObject([{ name: 'document.pdf' }]);
  for (const request of [{ ...servlet, WIDGET_ID: 'A' }, formExport]) {
    expect(await market.requests(request)).toHaveLength(1);
  }
});

test('an attachment is asked for by its reference', async () => {
  const posts = watchPosts();
  const { manager } = await openFilled();
  // No polling is needed, because the form is submitted within the call itself.
  manager.downLoadFile({ attachmentRefNumber: 'R-7', bundleKey: 'fulfilment' });
  expect(posts).toMatchObject([
    { target: '_blank', PAGE_CODE_TYPE: 'FILE_DOWNLOAD', REFERENCE_NUMBER: 'R-7' },
  ]);
});
